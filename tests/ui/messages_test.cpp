/*
 * Plays dialogs, notices and rolling lines forward in time and reads back what stands on the
 * stage. Callbacks add their words to one record, and heard() hands that record over and empties
 * it, so each check sees what came since the last one. Texts are collected by shown(), from the
 * top down, and Lines builds on it for the window whose lines roll. Most waits are fixed sums of
 * seconds, so changing one play() shifts the moments checked after it.
 */
#include "screens.h"

#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/normal_dialog.h"
#include "ui/dialogs/toasts.h"

using namespace pelagor;

namespace {

struct Messages : Screens {
    // Looks up the copy made from the asset and takes the active things below it whose names begin
    // with the part. Hidden ones are left out, so an empty result means that nothing is to be
    // seen.
    std::vector<std::string> shown(std::string_view asset, std::string_view part) {  // texts and heights, from the top
        std::vector<std::pair<float, std::string>> found;
        auto display = stage().findAnywhere(std::string(asset) + "(copy)");
        eachBelow(display, Among::Active, [&](Object& o) {
            // The height is stored negated so that a plain sort puts the highest first: 120, 0 and
            // -120 become -120, 0 and 120. Equal heights fall back to the order of the texts.
            if (o.name().starts_with(part)) found.emplace_back(-o.rect.position.y, getBelow<Text>(&o)->text);
        });
        std::ranges::sort(found);
        std::vector<std::string> texts;
        // Negated again, a height of 120 gives "a@120". The cast drops the fraction, so a notice
        // that still moves can read one lower than it looks.
        for (auto& [y, text] : found) texts.push_back(text + "@" + std::to_string(int(-y)));
        return texts;
    }
    using Texts = std::vector<std::string>;
};

}  // namespace

TEST_F(Messages, CentreNoticesRiseAndGoAfterTwoSeconds) {
    for (auto text : {"a", "b", "c", "d"}) MonoUI_Dialog_Center::ShowDialog(text);
    auto toasts = [&] { return shown(MonoUI_Dialog_Center::Asset, "img_Toast"); };
    // Fine steps, as the exact heights are compared. Three places lie 120 apart, and the fourth
    // notice has to wait for one.
    play(1.6f, 1 / 100.0f);
    EXPECT_EQ(toasts(), (Texts{"a@120", "b@0", "c@-120"}));
    play(0.4f);
    EXPECT_EQ(toasts().size(), 3u);  // the fourth took the place of the first
    EXPECT_TRUE(toasts().back().starts_with("d"));
    play(2.4f);
    EXPECT_EQ(toasts(), Texts());
    // With the places empty again a lone notice stands in the lowest one, at -120; nothing came
    // after it to push it up.
    MonoUI_Dialog_Center::ShowDialog("e");
    play(0.7f);
    EXPECT_EQ(toasts(), Texts{"e@-120"});
}

TEST_F(Messages, NoticesStandBeforeQuestionsAndLetTheFingerThrough) {
    int answers = 0;
    UIMenu_DialogWindow::OnKind answered = always([&](ENUM_DialogButtonType) { ++answers; });
    auto window = UIWin_DialogSystem::Dialog_Window({"Buy?", "It costs 5 gems"}, answered, MustAnswer,
                                                    std::vector{ENUM_DialogButtonType::Confirm});
    MonoUI_Dialog_Center::ShowDialog("Not enough gems");
    play(0.7f);

    auto notice = stage().findAnywhere("img_Toast1");
    EXPECT_GT(notice->parent()->get<Canvas>()->order, window->object()->get<Canvas>()->order);
    // Puts the notice right over the window's one button. The tap is aimed at the notice, so an
    // answer can come only if the notice lets it through to the button.
    setWorldPosition(*notice, worldPosition(*window->ButtonDic_ENUM.begin()->second->object()));
    tap(*notice);
    EXPECT_EQ(answers, 1);
}

TEST_F(Messages, SystemNoticesFadeOneAfterTheOther) {
    for (auto text : {"a", "b"}) MonoUI_Dialog_System::ShowDialog(text);
    auto display = stage().findAnywhere("monoUI_Dialog_System(copy)");
    auto text = [&] { return *getBelow<Text>(display)->text; };
    // The times add up: at 2.9 seconds "a" is still full, at 3.6 it is more than half faded, at
    // 4.4 "b" stands at full strength, and at 8.6 the display is gone.
    play(2.9f);
    EXPECT_EQ(display->get<CanvasGroup>()->alpha, 1);
    play(0.7f);
    EXPECT_LT(display->get<CanvasGroup>()->alpha, 0.5f);
    EXPECT_EQ(text(), "a");
    play(0.8f);
    EXPECT_EQ(text(), "b");
    EXPECT_EQ(display->get<CanvasGroup>()->alpha, 1);
    play(4.2f);
    // The reference turns false once its object is destroyed, so this is more than being hidden.
    EXPECT_FALSE(display);
}

TEST_F(Messages, TheBannerRunsItsMessagesInTurn) {
    auto banner = MonoUI_Dialog_Marquee::Create(RootCanvas());
    EXPECT_FALSE(banner->object()->isOn());
    banner->SpaceTime = 2;
    banner->ShowDialog({"first", "second"});
    // A record of its own, which hides the fixture's told inside this test.
    std::string told;
    for (int i = 0; i < 400; ++i) {
        play(0.05f);
        // Looks every 0.05 seconds for 20 seconds and writes a text down when it differs from the
        // last one written. A text that stays for many steps counts once, and an empty one adds
        // nothing, since every string ends with it.
        if (auto now = *getBelow<Text>(banner->object())->text; !told.ends_with(now)) told += " " + now;
    }
    EXPECT_TRUE(told.starts_with(" first second first second")) << told;
    // An empty list hides the banner inside the call; no time is played before the check.
    banner->ShowDialog({});
    EXPECT_FALSE(banner->object()->isOn());
}

// ---- the window behind PGDialog ----

TEST_F(Messages, OneErrorWindowGrowsHidesAndComesBack) {
    PGDialogBridgeNew bridge;
    PGDialog::SetDialogBridge(&bridge);
    auto error = [&](const char* message) {
        PGDialog::StaticErrorMessageDialog("Oops", message, {}, tell<>("closed "));
    };
    auto text = [] { return *findUi<Text>(RootCanvas(), "txt_Content")->text; };

    error("a");
    error("b");
    // Both messages went into one window, the second behind the first, which is why a single
    // "closed " follows though two callbacks were given.
    EXPECT_EQ(text(), "ab");
    tap(*stage().findAnywhere("txt_Content"));
    EXPECT_EQ(heard(), "closed ");
    // Closing also empties the text. Otherwise the next error would read "abc".
    EXPECT_EQ(text(), "");

    LoadScreen(RootCanvas(), "uiMenu_WorldMap_StarView");  // it covers what was there before
    error("c");
    EXPECT_EQ(text(), "c");
    tap(*stage().findAnywhere("uiWindow_DialogWindow_Normal(copy)"), {0.1f, 0.1f});  // beside it
    EXPECT_EQ(heard(), "closed ");
}

TEST_F(Messages, AKeptWindowGoesAfterItsTime) {
    auto window = UIWin_DialogWindow_Normal::Create(nullptr, "", "bye", {}, {.KeepTime = 0.5f});
    play(0.4f);
    EXPECT_TRUE(window);
    play(0.2f);
    EXPECT_FALSE(window);
}

TEST_F(Messages, AWindowSaysWhichButtonClosedIt) {
    using enum ENUM_DialogButtonType;
    // The answer decides what becomes of the window: true lets it be destroyed, false just hides
    // it so that it can be used again. Here Yes ends it and Cancel keeps it.
    auto closed = [&](ENUM_DialogButtonType kind) {
        told += std::to_string(int(kind));
        return kind == Yes;
    };
    auto window = PGDialogBridgeNew::MessageBox(RootCanvas(), "Boat", "Sail?", {}, {.ButtonSet = {Yes, Cancel}},
                                                always(closed));
    // A window with buttons stays when its text is tapped, unlike the error window above.
    tap(*stage().findAnywhere("txt_Content"));
    EXPECT_TRUE(window->IsVisible());

    press("ui_DialogWindow_Button_Cancel");
    EXPECT_TRUE(window && !window->IsVisible());

    // Adding a message brings the hidden window back, so its second button can be pressed.
    window->AddMessage(" Now?");
    press("ui_DialogWindow_Button_Yes");
    EXPECT_FALSE(window);
    EXPECT_EQ(heard(), std::to_string(int(Cancel)) + std::to_string(int(Yes)));
}

struct Lines : Messages {
    PGDialogBridgeNew bridge;
    // Cuts the height off at the first '@', so a line's own text must not contain one.
    Texts lines() {
        Texts texts;
        for (auto& text : shown("uiWindow_DialogWindow_Normal", "ui_ContentLine"))
            texts.push_back(text.substr(0, text.find('@')));
        return texts;
    }
    void roll(const char* text) { bridge.StaticLineMarqueeDialog(text, {}); }
};

TEST_F(Lines, FourRiseAtOnceAndTheFifthWaits) {
    bridge.OnClose = tell<>("closed ");
    for (auto text : {"a", "b", "c", "d", "e"}) roll(text);
    play(2);
    EXPECT_EQ(lines(), (Texts{"a", "b", "c", "d"}));
    while (lines().front() == "a") play(0.05f);
    // By now "a" has left, however long that took; two more seconds let "e" rise into the free
    // place.
    play(2);
    EXPECT_EQ(lines(), (Texts{"b", "c", "d", "e"}));
    // OnClose waits for the last line, not for the first one that goes.
    EXPECT_EQ(heard(), "");
    play(30);
    EXPECT_EQ(heard(), "closed ");
    EXPECT_EQ(lines(), Texts());
    // The window has closed by itself, and a new line opens it again.
    roll("f");
    play(1);
    EXPECT_EQ(lines(), Texts{"f"});
}

TEST_F(Lines, OneThatComesWhileAnotherShrinksHasItsFullSize) {
    roll("a");
    while (stage().findAnywhere("ui_ContentLine")->scale.x == 1) play(0.05f);
    // By now "a" is shrinking. The line for "b" is a copy, and it must not take over the scale
    // that "a" has at this moment.
    roll("b");
    play(1);
    EXPECT_EQ(lines(), Texts{"b"});
    EXPECT_EQ(stage().findAnywhere("ui_ContentLine(copy)")->scale.x, 1);
}

TEST_F(Lines, AHiddenWindowLosesNone) {
    for (auto text : {"a", "b", "c", "d", "e"}) roll(text);
    while (stage().findAnywhere("ui_ContentLine")->scale.x == 1) play(0.05f);  // the first one shrinks
    press("uiWindow_DialogWindow_Normal(copy)");
    EXPECT_EQ(lines(), Texts());
    // Time that passes while the window is hidden must not use up its lines.
    play(5);
    // A new line brings the window back. The half-shrunk one has its full scale again, and "a" to
    // "d" start over while "e" and "f" wait.
    roll("f");
    EXPECT_EQ(stage().findAnywhere("ui_ContentLine")->scale.x, 1);
    play(1);
    EXPECT_EQ(lines(), (Texts{"a", "b", "c", "d"}));
    play(40);
    EXPECT_EQ(lines(), Texts());
}
