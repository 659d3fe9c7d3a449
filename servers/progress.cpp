/*
 * Looks up map and activity stages, writes down victories with what they open, and hands out
 * rewards for lines and stars. A victory enters through pass(); the first one at a stage goes on
 * to openMore(), which may open a further stage and, on the map, finish an area, set a line's
 * reward waiting and fill the picture book. The changes are made in the Player itself, while
 * Opened collects copies of them for the caller. Line and star rewards are taken later, by
 * requests of their own.
 */
#include "servers/progress.h"

#include "config/all_tables.h"
#include "config/world/area_table.h"
#include "config/world/illustrations.h"
#include "core/code_text.h"
#include "servers/things.h"

#include <ranges>

namespace pelagor {

static std::string lineCode(int area, int line) { return std::to_string(area) + CodeSeparator + std::to_string(line); }

static std::string stageCode(const Data_WorldMap_Stage& stage) {
    return lineCode(stage.NodeIndex, stage.LineIndex) + CodeSeparator + std::to_string(stage.StageIndex);
}

// openMore() takes the first unwon stage of this list as the next, and finishArea() the front one
// as an area's beginning, so both rely on the order.
static std::vector<StageRef> stagesOf(const Data_WorldMap_Area& area) {  // in the order in which they are won
    std::vector<StageRef> stages;
    for (auto& [lineNo, line] : area.LineList)
        for (auto& [stageNo, stage] : line->StageList) stages.push_back(stage);
    return stages;
}

// Searches the map first and the activities after it, so an ID found in both gives the map's
// stage.
FoughtPlace placeWithId(Rules& rules, int id) {
    auto stageIn = [id](const Data_WorldMap_Area& area) {
        auto stages = stagesOf(area);
        auto at = std::ranges::find(stages, id, &Data_WorldMap_Stage::ID);
        return at == stages.end() ? nullptr : *at;
    };

    for (auto& area : rules->BasicWorldMap.GetAllAreas())
        if (auto stage = stageIn(*area)) return {stage};

    for (auto& activity : rules->BasicActivities.GetActivityList())
        for (auto& area : activity->GetDataActivityAreaList())
            if (auto stage = stageIn(*area)) return {stage, activity, area};
    return {};
}

// None for an activity in which nothing has been won yet.
static auto* recordsOf(auto& player, const Data_Activity* activity) {
    if (!activity) return &player.Stages;
    // A won activity stage must not pass for the map stage with the same code, so activities have
    // lists of their own.
    auto own = std::ranges::find(player.ActivityStages, codeText(activity->Code), &PlayerActivityStagesVo::Code);
    return own == player.ActivityStages.end() ? nullptr : &own->stages;
}

// What players have no record of is as the table says.
ENUM_WorldMap_StageStatus statusOf(const Player& player, const Data_Activity* activity,
                                   const Data_WorldMap_Stage& stage) {
    if (auto* records = recordsOf(player, activity)) {
        auto own = std::ranges::find(*records, stageCode(stage), &PlayerStageVo::Stage_Code);
        if (own != records->end()) return ENUM_WorldMap_StageStatus(own->Status);
    }
    return stage.Status();
}

// ---- What a victory opens ----

static PlayerStageVo& record(Player& player, const Data_Activity* activity, const Data_WorldMap_Stage& stage,
                             ENUM_WorldMap_StageStatus status) {
    // The reference returned points into this vector and holds until another record is added, so
    // callers finish with it or copy it first.
    auto* records = recordsOf(player, activity);
    if (!records) {
        PlayerActivityStagesVo none{.Code = codeText(activity->Code)};
        records = &player.ActivityStages.emplace_back(none).stages;
    }

    auto own = std::ranges::find(*records, stageCode(stage), &PlayerStageVo::Stage_Code);
    if (own == records->end()) {
        auto line = lineCode(stage.NodeIndex, stage.LineIndex);
        own = records->insert(own, {line, stageCode(stage)});
    }
    own->Status = int(status);
    return *own;
}

static void open(Player& player, const Data_Activity* activity, const Data_WorldMap_Stage& stage, Opened& opened) {
    using Status = ENUM_WorldMap_StageStatus;
    // Opened and won stages are left alone, so a later call can neither take back a victory nor
    // report the same opening twice.
    if (statusOf(player, activity, stage) != Status::Locked) return;
    opened.stages.push_back(record(player, activity, stage, Status::Opened));
}

static void setStatus(Player& player, int area, ENUM_WorldMap_AreaStatus status, Opened& opened) {
    auto number = std::to_string(area);
    auto at = std::ranges::find(player.Areas, number, &PlayerMapArea::Area_Type);
    auto& own = at == player.Areas.end() ? player.Areas.emplace_back(PlayerMapArea{.Area_Type = number}) : *at;
    own.Status = int(status);
    opened.areas.push_back(own);
}

// A finished area opens the next one and its own night. A finished night opens nothing.
static void finishArea(Player& player, Rules& rules, int area, Opened& opened) {
    setStatus(player, area, ENUM_WorldMap_AreaStatus::Clearance, opened);
    // The check comes after setStatus(), so a finished night is still marked as such.
    if (area > NightArea) return;

    // For area 3 these are 4 and NightArea + 3. Numbers that the table lacks are passed over,
    // which is how the last area ends the chain.
    for (int next : {area + 1, area + NightArea}) {
        auto found = rules->BasicWorldMap.GetArea(next);
        if (!found) continue;
        setStatus(player, next, ENUM_WorldMap_AreaStatus::Processing, opened);
        open(player, nullptr, *stagesOf(*found).front(), opened);
    }
}

// Goes by the map records alone: a stage without a record doesn't open its chapter, whatever
// status the table gives it.
static bool isOpen(const Player& player, const Data_IlluChapter& chapter) {
    auto stage = chapter.Attrs.Text(IlluChapterAttr::OpenedByStageCode);
    auto at = std::ranges::find(player.Stages, stage, &PlayerStageVo::Stage_Code);
    return at != player.Stages.end() && at->Status == int(ENUM_WorldMap_StageStatus::Pass);
}

// Adds the things of the table that the player lacks. False when there were none.
template <class Cells> static bool fill(Player& player, std::vector<EntityVo>& own, const Cells& cells) {
    auto before = own.size();
    for (auto& [cell, thing] : cells) {
        // Compares kinds and not IDs, so a second run over the same table adds nothing and returns
        // false.
        bool isThere = std::ranges::count(own, thing->Code(), kindCode);
        if (!isThere) own.push_back({.ID = nextId(player), .TypeCode = codeText(thing->Code())});
    }
    return own.size() > before;
}

// None while its stage isn't won.
static PlayerAtlasSectionVo* chapterOf(Player& player, const Data_IlluChapter& chapter) {
    auto code = codeText(chapter.Code());
    auto own = std::ranges::find(player.Illustrations, code, &PlayerAtlasSectionVo::Code);
    if (own != player.Illustrations.end()) return &*own;
    if (!isOpen(player, chapter)) return nullptr;
    // Adding may move the other chapters in memory, so a pointer from an earlier call must not be
    // used after this.
    return &player.Illustrations.emplace_back(PlayerAtlasSectionVo{.Code = code});
}

std::vector<PlayerAtlasSectionVo> openChapters(Player& player, Rules& rules) {
    std::vector<PlayerAtlasSectionVo> opened;
    for (auto& chapter : rules->BasicIlluChapters.GetChapterList()) {
        auto* own = chapterOf(player, *chapter);
        if (!own) continue;

        bool hasMorePictures = fill(player, own->Atlas, chapter->Illus);
        // Both fills run before the test; joined in one || expression, the groups would be skipped
        // whenever pictures were added.
        bool hasMoreGroups = fill(player, own->Atlas_sets, chapter->Asms);
        if (hasMorePictures || hasMoreGroups) opened.push_back(*own);
    }
    return opened;
}

// What the first victory at a stage brings besides: the next stage, and rewards for a whole line or area.
static void openMore(Player& player, Rules& rules, const FoughtPlace& place, Opened& opened) {
    auto& [stage, activity, activityArea] = place;
    auto isWon = [&](auto& one) {
        return statusOf(player, activity.get(), *one) == ENUM_WorldMap_StageStatus::Pass;
    };

    // GetArea() searches the map's areas, so a stage of an activity uses the area that was found
    // with it.
    std::shared_ptr<Data_WorldMap_Area> area = activityArea;
    if (!activity) area = rules->BasicWorldMap.GetArea(stage->NodeIndex);
    auto all = stagesOf(*area);
    // The earliest stage not won yet, which needn't be the one after this victory. With stages 1
    // and 2 won and 3 locked, 3 is opened; if 3 is open already, open() does nothing.
    auto next = std::ranges::find_if_not(all, isWon);
    bool isAreaWon = next == all.end();
    if (!isAreaWon) open(player, activity.get(), **next, opened);
    if (activity) return;

    if (isAreaWon) finishArea(player, rules, stage->NodeIndex, opened);
    auto line = area->GetLine(stage->LineIndex);
    bool isLineWon = std::ranges::all_of(line->StageList | std::views::values, isWon);
    // This runs just for a first victory, so the line was incomplete a moment ago and gets its
    // reward entry once.
    if (isLineWon) {
        PlayerLineRewardReceiveVO reward{lineCode(stage->NodeIndex, stage->LineIndex)};
        opened.lineReward = player.LineRewards.emplace_back(reward);
    }
    opened.chapters = openChapters(player, rules);
}

Opened pass(Player& player, Rules& rules, const FoughtPlace& place, int stars) {
    constexpr auto won = ENUM_WorldMap_StageStatus::Pass;
    auto* activity = place.activity.get();
    // Has to be read before record() writes the victory, or no victory would count as the first.
    bool isFirst = statusOf(player, activity, *place.stage) != won;

    Opened opened;
    auto& progress = record(player, activity, *place.stage, won);
    // The best result stays: 3 stars followed by a victory with 1 remain 3.
    progress.Stars = std::max(progress.Stars, stars);
    // Copied before openMore(), which can add records and so leave `progress` dangling.
    opened.stages.push_back(progress);

    if (isFirst) openMore(player, rules, place, opened);
    return opened;
}

Things thingsOf(const std::vector<Data_GainProperty>& gains) {
    Things things;
    for (auto& gain : gains) things.push_back({gain.Code, gain.Qty});
    return things;
}

// ---- What waits there ----

namespace {

using enum ErrorMsgCode;

Received receive(Call& call, const Things& things) {
    auto gains = gainIfItFits(call.changeAndSave(), call.world, things);
    return {gains.Things, gains.Entities};
}

Received receiveLineReward(Call& call, const std::string& code) {
    auto& rewards = call.changeAndSave().LineRewards;
    auto reward = std::ranges::find(rewards, code, &PlayerLineRewardReceiveVO::Line_Code);
    auto numbers = StageNumbers::SplitStageCode(code);
    auto line = call.rules->BasicWorldMap.GetLine(numbers.Area, numbers.Line);

    // Zero ticks mean that the reward hasn't been taken. Once the time is set below, the same
    // request is refused.
    bool isWaiting = reward != rewards.end() && !reward->Receive_Dt.ticks();
    if (!isWaiting || !line) throw Refusal{Line_reward_not_found_reward};

    reward->Receive_Dt = call.now();
    return receive(call, thingsOf(line->GainPropList));
}

int starsIn(const Player& player, const std::string& area) {
    int stars = 0;
    // The separator belongs to the prefix: without it, area 1 would also count the stars of area
    // 12.
    for (auto& stage : player.Stages)
        if (stage.Line_Code.starts_with(area + CodeSeparator)) stars += stage.Stars;
    return stars;
}

Received receiveStarReward(Call& call, const std::string& number, int stars) {
    auto area = call.rules->BasicWorldMap.GetArea(ValueDataToInt(number));
    auto& areas = call.changeAndSave().Areas;
    auto own = std::ranges::find(areas, number, &PlayerMapArea::Area_Type);

    // Later lines depend on this: `own` is dereferenced and StarRewards.at() called only after it
    // has held.
    bool isOffered = area && area->StarRewards.contains(stars) && own != areas.end();
    if (!isOffered || starsIn(call.player(), number) < stars) throw Refusal{Area_reward_insufficient_star_qty};
    // Star marks are remembered by their number: with 12 stars, a reward for 10 can be taken once,
    // and that doesn't use up one for 5.
    bool isTaken = std::ranges::count(own->Star_Receive_Status, stars, &PlayerMapAreaStarReceiveStatus::Star_Qty);
    if (isTaken) throw Refusal{Area_reward_duplicate_receive};

    auto& reward = area->StarRewards.at(stars);
    own->Star_Receive_Status.push_back({stars, int(ENUM_WorldMap_RewardStatus::Obtained)});
    return receive(call, {{reward.GainThingsCode, reward.Qty}});
}

}  // namespace

const OperationTable mapOperations{{ask::TakeLineReward, receiveLineReward}, {ask::TakeStarReward, receiveStarReward}};

}  // namespace pelagor
