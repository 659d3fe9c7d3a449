/*
 * Checks the buttons with which a player picks a path in battle. The fixture loads the battle
 * form, offers it some path numbers and writes down each path it reports, while the buttons are
 * read back as a short string. The tests press the buttons and compare both.
 */
#include "battle_scene/controls/paths.h"

#include "tests/ui/screens.h"

using namespace pelagor;

namespace {

struct Paths : Screens {
    Ref<UIToolbar_Battle_Path> paths;
    std::string shown() {
        std::string all;
        // One letter per button: a dash for a hidden one, o for a shown one, F for one with its
        // flag up.
        for (auto name : {"toggle_path_1", "toggle_path_2", "toggle_path_3"}) {
            auto button = findChild(paths->RootUI(), name, Among::All);
            if (button->active()) all += findChild(button, "img_Flag", Among::All)->active() ? 'F' : 'o';
            else all += '-';
        }
        return all;
    }
    void offer(const std::vector<int>& numbers, const StageNumbers& stage = {}) {
        paths = CreateScreen<UIToolbar_Battle_Path>(LoadScreen(RootCanvas(), "uiForm_Battle"));
        // Connected before the numbers are set, since setting them already reports the first path.
        paths->OnShowFocusPath = always([this](int path) { told += numberText(path); });
        paths->SetPathNumbers(numbers, stage);
    }
};

}  // namespace

TEST_F(Paths, AreChosenByTheirButtonOrInTurn) {
    offer({0, 2});
    EXPECT_EQ(shown(), "o-o");
    EXPECT_EQ(heard(), "0");
    // From path 0 the main button goes to 2, skipping the path that isn't offered, and then round
    // to 0.
    press("btn_Main");
    press("btn_Main");
    EXPECT_EQ(heard(), "20");
    tap(*stage().findAnywhere("toggle_path_3"));
    tap(*stage().findAnywhere("toggle_path_3"));
    EXPECT_EQ(heard(), "2") << "it was chosen already";
}

TEST_F(Paths, OneAloneIsNoChoice) {
    offer({0});
    EXPECT_FALSE(paths->RootUI()->active());
    EXPECT_EQ(heard(), "");
}

TEST_F(Paths, AFlagWarnsOfTheBoss) {
    offer({0, 1, 2}, {2, 3, 4});
    EXPECT_EQ(shown(), "oFo");
}
