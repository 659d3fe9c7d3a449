// Entering a stage, and what a fight there brings.
#include "base/random.h"
#include "core/codes.h"
#include "servers/activities.h"
#include "servers/attic.h"
#include "servers/progress.h"
#include "servers/things.h"

namespace pelagor {

namespace {

using enum ErrorMsgCode;

// ---- The way in ----

Things costOf(const Data_WorldMap_Stage& stage) {
    Things things;
    if (stage.ActionCost > 0) things.push_back({int(ENUM_UIResourcesType::Action), stage.ActionCost});
    bool takesTickets = stage.EntryThingsCode > 0 && stage.EntryThingsQty > 0;
    if (takesTickets) things.push_back({stage.EntryThingsCode, stage.EntryThingsQty});
    return things;
}

// Refused where the player may not go, or can't pay for it.
EntryCost costToEnter(Call& call, const FoughtPlace& place) {
    auto& [stage, activity, area] = place;
    auto& player = call.player();
    bool isAttic = area && area->StepMine;
    if (!stage || isAttic) throw Refusal{FIGHT_NOT_ALLOW_ENTRY_STAGE};

    auto status = statusOf(player, activity.get(), *stage);
    if (status == ENUM_WorldMap_StageStatus::Locked) throw Refusal{FIGHT_NOT_ALLOW_ENTRY_STAGE};
    if (activity) return costToEnter(call, *activity, *area, stage.get());

    EntryCost cost{costOf(*stage)};
    afford(player, cost.things, FIGHT_PLAYER_ACTION_POWER_INSUFFICIENT);
    return cost;
}

Done enter(Call& call, int stage, int atticGo, int plank) {
    forgetUnheardOf(call);
    if (atticGo) mustAwaitFight(call, atticGo, plank);
    else costToEnter(call, placeWithId(call.rules, stage));
    return {};
}

StartedFight begin(Call& call, int stage, int) {
    forgetUnheardOf(call);
    auto place = placeWithId(call.rules, stage);
    auto cost = costToEnter(call, place);

    auto& player = call.changeAndSave();
    auto left = payEntry(player, cost);
    player.LastFight = {.key = secretText(),
                        .stage = place.stage->ID,
                        .begun = call.world.clock.running(),
                        .cost = cost};

    constexpr int onTheMap = -1;  // where turns aren't counted
    int turns = place.activity ? turnsTaken(player, place.activity->Code) : onTheMap;
    return {player.LastFight.key, turns, left};
}

Fight& fightWithKey(Call& call, const std::string& key) {
    auto& fight = call.changeUntilRestart().LastFight;
    if (fight.key.empty() || key != fight.key) throw Refusal{FIGHT_Not_found_fight_record};
    fight.cost.reset();
    return fight;
}

// ---- The way out ----

Things drawn(const Data_WorldMap_Stage& stage, bool isFirst) {
    Things things;
    for (auto& gain : stage.GainPropList) {
        bool isThere = gain.Category == ENUM_GainCategoryType::General || isFirst;
        bool isLucky = gain.Probability <= 0 || chance().between(0, 100) <= gain.Probability;
        if (!isThere || !isLucky) continue;

        int amount = gain.Qty ? gain.Qty : chance().below(gain.Min_qty, gain.Max_qty + 1);
        things.push_back({gain.Code, amount});
    }
    return things;
}

int experienceIn(const Things& things) {
    constexpr int experience = int(ENUM_UIResourcesType::Experience);
    auto lesson = std::ranges::find(things, experience, &Data_NeedThings::Code);
    return lesson == things.end() ? 0 : lesson->Quantity;
}

// The heroes of the active team learn as much as the player.
std::vector<GainSoldierPointVo> teachTeam(Player& player, Rules& rules, int points) {
    auto& config = player.Teams.PlayerConfig_Team;
    int active = config ? config->DefaultTeamOrder : 1;

    std::vector<GainSoldierPointVo> taught;
    for (auto& team : player.Teams.Assembllys) {
        if (team.Order != active) continue;
        for (auto& place : team.Sets)
            if (auto* soldier = withId(player.Soldiers, place.RoleID))
                taught.push_back(teachSoldier(player, rules, *soldier, points));
    }
    return taught;
}

EndedFight victory(Player& player, World& world, const FoughtPlace& place, int seconds) {
    auto& rules = world.rules;
    auto& stage = *place.stage;
    bool isFirst = statusOf(player, place.activity.get(), stage) != ENUM_WorldMap_StageStatus::Pass;
    auto things = drawn(stage, isFirst);
    auto gains = gain(player, world, things);

    int points = experienceIn(things);
    auto learnt = teachPlayer(player, rules, 0);  // the points themselves came with the gains
    learnt.add_point = points;
    auto taught = teachTeam(player, rules, points);

    int stars = rules.stars(stage, seconds);
    auto opened = pass(player, rules, place, stars);

    return {.Things = gains.Things,
            .Entities = gains.Entities,
            .TemporaryBag = gains.TemporaryBag,
            .Player = learnt,
            .Soldiers = taught,
            .Stars = stars,
            .Areas = opened.areas,
            .Stages = opened.stages,
            .LineReward = opened.lineReward,
            .Chapters = opened.chapters};
}

// The quickest hero, full of tea, crosses a field in five seconds, and a fight's clock runs half as fast again at most.
// It may be ahead by the frame in which the game heard that the fight may begin.
bool isPossible(bool isVictory, int seconds, double passed) {
    constexpr double quickest = 5, fastest = 1.5, longestFrame = 1;
    return seconds >= (isVictory ? quickest : 0) && seconds <= passed * fastest + longestFrame;
}

// The last two numbers are the heroes that fell and those that were sent. There is nothing to judge about them.
EndedFight end(Call& call, const std::string& key, bool isVictory, int seconds, int, int) {
    auto& fight = fightWithKey(call, key);
    if (fight.answer) return *fight.answer;

    double passed = call.world.isHurried ? seconds : call.world.clock.running() - fight.begun;
    if (!isPossible(isVictory, seconds, passed)) throw Refusal{FIGHT_TIME_NOT_SAME_BETWEEN_CLIENT_AND_SERVER};

    auto place = placeWithId(call.rules, fight.stage);
    bool isStorm = place.activity && place.activity->Category == ENUM_ActivityType::Endless;
    EndedFight ended;
    if (fight.isInAttic()) ended = endAtticFight(call.changeAndSave(), call.rules, isVictory, seconds);
    else if (isVictory && !isStorm) ended = victory(call.changeAndSave(), call.world, place, seconds);
    if (isStorm) standInStorm(call, seconds);  // nobody wins there

    fight.answer = ended;
    return ended;
}

}  // namespace

const OperationTable fightOperations{
    {ask::EnterStepMineStage, enter},  // and EnterStage, which carries only a stage: the rest is 0 then
    {ask::StartFight, begin},
    {ask::ChangeFightSpeed, [](Call& call, const std::string& key, float) {
        fightWithKey(call, key);
        return 0;  // leaves the game's own clock alone
    }},
    {ask::EndFight, end},
    {ask::GetSurvivalRanks, tellRanks},
};

}  // namespace pelagor
