// Whole battles, with the enemy's own card logic on the player's side.
#include "battle/manager/player_battle.h"
#include "config/world/area_table.h"
#include "data/data_center.h"
#include "tests/battle/battle_fixture.h"
#include "tests/servers/new_player.h"

namespace pelagor {
namespace {

// A stage of the game on its own map.
struct PlayedStage {
    // The order matters: the context is built on the views, the map on the context, and the battle
    // uses both. Destruction runs the other way, so the battle goes first.
    TimedViews views;
    BattleContext context;
    BattleMap map;
    std::unique_ptr<IPelagorBattleSystemManager> battle;

    PlayedStage(const Data_WorldMap_Stage& stage, std::uint64_t seed)
        : context(Data().Tables, views, seed), map(context, *mapPlans().GetMap(stage.SceneCode)) {
        battle = CreateBattleSystemManager(context, nullptr, stage.AssemblyCode, {});
        battle->SetBattleMapHandler(&map);
        EXPECT_TRUE(battle->SpawnSoldierBattletower() && battle->SpawnMonsterBattletower());
        battle->SetBattleAutomatically(true);
        battle->BeginFight(0, {});
    }
    // The limit is compared with the battle's own clock and isn't counted from the call, so a
    // second call with the same limit does nothing. It also keeps a battle that never ends from
    // hanging the test.
    void play(float frame, float seconds = 600) {
        while (battle->IsFighting() && battle->GameTime() < seconds) StepBattle(*battle, frame);
    }
    // Where everybody stands, and how they are.
    std::vector<float> picture() const {
        std::vector<float> numbers;
        for (int camp : {0, 1})
            for (auto* role : battle->Camp(camp).Roster.AllRoles().items()) {
                numbers.push_back(role->Position().x);
                numbers.push_back(role->Position().z);
                numbers.push_back(float(role->Life.CurrentHP));
            }
        return numbers;
    }
};

class StagesTest : public testing::Test {
protected:
    NewPlayer player;
    static const Data_WorldMap_Stage& stage(int area, int line, int number) {
        return *Data().Tables.BasicWorldMap.GetStage(area, line, number);
    }
};

TEST_F(StagesTest, ANewPlayerWinsTheFirstStageAtEveryFrameRate) {
    // Steps from 0.05 s down to about 0.007 s, each with five seeds, so a win can't hang on one
    // lucky step size.
    for (float rate : {20.0f, 60.0f, 144.0f}) {
        for (int seed = 0; seed < 5; ++seed) {
            PlayedStage first(stage(1, 1, 1), seed);
            first.play(1 / rate);
            EXPECT_TRUE(first.battle->IsVictory()) << rate << " " << seed;
            EXPECT_GE(first.battle->GetGameStar(), 2) << rate << " " << seed;
            EXPECT_GT(first.battle->Camp(1).Roster.DeathsCount(), 2) << "its monsters put up a fight";

            auto& camp = first.battle->Camp(0);
            for (auto& card : camp.Deck.FightCards()) {
                int hero = card->AppliedRole()->Code();
                EXPECT_GT(camp.Roster.GetDispatchedCountByCode(hero), 0) << "nobody stays at home";
            }
        }
    }
}

TEST_F(StagesTest, TheSameSeedGivesTheSameBattle) {
    PlayedStage one(stage(1, 1, 4), 7), same(stage(1, 1, 4), 7), other(stage(1, 1, 4), 8);
    for (auto* played : {&one, &same, &other}) played->play(1 / 60.0f, 45);
    // Each role gives three numbers, so more than 12 means at least five roles. Two nearly empty
    // fields would be equal without proving anything.
    EXPECT_GT(one.picture().size(), 12u);
    EXPECT_EQ(one.picture(), same.picture());
    EXPECT_NE(one.picture(), other.picture());
}

TEST_F(StagesTest, EveryStageComesToAnEnd) {
    // Areas are counted up from 1 until the table has none, so their numbers must follow on
    // without a gap for every stage to be played.
    for (int area = 1; auto found = Data().Tables.BasicWorldMap.GetArea(area); ++area) {
        for (auto& [lineNo, line] : found->LineList) {
            for (auto& [stageNo, each] : line->StageList) {
                PlayedStage stage(*each, 1);
                // Play gives up after 600 seconds of battle time, and a stage that is still
                // fighting then fails below.
                stage.play(1 / 30.0f);
                EXPECT_FALSE(stage.battle->IsFighting()) << each->Name;
            }
        }
    }
}

}  // namespace
}  // namespace pelagor
