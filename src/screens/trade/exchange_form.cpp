/*
 * Fills the exchange page: menus and marks come from the tables, LoadOffers collects the open
 * offers under a mark, and ShowOffer puts one of them into a cell. A press passes the cell to
 * onExchangeEvent, which remembers it and sends its offer on through OnExchange. ExchangeAnimation
 * then plays the effect on that remembered cell, so it belongs after an exchange that succeeded.
 */
#include "screens/trade/exchange_form.h"

#include "base/numbers.h"
#include "config/all_tables.h"
#include "core/messages.h"
#include "data/data_center.h"
#include "data/player_offers.h"
#include "ui/cells.h"

namespace pelagor {

// ---- one offer ----

void MonoUI_Exchange_Item::Initial() {
    UI_ExchangeOffer::Initial();
    on(btn_Exchange->OnClick, [this] { OnExchange(this); });
}

void MonoUI_Exchange_Item::SetData(std::shared_ptr<DataUI_ExchangeItem> data) {
    auto& reward = data->RewardItem;
    txt_ChangeCount->text = data->Subtitle();
    txt_RewardName->text = reward ? reward->Name : "";
    txt_RewardAmount->text = reward ? "X" + groupedText(reward->Amount) : "";

    // A single need is written out by name with what the player owns; with none or several this
    // part is hidden.
    bool isSingle = data->NeedItems.size() == 1;
    obj_OneNeed->setOn(isSingle);
    if (isSingle) {
        auto& need = data->NeedItems.front();
        txt_NeedName->text = need.Name;
        txt_OwnQuantity->text = groupedText(need.PlayerCount());
    }

    // Comes last, because the move empties data while reward and need still refer into it.
    UI_ExchangeOffer::SetData(std::move(data));
}

void MonoUI_Exchange_Item::SetStatus() {
    using enum DataUI_ExchangeItem::Enum_Status;
    auto status = data_->Status();
    bool isThere = status != Changed;

    ui_RewardItem->SetVisible(isThere);
    txt_RewardAmount->object()->setOn(isThere);
    btn_Exchange->object()->setOn(isThere);
    btn_Exchange->interactable = status == Met;
    img_UsedRewardIcon->setOn(!isThere);

    constexpr int endlessly = 0, once = 1;
    // PlayAnimation leaves SetStatus here as the callback. If it stayed, each effect played once
    // below would call SetStatus at its end and start over without end.
    effect_Status->OnComplete.clear();
    if (status == Met) {
        ui_RewardItem->SetWhite();
        effect_Status->play("05_Convert_Click", endlessly);
    } else {
        ui_RewardItem->SetGray();
        effect_Status->play(isThere ? "05_Convert_No" : "05_Convert_OK", once);
    }
}

void MonoUI_Exchange_Item::PlayAnimation() {
    // When the effect is over, SetStatus brings the cell to its lasting look and removes this
    // callback.
    effect_Status->OnComplete = bind(this, &MonoUI_Exchange_Item::SetStatus);
    effect_Status->play("05_Convert_OK_Play", 1);
}

// ---- all offers ----

OfferPage::Entries UIForm_Exchange::GetMenus() const {
    Entries menus;
    for (int kind : Data().Tables.BasicExchanges.GetExchangeTypeList())
        menus.push_back(entry(kind, Message::ExchangeMenus));
    return menus;
}

OfferPage::Entries UIForm_Exchange::GetMarks(int menuID) const {
    Entries marks;
    for (auto& [tab, offers] : Data().Tables.BasicExchanges.GetExchangeListsByType(menuID))
        marks.push_back(entry(tab, Message::ExchangeMarks));
    return marks;
}

static std::shared_ptr<DataUI_ExchangeItem> itemOf(const Data_Exchange& offer) {
    auto item = std::make_shared<DataUI_ExchangeItem>(offer);
    item->LimitedPurchase_Desc = offer.UIPurchaseDesc();
    item->LimitedPurchase_Count = offer.PurchaseCountLimit();

    auto record = Data().PlayerExchanges.GetByCode(item->Code);
    // Without a record of earlier purchases the count keeps its default.
    if (record) item->LimitedPurchase_ServerCount = record->PurchasedCount();
    return item;
}

int UIForm_Exchange::LoadOffers(int menuID, int markID) {
    // Cells are filled by index into this list, so an index is only good until the next load.
    datas_.clear();
    for (auto& offer : Data().Tables.BasicExchanges.GetExchangeList(menuID, markID))
        if (offer->Opened()) datas_.push_back(itemOf(*offer));
    return int(datas_.size());
}

void UIForm_Exchange::ShowOffer(Object* object, int index) {
    auto cell = CellOver<MonoUI_Exchange_Item>(object);
    cell->OnExchange = bind(this, &UIForm_Exchange::onExchangeEvent);
    cell->SetData(datas_[std::size_t(index)]);
}

void UIForm_Exchange::onExchangeEvent(Ref<MonoUI_Exchange_Item> cell) {
    // Stored before the event, so that a handler that calls ExchangeAnimation at once finds the
    // right cell.
    exchangeingCell_ = cell;
    OnExchange(cell->Offer());
}

void UIForm_Exchange::ExchangeAnimation() {
    // Refresh goes first: a SetStatus after PlayAnimation would drop its callback and replace its
    // effect.
    Refresh();
    if (exchangeingCell_) exchangeingCell_->PlayAnimation();
}

}  // namespace pelagor
