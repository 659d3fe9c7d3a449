// The attic as a player goes through it, who reads the digits, and as the servers know it.
#include "config/all_tables.h"
#include "config/attic/reasoning.h"
#include "data/player_activities.h"
#include "platform/ads_network.h"
#include "screens/attic/attic_handler.h"
#include "tests/app/shown_scene.h"
#include "tests/requests/scripted_sender.h"

#include <climits>

using namespace pelagor;

namespace {

constexpr int attic = 10'010'002;

struct Film : IAdsProvide {
    bool AdsIsReady() const override { return true; }
    void PlayAds(int, OnStart started, OnShowEnd ended) override {
        started(true);
        ended(ENUM_Ads_ShowResult::Finished, "");
    }
};

struct Attic : ShownScene {
    Film film;
    Ref<MonoUI_StepMine_Handler> screen;
    std::vector<int> closed;  // with the area that waits

    Attic() {
        player.judged().Info.lv = 10;
        IAdsProvide::All = {{0, &film}};
        come();
    }
    ~Attic() override { IAdsProvide::All.clear(); }
    void come() {
        auto page = std::make_shared<ISceneState>();
        page->SceneName = "MailUI";
        enter(page);
        auto canvas = stage().findInScene("Canvas");
        screen = canvas->add<MonoUI_StepMine_Handler>();
        wireAttic(*screen);
        screen->OnStarted = bind(screen.get(), [this, canvas] { screen->InitialUIMenu(canvas); });
        screen->OnClose = bind(screen.get(), [this](int area) { closed.push_back(area); });
        start();
        play(1);
    }
    void start() {
        auto activity = data().PlayerActivities.GetActivity(attic);
        screen->StartStepMineGame(activity, activity->GetDataActivityAreaList()[0]);
    }
    AtticGo& go() { return player.judged().Attic; }
    AtticRules rules() {
        return AtticRules(*data().PlayerActivities.GetActivity(attic)->GetDataActivityAreaList()[0]->StepMine, data().Tables);
    }
    AtticBoard board() { return rules().boardOf(go()); }

    static Ref<Object> place(int plank) { return stage().findInScene("obj_Position_" + std::to_string(plank)); }
    void lift(int plank) {
        tap(*place(plank));
        play(2);
    }
    // What stands there is what the servers know.
    void compare() {
        auto known = board();
        for (int plank : Planks::all()) {
            ASSERT_EQ(place(plank)->children().size(), 1u) << plank;
            EXPECT_EQ(bool(findChild(place(plank), "ui_StepMine_Cover(copy)")), !known.open.has(plank)) << plank;
            auto digit = findUi<Text>(place(plank), "txt_Main");
            if (!digit) continue;
            auto text = known.digit(plank) ? std::to_string(known.digit(plank)) : "";
            EXPECT_TRUE(digit->text->ends_with(text)) << plank;
        }
        EXPECT_EQ(read("txt_HP"), "HP " + std::to_string(go().Strength) + " / 14");
        EXPECT_EQ(read("txt_Layer"), std::to_string(go().Stair) + " / 3");
    }
};

}  // namespace

TEST_F(Attic, WhoReadsTheDigitsGetsOn) {
    lookAt("attic_begin");
    compare();
    for (Planks sure; !(sure = surePlanks(board(), Reasoning::ComparesDigits)).empty() && go().Strength > 3;) {
        lift(sure.first());
        compare();
    }
    lookAt("attic");
}

TEST_F(Attic, ATrapAndASecondChance) {
    go().Strength = 3;
    lift(board().traps.first());
    EXPECT_EQ(go().Strength, 0);
    EXPECT_TRUE(sees("Up again?"));
    lookAt("attic_second_chance");
    touch("btn_Close");
    compare();
    lift((Planks::all() - board().open).first());
    EXPECT_TRUE(sees("Up again?"));
    touch("btn_Play");
    play(0.5f);
    touch("ui_DialogWindow_Button_Confirm");
    play(1);
    EXPECT_EQ(go().Strength, 14);
    compare();
    lift((Planks::all() - board().open - board().traps).first());
    compare();
}

TEST_F(Attic, WhoTakesABreakFindsAllAsItWas) {
    for (int i = 0; i < 3; ++i) lift(surePlanks(board(), Reasoning::EachDigit).first());
    int id = go().ID;
    screen->OnBackClickEvent();
    play(0.5f);
    lookAt("attic_leave");
    touch("ui_DialogWindow_Button_1");
    EXPECT_EQ(closed, std::vector{1});
    state->StateEnd();
    player.load();
    come();
    EXPECT_EQ(go().ID, id);
    compare();

    screen->OnBackClickEvent();
    play(0.5f);
    touch("ui_DialogWindow_Button_0");
    play(0.2f);
    EXPECT_EQ(closed, (std::vector{1, 0}));
    EXPECT_TRUE(go().IsOver);
}

TEST_F(Attic, TwoFingersAtOnceLiftOnePlank) {
    Random random(3);
    for (int i = 0; i < 60; ++i) {
        go().Strength = 14;
        Vec2 places[] = {middleOf(*place(random.below(0, AtticPlanks))), middleOf(*place(random.below(0, AtticPlanks)))};
        for (auto phase : {Touch::Began, Touch::Ended}) {
            for (int finger : {1, 2}) theStage.input.touch(finger, phase, places[finger - 1]);
            play(0.03f);
        }
        play(random.between(0, 1));
        if (stage().findAnywhere("ui_DialogWindow_Button_Cancel")) touch("ui_DialogWindow_Button_Cancel");
    }
    play(3);
    lift((Planks::all() - board().open).first());
}

// Whatever the servers say, there are 45 planks, and the next one can be lifted.
TEST_F(Attic, NoAnswerBlocksTheBoard) {
    screen->Release();
    ScriptedSender server;
    start();
    using Gains = std::vector<GainPropertyVo>;
    PlayerStepMineStairLayoutVo layout{.Stair = 9};
    layout.Cell_Coordinates = {-1, 45, 999, 1045, 7, 7, 1007, 20, 21, 1022, 23, 24, 25, 26, INT_MAX, INT_MIN};
    layout.OpenedCells = {{-1, "10-02-0007"}, {45, ""}, {7, "10-02-0099", 1}, {7, "10-02-0007"}, {20, "nonsense"}, {INT_MAX, "10-02-0007"}};
    server.answer({nullptr, 1, 1, layout, std::vector<PropertyQtyVo>(), 999, Gains{{"nonsense", -4}}});
    play(1);

    auto opened = [](int strength, const char* found) {
        return Values{nullptr, strength, Gains{{"10-99-0001", -1}}, std::vector<EntityVo>(), found, false, std::vector<TempBagEntityVo>()};
    };
    const Values answers[] = {opened(5, "10-02-0099"), opened(5, "10-02-0099"), opened(5, "nonsense"), opened(999, ""),
                              opened(5, "10-02-0006"), {nullptr, 5}, {}};
    for (auto& answer : answers) {
        auto cover = stage().findInScene("ui_StepMine_Cover(copy)");
        ASSERT_TRUE(cover);
        tap(*cover);
        ASSERT_EQ(server.asked.size(), 1u);
        server.answer(answer);
        play(2);
        for (int plank : Planks::all()) EXPECT_EQ(place(plank)->children().size(), 1u) << plank;
    }
}
