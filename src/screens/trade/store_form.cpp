#include "screens/trade/store_form.h"

#include "base/numbers.h"
#include "config/all_tables.h"
#include "core/messages.h"
#include "data/data_center.h"
#include "ui/cells.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/items/payable.h"
#include "ui/parts/focus.h"
#include "ui/player/display_names.h"

namespace pelagor {

static void showPriceUnit(const Ref<Image>& icon, const DataUI_StoreGoods& goods) {
    icon->sprite = ENUM_ResourcesType_Extention::GetResourcesPictureStr(goods.CoinUnit());
}

// ---- in the list ----

void MonoUI_StoreGoods::Initial() {
    on(object()->get<Button>()->OnClick, [this] { OnClick(*Data); });
}

void MonoUI_StoreGoods::SetData(std::shared_ptr<const DataUI_StoreGoods> data) {
    Data = std::move(data);
    txt_Name->text = Data->SourceData->Name();
    txt_Subtitle->text = Data->Subtitle();
    txt_Amount->text = "x" + groupedText(Data->Item.Amount);
    txt_Price->text = groupedText(Data->Cost(1));
    img_Icon->sprite = Data->Item.MainIcon;
    showPriceUnit(img_CoinUnitIcon, *Data);
    img_FirstStored->setOn(Data->PurchaseType() == DataUI_StoreGoods::FirstStored);
    object()->get<FocusMain>()->SetIsFocus(!Data->IsSoldOut());
    object()->get<Button>()->interactable = !Data->IsSoldOut();
}

// ---- in the window ----

void UIToolbar_Store_GoodsView::Initial() {
    ClosesOnPress();
    onClick("btn_Buy", &UIToolbar_Store_GoodsView::OnBuyEvent);
    toolbar_ChouseQuantity = screenOver<UIToolbar_ChouseQuantity>(child("uiToolbar_ChouseQuantity").object);
    toolbar_ChouseQuantity->Initial_Computer(child("uiToolbar_Computer_Position").object);
    toolbar_ChouseQuantity->MinQuantity = 1;
    on(toolbar_ChouseQuantity->OnQuantityChanged, &UIToolbar_Store_GoodsView::ChangePrice);
}

void UIToolbar_Store_GoodsView::SetData(const DataUI_StoreGoods& goods) {
    Data = goods;
    txt_Name->text = goods.SourceData->Name();
    txt_Amount->text = "x" + groupedText(goods.Item.Amount);
    txt_OwnQuantity->text = groupedText(goods.Item.PlayerCount());
    txt_Description->text = goods.Description;
    txt_DetailDescription->text = goods.DetailDescription;
    img_Icon->sprite = goods.Item.MainIcon;
    showPriceUnit(img_CoinUnitIcon, goods);
    scroll_Description->setPosition({0, 1});
    toolbar_ChouseQuantity->MaxQuantity = goods.MostAtOnce();
    toolbar_ChouseQuantity->SetNowQuantity(1);
    ChangePrice(1);
}

void UIToolbar_Store_GoodsView::ChangePrice(int count) {
    txt_Price->text = (Data->CanPay(count) ? "" : "<color=#ff0000ff>") + groupedText(Data->Cost(count));
    showPayable(child("btn_Buy"), Data->CanPay(count));
}

void UIToolbar_Store_GoodsView::OnBuyEvent() {
    int count = toolbar_ChouseQuantity->NowQuantity();
    if (Data->CanPay(count)) return OnBuy(*Data, count);
    bool isForGems = Data->CoinUnit() == ENUM_UIResourcesType::Mall;
    UIWin_DialogSystem::Dialog_Center(isForGems ? Message::NotEnoughGems : Message::NotEnoughShells);
}

// ---- all of it ----

void UIForm_Store::Initial() {
    StoreGoodsView = createScreen<UIToolbar_Store_GoodsView>(object());
    StoreGoodsView->Hide();
    on(StoreGoodsView->OnBuy, &UIForm_Store::OnBuy);
    OfferPage::Initial();
    on(uiMenu_CommonTop_Style2->OnResourcesAdd, &UIForm_Store::OnTopResourcesAddEvent);
}

void UIForm_Store::Refresh() {
    StoreGoodsView->Hide();
    OfferPage::Refresh();
}

void UIForm_Store::OnTopResourcesAddEvent(ENUM_UIResourcesType type) {
    auto page = storePageOf(type);
    if (!page) return;
    StoreGoodsView->Hide();  // it would cover the page
    ChangeMenuMark(page->kind, page->tab);
}

OfferPage::Entries UIForm_Store::GetMenus() const {
    Entries menus;
    for (int kind : data().Tables.BasicCommodities.GetCommodityKinds()) {
        menus.push_back(entry(kind, Message::StoreMenus));
        menus.back().Icon = (kind < 10 ? "StoreMenuIcon_0" : "StoreMenuIcon_") + std::to_string(kind);
    }
    return menus;
}

OfferPage::Entries UIForm_Store::GetMarks(int menuID) const {
    Entries marks;
    for (auto& [tab, commodities] : data().Tables.BasicCommodities.GetCommodityTabList(menuID))
        marks.push_back(entry(tab, Message::StoreMarks));
    return marks;
}

int UIForm_Store::LoadOffers(int menuID, int markID) {
    Datas.clear();
    for (auto& commodity : data().Tables.BasicCommodities.GetCommodityList(menuID, markID))
        if (commodity->Opened()) Datas.push_back(std::make_shared<DataUI_StoreGoods>(commodity));
    return int(Datas.size());
}

void UIForm_Store::ShowOffer(Object* object, int index) {
    auto cell = cellOver<MonoUI_StoreGoods>(object);
    cell->OnClick = bind(this, &UIForm_Store::OnSelectStoreGoodsEvent);
    cell->SetData(Datas[std::size_t(index)]);
}

// The shop of the machine asks by itself before it takes money.
void UIForm_Store::OnSelectStoreGoodsEvent(const DataUI_StoreGoods& goods) {
    if (goods.IsForMoney()) return OnBuy(goods, 1);
    StoreGoodsView->SetData(goods);
    StoreGoodsView->Show();
}

}  // namespace pelagor
