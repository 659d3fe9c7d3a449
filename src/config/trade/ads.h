// Rewarded advertisements: what they pay out, how often the player may watch them, and how often they did.
#pragma once
#include "config/heroes/enhance.h"
#include "config/reading/code_table.h"
#include "core/date_value.h"
#include "net/records.h"

#include <climits>

namespace pelagor {

enum class ENUM_AdsCategory { StepMineReplay = 1, Reward };
enum class ENUM_AdsTypeCode {
    None_, StepMineReplay, MetalRecycling, ConstructionWasteRecycling, ElectronicWasteRecycling, PlasticRecycling
};

struct AdsGoodsStuffItem {
    int GoodsStuffCode = -1, Qty = 0, Order = 0;
};

struct AdsRecord {
    int Code = -1;
    std::string Name, UIDesc;
    ENUM_AdsCategory Category = ENUM_AdsCategory::StepMineReplay;
    int LimitPlayTimes = 3, AllLimitPlayTimes = INT_MAX;  // of this ad, and of all together
    int WaitNext = 300;                                   // seconds
    std::vector<AdsGoodsStuffItem> BaseItems;             // of reward ads: one a code

    void SetupData(const AD_XML& row);
};

class AdsTable : public CodeTable<AD_XML, AdsRecord> {
public:
    AdsTable() : CodeTable("ADs", {.ReportsRepeated = true}) {}
    auto GetAds(int code) const { return Get(code); }
    auto GetAllAds() const { return All(); }
};

// An advertisement as the player has it.
class Ads {
public:
    explicit Ads(std::shared_ptr<const AdsRecord> record) : record_(std::move(record)) {}

    int PlayedTimes = 0, PlayedTimesAll = 0;
    ServerDateTimeValue LastPlayTime;

    const AdsRecord& Record() const { return *record_; }
    DateTime NextPlayTime() const { return LastPlayTime.Value() + record_->WaitNext; }  // before, it can't be watched
    void SetupData(const PlayerAdsPlayTimesVo& times);
    void ApplyEnhanceSets(const EnhanceSetsList& sets);        // in place of those before
    std::vector<AdsGoodsStuffItem> GetGoodsStuffList() const;  // all that it pays out, in the order to show it

private:
    std::shared_ptr<const AdsRecord> record_;
    std::vector<AdsGoodsStuffItem> bonuses_;
};

}  // namespace pelagor
