// A battle as the player sees it.
#include "battle/behaviour/controller.h"
#include "battle/manager/player_battle.h"
#include "battle_scene/controls/battle_handler.h"
#include "config/world/area_table.h"
#include "core/engine_clock.h"
#include "data/data_center.h"
#include "engine/driver/driver.h"
#include "engine/driver/picture.h"
#include "engine/objects/container_file.h"
#include "engine/pictures/camera.h"
#include "engine/screens/scene_painter.h"
#include "tests/battle/battle_fixture.h"
#include "tests/servers/new_player.h"

namespace pelagor {
namespace {

// Builds a real scene and a battle that draws into it, and steps both together. The content folder
// is a parameter so that a derived fixture can run the same battle on other files. The members are
// declared in the order in which they depend on each other, so the battle is destroyed before the
// map, the context and the views it works with.
struct ShownBattle : testing::Test {
    explicit ShownBattle(const std::string& content = CONTENT) : theStage(content) {}
    Stage theStage;
    PGEngineTimeBridge clock;
    NewPlayer player;
    std::unique_ptr<BattleSceneViews> views;
    std::unique_ptr<BattleContext> context;
    std::unique_ptr<BattleMap> map;
    std::unique_ptr<IPelagorBattleSystemManager> battle;

    void SetUp() override {
        registerControls();
        registerScene();
        RegisterScreen<MonoUI_BattleHandler>();
        PGTime::SetTimeBridge(&clock);
        theStage.assets.add(std::make_shared<Container>(PACKS));
        theStage.input.screen = {1280, 720};
        ASSERT_TRUE(open("Battle"));

        auto& first = *Data().Tables.BasicWorldMap.GetStage(1, 1, 1);
        // From here each object needs the one before: the views the opened scene, the context the
        // views, the map the context.
        views = std::make_unique<BattleSceneViews>(BattleStage::Open(first.SceneCode));
        context = std::make_unique<BattleContext>(Data().Tables, *views, 1);
        map = std::make_unique<BattleMap>(*context, *mapPlans().GetMap(first.SceneCode));
        battle = CreateBattleSystemManager(*context, nullptr, first.AssemblyCode, {});
        battle->SetBattleMapHandler(map.get());
        battle->SpawnSoldierBattletower();
        battle->SpawnMonsterBattletower();
        battle->SetBattleAutomatically(true);
        battle->BeginFight(0, {});
        look({0, 1.3f, 0}, 57, 28);
    }
    // The clock is a member and dies with the fixture, so the pointer to it has to be taken back
    // first.
    void TearDown() override { PGTime::SetTimeBridge(nullptr); }

    void look(Vec3 at, float distance, float pitch) {  // as the player does: from the right path's side
        auto camera = mainCamera()->object();
        camera->rotation = Quat::euler({pitch, 270, 0});
        // The point is given in the map's own coordinates and turned into the world's. The camera
        // then backs away along its own z axis, so the point stays in the middle of the picture at
        // any pitch.
        camera->position = toWorld(*views->Ground.Map, at) - camera->rotation * Vec3(0, 0, distance);
    }
    void play(float seconds) {
        // The battle steps before the scene, which then shows the new state. A time shorter than
        // 1/30 s is played as one step of just that length, which strips of 1/60 s rely on. Longer
        // times use whole steps and may run over by a part of one.
        for (float time = 0; time < seconds; time += 1 / 30.0f) {
            StepBattle(*battle, std::min(seconds, 1 / 30.0f));
            theStage.step(std::min(seconds, 1 / 30.0f));
        }
    }
};

TEST_F(ShownBattle, FightersStandWhereTheBattleSays) {
    play(13.5f);
    std::vector<Vec3> seen;
    // A figure may be drawn a little beside its role. Taking that offset away gives the place the
    // battle means.
    for (auto& place : allBelow<BattlePlace>(views->Ground.Map.get()))
        seen.push_back(place->object()->position - place->Beside);

    int fighters = 0;
    for (int camp : {0, 1})
        for (auto* role : battle->Camp(camp).Roster.LiveRoles().items()) {
            ++fighters;
            auto isHere = [&](Vec3 place) { return length(place - role->BodyProxy->Position) < 0.1f; };
            EXPECT_TRUE(std::ranges::any_of(seen, isHere));
        }
    // Without enough fighters on the field the loop above would prove little.
    EXPECT_GT(fighters, 4);
    savePicture("pictures/battle.png");
}

TEST_F(ShownBattle, WhatMissesIsNotSeenBelowTheGround) {
    float lowest = 0;
    // Looks every 0.2 s through 40 seconds of battle. The lowest height starts at 0, so only what
    // sinks below the ground can change it.
    for (int i = 0; i < 200; ++i) {
        play(0.2f);
        for (auto& thing : allBelow<PoolElement>(views->Ground.Map.get()))
            lowest = std::min(lowest, thing->object()->position.y);
    }
    EXPECT_GT(lowest, -0.5f);
}

TEST_F(ShownBattle, InACrowdTheWorstOffShowsHisLife) {
    // The first three stand within one unit of each other, and only the one with the least life,
    // 0.2, may show its bar. The fourth is 8 away, outside the crowd, and shows its bar although
    // it is hardly hurt.
    struct { float place, life; bool isSeen; Ref<UI_LifeBar_PoolElm> bar; } crowd[] = {
        {0, 0.9f, false}, {0.5f, 0.2f, true}, {1, 0.5f, false}, {8, 0.9f, true}};

    for (auto& one : crowd) {
        one.bar = views->Ground.Pools->Take<UI_LifeBar_PoolElm>("battle_bar_1");
        one.bar->object()->setParent(views->Ground.Overhead.get());
    }

    auto update = [&] { for (auto& one : crowd) one.bar->UpdateLifebar({0, 5, one.place}, one.life); };
    // Bars are updated one after another, so in the first round the early ones can't yet reckon
    // with the later ones. Only after a second round is the choice judged.
    update();
    update();
    for (auto& one : crowd) EXPECT_EQ(one.bar->IsVisible, one.isSeen) << one.place;

    // With this one healed, 0.5 is the least life in the crowd, so the bar must pass to the third.
    crowd[1].life = 1;
    update();
    update();
    EXPECT_TRUE(crowd[2].bar->IsVisible) << "now he is";
}

TEST_F(ShownBattle, TheNameOfATrickCanBeReadForASecond) {
    auto name = views->Ground.Pools->Take<UI3D_DamageText_Fadeout_PoolElm>("battle_number_5");
    name->ShowWith(views->Ground.Overhead.get(), {}, "Good soup", {.IsName = true});
    auto text = name->object()->get<Text>();
    float clear = text->color->a;
    // After 0.9 s the name is still as opaque as at the start, and after 1.1 s it is gone.
    for (int i = 0; i < 9; ++i) theStage.step(0.1f);
    EXPECT_TRUE(name->IsVisible);
    EXPECT_EQ(text->color->a, clear);
    for (int i = 0; i < 2; ++i) theStage.step(0.1f);
    EXPECT_FALSE(name->IsVisible);
}

TEST_F(ShownBattle, ABattleThatEndsLeavesNothingBehind) {
    play(40);
    // What uses the others goes first. The views stay, because the effects still need the scene to
    // fade out in and the pool to return to.
    battle.reset();
    map.reset();
    context.reset();
    for (int i = 0; i < 20; ++i) theStage.step(0.1f);  // the last sparks fade
    EXPECT_EQ(allBelow<PoolElement>(views->Ground.Map.get()).size(), 0u);
    // The pool must hold something, or the check that nothing in it is switched on would pass on
    // an empty list.
    auto& home = views->Ground.Pools->object()->children();
    EXPECT_TRUE(!home.empty() && std::ranges::none_of(home, &Object::isOn));
}

TEST_F(ShownBattle, BeamsReachTheirTargetAndPartsSpread) {
    // Small models made for this test: a line, a bunch of four parts, and one part that moves
    // along a curve of its own.
    theStage.assets.add(Container::open("Shots", packFiles({
        {"models/beam.json", R"({"beam": {"with": {"LineRenderer": {}}}})"},
        {"models/bunch.json", R"({"bunch": {"a": {}, "b": {}, "c": {}, "d": {}}})"},
        {"models/bloom.json", R"({"bloom": {"a": {}, "with": {"ApplyShootMotion_Fire_involve": {
            "animationCurve": [[0, 0], [2, 8]], "animCurv_max_time": 1.5, "_time_ratio": 4}}}})"}})));

    play(0.1f);
    auto& caster = *battle->Camp(0).Roster.Battletower();
    auto& target = *battle->Camp(1).Roster.Battletower();
    SkillActionNode beam(0, "=beam?m103"), bunch(0, "=bunch?m4h1"), bloom(0, "=bloom?m0h1");
    for (auto* flight : {&beam, &bunch, &bloom}) battle->Hub.Shots.Launch({.Flight = flight}, nullptr, caster, target);
    play(0.5f);

    auto& map = *views->Ground.Map;
    auto line = getBelow<LineRenderer>(findChild(&map, "beam(copy)"));
    ASSERT_EQ(line->points.size(), 2u);
    // The line's points are in world coordinates and the target's centre in the map's, so they are
    // converted first. The distance is squared: 0.1 allows about 0.32.
    EXPECT_LT(SquaredDistance(toOwn(map, line->points[1]), target.CenterPosition()), 0.1f);
    auto& parts = findChild(&map, "bunch(copy)")->children();
    EXPECT_LT(parts[0]->position.x, -0.5f);
    EXPECT_GT(parts[2]->position.y, 0.5f);
    // At a ratio of 4, half a second would be 2 on the curve, past its maximum of 1.5. The part
    // has come to rest by then, so its place can be compared exactly.
    EXPECT_EQ(findChild(&map, "bloom(copy)")->children()[0]->position, Vec3(-1.5f, -3)) << "along its own curve";
}

TEST_F(ShownBattle, GlowsSitOnTheirMount) {
    theStage.assets.add(Container::open("Glows", packFiles({{"models/high.json", R"({"high": {}})"},
                                                            {"models/low.json", R"({"low": {}})"}})));
    play(13.5f);
    auto& map = *views->Ground.Map;
    // The role's own figure isn't looked up here, so every figure with a right arm gets the mount.
    for (auto& place : allBelow<BattlePlace>(&map))
        if (auto arm = findChild(place->object().get(), "ArmR")) theStage.create("mount_5", arm.get());

    // The first glow finds the mount made above and hangs at the height of the arm. The second
    // asks for one that nobody has and stays near the ground.
    SkillActionNode high(0, "=high?k5"), low(0, "=low?k6");
    auto& last = *battle->Camp(0).Roster.LiveRoles().items().back();
    for (auto* glow : {&high, &low}) battle->Hub.Effects.ApplyEffect(glow, last);
    play(0.2f);
    EXPECT_GT(findChild(&map, "high(copy)")->position.y, 1);
    EXPECT_LT(findChild(&map, "low(copy)")->position.y, 0.5f);  // its model has no such place
}

TEST_F(ShownBattle, ShotsLeaveTheirMountAndJoinTheirWay) {
    theStage.assets.add(Container::open("Shots", packFiles({{"models/held.json", R"({"held": {}})"},
                                                            {"models/plain.json", R"({"plain": {}})"}})));

    play(13.5f);
    auto& map = *views->Ground.Map;
    auto& caster = *battle->Camp(0).Roster.LiveRoles().items().back();
    for (auto& place : allBelow<BattlePlace>(&map))
        if (auto arm = findChild(place->object().get(), "ArmR")) theStage.create("mount_5", arm.get());

    // The two shots differ in their model and their mount. Only the first one's mount exists, so
    // the second shows where a shot starts without one.
    SkillActionNode held(0, "=held?k5h10"), plain(0, "=plain?k6h10");
    auto& target = *battle->Camp(1).Roster.Battletower();
    for (auto* flight : {&held, &plain}) battle->Hub.Shots.Launch({.Flight = flight}, nullptr, caster, target);

    auto shown = [&](const char* name) { return findChild(&map, name)->position; };
    auto hand = RoleView::Of(caster).Mount(held);
    // Checked before another step is played, while the shot is still where it was launched.
    EXPECT_LT(length(shown("held(copy)") - toOwn(map, worldPosition(*hand))), 0.01f);
    float apart = length(shown("held(copy)") - shown("plain(copy)"));
    EXPECT_GT(apart, 1);

    play(1);
    // Both fly at the same target, so the gap between them must shrink by more than a tenth within
    // this second.
    EXPECT_LT(length(shown("held(copy)") - shown("plain(copy)")), 0.9f * apart);
}

// A damaged download costs the player some pictures, never the fight.
struct BareBattle : ShownBattle {
    // The process number keeps test programs that run side by side out of each other's copy. It is
    // static because the folder is needed before the base class, and so before any member here, is
    // built.
    inline static const std::string folder = testing::TempDir() + "pelagor_bare_" + std::to_string(getpid());
    // Copies the whole content, then deletes the models and screens whose names begin with
    // battle_, and returns the copy's path for the base class to open.
    static std::string content() {
        std::filesystem::copy(CONTENT, folder, std::filesystem::copy_options::recursive);
        for (auto kind : {"/models", "/screens"})
            for (auto& file : std::filesystem::directory_iterator(folder + kind))
                if (file.path().filename().string().starts_with("battle_")) std::filesystem::remove(file);
        return folder;
    }
    // Built before SetUp runs, so it also hears what is logged while the battle opens.
    LogCapture log;
    BareBattle() : ShownBattle(content()) {}
    ~BareBattle() override { std::filesystem::remove_all(folder); }
};

TEST_F(BareBattle, GoesOn) {
    play(10);
    // A scratch for everybody calls for the hurt effect, whose file is gone. That must end in a
    // line in the log while the fight continues.
    for (int camp : {0, 1}) battle->Camp(camp).Roster.LiveRoles().each([](IRole& role) { role.Life.ChangeHP(-1); });
    play(1);
    EXPECT_TRUE(battle->IsFighting());
    EXPECT_TRUE(log.has("battle_hurt"));
}

// On a screen that is drawn more often than the battle steps, and never quite evenly.
TEST_F(ShownBattle, WhoWalksNeverStutters) {
    play(6);
    auto walks = [](IRole* role) { return role && role->Controller->CurrentState()->Kind == StateKind::Walk; };
    auto& monsters = battle->Camp(1).Roster.LiveRoles().items();
    auto* walker = *std::ranges::find_if(monsters, walks);
    // Finds the figure by its nearness to the walker and returns the place where it is drawn,
    // which may lag a little behind the battle's.
    auto seen = [&] {
        auto isHis = [&](auto& place) {
            return length(place->object()->position - place->Beside - walker->Position()) < 0.2f;
        };
        auto places = allBelow<BattlePlace>(views->Ground.Map.get());
        return std::ranges::find_if(places, isHis)->get()->object()->position;
    };

    // Four frames near 1/144 s and one almost three times as long. Twenty rounds of them make
    // about a second of walking.
    constexpr float frames[] = {1 / 144.0f, 1 / 150.0f, 1 / 138.0f, 1 / 144.0f, 0.02f};
    Vec3 before = seen();
    for (int i = 0; i < 100; ++i) {
        float time = frames[i % 5];
        StepBattle(*battle, time);
        theStage.step(time);
        // Every single frame has to show the walking speed within a tenth. An average would hide a
        // figure that stands still in one frame and jumps in the next.
        EXPECT_NEAR(length(seen() - before) / time, walker->MoveSpeed(), 0.1f * walker->MoveSpeed());
        before = seen();
    }
}

// Strips of motion, to be looked at: pictures/strip_*.png. What figures do can't be judged from one picture.
TEST_F(ShownBattle, FiguresMove) {
    auto strip = [&](const std::string& name, int camp, StateKind state, std::initializer_list<float> times) {
        constexpr int width = 200, height = 300;
        theStage.input.screen = {width, height};
        auto isAtIt = [&](IRole* role) {
            return role && role->IsUnitKind && role->Controller->CurrentState()->Kind == state;
        };
        // All roles and not just the living ones, since the dying are looked for too.
        auto& roles = battle->Camp(camp).Roster.AllRoles().items();
        auto role = std::ranges::find_if(roles, isAtIt);
        // Waits up to 150 seconds for somebody to enter the state. The search starts anew after
        // each step, because a new role may move the list's items and leave the old iterator
        // invalid.
        for (int i = 0; i < 9000 && role == roles.end(); ++i) {
            play(1 / 60.0f);
            role = std::ranges::find_if(roles, isAtIt);
        }
        // This leaves only the lambda, so the strips after it are still made.
        ASSERT_NE(role, roles.end()) << name;

        look((*role)->Position() + Vec3(0, 2.2f, 0), 7, 18);
        Pixels all(width * int(times.size()), height);
        float now = 0;
        int x = 0;
        for (float time : times) {
            // Times count from the moment the role was found. The slack of 0.01 absorbs rounding:
            // 0.14 stops after the eighth step, at about 0.133.
            for (; now < time - 0.01f; now += 1 / 60.0f) play(1 / 60.0f);
            auto& picture = takePicture();
            for (int y = 0; y < height; ++y) std::copy_n(&picture.data[std::size_t(y * width)], width, &all.at(x, y));
            x += width;
        }
        all.save("pictures/strip_" + name + ".png");
    };

    strip("strike", 0, StateKind::Attack, {0.02f, 0.14f, 0.24f, 0.3f, 0.36f, 0.48f, 0.6f});
    auto* hero = battle->Camp(0).Roster.LiveRoles().items().back();
    // Casting is started by hand, so the strip needn't wait for a skill to be triggered.
    hero->Controller->CastAt(*hero);
    strip("cast", 0, StateKind::CastAt, {0.02f, 0.12f, 0.2f, 0.32f, 0.46f, 0.58f, 0.7f, 0.85f});
    strip("death", 1, StateKind::Death, {0.02f, 0.1f, 0.2f, 0.34f, 0.5f, 0.68f, 0.74f, 0.95f});
    // Comes last because the fall of this tower decides the battle, and the strips before need one
    // that is still being fought.
    battle->Camp(1).Roster.Battletower()->Life.Kill();
    strip("victory", 0, StateKind::Victory, {0.02f, 0.12f, 0.24f, 0.36f, 0.5f, 0.62f, 0.72f, 0.8f});
}

}  // namespace
}  // namespace pelagor
