/*
 * Checks how toggles, buttons, sliders and input fields react to touches, typing and calls from
 * code. Listeners append what they hear to told, and heard() returns that text and empties it, so
 * each comparison covers just what happened since the last one. Silence is therefore tested as
 * strictly as speech. Typed text is taken in by a step of the stage, while set() on a toggle tells
 * its listeners directly.
 */
#include "tests/engine/screen_fixture.h"

using namespace pelagor;

namespace {

struct Toggles : Screen {
    // Must stay above the toggles: members are made in the order of their declaration, and
    // toggle() already uses the group.
    Ref<ToggleGroup> group = stage().create("group")->add<ToggleGroup>();
    Ref<Toggle> a = toggle("a"), b = toggle("b"), c = toggle("c");

    Ref<Toggle> toggle(const char* name) {
        auto made = stage().create(name)->add<Toggle>();
        made->group = group;
        made->OnChange += always([this, name = std::string(name)](bool on) { told += name + (on ? "+ " : "- "); });
        return made;
    }
};

}  // namespace

TEST_F(Toggles, TurningOneOnFirstTurnsTheOtherOff) {
    a->set(true);
    a->object()->setOn(false);  // hidden ones too
    heard();
    b->set(true);
    // The order matters to listeners: by the time they hear of the new one, the old one has said
    // that it is off.
    EXPECT_EQ(heard(), "a- b+ ");
    b->set(true);
    EXPECT_EQ(heard(), "");
    stage().destroy(b->object());
    c->set(true);
    // No "b- " comes first: a destroyed toggle is forgotten by its group, though it was on.
    EXPECT_EQ(heard(), "c+ ");
}

TEST_F(Toggles, OffThenOnSaysOnExactlyOnce) {
    for (bool strict : {true, false})
        for (bool before : {true, false})
            for (bool locked : {true, false}) {
                group->strict = strict;
                a->setSilently(before);
                a->interactable = !locked;
                a->setOn(!locked);
                // Drops whatever the preparations above have said.
                heard();
                a->set(false);
                a->set(true);
                auto said = heard();
                // In a strict group a toggle that is on refuses set(false) by saying "a+" and then
                // has nothing to add at set(true). In a loose one it says "a- a+ ". Either way
                // there is one "a+".
                EXPECT_EQ(said.find("a+"), said.rfind("a+")) << strict << before << locked;
                // Needed as well, since find and rfind also agree when there is no "a+" at all.
                EXPECT_NE(said.find("a+"), std::string::npos) << strict << before << locked;
                EXPECT_TRUE(a->isSet());
            }
}

TEST_F(Toggles, OnlyAStrictGroupKeepsItsLastOne) {
    a->set(true);
    a->set(false);
    // The second "a+ " is the answer to set(false): the last one of a strict group stays on and
    // says so again, so that whoever listens can correct what it shows.
    EXPECT_EQ(heard(), "a+ a+ ");
    EXPECT_TRUE(group->isAnyOn());
    group->strict = false;
    a->set(false);
    EXPECT_EQ(heard(), "a- ");
    EXPECT_FALSE(group->isAnyOn());
    b->setSilently(true);
    b->setOn(false);
    // A toggle that is switched off as a component doesn't count for its group, although it was
    // set.
    EXPECT_FALSE(group->isAnyOn());
}

TEST_F(Screen, LockedAndHiddenControlsDoNotReact) {
    auto screen = canvas("canvas", 0);
    auto panel = box("panel", screen, {}, {400, 400});
    auto button = box("button", panel, {}, {200, 80})->add<Button>();
    button->OnClick += always([this] { told += "click "; });
    tap({});
    // Shows that the button can be reached at all; otherwise the silence at the end would mean
    // nothing.
    EXPECT_EQ(heard(), "click ");
    panel->add<CanvasGroup>()->interactable = false;
    tap({});
    press(button->object());
    // Each obstacle is cleared before the next one is set up, so that every one has to hold alone.
    panel->get<CanvasGroup>()->interactable = true;
    button->interactable = false;
    tap({});
    button->interactable = true;
    panel->setOn(false);
    press(button->object());
    EXPECT_EQ(heard(), "");
}

TEST_F(Screen, ASliderFollowsTheFingerInWholeSteps) {
    auto slider = box("slider", canvas("canvas", 0), {}, {400, 40})->add<Slider>();
    slider->most = 10;
    slider->whole = true;
    slider->OnChange += always([this](float value) { told += std::to_string(int(value)) + " "; });
    touch(Touch::Began, {0, 0});
    touch(Touch::Moved, {90, 0});
    touch(Touch::Moved, {95, 0});
    touch(Touch::Moved, {900, 0});
    // The slider runs from -200 to 200, so a whole step is 40 units. 0 gives 5, 90 gives 7.25 and
    // so 7, 95 gives 7.375, which is 7 again and not told, and 900 is held at the end.
    EXPECT_EQ(heard(), "5 7 10 ");
}

TEST_F(Screen, AFieldTakesWhatIsTypedWhileItIsEdited) {
    auto object = box("txtInput_Name", canvas("canvas", 0), {}, {400, 60});
    auto label = object->add<Text>();
    auto field = object->add<InputField>();
    field->hint = "Your name";
    field->limit = 3;
    field->OnChange += always([this](std::string text) { told += text + " "; });
    field->OnEnd += always([this](std::string) { told += "end "; });
    auto type = [&](const char* text) {
        theStage.input.type(text);
        theStage.step(0.02f);
    };
    type("lost");
    EXPECT_EQ(*label->text, "Your name");
    tap({});
    type("\tZoë!");
    type("\b\bé");
    // The tab is dropped and the "!" is one letter too many. The limit and the backspace count
    // letters, not bytes: "ë" takes two bytes but is one of three letters and goes with one
    // backspace.
    EXPECT_EQ(heard(), "Zoë Zé ");
    EXPECT_EQ(*label->text, "Zé|");
    theStage.input.composed = "ni hao";  // by a keyboard for Chinese
    theStage.step(0.02f);
    EXPECT_EQ(*label->text, "Zé<color=gold>ni hao</color>|");
    // Text that is still being composed shows in the label only; the field gets it once it is
    // typed.
    EXPECT_EQ(*field->text, "Zé");
    EXPECT_EQ(theStage.input.field, (Box{{760, 510}, {400, 60}}));
    theStage.input.back();  // leaves the field, not the screen
    theStage.step(0.02f);
    EXPECT_FALSE(theStage.input.backDown);
    EXPECT_EQ(heard(), "end ");
    EXPECT_EQ(*label->text, "Zé");
    // 0 means no limit.
    field->limit = 0;
    tap({});
    type(std::string(50000, 'x').c_str());  // a whole book out of the clipboard
    EXPECT_GT(label->text->size(), 10u);
    // The label shows only as much as fits into the 400 units of the field, however long the text
    // is.
    EXPECT_LE(label->preferred(1e6f).x, 400);
    field->text = "";
    type("<pos=50>x");  // stands far to the right
    EXPECT_EQ(*field->text, "<pos=50>x");
    // The field reaches only 30 units up from its middle, so this touch is outside and ends the
    // editing.
    touch(Touch::Began, {0, 500});
    EXPECT_FALSE(field->editing() || theStage.input.typing);
}
