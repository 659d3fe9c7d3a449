// Heroes on screens outside a battle.
#include "battle_scene/ui_role_spawners.h"

#include "battle/behaviour/controller.h"
#include "config/config_tables.h"
#include "core/engine_clock.h"
#include "data/data_center.h"
#include "engine/objects/driver.h"
#include "engine/pictures/camera.h"
#include "engine/pictures/picture.h"
#include "engine/pictures/renderers.h"
#include "tests/servers/new_player.h"

namespace pelagor {
namespace {

struct ShownRoles : testing::Test {
    Stage theStage{CONTENT};
    PGEngineTimeBridge clock;
    NewPlayer player;
    Ref<Object> scene;

    void SetUp() override {
        registerControls();
        registerScene();
        PGTime::SetTimeBridge(&clock);
        theStage.input.screen = {1280, 720};
        ASSERT_TRUE(open("Battle"));
        scene = theStage.create("3DScene");
        auto camera = mainCamera()->object();
        camera->position = {0, 2, -20};
    }
    void TearDown() override { PGTime::SetTimeBridge(nullptr); }
    void play(float seconds) { for (float time = 0; time < seconds; time += 1 / 30.0f) theStage.step(1 / 30.0f); }
    static auto soldier(int number) { return data().Tables.BasicSoldiers.GetRole(3010000 + number); }
};

TEST_F(ShownRoles, AHeroStandsOnAScreenAndCanBeToldToStrike) {
    auto roles = scene->add<GenerateSystemHandler_UI_WithEffect>();
    auto place = theStage.create("Turntable", scene.get());
    place->position = {2, 0, 0};
    place->rotation = Quat::euler({0, 180, 0});
    IRole* hero = roles->GenerateRole(soldier(1), place.get());
    ASSERT_TRUE(hero);
    play(0.5f);
    savePicture("pictures/hero.png");
}

TEST_F(ShownRoles, ASkillIsShownAgainAndAgainWithOnePair) {
    auto preview = scene->add<GenerateSystemHandler_UI_PlaySkill>();
    auto figures = [&] {
        auto models = allBelow<PoolElement>(scene.get());
        return std::ranges::count_if(models, [](auto& model) { return model->object()->name().starts_with("12-0"); });
    };
    constexpr int skill = 5030024, hero = 3010001, monster = 4010001;
    preview->InitialRole(hero, {-3, 0, 0}, monster, {3, 0, 0});
    play(0.5f);
    EXPECT_EQ(figures(), 2);
    for (int time = 0; time < 3; ++time) {
        EXPECT_TRUE(preview->PlaySkill(skill, hero, {-3, 0, 0}, monster, {3, 0, 0}));
        play(0.7f);
        EXPECT_EQ(figures(), 2);
    }
    savePicture("pictures/skill.png");
    EXPECT_FALSE(preview->PlaySkill(skill, 1, {-3, 0, 0}, monster, {3, 0, 0}));
    EXPECT_EQ(figures(), 1);
    preview->ReleaseRole();
    EXPECT_EQ(figures(), 0);
}

}  // namespace
}  // namespace pelagor
