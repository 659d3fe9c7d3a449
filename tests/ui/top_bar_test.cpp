/*
 * Checks the bar at the top of the screens with its resources, level and quick menu, and some
 * small parts beside it. Presses go through the real objects, while a hook in place of the scene
 * maker writes down which scene and pages were asked for. Tables of limits are loaded per test and
 * weighed against a player of level 4.
 */
#include "config/ui_limits.h"
#include "data/player_info.h"
#include "screens.h"
#include "ui/items/role_card.h"
#include "ui/player/common_top.h"
#include "ui/player/display_names.h"
#include "ui/scene/scene_state.h"
#include "ui/scene/scene_state_controller.h"

using namespace pelagor;
using enum ENUM_UIResourcesType;

namespace {

struct TopBars : Screens {
    Ref<Object> top = stage().create("top", RootCanvas());

    TopBars() {
        PGGlobal.PlayerLevel = 4;
        stage().create("controller")->add<Mono_SceneStateController>();
        UISystem_Scene::MakeState = [](ENUM_UIScene scene, const std::vector<int>& pages) {
            asked = std::string(ENUM_UISceneExtention::GetName(scene));
            for (int page : pages) asked += " " + std::to_string(page);
            // No state is handed back: the request is noted in asked, and no scene is built.
            return std::shared_ptr<ISceneState>();
        };
    }
    ~TopBars() override {
        UISystem_Scene::MakeState = nullptr;
        // Confirming the way to the store moves this on, and it would reach into the next test.
        UISystem_Scene::CorrectScene = ENUM_UIScene::Home;
        PGGlobal.PlayerLevel = 0;
    }
    // Static because the hook captures nothing.
    static inline std::string asked;
    // Empties the note as it reads it, so an old request can't pass for a new one.
    static std::string wanted() { return std::exchange(asked, ""); }
    std::vector<Ref<Object>> cells() {
        std::vector<Ref<Object>> all;
        for (auto& cell : allBelow<UI_Cell_Resources>(top)) all.push_back(cell->object());
        return all;
    }
    std::string icons() {
        std::string all;
        // One character of the picture's name is enough to tell the resources apart.
        for (auto& cell : cells()) all += findUi<Image>(cell, "btn_Main")->sprite->substr(9, 1);
        return all;
    }
};

}  // namespace

TEST_F(TopBars, ResourcesAlwaysStandInTheSameOrder) {
    auto bar = UIMenu_CommonTop_Style2::Create(top, {Food, Mall, ENUM_UIResourcesType::Action, Mine, Wood});
    // Given as Food, Mall, Action, Mine, Wood, but shown in the bar's own order.
    EXPECT_EQ(icons(), "54321");
    EXPECT_EQ(findUi<Text>(top, "txt_PlayerLevel")->text, "4");

    bar->OnListenCountChange += always([this](ENUM_UIResourcesType type, int now) {
        told += std::to_string(int(type) % 10) + ":" + std::to_string(now) + " ";
    });
    bar->RefreshResourcesCount();
    EXPECT_EQ(heard(), "5:0 4:0 3:0 2:0 1:0 ");
}

TEST_F(TopBars, MoreOfAResourceIsInTheStore) {
    auto bar = UIMenu_CommonTop_Style2::Create(top, {Mall, Food});
    // The store asks for level 5 and the player has 4, so a tap brings a passing notice instead of
    // the question.
    load(Data().Tables.BasicUILimits, R"({"UIs":[{"id":3,"player_lv":5,"open":1}]})");
    // 1.5 widths lies beyond the right edge of the button, so the number next to it must take taps
    // too.
    tap(*findChild(cells()[0], "btn_Main"), {1.5f, 0.5f});  // on the number
    play(0.1f);
    EXPECT_FALSE(stage().findAnywhere("ui_DialogWindow_Button_Confirm"));
    EXPECT_TRUE(stage().findAnywhere("monoUI_Dialog_Center(copy)"));
    load(Data().Tables.BasicUILimits, R"({"UIs":[{"id":3,"player_lv":1,"open":1}]})");
    auto tapGems = [&] { tap(*findChild(cells()[0], "btn_Main"), {0.3f, 0.5f}); };
    auto answer = [&](const char* button) {
        tapGems();
        play(0.5f);
        press(button);
        play(0.5f);
        return wanted();
    };
    EXPECT_EQ(answer("ui_DialogWindow_Button_Cancel"), "");
    // The scene's name, then the pages to open in it.
    EXPECT_EQ(answer("ui_DialogWindow_Button_Confirm"), "Store 5 10");
    tapGems();  // there already
    EXPECT_FALSE(stage().findAnywhere("ui_DialogWindow_Button_Confirm"));
    // With a listener the tap goes to it, even in the store, and hands over the code of the
    // resource.
    bar->OnResourcesAdd += always([this](ENUM_UIResourcesType type) { told += std::to_string(int(type)); });
    tapGems();
    EXPECT_EQ(heard(), "14010005");
}

TEST_F(TopBars, ABarInTheWayWaitsAboveTheScreen) {
    auto bar = UIMenu_CommonTop_Style2::Create(top, {Mall}, {.WaitsAbove = true});
    auto shift = [&] {
        // Gives the bar time to finish sliding.
        play(0.5f);
        return findChild(top, "img_MenuBg")->rect.position.y;
    };
    EXPECT_EQ(shift(), 175);
    press("btn_Push");
    EXPECT_EQ(shift(), 25);
    EXPECT_TRUE(bar->BarIsVisible);
    press("btn_Push");
    EXPECT_EQ(shift(), 175);
}

TEST_F(TopBars, ThePlayerSeesHowFarTheNextLevelIs) {
    auto panel = CreateScreen<UIMenu_UserCommonInfo>(top);
    // A part above 1 is held at 100%, and a decimal appears just where there is one.
    for (auto [part, text] : {std::pair(0.456f, "45.6%"), {1.7f, "100%"}, {0.0f, "0%"}}) {
        panel->SetExpPercent(part);
        EXPECT_EQ(findUi<Text>(top, "txt_ExpPercentNum")->text, text);
    }
}

TEST_F(TopBars, TheQuickMenuLeadsWhereThePlayerMayGo) {
    // The entry for level 5 is shown with a lock, and the one with open 0 is left out altogether.
    load(Data().Tables.BasicUILimits, R"({"UIs":[{"id":0,"player_lv":1,"open":1},{"id":12,"player_lv":1,"open":1},
        {"id":6,"player_lv":5,"open":1},{"id":13,"player_lv":1,"open":0}]})");
    UIMenu_CommonTop_Style2::Create(top, {Mall});
    press("btn_Menu");

    auto menu = stage().findAnywhere("obj_Places");
    std::string shown;
    for (auto& place : menu->children()) {
        if (!place->isOn()) continue;
        shown += *findUi<Text>(place.get(), "txtTitle")->text;
        shown += findChild(place.get(), "btn_Lock") ? " (locked), " : ", ";
    }
    EXPECT_EQ(shown, "Home, Fairground (locked), Mail, ");

    press("btn_Lock");
    EXPECT_EQ(wanted(), "");
    press("Mail");
    EXPECT_EQ(wanted(), "Mail");
    // Choosing a place closes the menu, while the locked one before left it open.
    EXPECT_FALSE(menu);

    press("btn_Menu");
    menu = stage().findAnywhere("obj_Places");
    // The first step back closes the menu; it takes the bar's own button to go home.
    back();
    EXPECT_FALSE(menu);
    press("btn_Back");
    EXPECT_EQ(wanted(), "Home");
}

TEST_F(TopBars, ACardWithoutARoleIsGrey) {
    auto card = CreateScreen<UI_RoleCard>(top);
    auto looks = [&] {
        // Among::All finds the badge even while it is off, as in the last case.
        auto badge = findUi<Image>(top, "img_PhysicalProp", Among::All);
        return std::string(badge->object()->isOn() ? *badge->sprite : "none") +
               (findUi<Image>(top, "img_ChaterBg")->color == Color() ? "" : " grey");
    };
    DataUI_RoleCard fire{.PhysicalProp = 2, .Picture = "12-01-0001@bust"};
    card->SetData(fire);
    EXPECT_EQ(looks(), "11_img_FireIcon");
    // Without the property the card keeps its fire badge; an empty record takes it away and turns
    // the card grey.
    fire.PhysicalProp = 0;
    card->SetData(fire);
    EXPECT_EQ(looks(), "11_img_FireIcon");
    card->SetData({});
    EXPECT_EQ(looks(), "none grey");
}

TEST(DisplayNames, KnowResourcesAndEnhancements) {
    using Resources = ENUM_ResourcesType_Extention;
    EXPECT_EQ(Resources::GetResourcesTypeByCode(14010005), Mall);
    // Unknown codes give None_, even the one right after Mall's.
    for (int code : {14010006, 0, -1, 15010001}) EXPECT_EQ(Resources::GetResourcesTypeByCode(code), None_);
    EXPECT_EQ(ENUMTypeExtensions::ToName(17030017), "");
}
