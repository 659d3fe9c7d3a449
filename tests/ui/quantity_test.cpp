/*
 * Builds a quantity chooser by hand and works it with its plus and minus buttons, by holding, and
 * with the number keys. Changes made by the player go into the record that heard() reads; a number
 * set by code is not told. The keys open over the screen with a blocker and an action for the back
 * key, and both have to go when the keys do.
 */
#include "screens.h"

#include "ui/parts/choose_quantity.h"

using namespace pelagor;

namespace {

struct Quantity : Screens {
    Ref<Object> panel = stage().create("panel", RootCanvas());
    Ref<UIToolbar_ChouseQuantity> chooser;

    Quantity() {
        // The parts have to be there under these names before the chooser is laid over the panel.
        for (auto name : {"btn_Sub", "btn_Add", "btn_ComputerCall", "btn_ComputerCallIcon"}) {
            auto button = panel->addChild(name);
            button->add<Image>();
            button->add<Button>();
        }
        panel->addChild("txt_Quantity")->add<Text>();
        chooser = ScreenOver<UIToolbar_ChouseQuantity>(panel);
        chooser->OnQuantityChanged += always([this](int now) { told += std::to_string(now) + " "; });
    }
    // The limits go first because the number is fitted to them as it is set: 9 between 1 and 5
    // becomes 5.
    void allow(int least, int most, int now) {
        chooser->MinQuantity = least;
        chooser->MaxQuantity = most;
        chooser->SetNowQuantity(now);
    }
    std::string shown() { return findUi<Text>(panel, "txt_Quantity")->text; }
    std::string type(std::initializer_list<const char*> keys) {  // and what is shown after each
        std::string all;
        for (auto key : keys) {
            press(key);
            all += shown() + " ";
        }
        return all;
    }
};

}  // namespace

TEST_F(Quantity, StaysWithinItsLimits) {
    EXPECT_EQ(chooser->NowQuantity(), 0);
    allow(1, 5, 9);
    EXPECT_EQ(shown(), "5");
    EXPECT_FALSE(findUi<Button>(panel, "btn_Add")->interactable);
    EXPECT_EQ(heard(), "");  // the screen knows what it has set
    press("btn_Sub");
    press("btn_Add");
    EXPECT_EQ(heard(), "4 5 ");
}

TEST_F(Quantity, StepsOnWhileItIsHeldAndStopsAtTheEnd) {
    allow(1, 5, 1);
    auto plus = findChild(panel, "btn_Add");
    // Less than the hold time tells nothing. Then it steps by one until 5, where the long press
    // turns itself off though the finger never lifted.
    plus->getOrAdd<ButtonLongPress>()->HoldTime = 0.25f;
    PointerData finger;
    plus->get<ButtonLongPress>()->OnPointerDown(finger);
    play(0.2f);
    EXPECT_EQ(heard(), "");
    play(1);
    EXPECT_EQ(heard(), "2 3 4 5 ");
    EXPECT_FALSE(plus->get<ButtonLongPress>()->isOn());
}

TEST_F(Quantity, KeysTypeIt) {
    chooser->Initial_Computer(stage().create("pos", RootCanvas()));
    allow(1, 250, 7);
    auto open = [&] { press("btn_ComputerCall"); };
    open();
    // 300 is over the limit and becomes 250, Clear takes the last digit away and leaves 25, and
    // All goes to the most.
    EXPECT_EQ(type({"btn_3", "btn_0", "btn_0", "btn_Clear", "btn_All"}), "3 30 250 25 250 ");
    EXPECT_EQ(type({"btn_Clear", "btn_Clear", "btn_Clear"}), "25 2 1 ");  // nothing typed is the least
    EXPECT_EQ(type({"btn_0"}), "1 ");
    // Throws away what was told so far, so that the next check sees just what closing the keys
    // tells.
    heard();
    back();
    EXPECT_EQ(heard(), "1 ");
    EXPECT_FALSE(stage().findAnywhere("obj_Blocker"));

    allow(1, 1000, 700);
    chooser->HideComputer();  // closed already: it knows nothing of the new limits
    // The keys last held 1. Had the second hiding written that back, the 700 would be lost.
    EXPECT_EQ(chooser->NowQuantity(), 700);

    allow(0, std::numeric_limits<int>::max(), 7);
    open();
    // The keys open on 7, and the 4 replaces it rather than making 74.
    EXPECT_EQ(type({"btn_4", "btn_0"}), "4 40 ");  // the first key begins anew
    // The largest int has ten digits, so All stops at its first nine, and a further 0 is refused.
    EXPECT_EQ(type({"btn_All", "btn_0"}), "214748364 214748364 ");  // nine digits at most
    tap(*stage().findAnywhere("obj_Blocker"), {0.01f, 0.01f});  // beside the keys
    EXPECT_FALSE(stage().findAnywhere("btn_0")->active());
    EXPECT_EQ(chooser->NowQuantity(), 214748364);

    // With least and most equal there is nothing to choose, so the keys can't be opened.
    allow(3, 3, 3);
    EXPECT_FALSE(findUi<Button>(panel, "btn_ComputerCall")->interactable);
}

TEST_F(Quantity, HiddenKeysLeaveTheBackKeyToOthers) {
    chooser->Initial_Computer(stage().create("pos", RootCanvas()));
    allow(1, 9, 1);
    escape->AddAction(tell<>("below "));
    press("btn_ComputerCall");
    auto above = tell<>("above ");
    escape->AddAction(above);
    // The keys' action lies between "below" and "above" now, so hiding has to take it out of the
    // middle and not off the top.
    chooser->HideComputer();
    escape->RemoveLastAction(above);
    heard();
    back();
    back();
    EXPECT_EQ(heard(), "below ");
}

TEST_F(Quantity, KeysGoWithTheirWindow) {
    auto pos = stage().create("pos", RootCanvas());
    chooser->Initial_Computer(pos);
    allow(1, 9, 1);
    press("btn_ComputerCall");
    EXPECT_TRUE(stage().findAnywhere("obj_Blocker"));
    // The keys belong to this place and go with it. The chooser lives on the panel and must still
    // work without them.
    stage().destroy(pos);
    EXPECT_FALSE(stage().findAnywhere("obj_Blocker"));
    press("btn_Add");
    EXPECT_EQ(chooser->NowQuantity(), 2);
}
