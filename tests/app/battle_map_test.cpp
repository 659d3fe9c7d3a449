// The ground of a battle: what stands on it, what the player can raise there, and how he looks around.
#include "battle_scene/map/map_handler.h"
#include "engine/motion/state_animator.h"
#include "engine/objects/space.h"
#include "engine/pictures/camera.h"
#include "engine/screens/finding.h"
#include "tests/app/shown_battle.h"
#include "ui/parts/simple_click.h"

namespace pelagor {

struct BattleGround : ShownBattle {
    // A tap is a drag that goes nowhere, so it takes the same way through the input as a real one.
    void tap(Vec2 pixel) { drag(pixel, pixel); }
    void drag(Vec2 from, Vec2 to) {
        touch(Touch::Began, from);
        touch(Touch::Moved, to);
        touch(Touch::Ended, to);
        play(1);
    }
    // Aims one and a half units above the foot of the thing, where its body is seen, and turns
    // that point into a pixel to press.
    Vec2 seenAt(const Object& thing) { return pixelOf(toWorld(thing, {0, 1.5f, 0})).value(); }
    bool isOpen(const char* kind) {  // any of them
        return std::ranges::any_of(stage().allOfKind<BattleDoor>(), [&](auto& door) {
            return door->object()->name() == kind && getBelow<StateAnimator>(door->object().get())->state() == "Opened";
        });
    }
    // Tells whether a point of the map lies within the picture, whose edges are 0 and 1 both ways.
    // It hides the method of the same name that looks for objects, so tests here call that one as
    // ShownScene::shows.
    bool shows(Vec3 onMap) {
        Vec3 at = mainCamera()->toViewport(toWorld(*info().Views->Ground.Map, onMap));
        return at.x > 0 && at.x < 1 && at.y > 0 && at.y < 1;
    }
};

TEST_F(BattleGround, AGateOpensOnceTheFightHasPassedItAndMonstersComeOutOfRings) {
    enter();
    // The fight has to move on by itself, as nobody plays here.
    info().Battle->SetBattleAutomatically(true);
    auto opens = [&](const char* kind) {
        // Waits in steps of a second, at most 90 of them, and stops as soon as one door of this
        // kind stands open.
        for (int second = 0; second < 90 && !isOpen(kind); ++second) play(1);
        return isOpen(kind);
    };
    EXPECT_FALSE(isOpen("battle_gate(copy)"));
    EXPECT_FALSE(stage().findAnywhere("PushOnPlant_0"));
    EXPECT_TRUE(opens("battle_gate(copy)"));
    EXPECT_TRUE(stage().findAnywhere("PushOnPlant_0"));
    EXPECT_TRUE(opens("battle_portal_foe(copy)"));
    lookAt("battle_banks");
}

TEST_F(BattleGround, AllPathsAreSeenAtOnceAndArrowsShowTheChosenOne) {
    struct { int area, line; const char *stage, *path, *picture; } maps[] = {
        {1, 3, "1-3-1", "toggle_path_2", "battle_boilers"}, {2, 1, "2-1-1", "toggle_path_3", "battle_reef"}};

    for (auto& map : maps) {
        SCOPED_TRACE(map.stage);
        // The stage has to be open to the player before he can enter it. The first three letters
        // name its line: "1-3-1" belongs to "1-3".
        player.judged().Stages.push_back({std::string(map.stage, 3), map.stage, 110});
        enter(map.area, map.line, 1);
        play(12);
        touch(map.path);
        play(2);
        EXPECT_TRUE(stage().findAnywhere("battle_arrow(copy)"));
        lookAt(map.picture);
        for (auto& crystal : stage().allOfKind<SimpleClick>()) {
            crystal->OnClick();
            play(0.5f);
            // Each crystal opens its stones at another place on the screen, so the button is tried
            // after every one of them.
            auto nextPath = findChild(stage().findAnywhere("uiToolbar_Battle_Path"), "btn_Main");
            EXPECT_TRUE(whereToPress(*nextPath)) << "the stones lie over it";
        }
        play(7);
        EXPECT_FALSE(stage().findAnywhere("battle_arrow(copy)"));
        state->StateEnd();
        state = nullptr;
        EXPECT_TRUE(open("Rebattle"));
    }
}

TEST_F(BattleGround, ThePlayerLooksAroundButNeverAway) {
    enter();
    Vec3 ours = info().Map->SoldierTower.Position, theirs = info().Map->MonsterTower.Position;
    // A point a little way from our tower towards the middle of the ground. It should stay in
    // sight however far the camera is pulled up or down.
    Vec3 nearOurs = ours + Vec3(9, 0, 0);
    EXPECT_TRUE(shows(ours));
    drag({900, 300}, {100, 300});
    // A drag of 800 pixels would carry the tower out of the picture if the camera followed it
    // already.
    EXPECT_TRUE(shows(ours)) << "the camera moves before the fight";
    play(5);
    drag(middleOf(*stage().findAnywhere("ui_Battle_SupplyShip")), {3000, 300});
    // A pull to the right leads back to our side. That the foe's tower is still seen shows that
    // the camera has stayed.
    EXPECT_TRUE(shows(theirs)) << "a press that began on a button moves the camera";

    // The pulls reach far beyond the screen, so each one runs into the limit. The order counts:
    // the second brings the camera home, where the last two look for the point near our tower.
    struct { Vec2 to; Vec3 remains; } ways[] = {
        {{-3000, 300}, theirs}, {{3000, 300}, ours}, {{640, 3000}, nearOurs}, {{640, -3000}, nearOurs}};
    for (float wheel : {0, 20, -40}) {
        for (auto& way : ways) {
            stage().input.move({640, 300});
            // Turned before every pull, so the limits are tried at several distances and not only
            // at the first one.
            stage().input.turn(wheel);
            play(1);
            drag({640, 300}, way.to);
            EXPECT_TRUE(shows(way.remains)) << "wheel " << wheel << ", to " << way.to.x << ' ' << way.to.y;
        }
    }
}

TEST_F(BattleGround, LessonsTurnTheCameraToAThing) {
    enter();
    play(12);
    auto& crystal = *stage().allOfKind<SimpleClick>()[1]->object();  // not too near to an edge
    getBelow<MonoUI_BattleHandler>(stage().findRoot("Canvas"))->MoveCamera(worldPosition(crystal));
    play(2);
    // Only left and right are checked, with 20 pixels to spare around the middle.
    EXPECT_NEAR(seenAt(crystal).x, stage().input.screen.x / 2, 20);
}

TEST_F(BattleGround, AStoneIsChosenAtACrystalAndStaysThere) {
    enter();
    play(12);
    auto crystals = stage().allOfKind<SimpleClick>();
    Vec2 crystal = seenAt(*crystals.back()->object());
    // Fifteen pixels are already a pull and no longer a tap, so no stones may open.
    drag(crystal, crystal + Vec2{15, 0});
    EXPECT_FALSE(ShownScene::shows("uiToolbar_SoulStonePreview(copy)")) << "the camera was moved";
    auto& ground = info().Views->Ground;
    auto number = ground.Pools->Take<UI3D_DamageText_Fadeout_PoolElm>("battle_number_2");
    // A number is laid right over the crystal, as a hit would do, to see that the tap goes through
    // it.
    number->ShowWith(ground.Overhead.get(), toWorld(*crystals.back()->object(), {0, 1.5f, 0}), "12", {});
    play(0.1f);
    tap(seenAt(*crystals.back()->object()));
    ASSERT_TRUE(ShownScene::shows("uiToolbar_SoulStonePreview(copy)")) << "the number has taken the press";
    auto ring = stage().findAnywhere("uiToolbar_SoulStonePreview(copy)");
    press(stage().findAnywhere("toggle_Description"));
    play(1);
    EXPECT_EQ(stage().timeScale, 0) << "the fight doesn't wait for the reader";
    lookAt("battle_stones");

    tap({640, 600});
    // A tap beside the stones closes them together with the description, and the time runs on.
    EXPECT_FALSE(ring->isOn());
    EXPECT_EQ(stage().timeScale, 1);

    tap(seenAt(*crystals.back()->object()));
    touch("toggle_Description");
    touch("btn_Main");
    EXPECT_EQ(stage().timeScale, 1) << "the fight still waits for the reader";
    // The raised stone takes the place of the crystal, so the reference to it has become empty.
    // The crystal in front is still there for the last tap.
    EXPECT_FALSE(crystals.back());
    ASSERT_TRUE(stage().findAnywhere("12-03-0001@skin(copy)"));
    tap(seenAt(*crystals.front()->object()));
    EXPECT_FALSE(ring->isOn()) << "the only stone is offered again";
    lookAt("battle_stone_raised");
}

TEST_F(BattleGround, TheBackKeyPausesAtOnceAfterAPauseOverOpenStones) {
    enter();
    play(12);
    tap(seenAt(*stage().allOfKind<SimpleClick>().back()->object()));
    ASSERT_TRUE(stage().findAnywhere("uiToolbar_SoulStonePreview(copy)")->isOn());
    // The game is put aside and brought back while the stones are open, which leads to the pause
    // that is ended below.
    for (bool isAway : {true, false}) theStage.setPaused(isAway);
    play(0.2f);
    touch("btn_Continue");
    EXPECT_EQ(stage().timeScale, 1);
    stage().input.back();
    play(0.2f);
    // One press has to be enough. If the stones still counted as open, the back key would be spent
    // on closing them.
    EXPECT_EQ(stage().timeScale, 0);
}

TEST_F(BattleGround, TheCannonFiresOnceSomebodyIsNear) {
    enter();
    play(5);
    auto cannon = stage().findAnywhere("ui_BattletowerSkill");
    auto isReady = [&] { return *cannon->get<Button>()->interactable; };
    // Gives the cannon up to a minute, and returns without a complaint if it isn't ready by then.
    // The checks around it tell.
    auto waits = [&] { for (int second = 0; second < 60 && !isReady(); ++second) play(1); };

    EXPECT_FALSE(isReady());
    waits();
    press(cannon);
    play(1);
    EXPECT_FALSE(isReady()) << "it fires without a rest";
    lookAt("battle_cannon");
    waits();
    EXPECT_TRUE(isReady());

    // The cannon was ready a moment ago, so only the end of the fight can have put it to sleep.
    info().Battle->InformServerGameOver();
    play(0.1f);
    EXPECT_FALSE(isReady()) << "it fires after the fight";
}

}  // namespace pelagor
