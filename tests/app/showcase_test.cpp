// The chosen hero is alive on his page, and tricks are tried out on theirs.
#include "config/all_tables.h"
#include "config/heroes/roles.h"
#include "engine/pictures/camera.h"
#include "screens/team/team_form.h"
#include "tests/app/shown_scene.h"
#include "tests/engine/frame_time.h"

namespace pelagor {

namespace {

// One pixel of the 1280 by 720 screen is 1.5 units of the reference screen, which ties the numbers
// of these tests together: a drag by 80 pixels is 120 units and turns the hero by 60 degrees, half
// a degree per unit. Both pointers are looked up once, after 1.5 seconds of play, and serve until
// the test ends.
struct Showcase : ShownScene {
    Object *hero, *over;  // him, and what fingers touch
    Showcase() {
        PGGlobal.PlayerLevel = 10;
        enter(MakeScene(ENUM_UIScene::TroopConfig));
        play(1.5f);
        hero = stage().findAnywhere("obj_RoleModelCell");
        over = stage().findAnywhere("btn_RoleMain");
    }
    template <class Screen> Screen& screen() { return *stage().allOfKind<Screen>().at(0); }
    void choose(int code) { screen<UIMenu_Troop_RoleInfo>().SetData(Data().Tables.BasicSoldiers.GetRole(code)); }
    void look(const char* name) { lookAt(name, "img_MenuBg"); }
    float angle() { return hero->rotation.euler().y; }
    void drag(Vec2 way) {
        Vec2 from = middleOf(*over);
        ShownScene::touch(Touch::Began, from);
        ShownScene::touch(Touch::Moved, from + way);
        ShownScene::touch(Touch::Ended, from + way);
    }
    // Counts the pooled objects below the trick's stage whose names begin with 12-0, so a replay
    // that left old figures behind would show as a higher number.
    int figures() {
        auto models = allBelow<PoolElement>(stage().findAnywhere("UIObj_Troop_SkillShow"));
        auto isFigure = [](auto& model) { return model->object()->name().starts_with("12-0"); };
        return int(std::ranges::count_if(models, isFigure));
    }
};

}  // namespace

TEST_F(Showcase, TheHeroTurnsComesNearerAndStrikes) {
    look("showcase");
    drag({80, 0});  // 120 units of the reference screen
    EXPECT_NEAR(angle(), 300, 0.5f);
    theStage.input.move(middleOf(*over));
    theStage.input.turn(20);
    play(0.1f);
    EXPECT_EQ(hero->scale.x, 2);
    look("showcase_near");

    Vec2 middle = middleOf(*over);
    // The fingers start 200 pixels apart and end 120 apart. Those 80 pixels are 120 units, at
    // 0.003 of scale each: 2 - 0.36 = 1.64. Two fingers change only his size, so the angle stays
    // at 300.
    for (int finger : {1, 2}) ShownScene::touch(Touch::Began, middle + Vec2{finger == 1 ? -100.f : 100.f, 0}, finger);
    ShownScene::touch(Touch::Moved, middle + Vec2{20, 0}, 2);  // 120 units nearer to each other
    EXPECT_NEAR(hero->scale.x, 1.64f, 0.01f);
    EXPECT_NEAR(angle(), 300, 0.5f);
    ShownScene::touch(Touch::Ended, middle + Vec2{20, 0}, 2);
    ShownScene::touch(Touch::Ended, middle + Vec2{-100, 0}, 1);  // that was no tap
    Vec2 thumb{1000, 380};  // on the panel beside him: it holds the device
    ShownScene::touch(Touch::Began, thumb, 2);
    // He turns from 300 to 240, so lifting the two fingers set off no strike, which would have
    // kept him still. The scale stays too, since the resting thumb isn't taken for half of a
    // pinch.
    drag({80, 0});
    ShownScene::touch(Touch::Ended, thumb, 2);
    EXPECT_NEAR(angle(), 240, 0.5f);
    EXPECT_NEAR(hero->scale.x, 1.64f, 0.01f);

    tap(*over);
    drag({80, 0});  // he is busy
    EXPECT_NEAR(angle(), 240, 0.5f);
    play(1.5f);
    drag({80, 0});
    EXPECT_NEAR(angle(), 180, 0.5f);
    // Another hero starts afresh: neither the 180 degrees nor the scale of 1.64 is carried over to
    // him.
    choose(3010002);
    EXPECT_EQ(hero->scale.x, 1.5f);
    EXPECT_NEAR(angle(), 0, 0.5f);
}

TEST_F(Showcase, HisStarsShowHisLooksAndTheSecondOneAnotherStrike) {
    auto& cell = *hero->get<OBJ_RoleModelCell>();
    touch("toggle_Star_4");
    // The code is 3000000 + star * 10000 + number: star 4 of hero 1 is 3040001.
    EXPECT_EQ(cell.Role()->RoleCode(), 3040001);
    touch("toggle_Star_1");
    touch("toggle_Attack");
    EXPECT_EQ(cell.Role()->RoleCode(), 3010001);  // stays, though that strike is still to come
    EXPECT_TRUE(stage().findAnywhere("txtTitle_NoModel"));
    touch("toggle_Star_2");
    EXPECT_FALSE(stage().findAnywhere("txtTitle_NoModel"));
    EXPECT_NEAR(angle(), 20, 0.5f);  // from where it is seen best
    touch("toggle_Ability");
    EXPECT_NEAR(angle(), 0, 0.5f);
    touch("toggle_Attack");
    play(1);

    auto isMarked = [](auto& strike) { return findUi<Image>(strike->object(), "img_BG")->color->a == 1; };
    // Star 3 keeps the second strike marked, and the refresh must not put the mark back on the
    // first.
    touch("toggle_Star_3");
    screen<UIForm_TeamConfig>().RefreshTeam();  // an answer came
    auto strikes = stage().allOfKind<UI_Troop_AttackDesc>();
    EXPECT_FALSE(isMarked(strikes.at(0)));
    EXPECT_TRUE(isMarked(strikes.at(1)));
    touch("toggle_Star_2");

    auto camera = mainCamera()->object();
    Vec3 before = worldPosition(*camera);
    drag({80, 0});
    tap(*over);
    play(1);
    EXPECT_NEAR(angle(), 20, 0.5f) << "the camera would see his back";
    look("showcase_strike");
    EXPECT_LT(theStage.timeScale, 1);
    EXPECT_GT(length(worldPosition(*camera) - before), 2);
    play(5);
    EXPECT_EQ(theStage.timeScale, 1);
    EXPECT_LT(length(worldPosition(*camera) - before), 0.01f);

    tap(*over);
    play(1);
    // Leaving cuts the strike short, so time must run at full speed again at once, and the camera
    // must end at the towers' view instead of the hero's.
    touch("toggle_Tower");  // in the middle of it
    EXPECT_EQ(theStage.timeScale, 1);
    play(1.5f);
    auto view = findChild(stage().findAnywhere("UIObj_Troop_BattleTowerShow"), "View");
    EXPECT_LT(length(worldPosition(*camera) - worldPosition(*view)), 0.01f);
}

TEST_F(Showcase, TricksAreTriedOutAgainAndAgain) {
    EXPECT_EQ(figures(), 0);
    touch("toggle_Skill");
    play(1.5f);
    EXPECT_EQ(figures(), 2);

    // The underscore keeps the name from hiding play(), which is called below.
    Ref<Button> play_ = stage().findAnywhere("btn_SkillShow")->get<Button>();
    for (int time = 0; time < 3; ++time) {
        touch("btn_SkillShow");
        EXPECT_FALSE(play_->interactable);
        play(0.3f);
        if (time == 0) look("showcase_trick");
        play(2.5f);
        EXPECT_TRUE(play_->interactable);
        EXPECT_EQ(figures(), 2);
    }

    screen<UIMenu_Troop_SkillInfo>().SetData(Data().Tables.BasicSkills.GetSkill(5'010'003));
    EXPECT_TRUE(sees("Win its recipe in \"Turned inside out\""));
    touch("btn_SkillShow");
    touch("toggle_Role");  // in the middle of it
    play(1.5f);
    EXPECT_EQ(figures(), 0);
}

// Measures all that a frame does, except drawing.
TEST_F(Showcase, AnotherHeroIsThereAtOnce) {
    double longest = 0;
    for (int star : {1, 4})
        for (int number = 1; number <= 12; ++number) {
            // play(0.03f) is a single frame of 1/30 second, so what is timed is the choice and the
            // one frame after it. The 0.1 seconds that follow are left out of the measure.
            longest = std::max(longest, timeOf([&] {
                choose(3000000 + star * 10000 + number);
                play(0.03f);
            }));
            play(0.1f);
        }
    EXPECT_LT(longest, smoothFrame);
}

}  // namespace pelagor
