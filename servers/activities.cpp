/*
 * Decides whether a player may enter an activity and for what price, and keeps the weekly ranks of
 * the storm. Entering takes two steps: costToEnter checks and names the price, payEntry takes it.
 * The price can be kept with the fight, so that forgetUnheardOf can give it back later. Storm
 * times are stored with each player by week; the ranks are worked out from them whenever they are
 * needed, for the table as for the prizes.
 */
#include "servers/activities.h"

#include "config/all_tables.h"
#include "config/global_params.h"
#include "config/world/activities.h"
#include "core/code_text.h"
#include "core/number_format.h"
#include "servers/attic.h"
#include "servers/day.h"
#include "servers/letters.h"
#include "servers/things.h"

namespace pelagor {

using enum ErrorMsgCode;

// ---- The way in ----

namespace {

// Filled by position below, and all four have the same type, so a changed order of fields would
// swap the refusals without an error.
struct ClosedCodes { ErrorMsgCode level, date, day, time; };

constexpr ClosedCodes activityClosed{ACTIVITY_INSUFFICIENT_PLAYER_LV, ACTIVITY_NOT_OPEN_DATE, ACTIVITY_NOT_OPEN_DAY,
                                     ACTIVITY_NOT_OPEN_TIME};
constexpr ClosedCodes areaClosed{ACTIVITY_INSUFFICIENT_PLAYER_LV_FOR_SUB_ITEM, ACTIVITY_NOT_OPEN_DATE_FOR_SUB_ITEM,
                                 ACTIVITY_NOT_OPEN_DAY_FOR_SUB_ITEM, ACTIVITY_NOT_OPEN_TIME_FOR_SUB_ITEM};

// The first check that fails decides what the player hears: with too low a level on a wrong date,
// it is the level.
void mustBeOpen(const ReleaseTimes& times, int level, DateTime now, const ClosedCodes& codes) {
    if (!times.IsMeetPlayerLevel(level)) throw Refusal{codes.level};
    if (!times.CheckDate(now)) throw Refusal{codes.date};
    if (!times.CheckFrequency(now)) throw Refusal{codes.day};
    if (!times.CheckTime(now)) throw Refusal{codes.time};
}

}  // namespace

// Looks the activity up by its code as text and adds an entry if there is none, so the result can
// be counted up at once. The reference points into the player's list and shouldn't be kept across
// another call, which may add to that list.
int& turnsTaken(Player& player, int activity) {
    auto code = codeText(activity);
    auto at = std::ranges::find(player.Activities, code, &PlayerActivityStatusVo::Code);
    if (at == player.Activities.end()) at = player.Activities.insert(at, {.Code = code});
    return at->Entry_Count;
}

EntryCost costToEnter(Call& call, const Data_Activity& activity, const Data_Activity_Area& area,
                      const Data_WorldMap_Stage* entry) {
    // Nothing is paid here, but turnsTaken may add an entry and so needs a player that can be
    // changed.
    auto& player = call.changeUntilRestart();
    auto now = call.now();
    mustBeOpen(activity, player.Info.lv, now, activityClosed);
    mustBeOpen(area, player.Info.lv, now, areaClosed);
    bool isStorm = activity.Category == ENUM_ActivityType::Endless;
    // The storm has one more closed time, the weekly window, and refuses with the code for a wrong
    // day.
    if (isStorm && call.rules->BasicGlobalParams.IsInWeeklyWindow(now)) throw Refusal{ACTIVITY_NOT_OPEN_DAY};

    // With a maximum of 3 and two turns taken, the third is still free; after it only tickets
    // help.
    bool hasFreeTurn = turnsTaken(player, activity.Code) < activity.MaxEntryTimes;
    if (hasFreeTurn) return {.freeTurnOf = activity.Code};

    // `entry` may be null, and then there are no tickets to pay with.
    bool takesTickets = entry && entry->EntryThingsQty > 0;
    if (!takesTickets) throw Refusal{FIGHT_OVER_ACTIVITY_MAX_ENTRY_TIMES};
    EntryCost tickets{.things = {{entry->EntryThingsCode, entry->EntryThingsQty}}};
    afford(player, tickets.things, FIGHT_OVER_ACTIVITY_MAX_ENTRY_TIMES);
    return tickets;
}

// A free turn comes without things and tickets without freeTurnOf, so a cost from costToEnter
// takes one or the other.
std::vector<PropertyQtyVo> payEntry(Player& player, const EntryCost& cost) {
    if (cost.freeTurnOf) ++turnsTaken(player, cost.freeTurnOf);
    return pay(player, cost.things, FIGHT_PLAYER_ACTION_POWER_INSUFFICIENT);
}

static void giveBack(Player& player, World& world, const EntryCost& cost) {
    if (cost.freeTurnOf) {
        int& taken = turnsTaken(player, cost.freeTurnOf);
        // From a count already set back to 0 this would otherwise make -1, which is one free turn
        // too many.
        taken = std::max(taken - 1, 0);  // a new day may have begun
    }
    gain(player, world, cost.things);
}

void forgetUnheardOf(Call& call) {
    // A cost that is still there marks a fight the game hasn't heard of. Looking at the unchanged
    // player first avoids a save when there is nothing to undo.
    if (!call.player().LastFight.cost) return;

    auto& player = call.changeAndSave();
    // Empties LastFight before anything is given back, so a second call finds no cost and can't
    // pay twice.
    auto fight = std::exchange(player.LastFight, {});
    giveBack(player, call.world, *fight.cost);
    if (fight.isInAttic()) forgetFight(player, fight.plank);
}

// ---- The storm ----

namespace {

// They fill the ranks beside the real players. With these times, a player needs more than 900
// seconds for the first place.
constexpr struct { std::string_view name; int seconds; } neighbours[] = {
    {"Ruta", 900}, {"Dagny", 480}, {"Cormac", 340}, {"Ottilie", 300}, {"Wanda", 280}, {"Hamish", 265},
    {"Ines", 250}, {"Bruno", 235}, {"Perle", 210}, {"Oskar", 180}, {"Tilda", 150}, {"Marlow", 120}};

std::vector<PlayerSurvivalRankVo> ranksOf(int week, const World& world) {
    std::vector<PlayerSurvivalRankVo> ranks;
    for (auto& [name, seconds] : neighbours) ranks.push_back({0, 0, std::string(name), seconds});
    for (auto& [id, player] : world.players.all())
        for (auto& storm : player.Storms)
            if (storm.Week == week) ranks.push_back({0, id, player.Info.playerName, storm.Seconds});

    // The neighbours were added first and the sort is stable, so they win a tie: a lone player
    // with 300 seconds comes after Ottilie, in place 5.
    std::ranges::stable_sort(ranks, std::greater(), &PlayerSurvivalRankVo::Survival_time);
    for (int rank = 0; auto& row : ranks) row.Rank = ++rank;
    return ranks;
}

// Players who haven't stood in the storm that week have rank -1.
PlayerSurvivalRankVo rowOf(const Player& player, const std::vector<PlayerSurvivalRankVo>& ranks) {
    auto own = std::ranges::find(ranks, player.Info.ID, &PlayerSurvivalRankVo::Player_ID);
    return own == ranks.end() ? PlayerSurvivalRankVo{.Rank = -1} : *own;
}

void sendPrize(Visit& visit, int week) {
    auto& player = visit.player;
    // The week comes from the player's own Storms, so a row is expected here. The place is worked
    // out now, from the stored times of all players.
    auto own = rowOf(player, ranksOf(week, visit.world));
    auto time = SurvivalTimeText(own.Survival_time);
    MailInfoVo text{.Subjet = "Place " + std::to_string(own.Rank),
                    .Sender_Name = "The harbour office",
                    .Content = "You stood for " + time + ". We counted twice, the second time indoors."};

    for (auto& activity : visit.world.rules->BasicActivities.GetActivityList())
        for (auto& prize : activity->SurvivalRankRewardRankList) {
            // Both ends count: a range from 4 to 10 includes places 4 and 10. Ranges that overlap
            // bring a letter each.
            bool isWon = prize.StartRank <= own.Rank && own.Rank <= prize.EndRank;
            if (isWon) writeLetter(player, {text, enclosed(prize.GainPropList)}, visit.now);
        }
}

}  // namespace

void standInStorm(Call& call, int seconds) {
    auto& player = call.changeAndSave();
    // Goes by Renewed, as tellRanks does, so that a time shows up in the table the player is told.
    int week = weekOf(player.Renewed, call.rules);
    auto storm = std::ranges::find(player.Storms, week, &WeekInStorm::Week);
    if (storm == player.Storms.end()) storm = player.Storms.insert(storm, {.Week = week});
    // Only the best time of a week stays: 200 seconds after 340 change nothing.
    storm->Seconds = std::max(storm->Seconds, seconds);
}

void sendStormPrizes(Visit& visit) {
    int thisWeek = weekOf(visit.now, visit.world.rules);
    for (auto& storm : visit.player.Storms) {
        bool isOver = storm.Week < thisWeek;
        // HasPrize is set before sending, so each week is dealt with once; the running week isn't
        // marked, as isOver is tested first. The entry stays in Storms, because the ranks of
        // others who come later still count it.
        if (isOver && !std::exchange(storm.HasPrize, true)) sendPrize(visit, storm.Week);
    }
}

SurvivalRanks tellRanks(Call& call, const std::string& code) {
    auto& activity = known(call.rules->BasicActivities.GetActivity(CodeDataToInt(code)), Activity_NOT_FOUND_ID);
    // An activity that isn't a storm is refused like one that doesn't exist.
    if (activity.Category != ENUM_ActivityType::Endless) throw Refusal{Activity_NOT_FOUND_ID};

    auto& player = call.player();
    auto ranks = ranksOf(weekOf(player.Renewed, call.rules), call.world);
    auto own = rowOf(player, ranks);
    return {ranks, own.Rank, own.Survival_time};
}

}  // namespace pelagor
