// Somebody presses whatever there is, faster than his island answers.
#include "account/settings/setting_pages.h"
#include "battle/role.h"
#include "battle_scene/map/map_handler.h"
#include "core/settings.h"
#include "engine/pictures/camera.h"
#include "tests/app/shown_battle.h"
#include "ui/simple_click.h"

namespace pelagor {

struct HastyPlayer : ShownBattle {
    struct SlowLine : RequestSender {
        DirectLine& good;
        int delay = 0;  // milliseconds
        explicit SlowLine(DirectLine& good) : good(good) {}
        int send(OperationCode operation, const Values& args, ReplyHandler handler, int timeout) override {
            return good.send(operation, args, always([=, this](const Reply& reply) { after(delay, always([=] { handler(reply); })); }), timeout);
        }
    } line{player.line};

    HastyPlayer() { fillSceneSlots(); }
    static bool shows(std::string_view name) { return bool(stage().findAnywhere(name)); }
    void tapAt(Vec2 pixel) {
        for (auto phase : {Touch::Began, Touch::Ended}) touch(phase, pixel);
    }
    void pressAnything(Random& random) {
        static constexpr const char* buttons[] = {"toggle_Description", "btn_TimeStop", "btn_Continue", "btn_Speed", "btn_StageDetailInfo", "btn_Close", "btn_Main"};
        int what = random.below(0, 11);
        auto crystals = stage().allOfKind<SimpleClick>();
        if (what < 7) {
            if (auto button = stage().findAnywhere(buttons[what])) tapAt(middleOf(*button));
        } else if (what == 7) stage().input.back();
        else if (what == 8) theStage.setPaused(true), theStage.setPaused(false);
        else if (what == 9) tapAt({60, 300});  // beside all buttons
        else if (!crystals.empty()) tapAt(pixelOf(toWorld(*crystals.back()->object(), {0, 1.5f, 0})).value());
    }
};

TEST_F(HastyPlayer, TheFightStandsAsLongAsSomethingSaysWhy) {
    enter();
    play(12);
    line.delay = 300;
    auto& tower = *info().Battle->Camp(0).Roster.Battletower();
    Random random(4);
    for (int i = 0; i < 1000; ++i) {
        pressAnything(random);
        tower.CurrentHP = tower.CalcAttrs_FullHP();  // there is no end to it
        play(0.05f * float(random.below(0, 8)));
        if (i % 10) continue;
        play(1);  // all is answered
        auto words = stage().findAnywhere("toggle_Description");
        bool isReading = words && words->get<Toggle>()->isSet();
        ASSERT_EQ(stage().timeScale == 0, shows("btn_Continue") || shows("uiMenu_Stage_DetailInfo(copy)") || isReading) << "press " << i;
    }
}

TEST_F(HastyPlayer, APauseInterruptsNoChangeOfSpeed) {
    PGPlayerPrefs::Instance().SetBool(UIToolbar_Setting_Battle::SpeedUpSaveKey(), true);
    enter();
    line.delay = 400;
    while (!info().Battle->IsFighting()) play(0.03f);
    theStage.setPaused(true), theStage.setPaused(false);
    play(1);
    EXPECT_FALSE(shows("txt_Countdown"));
    tapAt(middleOf(*stage().findAnywhere("btn_Continue")));
    play(1);
    EXPECT_EQ(stage().timeScale, 1.5f);

    tapAt(middleOf(*stage().findAnywhere("btn_Speed")));
    stage().input.back();
    play(1);
    tapAt(middleOf(*stage().findAnywhere("btn_Continue")));
    play(1);
    EXPECT_EQ(stage().timeScale, 1);
    EXPECT_EQ(*stage().findAnywhere("img_SpeedIcon")->get<Image>()->sprite, "04_img_SpeedX1Icon");
}

}  // namespace pelagor
