// How hard the stages are: many battles on each, by the card logic with the team that a player has by then. BATTLES is
// how many there are on each stage, with a line about each:
//
//     BATTLES=200 build/release/test_battle --gtest_filter='BalanceTest.*'
#include "battle/manager/battle.h"
#include "config/battle/battle_ai.h"
#include "config/battle/stage_waves.h"
#include "config/battle/waves.h"
#include "config/heroes/models.h"
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "config/trade/property_tables.h"
#include "config/trade/upgrade_needs.h"
#include "config/world/activities.h"
#include "config/world/area_table.h"
#include "core/code_text.h"
#include "core/codes.h"
#include "tests/battle/battle_fixture.h"
#include "tests/battle/growth.h"
#include "tests/battle/parallel.h"

namespace pelagor {
namespace {

// Read once, at the first call; teamOf takes the supply ship from it and Purse what a player owns
// at the start.
const Json& newPlayer() {
    static const auto all = Json::read(CONTENT "/player.json");
    return all;
}

// What all ideas add, if each is as far as the others.
void addIdeas(TypedValueTable& values, const Growth& player, ENUM_PGGroupType group, int kind = 0) {
    auto ideas = tables().BasicTechs.GetAllTechs();
    for (std::size_t i = 0; i < ideas.size(); ++i) {
        // Spreads the levels evenly, with the later ideas ahead: 7 over 3 ideas gives 7/3, 8/3 and
        // 9/3, so levels 2, 2 and 3, again 7 in all. If there are fewer levels than ideas, some
        // stay at 0, and the table must have a set for that too.
        int level = (player.ideas + int(i)) / int(ideas.size());
        auto adds = tables().BasicTechEnhanceSets.GetEnhanceSets(ideas[i]->Code(), level);
        bool isForAll = adds->TargetType() == ENUM_EnhanceTargetType::Group;
        if (adds->TargetGroup == int(group) && (isForAll || adds->TargetCode == kind)) AddEnhance(values, {adds});
    }
}

// Works on a copy, since the role in the tables is shared by all teams and would otherwise grow
// with each of them.
std::shared_ptr<Data_Role> withIdeas(const Data_Role& role, const Growth& player, ENUM_PGGroupType group) {
    auto own = std::make_shared<Data_Role>();
    own->AssignAttr(role);
    addIdeas(own->Additions, player, group, role.RoleClass());
    return own;
}

// The tower goes into cell 0 and the heroes into cells from 1 on, in the order of player.team.
// Skills are written as pairs of code and level, with semicolons between them.
std::shared_ptr<const Data_FightCardAssembly> teamOf(const Growth& player) {
    auto& all = tables();
    TeamSources sources{all.BasicSoldiers, all.BasicBattletowers, all.BasicSkills, all.BasicModels};
    auto team = std::make_shared<Data_FightCardAssembly>(sources);
    auto card = [&](int cell, std::shared_ptr<Data_Role> role, int level, const std::string& skills) {
        TroopSlot slot{role, all.BasicModels.GetModel(role->ModelCode()), level};
        Data_FightCard made{cell, slot, SkillCodeLevelRecord()};
        made.Skill->CodeLevelList.SetupData(skills);
        return made;
    };

    auto tower = withIdeas(*all.BasicBattletowers.GetRole(2010001), player, ENUM_PGGroupType::Battletower);
    team->BattletowerCard = card(0, tower, player.towerLevel, "05-06-0061,1");

    auto risen = player.risenHeroes();
    for (int hero : player.team) {
        // With risen 3 and risenTwice 1, the first hero of the list has 3 stars, the next two have
        // 2 and the others 1. A hero who isn't in it gets its length as place, and so 1 star as
        // long as risen is no larger.
        auto place = std::ranges::find(risen, hero) - risen.begin();
        int stars = 1 + (place < player.risen) + (place < player.risenTwice);
        // Hero 2 with 2 stars has the code 3000000 + 20000 + 2 = 3020002, which the table must
        // know.
        int cell = int(team->Cards.size()) + 1, code = 3000000 + 10000 * stars + hero;
        auto skills = std::to_string(5030020 + hero) + "," + std::to_string(player.talentLevel);
        for (auto& [strike, star] : all.BasicSoldiers.GetRole(code)->AttackMotionBindSkillCodeList)
            if (star == 1) skills += ";" + std::to_string(strike) + ",1";
        if (cell == 1) skills += ";05-01-0002,1";  // the soup that everybody begins with
        auto role = withIdeas(*all.BasicSoldiers.GetRole(code), player, ENUM_PGGroupType::Soldier);
        team->Cards.tryAdd(cell, card(cell, role, player.heroLevel, skills));
    }

    FightCardSupplyShip ship;
    readJson(*newPlayer().find("SupplyShip"), typeOf<FightCardSupplyShip>, &ship);
    team->SupplyShip = std::make_shared<Data_SupplyShip>();
    team->SupplyShip->SetupData(ship);
    addIdeas(*team->SupplyShip->Enhancements, player, ENUM_PGGroupType::SupplyShip);
    return team;
}

struct Outcome {
    bool isWon = false;
    int stars = 0;
    float seconds = 0, quiet = 0;  // quiet: the longest time in which nobody entered or fell
    friend bool operator==(const Outcome&, const Outcome&) = default;
};

// Fights all battles in its constructor; the means only read the outcomes afterwards. The stage is
// kept by reference and must outlive this. The count has to be at least 1, or the means divide by
// zero.
struct Fights {
    const Data_WorldMap_Stage& stage;
    std::vector<Outcome> outcomes;

    Fights(const Data_WorldMap_Stage& stage, const Growth& player, int count, float rate = 60)
        : stage(stage), outcomes(std::size_t(count)) {
        auto packed = GameMessageStatics::CreateWavePackSource();
        auto waves = std::make_shared<StageWaves>(tables().BasicWaves, tables().BasicWaveMonsters);
        EXPECT_TRUE(waves->LoadNow(*packed, StageWaves::FileName(stage.AssemblyCode)));

        auto mind = tables().BasicBattleAITroops.GetTroop(0);
        BattleSetup setup{.Teammates = teamOf(player), .Stage = waves, .TeammateMind = mind};
        // The number of a battle is both its seed and its slot: no two battles write to the same
        // outcome, and the same count gives the same seeds, whichever battle ends first.
        inParallel(count, [&](int seed) { outcomes[std::size_t(seed)] = fight(setup, seed, 1 / rate); });
    }
    template <class F> float mean(F of) const {
        float sum = 0;
        for (auto& one : outcomes) sum += float(of(one));
        return sum / float(outcomes.size());
    }
    float wins() const { return mean([](auto& one) { return one.isWon; }); }
    // Stars are noted in every frame, whoever wins in the end, so those of a lost battle mustn't
    // count.
    float threeStars() const { return mean([](auto& one) { return one.isWon && one.stars == 3; }); }
    float seconds() const { return mean([](auto& one) { return one.seconds; }); }
    float quiet() const { return mean([](auto& one) { return one.quiet; }); }

private:
    // Each battle has views, context and map of its own, so that several can run at once. They are
    // declared before the battle, which uses them, and so outlive it.
    Outcome fight(const BattleSetup& setup, int seed, float frame) const {
        TimedViews views;
        BattleContext context(tables(), views, std::uint64_t(seed));
        BattleMap map(context, *mapPlans().GetMap(stage.SceneCode));
        IPelagorBattleSystemManager battle(context, setup);
        battle.SetBattleMapHandler(&map);
        battle.SpawnSoldierBattletower();
        battle.SpawnMonsterBattletower();
        battle.SetBattleAutomatically(true);
        battle.SetFocusPathIndex(0);  // as the screen has it at first
        battle.BeginFight(0, {});

        Outcome outcome;
        int moved = 0;
        float since = 0;
        // Cuts off a battle that finds no end; the storm's test asks for less than 1190 to tell a
        // defeat from this.
        constexpr float forEver = 1200;
        while (battle.IsFighting() && battle.GameTime() < forEver) {
            StepBattle(battle, frame);
            int now = 0;
            for (int camp : {0, 1}) {
                auto& roster = battle.Camp(camp).Roster;
                now += roster.DispatchedCount() + roster.DeathsCount();
            }
            // exchange keeps the new sum and gives the old one. If they differ, the quiet starts
            // anew: after a last change at 30, a battle at 37.5 has been quiet for 7.5.
            if (std::exchange(moved, now) != now) since = battle.GameTime();
            outcome.quiet = std::max(outcome.quiet, battle.GameTime() - since);
            outcome.stars = battle.GetGameStar();
        }

        outcome.isWon = battle.IsVictory();
        outcome.seconds = battle.GameTime();
        return outcome;
    }
};

// 0 if BATTLES is unset or doesn't begin with a number: the tests then use their own smaller
// counts and print nothing.
int asked() { return std::getenv("BATTLES") ? std::atoi(std::getenv("BATTLES")) : 0; }
const auto& stagesOf(const Growth& player) {
    auto area = tables().BasicWorldMap.GetArea(player.area);
    return area->GetLine(player.line)->StageList;
}

TEST(BalanceTest, StagesCanBeWonByWhoHasGrown) {
    for (auto& player : growth) {
        if (player.area == 1) continue;  // whoever lives through it finds help on the way: first_hour_test.cpp
        for (auto& [number, stage] : stagesOf(player)) {
            Fights fights(*stage, player, std::max(asked(), 10));
            auto& name = stage->AssemblyCode;
            if (asked())
                std::printf("%-8s won %3.0f%%, with three stars %3.0f%%, in %3.0f s, quiet for %2.0f s\n", name.c_str(),
                            fights.wins() * 100, fights.threeStars() * 100, fights.seconds(), fights.quiet());

            EXPECT_GE(fights.wins(), 0.5f) << name;
            EXPECT_GT(fights.threeStars(), 0) << name;
            EXPECT_GT(fights.seconds(), 55) << name;
            EXPECT_LT(fights.seconds(), 200) << name;
            EXPECT_LT(fights.quiet(), 8) << name;
        }
    }
}

TEST(BalanceTest, ANewPlayerHasToGrow) {
    for (auto& player : growth)
        for (auto& [number, stage] : stagesOf(player)) {
            // Compares addresses, so the loop must go over growth by reference; a copy would never
            // be the first player.
            bool isFirstLine = &player == &growth[0];
            // Of 5 battles at most 2 may be won: 2/5 is 0.4, while 3/5 is too much.
            if (!isFirstLine) { EXPECT_LT(Fights(*stage, growth[0], 5).wins(), 0.5f) << stage->AssemblyCode; }
        }
}

TEST(BalanceTest, TheLongStormEndsInDefeatAndLaterForTheStronger) {
    auto storm = tables().BasicActivities.GetActivity(10010003)->GetStage(1, 1, 1);
    auto later = *std::rbegin(growth);
    later.heroLevel = later.towerLevel = 40;  // all that can be had
    later.talentLevel = 9;
    later.risenTwice = later.risen;
    later.ideas = 180;
    Fights weak(*storm, growth[3], std::max(asked(), 3)), strong(*storm, later, std::max(asked(), 3));
    if (asked()) std::printf("Storm    %3.0f s, later %3.0f s\n", weak.seconds(), strong.seconds());
    // Shares can't be negative, so a sum of 0 means that neither team won once.
    EXPECT_EQ(weak.wins() + strong.wins(), 0);
    EXPECT_GT(strong.seconds(), weak.seconds());
    EXPECT_LT(strong.seconds(), 1190) << "nobody has hours for it";
}

// Not only as many battles are won: each one is the same.
TEST(BalanceTest, EveryFrameRateGivesTheSameBattles) {
    for (auto& player : growth)
        for (auto& [number, stage] : stagesOf(player)) {
            if (!asked() && number != 1) continue;
            Fights usual(*stage, player, std::max(asked(), 3));
            for (float rate : {20.0f, 144.0f}) {
                // As many battles as before means the same seeds, so both rates play the same set.
                Fights other(*stage, player, int(usual.outcomes.size()), rate);
                EXPECT_EQ(other.wins(), usual.wins()) << stage->AssemblyCode << " at " << rate;
                // The room left is one frame at 20 a second, 0.05 s.
                EXPECT_NEAR(other.seconds(), usual.seconds(), 0.05f) << stage->AssemblyCode << " at " << rate;
            }
        }
}

// ---- whether the game gives what the teams need ----

struct Purse {
    // Amounts by code, as floats because gains by chance count at their average. They may fall
    // below zero: pay doesn't check, the test looks at the end.
    std::map<int, float> things;
    int playerLevel = 1;

    Purse() {
        for (auto* list : {"Stuff", "Backpack"})
            for (auto& thing : newPlayer().find(list)->items) {
                int code = CodeDataToInt(thing.find("TypeCode")->text);
                auto& amount = thing.find("Attrs")->items[0];
                things[code] = ValueDataToInt(amount.find("Value")->text);
            }
    }
    // Adds the average gain: Qty, or the middle of the range if Qty is 0, times the percentage,
    // where 0 stands for certain. From 2 to 4 things at 25 percent add 3 * 0.25 = 0.75.
    void gain(const std::vector<Data_GainProperty>& gains, bool isFirstTime = true) {
        for (auto& gain : gains) {
            if (!isFirstTime && gain.Category == ENUM_GainCategoryType::FirstPass) continue;
            float amount = gain.Qty ? float(gain.Qty) : float(gain.Min_qty + gain.Max_qty) / 2;
            things[gain.Code] += amount * (gain.Probability > 0 ? gain.Probability / 100 : 1);
        }
        // The level is counted anew from the whole experience, which stays in things: if the first
        // three levels need 100, 150 and 200, then 260 gives level 3 with 10 left.
        auto left = int(things[int(ENUM_UIResourcesType::Experience)]);
        for (playerLevel = 1; left >= tables().BasicPlayerLevelNeeds.GetNeedExp(playerLevel); ++playerLevel)
            left -= tables().BasicPlayerLevelNeeds.GetNeedExp(playerLevel);
    }
    void pay(const std::vector<Data_NeedThings>& price) {
        for (auto& thing : price) things[thing.Code] -= float(thing.Quantity);
    }
    // The points that all levels up to this one need; things are paid at once.
    int raise(const UpgradeNeedTable& needs, int code, int level, int known = 1) {
        int points = 0;
        // The row of a level holds the step to the next, so from 3 to 5 the rows 3 and 4 are paid,
        // and nothing if known has reached level.
        for (int below = known; below < level; ++below) {
            auto need = needs.GetNeedAttr(code, below);
            EXPECT_GE(playerLevel, need->LimitedPlayerLevel) << code << " from level " << below;
            points += need->NeedExpPoint;
            pay(need->NeedThingsList);
        }
        return points;
    }
};

TEST(BalanceTest, TheGameGivesWhatTeamsNeed) {
    constexpr int story = 15010000, storyPoints = 100, tokens = 15050040;
    // This purse only gathers. Each line buys its whole team from a copy, because growth tells how
    // far a team is in total; its entries must stand in the order in which the lines are played.
    Purse all;
    int captain = 1;  // the level when the line before began: who joined there knew as much
    for (auto& player : growth) {
        auto place = std::to_string(player.area) + "-" + std::to_string(player.line);
        Purse purse = all;
        float points = purse.things[story] * storyPoints;

        for (int hero : player.team) {
            bool isThereFromTheFirst = hero <= 2;
            EXPECT_TRUE(isThereFromTheFirst || purse.things[tokens + hero] >= 1)
                << place << ": hero " << hero << " hasn't come yet";

            int known = isThereFromTheFirst ? 1 : captain;
            int needed = purse.raise(tables().BasicSoldierUpgradeNeeds, 3010000 + hero, player.heroLevel, known);
            // heroes learn as much as the player
            points -= std::max(0.0f, float(needed) - purse.things[int(ENUM_UIResourcesType::Experience)]);
            purse.raise(tables().BasicSkillUpgradeNeeds, 5030020 + hero, player.talentLevel);
        }

        auto risen = player.risenHeroes();
        // Matches the stars in teamOf: one payment brings a hero from 1 star to 2, a second to 3.
        for (int i = 0; i < player.risen; ++i)
            for (int star = 1; star <= 1 + (i < player.risenTwice); ++star) {
                int code = 3000000 + 10000 * star + risen[std::size_t(i)];
                purse.pay(tables().BasicRoleVisualUpgradeNeeds.GetVisualNeed(code)->NeedThingsList);
            }

        EXPECT_GE(points, 0) << place;
        EXPECT_LE(player.towerLevel, purse.playerLevel) << place;  // harvests give the stone for it
        constexpr int fromOddJobs = 10;  // keepsakes of a hero whom one wants to rise
        for (auto& [code, amount] : purse.things) {
            int least = code > tokens ? -fromOddJobs : 0;
            EXPECT_GE(amount, least) << place << ": " << code;
        }

        // This and the gains come after the checks: a team has to be paid from what earlier lines
        // gave, and captain must hold the level before this line's gains. Each stage is won three
        // times, with first-pass gains only once.
        captain = purse.playerLevel;
        for (auto& [number, stage] : stagesOf(player))
            for (int win = 0; win < 3; ++win) all.gain(stage->GainPropList, win == 0);
        auto area = tables().BasicWorldMap.GetArea(player.area);
        all.gain(area->GetLine(player.line)->GainPropList);
        if (auto reward = area->StarRewards.find(12 * player.line); reward != area->StarRewards.end())
            all.things[reward->second.GainThingsCode] += float(reward->second.Qty);
    }
}

}  // namespace
}  // namespace pelagor
