/*
 * Turns table rows into ad records and works out what a reward ad pays out to this player. The
 * base items come from the row, merged by code, and stay in the shared record. Bonuses from
 * enhancement sets are computed against those base items and kept apart in the player's ad.
 * GetGoodsStuffList joins both in a copy, so the enhancements must have been applied before it is
 * called.
 */
#include "config/trade/ads.h"

#include "base/numbers.h"
#include "config/reading/code_table_load.h"
#include "config/reading/marked_text.h"
#include "core/code_text.h"

#include <algorithm>

namespace pelagor {

template class CodeTable<AD_XML, AdsRecord>;

// Keeps one entry a code: quantities are summed, and the Order of the entry that came first stays.
static void add(std::vector<AdsGoodsStuffItem>& items, const AdsGoodsStuffItem& item) {
    auto same = std::ranges::find(items, item.GoodsStuffCode, &AdsGoodsStuffItem::GoodsStuffCode);
    if (same != items.end()) same->Qty += item.Qty;
    else items.push_back(item);
}

void AdsRecord::SetupData(const AD_XML& row) {
    Code = row.Code;
    Category = ENUM_AdsCategory(row.Category);
    Name = ResolveMessages(row.Name);
    UIDesc = ResolveMessages(row.Desc);
    LimitPlayTimes = row.LimitPlayTimes;
    AllLimitPlayTimes = row.AllLimitPlayTimes;
    WaitNext = row.WaitNext;

    // Emptied first, as add() would otherwise sum onto the quantities of an earlier setup.
    BaseItems.clear();
    if (Category == ENUM_AdsCategory::Reward)
        for (auto& gain : row.GainProperties) add(BaseItems, {CodeDataToInt(gain.Code), gain.Qty, gain.Order});
}

void Ads::SetupData(const PlayerAdsPlayTimesVo& times) {
    PlayedTimes = times.Played_times;
    PlayedTimesAll = times.Played_times_all;
    LastPlayTime.Set(times.Last_play_time);
}

// What an enhancement adds: a percentage of what the ad pays out anyway, or an amount, also of something new.
static AdsGoodsStuffItem bonusOf(const Data_EnhanceProp& prop, const AdsRecord& record) {
    constexpr int afterTheOthers = 100;
    auto base = std::ranges::find(record.BaseItems, prop.ReceiveCode, &AdsGoodsStuffItem::GoodsStuffCode);
    if (base == record.BaseItems.end())
        return {prop.ReceiveCode, saturate<int>(prop.TPValue.Value), afterTheOthers};

    // The basis is the unraised base quantity, so bonuses add up and don't compound: two that each
    // resolve to 10 on a base of 100 give 120.
    float quantity = prop.TPValue.Resolve(float(base->Qty));
    return {prop.ReceiveCode, saturate<int>(quantity), base->Order};
}

void Ads::ApplyEnhanceSets(const EnhanceSetsList& sets) {
    // Cleared before the category is checked, so an ad that pays nothing keeps no old bonuses.
    bonuses_.clear();
    if (record_->Category != ENUM_AdsCategory::Reward) return;

    for (auto& set : sets)
        for (auto& prop : set->GetDataEnhancePropList())
            if (prop.Code == EnhanceAttr::RewardQuantity) add(bonuses_, bonusOf(prop, *record_));
}

std::vector<AdsGoodsStuffItem> Ads::GetGoodsStuffList() const {
    auto items = record_->BaseItems;
    for (auto& bonus : bonuses_) add(items, bonus);
    // Stable, so among items of equal Order the base items stay ahead of the bonuses.
    std::ranges::stable_sort(items, {}, &AdsGoodsStuffItem::Order);
    return items;
}

}  // namespace pelagor
