/*
 * Shows the store's goods and takes the player's choice as far as OnBuy. Tables give the menus,
 * tabs and goods, and a pressed cell leads either straight to OnBuy, for goods sold for money, or
 * to a window where a quantity is chosen. The window checks that the player can pay before it
 * passes the purchase on. The form loads one tab at a time into datas_, and the list's indexes
 * refer to that vector.
 */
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
    on(object()->get<Button>()->OnClick, [this] { OnClick(*data_); });
}

void MonoUI_StoreGoods::SetData(std::shared_ptr<const DataUI_StoreGoods> data) {
    // A cell is given other goods as the list is scrolled or refilled, so everything below is set
    // on each call, including what the previous goods may have switched off.
    data_ = std::move(data);
    bool canBuy = !data_->IsSoldOut();

    txt_Name->text = data_->SourceData->Name();
    txt_Subtitle->text = data_->Subtitle();
    txt_Amount->text = "x" + groupedText(data_->Item.Amount);
    txt_Price->text = groupedText(data_->Cost(1));

    img_Icon->sprite = data_->Item.MainIcon;
    showPriceUnit(img_CoinUnitIcon, *data_);
    img_FirstStored->setOn(data_->PurchaseType() == DataUI_StoreGoods::FirstStored);

    // Sold-out goods stay in the list but can't be pressed, so the window is not opened from here
    // for something with nothing left to buy.
    object()->get<FocusMain>()->SetIsFocus(canBuy);
    object()->get<Button>()->interactable = canBuy;
}

// ---- in the window ----

void UIToolbar_Store_GoodsView::Initial() {
    ClosesOnPress();
    onClick("btn_Buy", &UIToolbar_Store_GoodsView::onBuyEvent);

    toolbar_ChouseQuantity = ScreenOver<UIToolbar_ChouseQuantity>(child("uiToolbar_ChouseQuantity").object);
    toolbar_ChouseQuantity->Initial_Computer(child("uiToolbar_Computer_Position").object);
    toolbar_ChouseQuantity->MinQuantity = 1;
    on(toolbar_ChouseQuantity->OnQuantityChanged, &UIToolbar_Store_GoodsView::changePrice);
}

void UIToolbar_Store_GoodsView::SetData(const DataUI_StoreGoods& goods) {
    // The window keeps its own copy, since a reload of the list clears the form's goods while this
    // one may still be in use.
    data_ = goods;
    txt_Name->text = goods.SourceData->Name();
    txt_Amount->text = "x" + groupedText(goods.Item.Amount);
    txt_OwnQuantity->text = groupedText(goods.Item.PlayerCount());
    txt_Description->text = goods.Description;
    txt_DetailDescription->text = goods.DetailDescription;
    scroll_Description->setPosition({0, 1});

    img_Icon->sprite = goods.Item.MainIcon;
    showPriceUnit(img_CoinUnitIcon, goods);

    // The limit is set before the quantity, so that the 1 is set under the limit of these goods
    // and not of the previous ones.
    toolbar_ChouseQuantity->MaxQuantity = goods.MostAtOnce();
    toolbar_ChouseQuantity->SetNowQuantity(1);
    // Called directly, so the price and the button fit the new goods whether or not setting the
    // quantity reports a change.
    changePrice(1);
}

void UIToolbar_Store_GoodsView::changePrice(int count) {
    bool canPay = data_->CanPay(count);
    // The red tag is left open because the price is the last thing in the text.
    txt_Price->text = (canPay ? "" : "<color=#ff0000ff>") + groupedText(data_->Cost(count));
    ShowPayable(child("btn_Buy"), canPay);
}

void UIToolbar_Store_GoodsView::onBuyEvent() {
    int count = toolbar_ChouseQuantity->NowQuantity();
    // Checked again at the press, with the quantity of that moment: too little currency ends in a
    // dialog, and OnBuy is not raised.
    if (data_->CanPay(count)) return OnBuy(*data_, count);
    bool isForGems = data_->CoinUnit() == ENUM_UIResourcesType::Mall;
    UIWin_DialogSystem::Dialog_Center(isForGems ? Message::NotEnoughGems : Message::NotEnoughShells);
}

// ---- the store ----

void UIForm_Store::Initial() {
    storeGoodsView_ = CreateScreen<UIToolbar_Store_GoodsView>(object());
    storeGoodsView_->Hide();
    on(storeGoodsView_->OnBuy, &UIForm_Store::OnBuy);
    OfferPage::Initial();
    // The top bar is made in OfferPage::Initial, so this can't be connected any earlier.
    on(uiMenu_CommonTop_Style2->OnResourcesAdd, &UIForm_Store::onTopResourcesAddEvent);
}

void UIForm_Store::Refresh() {
    // The window's limit and price date from before the purchase; it closes, and the next press on
    // a cell fills it from newly loaded goods.
    storeGoodsView_->Hide();
    OfferPage::Refresh();
}

void UIForm_Store::onTopResourcesAddEvent(ENUM_UIResourcesType type) {
    auto page = StorePageOf(type);
    // A resource without a store page has nowhere to lead, so the press is ignored.
    if (!page) return;
    storeGoodsView_->Hide();  // it would cover the page
    ChangeMenuMark(page->Kind, page->Tab);
}

OfferPage::Entries UIForm_Store::GetMenus() const {
    Entries menus;
    for (int kind : Data().Tables.BasicCommodities.GetCommodityKinds()) {
        auto menu = entry(kind, Message::StoreMenus);
        // Icon names have two digits: kind 3 gives StoreMenuIcon_03, kind 12 gives
        // StoreMenuIcon_12.
        menu.Icon = (kind < 10 ? "StoreMenuIcon_0" : "StoreMenuIcon_") + std::to_string(kind);
        menus.push_back(menu);
    }
    return menus;
}

OfferPage::Entries UIForm_Store::GetMarks(int menuID) const {
    Entries marks;
    for (auto& [tab, commodities] : Data().Tables.BasicCommodities.GetCommodityTabList(menuID))
        marks.push_back(entry(tab, Message::StoreMarks));
    return marks;
}

int UIForm_Store::LoadOffers(int menuID, int markID) {
    datas_.clear();
    // Goods that are not open are left out here, so the count returned and the indexes given to
    // ShowOffer cover just what can be shown.
    for (auto& commodity : Data().Tables.BasicCommodities.GetCommodityList(menuID, markID))
        if (commodity->Opened()) datas_.push_back(std::make_shared<DataUI_StoreGoods>(commodity));
    return int(datas_.size());
}

void UIForm_Store::ShowOffer(Object* object, int index) {
    auto cell = CellOver<MonoUI_StoreGoods>(object);
    // A recycled cell comes through here again for another index, so its handler is assigned anew
    // along with its data.
    cell->OnClick = bind(this, &UIForm_Store::onSelectStoreGoodsEvent);
    cell->SetData(datas_[std::size_t(index)]);
}

// The shop of the machine asks by itself before it takes money.
void UIForm_Store::onSelectStoreGoodsEvent(const DataUI_StoreGoods& goods) {
    if (goods.IsForMoney()) return OnBuy(goods, 1);
    storeGoodsView_->SetData(goods);
    storeGoodsView_->Show();
}

}  // namespace pelagor
