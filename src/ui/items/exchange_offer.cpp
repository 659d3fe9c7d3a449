/*
 * Works out what a swap costs, whether it is possible and how often, and shows it with a chooser
 * for the count. The chosen count lives in WillChangeCount of the shared offer: SetData starts the
 * chooser from it, onQuantityChangedEvent writes it back and redraws the needs, and Status, cost
 * and FindsRoom calculate with it.
 */
#include "ui/items/exchange_offer.h"

#include "base/text.h"
#include "data/backpack_capacity.h"
#include "data/growth.h"
#include "ui/cells.h"

#include <algorithm>

namespace pelagor {

std::vector<DataUI_GoodsItemAmount> DataUI_ExchangeItem::itemsOf(const std::vector<CodeValuePair>& things) {
    std::vector<Data_GainProperty> amounts;
    for (auto& [code, amount] : things) amounts.push_back({.Code = code, .Qty = amount});
    return DataUI_GoodsItemAmount_Generater::BuildItemList(amounts, true);
}

std::string DataUI_ExchangeItem::Subtitle() const {
    if (!LimitedPurchase_Count) return "";

    auto left = std::to_string(LimitedPurchase_CanBuyCount());
    auto all = std::to_string(LimitedPurchase_Count);
    return fill("{0}({1}/{2})", {LimitedPurchase_Desc, left, all});
}

static Data_NeedThings several(const DataUI_GoodsItemAmount& item, int times) {
    // Multiplied in 64 bits, because 3,000,000 of a thing times 999 is 2,997,000,000, beyond the
    // 2,147,483,647 of a 32-bit int.
    return {item.Code, saturate<int>(std::int64_t(item.Amount) * times)};
}

Things DataUI_ExchangeItem::cost() const {
    Things cost;
    for (auto& need : NeedItems) cost.push_back(several(need, WillChangeCount));
    return cost;
}

DataUI_ExchangeItem::Enum_Status DataUI_ExchangeItem::Status() const {
    // Checked before the price, so a used-up offer is Changed even for a player who has enough.
    if (LimitedPurchase_Count && LimitedPurchase_CanBuyCount() <= 0) return Changed;
    return MissingOf(cost()).empty() ? Met : NotMet;
}

bool DataUI_ExchangeItem::FindsRoom() const {
    if (!RewardItem) return true;
    auto gain = several(*RewardItem, WillChangeCount);
    return DataUI_BackpackCapacity_Handler::CheckCapacity({gain}, cost());
}

int DataUI_ExchangeItem::getMaxPlayerChangeCount() const {
    if (NeedItems.empty()) return 1;

    int most = INT_MAX;
    for (auto& need : NeedItems) {
        // The scarcest thing decides: 35 where 10 are needed allow 3 swaps, 9 where 4 are needed
        // allow 2, so the result is 2.
        int times = need.Amount > 0 ? need.PlayerCount() / need.Amount : 0;
        most = std::min(most, times);
    }
    // At least 1 even if the player can't pay; Status then says NotMet.
    return std::max(most, 1);
}

int DataUI_ExchangeItem::GetMaxChangeCount() const {
    constexpr int mostAtOnce = 999;
    // The 999 holds only for offers without a limit; a used-up one gives 0.
    int left = LimitedPurchase_Count ? std::max(LimitedPurchase_CanBuyCount(), 0) : mostAtOnce;
    return std::min(left, getMaxPlayerChangeCount());
}

// ---- the part of a screen that shows an offer ----

void UI_ExchangeOffer::Initial() {
    ui_RewardItem = CreateScreen<UI_Exchange_RewardItem>(object());
    Ref<Object> chooser = child("uiToolbar_ChouseQuantity");
    uiToolbar_ChouseQuantity = ScreenOver<UIToolbar_ChouseQuantity>(chooser);
    on(uiToolbar_ChouseQuantity->OnQuantityChanged, &UI_ExchangeOffer::onQuantityChangedEvent);
}

void UI_ExchangeOffer::SetData(std::shared_ptr<DataUI_ExchangeItem> data) {
    data_ = std::move(data);
    SetVisible(bool(data_));
    if (!data_) return;

    auto& chooser = *uiToolbar_ChouseQuantity;
    chooser.MaxQuantity = data_->GetMaxChangeCount();
    // This is 0 when nothing is left, so the minimum never lies above the maximum.
    chooser.MinQuantity = std::min(chooser.MaxQuantity, 1);
    chooser.SetNowQuantity(data_->WillChangeCount);

    ui_RewardItem->SetData(data_->RewardItem);
    onQuantityChangedEvent(chooser.NowQuantity());
}

void UI_ExchangeOffer::onQuantityChangedEvent(int count) {
    constexpr Color some{60 / 255.f, 1, 0}, none{118 / 255.f, 118 / 255.f, 118 / 255.f};
    txt_Quantity->color = count ? some : none;
    if (!data_) return;

    data_->WillChangeCount = count;
    // With a count of 0 the needs are still shown for one swap, while WillChangeCount stays 0.
    int shown = std::max(count, 1);
    auto show = [shown](UI_Exchange_NeedItem& cell, const DataUI_GoodsItemAmount& need) { cell.SetData(need, shown); };
    FillCells(ui_NeedItems, scroll_Need->content, data_->NeedItems, show);
    // Comes last, as a derived class may ask Status, which reads WillChangeCount.
    SetStatus();
}

}  // namespace pelagor
