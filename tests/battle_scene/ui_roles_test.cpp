// Heroes on screens outside a battle.
#include "battle/behaviour/controller.h"
#include "battle_scene/controls/battle_handler.h"
#include "battle_scene/ui_role_spawners.h"
#include "config/all_tables.h"
#include "config/heroes/roles.h"
#include "core/engine_clock.h"
#include "data/data_center.h"
#include "engine/driver/driver.h"
#include "engine/driver/picture.h"
#include "engine/pictures/camera_picture.h"
#include "engine/pictures/renderers.h"
#include "engine/screens/scene_painter.h"
#include "tests/servers/new_player.h"
#include "ui/components.h"
#include "ui/world/role_model_cell.h"

namespace pelagor {
namespace {

// Google Test builds a new fixture for each test, so no roles or clock settings carry over through
// its members. A failed ASSERT in SetUp skips the test body, so the tests can rely on the opened
// battle.
struct ShownRoles : testing::Test {
    Stage theStage{CONTENT};
    PGEngineTimeBridge clock;
    NewPlayer player;
    Ref<Object> scene;

    void SetUp() override {
        registerControls();
        registerScene();
        RegisterScreen<MonoUI_BattleHandler>();
        RegisterScreenParts();
        // PGTime is handed the address of a fixture member, so TearDown must replace it with null
        // before the fixture is destroyed.
        PGTime::SetTimeBridge(&clock);
        theStage.assets.add(std::make_shared<Container>(PACKS));
        theStage.input.screen = {1280, 720};
        ASSERT_TRUE(open("Battle"));
        scene = theStage.create("3DScene");
        auto camera = mainCamera()->object();
        camera->position = {0, 2, -20};
    }
    void TearDown() override { PGTime::SetTimeBridge(nullptr); }
    // Time passes in whole steps of 1/30 s until their sum reaches `seconds`, so part of a step
    // counts as a full one: 0.05 would take two.
    void play(float seconds) { for (float time = 0; time < seconds; time += 1 / 30.0f) theStage.step(1 / 30.0f); }
    static auto soldier(int number) { return Data().Tables.BasicSoldiers.GetRole(3010000 + number); }
};

TEST_F(ShownRoles, AHeroStandsOnAScreenStrikesWhenTappedAndMakesRoomForTheNext) {
    auto cell = theStage.instantiate("obj_RoleModelCell", scene.get())->get<OBJ_RoleModelCell>();
    cell->SetData(soldier(1));
    cell->SetFocus(true);
    play(0.5f);
    EXPECT_EQ(cell->Role()->RoleCode(), 3010001);
    EXPECT_FLOAT_EQ(cell->PlayAttack(), 0.6f);
    play(0.3f);
    savePicture("pictures/hero.png");

    for (int number : {2, 3, 4, 5}) {
        cell->SetData(soldier(number));
        play(0.1f);
        auto shown = allBelow<SolidRenderer>(scene.get());
        // `all_of` holds for an empty list, so without the first check a cell that shows nothing
        // would pass. The second check also fails if any renderer below the scene is switched off,
        // such as one left over from the role before.
        EXPECT_TRUE(!shown.empty() && std::ranges::all_of(shown, [](auto& part) { return part->object()->active(); }));
        EXPECT_EQ(cell->Role()->RoleCode(), 3010000 + number);
    }

    // Null empties the cell: the role goes, and its renderers with it.
    cell->SetData(nullptr);
    play(0.1f);
    EXPECT_EQ(cell->Role(), nullptr);
    EXPECT_TRUE(allBelow<SolidRenderer>(scene.get()).empty());
}

TEST_F(ShownRoles, ACameraShowsAHeroInAPicture) {
    auto snapshot = UIObj_RoleSnapshot::Create(nullptr, 512, 512);
    snapshot->StartPosition = {0, 200, 0};
    snapshot->SetIndexPosition(0);
    snapshot->SetRoleRotation(30);
    snapshot->RoleModelCell->SetData(Data().Tables.BasicMonsters.GetRole(4010009));  // the largest are shown smaller
    play(0.2f);
    takePicture();
    auto picture = snapshot->RenderCamera->texture->read();
    picture.save("pictures/snapshot.png");
    // The corner must stay see-through while the middle of the 512 by 512 picture is covered, so
    // the hero is drawn without a background.
    EXPECT_EQ(unpack(picture.at(5, 5)).a, 0);
    EXPECT_EQ(unpack(picture.at(256, 256)).a, 1);
}

TEST_F(ShownRoles, ASkillIsShownAgainAndAgainWithOnePair) {
    auto preview = scene->add<GenerateSystemHandler_UI_PlaySkill>();
    // Counts only pooled objects named like a model's code, such as 12-01-0001, so that a skill's
    // glows, which are pooled too, don't disturb the number.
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
        // Still two after every round: a repeated skill takes the pair that is there instead of
        // adding another.
        EXPECT_EQ(figures(), 2);
    }
    savePicture("pictures/skill.png");
    // There is no skill to show with hero 1, but the call still changes the scene: one figure of
    // the pair is gone afterwards.
    EXPECT_FALSE(preview->PlaySkill(skill, 1, {-3, 0, 0}, monster, {3, 0, 0}));
    EXPECT_EQ(figures(), 1);
    preview->ReleaseRole();
    EXPECT_EQ(figures(), 0);

    // The player leaves the page in the middle of it, and comes back.
    EXPECT_TRUE(preview->PlaySkill(skill, hero, {-3, 0, 0}, monster, {3, 0, 0}));
    // The skill is cut off after 0.7 s, and the scene is off for 2 s and on again for 2 s. The
    // last check looks at all pooled objects, not just figures, so an effect that outlives its
    // pair is found.
    play(0.7f);
    preview->ReleaseRole();
    scene->setOn(false);
    play(2);
    scene->setOn(true);
    play(2);
    EXPECT_TRUE(allBelow<PoolElement>(scene.get()).empty()) << "a glow has stayed";
}

TEST_F(ShownRoles, ASkillForTheArrivalIsShownOnce) {
    auto preview = scene->add<GenerateSystemHandler_UI_PlaySkill>();
    constexpr int expressDelivery = 5030022, hero = 3010002, monster = 4010001;
    // Nobody calls InitialRole here, so PlaySkill has to bring the pair itself.
    EXPECT_TRUE(preview->PlaySkill(expressDelivery, hero, {-3, 0, 0}, monster, {3, 0, 0}));
    play(0.1f);
    auto isGlow = [](auto& model) { return model->object()->name().starts_with("glow_wind"); };
    EXPECT_EQ(std::ranges::count_if(allBelow<PoolElement>(scene.get()), isGlow), 1);
}

}  // namespace
}  // namespace pelagor
