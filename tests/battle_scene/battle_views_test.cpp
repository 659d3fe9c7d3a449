// A battle as the player sees it.
#include "battle_scene/battle_views.h"

#include "battle/player_battle.h"
#include "core/engine_clock.h"
#include "core/global_state.h"
#include "data/data_center.h"
#include "engine/objects/driver.h"
#include "engine/pictures/camera.h"
#include "engine/pictures/picture.h"
#include "engine/pictures/renderers.h"
#include "tests/battle/battle_fixture.h"
#include "tests/servers/new_player.h"

namespace pelagor {
namespace {

struct ShownBattle : testing::Test {
    Stage theStage{CONTENT};
    PGEngineTimeBridge clock;
    NewPlayer player;
    std::unique_ptr<BattleSceneViews> views;
    std::unique_ptr<BattleContext> context;
    std::unique_ptr<BattleMap> map;
    std::unique_ptr<IPelagorBattleSystemManager> battle;

    void SetUp() override {
        registerControls();
        registerScene();
        PGTime::SetTimeBridge(&clock);
        theStage.assets.add(std::make_shared<Container>(PACKS));
        theStage.input.screen = {1280, 720};
        ASSERT_TRUE(open("Battle"));

        auto& first = *data().Tables.BasicWorldMap.GetStage(1, 1, 1);
        views = std::make_unique<BattleSceneViews>(BattleStage::Open(first.SceneCode));
        context = std::make_unique<BattleContext>(data().Tables, *views, 1);
        map = std::make_unique<BattleMap>(*context, *mapPlans().GetMap(first.SceneCode));
        PGGlobal.StageWaveAssemblyName = first.AssemblyCode;
        battle = CreateBattleSystemManager(*context, nullptr, ENUM_BattleType::General);
        battle->SetBattleMapHandler(map.get());
        battle->SpawnSoldierBattletower(), battle->SpawnMonsterBattletower();
        battle->SetBattleAutomatically(true);
        battle->BeginFight(first.ID, 0, {});
        look({0, 1.3f, 0}, 57, 28);
    }
    void TearDown() override { PGTime::SetTimeBridge(nullptr); }

    void look(Vec3 at, float distance, float pitch) {  // as the player does: from the right path's side
        auto camera = mainCamera()->object();
        camera->rotation = Quat::euler({pitch, 270, 0});
        camera->position = toWorld(*views->Stage.map, at) - camera->rotation * Vec3(0, 0, distance);
    }
    void play(float seconds) {
        for (float time = 0; time < seconds; time += 1 / 30.0f) {
            stepBattle(*battle, 1 / 30.0f);
            theStage.step(1 / 30.0f);
        }
    }
};

TEST_F(ShownBattle, FightersStandWhereTheBattleSays) {
    play(13.5f);
    std::vector<Vec3> seen;
    for (auto& place : allBelow<BattlePlace>(views->Stage.map.get())) seen.push_back(place->object()->position);
    int fighters = 0;
    for (int camp : {0, 1})
        for (auto* role : battle->Camp(camp).Roster.LiveRoles().items()) {
            ++fighters;
            auto isHere = [&](Vec3 place) { return length(place - role->BodyProxy->Position) < 0.1f; };
            EXPECT_TRUE(std::ranges::any_of(seen, isHere));
        }
    EXPECT_GT(fighters, 4);
    savePicture("pictures/battle.png");
}

TEST_F(ShownBattle, ABattleThatEndsLeavesNothingBehind) {
    play(40);
    battle.reset();
    map.reset();
    context.reset();
    for (int i = 0; i < 20; ++i) theStage.step(0.1f);  // the last sparks fade
    EXPECT_EQ(allBelow<PoolElement>(views->Stage.map.get()).size(), 0u);
    views->Stage.pools->ReleaseAll();
    EXPECT_EQ(views->Stage.pools->object()->children().size(), 0u);
}

}  // namespace
}  // namespace pelagor
