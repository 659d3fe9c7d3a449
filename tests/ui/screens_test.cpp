/*
 * Checks what all screens are built on: finding children by name, reusing what is there, filling
 * lists, the back key and the dialogs. Windows are loaded from the assets, and a shown one leaves
 * an entry with the escape handler, which the tests follow through Count, CanEscape and back. A
 * Ref turns empty once its object is destroyed, so a window that tests false is gone, while one
 * that is not visible is merely hidden.
 */
#include "core/messages.h"
#include "screens.h"

#include "ui/cells.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/parts/hold_screen.h"

using namespace pelagor;
using enum ENUM_DialogButtonType;

namespace {

struct UIToolbar_GiveName : IUserInterface_Window {
    static constexpr auto Asset = "uiToolbar_GiveName";
    Event<std::string> OnGiveName;

    void Initial() override {
        onClick("btn_Close", &UIToolbar_GiveName::Hide);
        onClick("btn_Confirm", [this] { OnGiveName(txtInput_Name->text); });
    }
    // Looked up while the window is constructed, so it is there before a button can be pressed. A
    // name the asset lacks is noted, and the fixture then fails the test.
    Ref<InputField> txtInput_Name = child("txtInput_Name");
};

}  // namespace

TEST_F(Screens, FindsAndWiresItsChildren) {
    auto window = CreateScreen<UIToolbar_GiveName>(RootCanvas());
    ASSERT_TRUE(window);
    window->OnGiveName += always([this](std::string name) { told = name; });
    window->txtInput_Name->text = "Ada";
    press("btn_Confirm");
    EXPECT_EQ(heard(), "Ada");
    window->Show();
    // Showing it again must not add a second entry, or the back key would need two presses for one
    // window.
    window->Show();
    EXPECT_EQ(escape->Count(), 1u);
    back();
    EXPECT_FALSE(window->IsVisible());
    EXPECT_EQ(escape->Count(), 0u);
    // Without a parent there is no window, and the caller gets an empty Ref.
    EXPECT_FALSE(CreateScreen<UIToolbar_GiveName>(nullptr));
}

TEST_F(Screens, AScreenLaidOutInAdvanceIsUsedAgain) {
    auto parent = stage().create("Parent", RootCanvas());
    auto given = parent->addChild("uiToolbar_GiveName");
    EXPECT_EQ(FindOrAddUIObject(parent, "uiToolbar_GiveName"), given);
    // A child that is switched off does not count as laid out in advance, so the next call loads a
    // new one.
    given->setOn(false);
    auto loaded = FindOrAddUIObject(parent, "uiToolbar_GiveName");
    EXPECT_NE(loaded, given);
    EXPECT_NE(FindOrAddUIObject(parent, "uiToolbar_GiveName"), loaded);  // a loaded one bears another name
}

TEST_F(Screens, TheBackKeyClosesWhatWasOpenedLast) {
    auto bottom = [this] { told += "bottom "; };
    // Bound to the escape handler, so the action stays valid as long as the handler lives.
    auto action = bind(this->escape.get(), bottom);
    escape->AddAction(action);

    auto first = CreateNewScreen<UIToolbar_GiveName>(RootCanvas());
    auto second = CreateNewScreen<UIToolbar_GiveName>(RootCanvas());
    first->Show();
    second->Show();
    first->DestroyMe();  // its entry still lies below another one
    back();
    EXPECT_FALSE(second->IsVisible());

    // The entry of the destroyed window is passed over without costing a press, and the bottom
    // action is not used up: two presses call it twice.
    back();
    back();
    EXPECT_EQ(heard(), "bottom bottom ");

    {
        Living lesson;  // leads the player, and must not lose its screen
        // The block lasts as long as the lesson lives, so the closing brace lifts it without a
        // further call.
        escape->Block(lesson);
        back();
        EXPECT_EQ(heard(), "");
    }
    EXPECT_TRUE(escape->CanEscape());
}

TEST_F(Screens, TheBackKeyStaysOffUntilTheLastBlockingWindowHasGone) {
    auto ask = [&] { return UIWin_DialogSystem::Dialog_Window({"", "m"}, tell<>(""), MustAnswer, {OK}); };
    auto first = ask(), second = ask();
    UIWin_HoldScreen::Instance()->Show();
    // Show is not counted: the single Hide below ends both. The back key then stays off only
    // because the first dialog still waits for its answer.
    UIWin_HoldScreen::Instance()->Show();
    second->DestroyMe();
    EXPECT_FALSE(escape->CanEscape());
    UIWin_HoldScreen::Instance()->Hide();
    EXPECT_FALSE(escape->CanEscape());
    // The block has to end with the object itself, as a window can be destroyed from outside.
    stage().destroy(first->RootUI());  // without a call of DestroyMe
    EXPECT_TRUE(escape->CanEscape());
}

TEST_F(Screens, NothingCanBePressedUntilTheLastRoutineLetsGo) {
    // Optionals, so that each hold can be let go at a chosen moment. Unlike plain Show and Hide
    // these are counted, and the screen is free only after both.
    std::optional<HeldScreen> opening(std::in_place), reward(std::in_place);
    opening.reset();
    EXPECT_TRUE(UIWin_HoldScreen::Instance()->IsVisible());
    EXPECT_FALSE(escape->CanEscape());
    reward.reset();
    EXPECT_FALSE(UIWin_HoldScreen::Instance()->IsVisible());
    EXPECT_TRUE(escape->CanEscape());
}

TEST_F(Screens, AWindowThatGoesWithItsSceneFreesTheBackKey) {
    auto scene = stage().create("Scene");
    auto window = CreateScreen<UIToolbar_GiveName>(scene);
    window->Show();
    // The window hangs below this object and goes with it. Its entry must go too, or the back key
    // would have something dead to close.
    stage().destroy(scene);
    EXPECT_FALSE(window);
    EXPECT_EQ(escape->Count(), 0u);
}

namespace {

struct UI_MailLetter : IUserInterface {
    static constexpr auto Asset = "ui_MailLetter";
    void SetData(const std::string& subject) { txt_Subject->text = subject; }
    Ref<Text> txt_Subject = child("txt_Subject");
};

}  // namespace

TEST_F(Screens, AListHasAsManyCellsAsData) {
    auto list = stage().create("List", RootCanvas());
    std::vector<Ref<UI_MailLetter>> cells;
    auto shown = [&] {
        std::string all;
        // Cells beyond the data are kept but hidden, so only the visible ones are read.
        for (auto& cell : cells)
            if (cell->IsVisible()) all += cell->txt_Subject->text;
        return all;
    };
    auto fill = [&](std::vector<std::string> subjects) { FillCells(cells, list, subjects, &UI_MailLetter::SetData); };
    fill({"a", "b", "c"});
    fill({"d"});
    EXPECT_EQ(shown(), "d");
    // Three cells exist by now. The destroyed one is dropped and the other two take e and f, so no
    // new one is made and the size is 2.
    cells[0]->DestroyMe();
    fill({"e", "f"});
    EXPECT_EQ(shown(), "ef");
    EXPECT_EQ(cells.size(), 2u);
}

// ---- dialogs ----

TEST_F(Screens, ADialogAnswersOnceAndIsGone) {
    auto answer = always([this](ENUM_DialogButtonType kind) { told += std::to_string(int(kind)); });
    // No button exists for this value. It is left out, and the window opens with the other two.
    constexpr auto unknown = ENUM_DialogButtonType(9);
    std::vector buttons{Cancel, Confirm, unknown};
    auto window = UIWin_DialogSystem::Dialog_Window({"Sell?", "Really?"}, answer, MustAnswer, buttons);
    ASSERT_TRUE(window);
    EXPECT_EQ(window->ButtonDic_ENUM.size(), 2u);
    auto confirm = window->ButtonDic_ENUM[Confirm]->object();
    EXPECT_EQ(confirm->name(), "ui_DialogWindow_Button_Confirm");
    EXPECT_EQ(findUi<Text>(confirm, "txt_Name")->text, "Confirm");

    // Neither the back key nor a press beside the window closes one that must be answered.
    back();
    pelagor::press(window->RootUI());
    EXPECT_TRUE(window);
    pelagor::press(confirm);
    // 2 is the number of Confirm. It is heard once, and the window is gone right after.
    EXPECT_EQ(heard(), "2");
    EXPECT_FALSE(window);
}

TEST_F(Screens, ADialogThatMayBeLeftNeedsNoAnswer) {
    auto open = [&] { return UIWin_DialogSystem::Dialog_Window({"", "m"}, tell<>("answered"), MayLeave, {OK}); };
    auto order = [](auto window) { return window->RootUI()->template get<Canvas>()->order; };
    auto first = open(), second = open();
    EXPECT_EQ(order(first), 150);
    EXPECT_EQ(order(second), 151);
    first->DestroyMe();
    auto third = open();
    // One above the highest still open, and not counted from the number of windows: with one left,
    // counting would give 151 again, level with the second.
    EXPECT_EQ(order(third), 152);
    back();
    EXPECT_FALSE(third);
    pelagor::press(second->RootUI());
    EXPECT_FALSE(second);
    // Leaving by the back key or by a press beside it calls no answer.
    EXPECT_EQ(heard(), "");
}

TEST_F(Screens, AFingerReachesWhatLiesInFront) {
    auto open = [&](const char* name, const char* message, ENUM_DialogLeave leave) {
        return UIWin_DialogSystem::Dialog_Window({"", message}, tell<>(name), leave, {OK});
    };
    UIWin_HoldScreen::Instance()->Show();
    // Both lie above the hold screen shown before them, so their buttons can still be reached. The
    // five lines make the front window tall enough to cover the button behind it.
    auto behind = open("behind", "m", MustAnswer), front = open("front", "m\nm\nm\nm\nm", MayLeave);
    auto button = [](auto window) { return window->ButtonDic_ENUM[OK]->object(); };
    // tap goes through the screen and meets what lies on top, whereas press would reach the button
    // directly.
    tap(*button(behind));  // the other one lies over it
    EXPECT_EQ(heard(), "");
    // The message is part of the window, so touching it does not count as a press beside it.
    tap(*findChild(front->RootUI(), "txt_Message"));
    EXPECT_TRUE(front);
    tap(*front->RootUI(), {0.1f, 0.1f});  // beside it
    EXPECT_FALSE(front);
    // The same spot leaves this one open, because it must be answered.
    tap(*behind->RootUI(), {0.1f, 0.1f});
    EXPECT_TRUE(behind);
    tap(*button(behind));
    EXPECT_EQ(heard(), "behind");
    UIWin_HoldScreen::Instance()->Hide();
}

TEST_F(Screens, DescribedButtonsAnswerWithTheirDescription) {
    using Button = DataUI_DialogWindow_Button;
    auto again = Button::Preset(Button::ReConnect), close = Button::Preset(Button::CloseGame);
    Ref<UIMenu_DialogWindow> window;
    // Takes the window by reference, as it is assigned only after this function is made. With
    // described buttons the answer closes the window itself.
    auto answer = always([&](UIMenu_DialogWindow::Description button) {
        told = button->Text;
        window->DestroyMe();
    });
    window = UIWin_DialogSystem::Dialog_Window({"", "Lost"}, answer, MustAnswer, {again, close});

    // The buttons are found by the very descriptions that were passed in.
    pelagor::press(window->ButtonDic[again]->object());
    EXPECT_EQ(heard(), "Try again");
    EXPECT_FALSE(window);
}

TEST_F(Screens, ATextMayHoldTitleAndMessage) {
    LogCapture log;
    // Only the first two parts are used, so c is dropped. Without a separator the whole text
    // becomes the message, the title stays empty and the result is false.
    struct { const char* text; bool both; const char *title, *message; } cases[] = {
        {"a||b||c", true, "a", "b"}, {"a||", true, "a", ""}, {"||b", true, "", "b"}, {"abc", false, "", "abc"}};
    for (auto& row : cases) {
        std::string title, message;
        EXPECT_EQ(UIWin_DialogSystem::GetWindowMessage(row.text, title, message), row.both);
        EXPECT_EQ(title + "|" + message, std::string(row.title) + "|" + row.message);
    }
    EXPECT_EQ(log.lines.size(), 1u);
    // The title comes from the message texts that the fixture has loaded, found by the code.
    DialogText byCode(Message::NewDay);
    EXPECT_EQ(byCode.Title, "A new day");
}

TEST_F(Screens, TheOutlineOfATextIsCopiedWithIt) {
    auto count = LoadScreen(RootCanvas(), "uiToolbar_Battle_Countdown");
    // Read from the copy on the canvas, which is the one that gets drawn.
    EXPECT_EQ(findUi<Text>(count, "txt_Countdown")->outlineWidth, 0.1f) << "or else the 2 and the 3 have holes";
}
