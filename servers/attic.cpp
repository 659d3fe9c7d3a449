/*
 * Runs the attic game, in which players press planks, find things, fight monsters and climb from
 * floor to floor. The state of the game lies in player.Attic; the rules are looked up anew for
 * each request from the area named there. A request first finds the go by its number, then checks
 * that it may do this step, and only then changes anything. Fights lead out of here: beginFight
 * leaves a key in LastFight, and endAtticFight brings the result back to the monster. Points
 * gather across goes and are turned into prizes on request, or by letter later.
 */
#include "servers/attic.h"

#include "config/all_tables.h"
#include "config/attic/go.h"
#include "config/world/activities.h"
#include "core/code_text.h"
#include "servers/activities.h"
#include "servers/day.h"
#include "servers/letters.h"
#include "servers/progress.h"
#include "servers/things.h"

namespace pelagor {

namespace {

using enum ErrorMsgCode;

// What one area needs: `rules` is made from the StepMine of `area`, which is held here together
// with its activity.
struct Attic {
    std::shared_ptr<Data_Activity> activity;
    std::shared_ptr<Data_Activity_Area> area;
    AtticRules rules;
};

// Searches all activities for the area. One without a StepMine counts as unknown, just like a
// wrong number.
Attic atticIn(Rules& rules, int area) {
    for (auto& activity : rules->BasicActivities.GetActivityList())
        for (auto& each : activity->GetDataActivityAreaList())
            if (each->StepMine && each->ID == area) return {activity, each, AtticRules(*each->StepMine, *rules)};
    throw Refusal{Activity_NO_FOUND_AREA_ID};
}

// An ID of 0 means that the player has never begun a go.
bool isUnderWay(const AtticGo& go) { return go.ID && !go.IsOver; }

AtticGo& goWithId(Player& player, int id) {
    // 0 is refused by itself, since it would match a player who has no go yet.
    if (!id || player.Attic.ID != id) throw Refusal{Activity_GAME_NOT_FOUND};
    return player.Attic;
}

AtticGo& goWithStrength(Player& player, int id) {
    auto& go = goWithId(player, id);
    // A go that is over and one without strength get the same refusal. The second can still go on
    // after giveStrength.
    if (go.IsOver || go.Strength < 1) throw Refusal{Activity_STEMP_MINE_CELL_ENTRY_FORBID};
    return go;
}

// An answer that got lost is given again, and nothing happens twice.
Operation once(const Operation& step) {
    auto run = [step](Call& call) {
        // Kept only until a restart; after that, a step that is asked again is run like a new one.
        auto& last = call.changeUntilRestart().LastStep;
        int first = call.get<int>(1), second = call.get<int>(2);
        // Only the last step is remembered. Opening plank 5, then 6, then 5 again runs the third
        // request, which then meets the usual checks.
        bool isAskedAgain = last.operation == step.code && last.first == first && last.second == second;
        if (isAskedAgain) return last.answer;

        // If the step refuses, the line below isn't reached, so a refusal is never stored and the
        // next try is checked anew.
        auto answer = step.run(call);
        last = {step.code, first, second, answer};
        return answer;
    };
    return {step.code, run};
}

bool isPressed(const AtticGo& go, int plank) { return std::ranges::count(go.Pressed, plank); }

// ---- Coming and going ----

struct Lifted {
    // Null if nothing lay under the plank.
    std::shared_ptr<Data_StepMine> found;
    Gains gains;
};

// Each press brings a point, and a second one if something good was there.
Lifted press(Player& player, World& world, const Attic& attic, int plank) {
    // Changes the go itself, strength included, so callers have to read its state afterwards.
    auto found = attic.rules.Press(player.Attic, plank);
    Things things;
    if (found)
        for (auto [code, amount] : found->GainThingsList()) things.push_back({code, amount});
    auto gains = gain(player, world, things);

    // Relies on the order of the enum: kinds after Landmine are good. A press on nothing or on a
    // landmine brings 1 point, one on a good thing 2.
    bool isGood = found && attic.rules.KindOf(found->Code()) > ENUM_StepMine_ItemType::Landmine;
    int points = isGood ? 2 : 1;
    // The points have to stay the last entity, as pressEntrance takes them from the back.
    gains.Entities.push_back(addStuff(player, attic.activity->PointCode, points));  // Things would open a window
    return {found, gains};
}

std::vector<PropertyQtyVo> payAndBegin(Call& call, const Attic& attic) {
    auto& player = call.changeAndSave();
    // The first stage of the area names the tickets. It may be null, and then only free turns let
    // a player in.
    auto entrance = attic.area->GetStage(1, 1);
    auto left = payEntry(player, costToEnter(call, *attic.activity, *attic.area, entrance.get()));

    auto& go = player.Attic;
    // Begin replaces the whole go, so the number is saved first and counted on. After go 4 comes
    // go 5, and late requests for 4 are refused by goWithId.
    int last = go.ID;
    go = attic.rules.Begin(chance());
    go.ID = last + 1;
    go.Area = attic.area->ID;
    return left;
}

// On a new floor, players begin with the plank under the ladder: from there all else can be worked out. After a restart
// the game no longer shows which one that was, so the servers press it.
std::vector<PropertyQtyVo> pressEntrance(Call& call, const Attic& attic) {
    auto& player = call.changeAndSave();
    auto lifted = press(player, call.world, attic, player.Attic.Entrance);
    auto& points = lifted.gains.Entities.back();
    // Tells the new total of points, not what this press added.
    return {{points.ID, points.TypeCode, amountOf(player, attic.activity->PointCode)}};
}

StartedStepMine start(Call& call, const std::string& area) {
    // Has to come first: a free turn or tickets given back here can pay for the entry below.
    forgetUnheardOf(call);
    auto attic = atticIn(call.rules, ValueDataToInt(area));
    auto& player = call.changeAndSave();
    auto& go = player.Attic;

    std::vector<PropertyQtyVo> left;
    // A go in another area, or one that is over, is replaced by a new one that has to be paid.
    // Asking again for the same area just goes on, so a lost answer costs nothing and `once` isn't
    // needed.
    bool goesOn = isUnderWay(go) && go.Area == attic.area->ID;
    if (!goesOn) left = payAndBegin(call, attic);
    else if (go.Pressed.empty()) left = pressEntrance(call, attic);
    // Answers from before this start must not be given again.
    player.LastStep = {};

    int turns = turnsTaken(player, attic.activity->Code);
    return {.GameID = go.ID,
            .EntryCount = turns,
            .Layout = attic.rules.LayoutOf(go),
            .Left = left,
            .HP = go.Strength,
            .Finds = go.Finds};
}

StepMineStair descend(Call& call, int game, int plank) {
    auto& go = goWithStrength(call.changeAndSave(), game);
    auto attic = atticIn(call.rules, go.Area);

    auto* ladder = go.ThingUnder(plank);
    bool isLadder = ladder && attic.rules.KindOf(ladder->Code) == ENUM_StepMine_ItemType::Ladder;
    // The ladder has to be found first; guessing its plank isn't enough.
    if (!isLadder || !isPressed(go, plank)) throw Refusal{Activity_INVALID_STAIR_CELL};

    attic.rules.Descend(go, plank, chance());
    return {go.Strength, attic.rules.LayoutOf(go)};
}

// ---- Planks ----

OpenedStepMineCell open(Call& call, int game, int plank) {
    auto& player = call.changeAndSave();
    auto& go = goWithStrength(player, game);
    auto attic = atticIn(call.rules, go.Area);
    if (!Planks::all().has(plank)) throw Refusal{Activity_NO_STEMP_MINE_CELL_COORDINATE};
    // Both checks come before press, which already gives things and points. What is open is asked
    // of the board, not of Pressed.
    if (attic.rules.BoardOf(go).Open.has(plank)) throw Refusal{Activity_STEMP_MINE_CELL_HAVE_BEEN_OPENED};

    auto [found, gains] = press(player, call.world, attic, plank);
    auto code = found ? codeText(found->Code()) : "";
    // Read after press, so it is the strength that is left.
    return {.HP = go.Strength,
            .Gains = gains.Things,
            .Entities = gains.Entities,
            .Found = code,
            .LastLayerEnd = go.IsOver,
            .TemporaryBag = gains.TemporaryBag};
}

// ---- Monsters ----

AtticThing& monsterAt(Player& player, int game, int plank) {
    // The result points into the go, so a mark set on it is set in the player.
    auto& go = goWithStrength(player, game);
    auto* monster = go.ThingUnder(plank);
    if (!monster || !isPressed(go, plank)) throw Refusal{Activity_INVALID_STAIR_CELL};
    if (monster->IsFought) throw Refusal{Activity_STEMP_MINE_CELL_DUPLICATE_FIGHT};
    return *monster;
}

// The code of the monster leads to its entry in the tables, whose stage code is split into line
// and stage; these are looked up in the area of the go.
std::shared_ptr<Data_WorldMap_Stage> stageOf(Rules& rules, int area, const AtticThing& monster) {
    auto& thing = known(rules->BasicStepMines.GetStepMine(monster.Code), Activity_INVALID_STAIR_CELL);
    auto numbers = StageNumbers::SplitStageCode(thing.ReleatedStage());
    auto stage = atticIn(rules, area).area->GetStage(numbers.Line, numbers.Stage);
    if (!stage) throw Refusal{Activity_STEMP_MINE_NO_DEFINE_MONSTER_STAGE};
    return stage;
}

std::string beginFight(Call& call, int game, int plank, int) {
    auto& player = call.changeAndSave();
    auto& monster = monsterAt(player, game, plank);
    auto stage = stageOf(call.rules, player.Attic.Area, monster);

    // A lost fight leaves this set, so the monster can't be tried again. Only forgetFight clears
    // it.
    monster.IsFought = true;  // whatever comes of it
    // The cost is empty but present. That marks the fight as one the game hasn't heard of yet, so
    // forgetUnheardOf can free the monster again although there is nothing to pay back.
    player.LastFight = {.key = secretText(),
                        .stage = stage->ID,
                        .begun = call.world.clock.running(),
                        .cost = EntryCost(),
                        .plank = monster.Plank};
    return player.LastFight.key;
}

// ---- Points ----

bool hasPrize(const Player& player, int points) {
    return std::ranges::count(player.PointRewards, points, &StepMinePointRewardReceiveStatusVo::Point);
}

Gains receivePrize(Call& call, const std::string& code, int points) {
    auto& player = call.changeAndSave();
    auto& activity = known(call.rules->BasicActivities.GetActivity(CodeDataToInt(code)), Activity_NOT_FOUND_ID);
    // Only the exact number of points of a prize finds it, not one in between.
    auto prize = activity.StepMineRewardPoints.find(points);

    if (!prize) throw Refusal{Activity_NO_SET_RECYCLE_POINT_REWARD};
    // The points are compared, not spent: with 50 of them, prizes for 10, 20 and 50 can all be
    // received.
    if (amountOf(player, activity.PointCode) < points) throw Refusal{Activity_RECYCLE_POINT_NOT_ENOUGH};
    if (hasPrize(player, points)) throw Refusal{Activity_DUPLICATE_RECEIVE_RECYCLE_POINT_REWARD};

    constexpr auto obtained = ENUM_WorldMap_RewardStatus::Obtained;
    player.PointRewards.push_back({codeText(activity.Code), points, int(obtained)});
    return gain(player, call.world, thingsOf(prize->GainPropList));
}

}  // namespace

// ---- What others do to it ----

void mustLackStrength(const Player& player, int game) {
    // Strength is only given to a go that is still under way and has none left.
    if (!isUnderWay(player.Attic) || player.Attic.ID != game) throw Refusal{Activity_GAME_NOT_FOUND};
    if (player.Attic.Strength > 0) throw Refusal{ADS_STEP_MINE_GAME_HP_NON_ZERO};
}

void giveStrength(Player& player, Rules& rules) {
    atticIn(rules, player.Attic.Area).rules.Refresh(player.Attic);
    // The remembered answer may still tell the old strength.
    player.LastStep = {};
}

// Only the refusals of monsterAt matter here, its result is dropped. Nothing needs saving.
void mustAwaitFight(Call& call, int game, int plank) { monsterAt(call.changeUntilRestart(), game, plank); }

void forgetFight(Player& player, int plank) {
    // There may be nothing under that plank any more if the floor has changed.
    if (auto* monster = player.Attic.ThingUnder(plank)) monster->IsFought = false;
    player.LastStep = {};  // or its old key would be told again
}

// Only a fight that is won changes anything. Its floor may have been left meanwhile, its game may be over.
EndedFight endAtticFight(Player& player, Rules& rules, bool isVictory, int seconds) {
    auto& go = player.Attic;
    auto* monster = go.ThingUnder(player.LastFight.plank);
    // After a descent, the same plank number may hide another thing. That one hasn't been fought,
    // so IsFought keeps a late victory from being counted for it.
    bool isStillThere = monster && monster->IsFought && !go.IsOver;

    EndedFight ended;
    if (isVictory && isStillThere) {
        atticIn(rules, go.Area).rules.Win(go, *monster);
        auto stage = stageOf(rules, go.Area, *monster);
        ended.Stars = rules.stars(*stage, seconds);
    }
    // Read after Win, and also filled in for a lost fight, which has no stars to tell.
    ended.StepMineHP = go.Strength;
    ended.LastLayerEnd = go.IsOver;

    player.LastStep = {};
    return ended;
}

void sendForgottenPrizes(Visit& visit) {
    auto& player = visit.player;
    MailInfoVo text{.Subjet = "Found on the stairs",
                    .Sender_Name = "Admiral Biscuit",
                    .Content = "Yours. He has only sat on it."};

    for (auto& activity : visit.world.rules->BasicActivities.GetActivityList()) {
        auto& prizes = activity->StepMineRewardPoints;
        // Activities without such prizes count as 0 points and are skipped, so nothing is taken
        // from the player for them.
        int points = prizes.empty() ? 0 : amountOf(player, activity->PointCode);
        if (!points) continue;

        for (auto& [needed, prize] : prizes) {
            // With 50 points, prizes at 10, 20 and 50, and the first already received, letters go
            // out for 20 and 50.
            bool isForgotten = needed <= points && !hasPrize(player, needed);
            if (isForgotten) writeLetter(player, {text, enclosed(prize.GainPropList)}, visit.now);
        }
        // Takes all the points away once the letters are written, so the next count starts at 0.
        addStuff(player, activity->PointCode, -points);
    }

    // Cleared only after the loop, since hasPrize reads it for every activity.
    player.PointRewards.clear();
    player.LastStep = {};
}

// Steps that would do harm or be refused when repeated are wrapped in `once`; the others can be
// asked again as they are.
const OperationTable atticOperations{
    {ask::StartStepMine, start},
    once({ask::OpenCell, open}),
    once({ask::GoDown, descend}),
    once({ask::StartStepMineFight, beginFight}),
    {ask::ExitStepMine, [](Call& call, int game) {
        // The number stays, so leaving twice is no error and the next go can count on from it.
        goWithId(call.changeAndSave(), game).IsOver = true;
        return Done();
    }},
    // A film gives new strength as soon as it ends. This only says whether it did.
    {ask::ReviveStepMine, [](Call& call, int game) {
        if (goWithId(call.changeUntilRestart(), game).Strength < 1) throw Refusal{ADS_NOT_FOUND_PLAY_RECORD};
        return Done();
    }},
    {ask::GetStepMineArea, [](Call& call, int activity) {
        auto& go = call.player().Attic;
        // A go under way in another activity is answered with 0, like none at all.
        bool waits = isUnderWay(go) && atticIn(call.rules, go.Area).activity->Code == activity;
        return std::to_string(waits ? go.Area : 0);
    }},
    once({ask::TakePointReward, receivePrize}),
};

}  // namespace pelagor
