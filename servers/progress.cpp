#include "servers/progress.h"

#include "config/all_tables.h"
#include "core/code_text.h"
#include "servers/things.h"

#include <ranges>

namespace pelagor {

static std::string lineCode(int area, int line) { return std::to_string(area) + CodeSeparator + std::to_string(line); }
static std::string stageCode(const Data_WorldMap_Stage& stage) {
    return lineCode(stage.NodeIndex, stage.LineIndex) + CodeSeparator + std::to_string(stage.StageIndex);
}

static std::vector<Stage> stagesOf(const Data_WorldMap_Area& area) {  // in the order in which they are won
    std::vector<Stage> stages;
    for (auto& [lineNo, line] : area.LineList)
        for (auto& [stageNo, stage] : line->StageList) stages.push_back(stage);
    return stages;
}

Stage stageWithId(Rules& rules, int id) {
    for (auto& area : rules->BasicWorldMap.GetAllAreas())
        for (auto& stage : stagesOf(*area))
            if (stage->ID == id) return stage;
    return nullptr;
}

const PlayerStageVo* progressIn(const Player& player, const Data_WorldMap_Stage& stage) {
    auto at = std::ranges::find(player.Stages, stageCode(stage), &PlayerStageVo::Stage_Code);
    return at == player.Stages.end() ? nullptr : &*at;
}

bool isPassed(const Player& player, const Data_WorldMap_Stage& stage) {
    auto progress = progressIn(player, stage);
    return progress && progress->Status == int(ENUM_WorldMap_StageStatus::Pass);
}

// ---- What a victory opens ----

static void open(Player& player, const Data_WorldMap_Stage& stage, Opened& opened) {
    if (progressIn(player, stage)) return;
    player.Stages.push_back({lineCode(stage.NodeIndex, stage.LineIndex), stageCode(stage), int(ENUM_WorldMap_StageStatus::Opened)});
    opened.Stages.push_back(player.Stages.back());
}

static void setStatus(Player& player, int area, ENUM_WorldMap_AreaStatus status, Opened& opened) {
    auto number = std::to_string(area);
    auto at = std::ranges::find(player.Areas, number, &PlayerMapArea::Area_Type);
    auto& own = at == player.Areas.end() ? player.Areas.emplace_back(PlayerMapArea{.Area_Type = number}) : *at;
    own.Status = int(status);
    opened.Areas.push_back(own);
}

// Behind an area lie the next one and its own night. Behind a night lies nothing.
static void finishArea(Player& player, Rules& rules, int area, Opened& opened) {
    constexpr int night = 100;
    setStatus(player, area, ENUM_WorldMap_AreaStatus::Clearance, opened);
    if (area > night) return;
    for (int next : {area + 1, area + night}) {
        auto found = rules->BasicWorldMap.GetArea(next);
        if (!found) continue;
        setStatus(player, next, ENUM_WorldMap_AreaStatus::Processing, opened);
        open(player, *stagesOf(*found).front(), opened);
    }
}

static void openChapters(Player& player, Rules& rules, const Data_WorldMap_Stage& stage, Opened& opened) {
    int id = 0;
    for (auto& own : player.Illustrations)
        for (auto* list : {&own.Atlas, &own.Atlas_sets})
            for (auto& entity : *list) id = std::max(id, entity.ID);
    for (auto& chapter : rules->BasicIlluChapters.GetChapterList()) {
        auto [area, line, number] = chapter->OpenedByStageStruct();
        auto code = codeText(chapter->Code());
        bool isHere = area == stage.NodeIndex && line == stage.LineIndex && number == stage.StageIndex;
        if (!isHere || std::ranges::count(player.Illustrations, code, &PlayerAtlasSectionVo::Code)) continue;
        PlayerAtlasSectionVo own{code};
        for (auto& [cell, illustration] : chapter->Illus) own.Atlas.push_back({.ID = ++id, .TypeCode = codeText(illustration->Code())});
        for (auto& [cell, assembly] : chapter->Asms) own.Atlas_sets.push_back({.ID = ++id, .TypeCode = codeText(assembly->Code())});
        player.Illustrations.push_back(own);
        opened.Chapters.push_back(own);
    }
}

Opened pass(Player& player, Rules& rules, const Data_WorldMap_Stage& stage, int stars) {
    Opened opened;
    bool isFirst = !isPassed(player, stage);
    auto& progress = *std::ranges::find(player.Stages, stageCode(stage), &PlayerStageVo::Stage_Code);
    progress.Status = int(ENUM_WorldMap_StageStatus::Pass);
    progress.Stars = std::max(progress.Stars, stars);
    opened.Stages.push_back(progress);
    if (!isFirst) return opened;

    auto isWon = [&](auto& one) { return isPassed(player, *one); };
    auto area = rules->BasicWorldMap.GetArea(stage.NodeIndex);
    auto all = stagesOf(*area);
    auto next = std::ranges::find_if_not(all, isWon);
    if (next == all.end()) finishArea(player, rules, stage.NodeIndex, opened);
    else open(player, **next, opened);
    if (std::ranges::all_of(area->GetLine(stage.LineIndex)->StageList | std::views::values, isWon))
        opened.LineReward = player.LineRewards.emplace_back(PlayerLineRewardReceiveVO{lineCode(stage.NodeIndex, stage.LineIndex)});
    openChapters(player, rules, stage, opened);
    return opened;
}

// ---- What waits there ----

namespace {

using enum ErrorMsgCode;

Things thingsOf(const std::vector<Data_GainProperty>& gains) {
    Things things;
    for (auto& gain : gains) things.push_back({gain.Code, gain.Qty});
    return things;
}

// The answer can't tell of what found no room, so it waits until there is some. Tried out by a copy of the player.
void mustFit(Player player, Rules& rules, const Things& things) {
    if (!gain(player, rules, things).TemporaryBag.empty()) throw Refusal{Player_bag_full};
}

Values receive(Asked& asked, const Things& things) {
    auto gains = gain(asked.change(), asked.world.rules, things);
    return {gains.Things, gains.Entities};
}

Values receiveLineReward(Asked& asked) {
    auto code = asked.get<std::string>(1);
    auto& rewards = asked.change().LineRewards;
    auto reward = std::ranges::find(rewards, code, &PlayerLineRewardReceiveVO::Line_Code);
    auto numbers = StageNumbers::SplitStageCode(code);
    auto line = asked.world.rules->BasicWorldMap.GetLine(numbers.Area, numbers.Line);
    if (reward == rewards.end() || reward->Receive_Dt.ticks() || !line) throw Refusal{Line_reward_not_found_reward};
    auto things = thingsOf(line->GainPropList);
    mustFit(asked.player(), asked.world.rules, things);
    reward->Receive_Dt = DateTime::localNow();
    return receive(asked, things);
}

int starsIn(const Player& player, const std::string& area) {
    int stars = 0;
    for (auto& stage : player.Stages)
        if (stage.Line_Code.starts_with(area + CodeSeparator)) stars += stage.Stars;
    return stars;
}

Values receiveStarReward(Asked& asked) {
    auto number = asked.get<std::string>(1);
    int stars = asked.get<int>(2);
    auto area = asked.world.rules->BasicWorldMap.GetArea(ValueDataToInt(number));
    auto& areas = asked.change().Areas;
    auto own = std::ranges::find(areas, number, &PlayerMapArea::Area_Type);
    if (!area || !area->StarRewards.contains(stars) || own == areas.end() || starsIn(asked.player(), number) < stars)
        throw Refusal{Area_reward_insufficient_star_qty};
    if (std::ranges::count(own->Star_Receive_Status, stars, &PlayerMapAreaStarReceiveStatus::Star_Qty)) throw Refusal{Area_reward_duplicate_receive};
    auto& reward = area->StarRewards.at(stars);
    Things things{{reward.GainThingsCode, reward.Qty}};
    mustFit(asked.player(), asked.world.rules, things);
    own->Star_Receive_Status.push_back({stars, int(ENUM_WorldMap_RewardStatus::Obtained)});
    return receive(asked, things);
}

}  // namespace

const OperationTable mapOperations{
    {OperationCode::player_receive_line_reward, receiveLineReward},
    {OperationCode::player_receive_area_star_reward, receiveStarReward},
};

}  // namespace pelagor
