/*
 * Builds the tree of areas, lines and stages from table rows, then lays the player's progress over
 * it. Each level's SetupData() makes the level below and files it under the number split from its
 * code, and lookups walk down the same way, giving null as soon as a step finds nothing. Server
 * records change these shared objects in place. Stage records have to be applied before area
 * records, because star rewards are judged by the sum of the stages' stars.
 */
#include "config/world/world_map.h"

#include "base/json.h"
#include "base/log.h"
#include "base/numbers.h"
#include "config/reading/marked_text.h"
#include "core/code_text.h"

namespace pelagor {

// A missing key gives null and adds no entry, unlike the map's own [] operator.
template <class Map> static typename Map::mapped_type findIn(const Map& things, int key) {
    auto at = things.find(key);
    return at == things.end() ? nullptr : at->second;
}

std::vector<Data_GainProperty> ReadGains(const std::vector<GainProp_XML>& rows) {
    // The tables hold quantities as text that may have a fraction, so they are read as float first
    // and then brought into the range of int.
    auto whole = [](const std::string& text) { return saturate<int>(ParseFloatValue(text)); };
    std::vector<Data_GainProperty> gains;
    for (auto& row : rows)
        gains.push_back({.Code = CodeDataToInt(row.Code),
                         .Probability = ParseFloatValue(row.Probability),
                         .Qty = whole(row.Qty),
                         .Min_qty = whole(row.Min_qty),
                         .Max_qty = whole(row.Max_qty),
                         .Category = ENUM_GainCategoryType(whole(row.Category))});
    return gains;
}

// "1-2-5" becomes 1, 2, 5. A line's code such as "1-2" leaves Stage at -1, which the callers test
// to find codes that name no stage.
StageNumbers StageNumbers::SplitStageCode(std::string_view code) {
    auto part = [=](std::size_t index) { return SplitCodeDataToInt(code, CodeSeparator, index); };
    return {part(0), part(1), part(2)};
}

// ---- Stages ----

void Data_WorldMap_Stage::SetupData(const Stage_XML& row) {
    auto [area, line, stage] = StageNumbers::SplitStageCode(row.Code);
    ID = row.ID;
    NodeIndex = area;
    LineIndex = line;
    StageIndex = stage;

    ActionCost = row.ActionCost;
    EntryThingsCode = CodeDataToInt(row.EntryThingsCode);
    EntryThingsQty = row.EntryThingsQty;
    AssemblyCode = row.AssemblyCode;
    SceneCode = row.SceneCode;
    Name = ResolveMessages(row.Name);
    UIDesc = ResolveMessages(row.UIDesc);
    GainPropList = ReadGains(row.GainProperties);
    // Kept as the raw number; Status() decides on each reading what it means.
    status_ = row.DefaultStatus;  // until the servers know better
}

ENUM_WorldMap_StageStatus Data_WorldMap_Stage::Status() const {
    using enum ENUM_WorldMap_StageStatus;
    auto status = ENUM_WorldMap_StageStatus(status_);
    // Just two numbers open a stage, 110 and 111. Everything else counts as Locked, also the 0
    // that a stage has before SetupData().
    return status == Opened || status == Pass ? status : Locked;
}

std::vector<Data_GainProperty> Data_WorldMap_Stage::GetSortedGainPropList() const {
    // The pair as key sorts by category first and by code second, and a later row replaces an
    // earlier one with the same key. General 9, FirstPass 7, General 7 come out as General 7,
    // General 9, FirstPass 7: a thing given in both categories stays in the list once for each.
    std::map<std::pair<ENUM_GainCategoryType, int>, Data_GainProperty> sorted;
    for (auto& gain : GainPropList) sorted[{gain.Category, gain.Code}] = gain;

    std::vector<Data_GainProperty> gains;
    for (auto& [key, gain] : sorted) gains.push_back(gain);
    return gains;
}

// ---- Lines ----

void Data_WorldMap_Line::SetupData(const Line_XML& row) {
    LineNo = StageNumbers::SplitStageCode(row.Code).Line;
    Name = ResolveMessages(row.Name);
    GainPropList = ReadGains(row.GainRewards);

    for (auto& stageRow : row.Items) {
        auto stage = std::make_shared<Data_WorldMap_Stage>();
        stage->SetupData(stageRow);
        // Without a stage number there is no key to file it under. Leaving it out also means that
        // a search for stage -1, from an incomplete code, finds nothing.
        if (stage->StageIndex == -1) {
            tellMisfit(stageRow.Code);
            continue;
        }

        // try_emplace keeps the stage that is already there, so of two with one number the first
        // counts and the second is just logged.
        bool isNew = StageList.try_emplace(stage->StageIndex, stage).second;
        if (!isNew) logError("Stage " + stageRow.Code + " is there twice");
    }
}

std::shared_ptr<Data_WorldMap_Stage> Data_WorldMap_Line::GetStage(int stageNo) const {
    return findIn(StageList, stageNo);
}

int Data_WorldMap_Line::GetTotalStarCount() const {
    int stars = 0;
    for (auto& [number, stage] : StageList) stars += stage->StarCount;
    return stars;
}

// ---- Areas ----

void Data_WorldMap_Area::SetupData(const Area_XML& row) {
    ID = parseNumber<int>(row.Type).value_or(-1);
    Name = ResolveMessages(row.Name);
    // Counted as seen, so the configured status doesn't show up as news in CheckNewRecordStatus().
    SetRecordStatus(ENUM_WorldMap_AreaStatus(row.DefaultStatus), true);

    for (auto& lineRow : row.Items) {
        auto line = std::make_shared<Data_WorldMap_Line>();
        line->SetupData(lineRow);
        // A line without a number is left out with all its stages, as none of them could be
        // reached by number.
        if (line->LineNo == -1) continue;
        bool isNew = LineList.try_emplace(line->LineNo, line).second;
        if (!isNew) logError("Line " + lineRow.Code + " is there twice");
    }

    for (auto& [stars, thing, quantity] : row.StarRewardItems) {
        Data_WorldMap_StarRewards reward{stars, CodeDataToInt(thing), quantity};
        // Filed by the stars needed, since the servers name a reward by that number too. Two
        // rewards for the same number can't both be kept: the first stays.
        bool isNew = StarRewards.try_emplace(stars, reward).second;
        if (!isNew) logError("Area " + row.Type + " has two rewards for " + std::to_string(stars) + " stars");
    }
}

std::shared_ptr<Data_WorldMap_Line> Data_WorldMap_Area::GetLine(int lineNo) const { return findIn(LineList, lineNo); }

std::shared_ptr<Data_WorldMap_Stage> Data_WorldMap_Area::GetStage(int lineNo, int stageNo) const {
    auto line = GetLine(lineNo);
    return line ? line->GetStage(stageNo) : nullptr;
}

int Data_WorldMap_Area::GetAllLineTotalStarCount() const {
    int stars = 0;
    for (auto& [number, line] : LineList) stars += line->GetTotalStarCount();
    return stars;
}

// With `seen` false the last seen status stays behind, and CheckNewRecordStatus() reports a change
// until someone calls it with true.
void Data_WorldMap_Area::SetRecordStatus(ENUM_WorldMap_AreaStatus status, bool seen) {
    Record_Status = status;
    if (seen) lastStatus_ = status;
}

bool Data_WorldMap_Area::CheckNewRecordStatus(bool seen) {
    // Compared before the last seen status is overwritten. Only the two ends count: an area that
    // went from Locked to Processing and back while nobody looked is unchanged.
    bool changed = Record_Status != lastStatus_;
    if (seen) lastStatus_ = Record_Status;
    return changed;
}

void Data_WorldMap_Area::SetStarRewardStatus(int starCount, ENUM_WorldMap_RewardStatus status) {
    auto reward = StarRewards.find(starCount);
    // A star count for which the tables have no reward is ignored.
    if (reward != StarRewards.end()) reward->second.Record_RewardStatus = status;
}

void Data_WorldMap_Area::RefreshStarRewards() {
    using enum ENUM_WorldMap_RewardStatus;
    int stars = GetAllLineTotalStarCount();
    for (auto& [needed, reward] : StarRewards) {
        bool isReached = needed <= stars;
        // Moves a reward one way only, so Obtained isn't undone and Available isn't taken back.
        // With 12 stars, a reward for 10 becomes available and one for 20 stays as it is.
        if (isReached && reward.Record_RewardStatus == Unavailable) reward.Record_RewardStatus = Available;
    }
}

// ---- What servers say ----

std::shared_ptr<Data_WorldMap_Line> WorldMapAreas::GetLine(int areaNo, int lineNo) const {
    auto area = GetArea(areaNo);
    return area ? area->GetLine(lineNo) : nullptr;
}

std::shared_ptr<Data_WorldMap_Stage> WorldMapAreas::GetStage(int areaNo, int lineNo, int stageNo) const {
    auto area = GetArea(areaNo);
    return area ? area->GetStage(lineNo, stageNo) : nullptr;
}

// What servers send may be a number that has no meaning.
static ENUM_WorldMap_AreaStatus areaStatusOf(int number) {
    using enum ENUM_WorldMap_AreaStatus;
    // The known numbers run without a gap from 120 to 123, so a range check is enough. A new
    // status must be put between these two ends to be accepted.
    bool isKnown = number >= int(Processing) && number <= int(Locked);
    return isKnown ? ENUM_WorldMap_AreaStatus(number) : Locked;
}

static ENUM_WorldMap_RewardStatus rewardStatusOf(int number) {
    using enum ENUM_WorldMap_RewardStatus;
    auto status = ENUM_WorldMap_RewardStatus(number);
    // 2 and 3 are taken as they are; 1 and every unknown number become Unavailable, which
    // RefreshStarRewards() may still raise.
    return status == Available || status == Obtained ? status : Unavailable;
}

std::vector<std::shared_ptr<Data_WorldMap_Area>> WorldMapAreas::ApplyMapAreas(const std::vector<PlayerMapArea>& areas,
                                                                              bool seen) const {
    std::vector<std::shared_ptr<Data_WorldMap_Area>> changed;
    for (auto& [number, status, rewards] : areas) {
        auto areaNo = parseNumber<int>(number);
        // A number that can't be read is treated like an area that isn't there: the record is
        // skipped and the others still apply.
        auto area = areaNo ? GetArea(*areaNo) : nullptr;
        if (!area) continue;

        area->SetRecordStatus(areaStatusOf(status), seen);
        for (auto& reward : rewards) area->SetStarRewardStatus(reward.Star_Qty, rewardStatusOf(reward.Status));
        // Must follow the servers' statuses: a reward that they call unavailable becomes available
        // if the stars suffice, and the other order would overwrite that.
        area->RefreshStarRewards();
        changed.push_back(std::move(area));
    }
    return changed;
}

std::vector<std::shared_ptr<Data_WorldMap_Stage>> WorldMapAreas::ApplyStages(
    const std::vector<PlayerStageVo>& stages) const {
    std::vector<std::shared_ptr<Data_WorldMap_Stage>> changed;
    for (auto& record : stages) {
        auto [areaNo, lineNo, stageNo] = StageNumbers::SplitStageCode(record.Stage_Code);
        auto stage = GetStage(areaNo, lineNo, stageNo);
        if (!stage) continue;

        stage->SetStatus(record.Status);
        // The status is replaced, but stars only rise: a record with 2 stars leaves a best result
        // of 3.
        stage->RaiseStarCount(record.Stars);
        changed.push_back(std::move(stage));
    }
    return changed;
}

void WorldMapAreas::ApplyLineReward(const PlayerLineRewardReceiveVO& reward) const {
    using enum ENUM_WorldMap_RewardStatus;
    auto numbers = StageNumbers::SplitStageCode(reward.Line_Code);
    auto line = GetLine(numbers.Area, numbers.Line);
    // Zero ticks stand for a reward not yet received. That a record exists at all makes the reward
    // at least Available.
    bool isObtained = reward.Receive_Dt.ticks() != 0;
    if (line) line->RewardReceivedStatus = isObtained ? Obtained : Available;
}

void WorldMapAreas::ApplyWorldMap(const std::vector<PlayerMapArea>& areas, const std::vector<PlayerStageVo>& stages,
                                  const std::vector<PlayerLineRewardReceiveVO>& lineRewards) const {
    ApplyStages(stages);  // first: the areas' rewards depend on their stars
    // Taken as seen, so this loading of the whole map doesn't mark areas as changed.
    ApplyMapAreas(areas, true);
    for (auto& reward : lineRewards) ApplyLineReward(reward);
}

}  // namespace pelagor
