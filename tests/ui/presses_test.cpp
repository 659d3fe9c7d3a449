/*
 * Touches one small cell in the middle of a list and checks what the press parts tell: long and
 * double presses, drags passed on to the list, and a sprite that darkens. Listeners write into one
 * record that heard() reads and empties. Touches and time are separate here, so a test decides
 * exactly how long the finger stays down.
 */
#include "tests/engine/screen_fixture.h"

#include "ui/parts/presses.h"
#include "ui/parts/simple_click.h"

using namespace pelagor;

namespace {

struct Presses : Screen {
    Ref<Object> screen = canvas("canvas", 0);
    Ref<Object> list = box("list", screen, {}, {600, 300});
    Ref<Object> cell = box("cell", list, {}, {100, 100});

    // Writes the name, then the arguments and a space. An event without arguments gives "down ",
    // and a bool of true with an empty name gives "1 ".
    template <class... A> void hear(Event<A...>& event, const char* what) {
        event += always([this, what](A... given) {
            told += what + (std::to_string(given) + ... + std::string(" "));
        });
    }
    // Stops at 0.01 rather than 0, since taking 0.05 away again and again leaves a tiny rest.
    // Without that, 0.15 seconds could take four steps instead of three.
    void play(float seconds) { for (; seconds > 0.01f; seconds -= 0.05f) theStage.step(0.05f); }
    // Begins in the middle of the cell. An end of zero means that the finger doesn't move, so no
    // Moved is sent.
    void press(float seconds, Vec2 end = {}) {
        touch(Touch::Began, {});
        play(seconds);
        if (end != Vec2()) touch(Touch::Moved, end);
        touch(Touch::Ended, end);
    }
};

}  // namespace

TEST_F(Presses, ALongPressIsTheSameFingerHeldOn) {
    auto button = cell->add<ButtonStayLongPress>();
    button->UIAudioEffect = ENUM_UIAudio_Effect::None;
    hear(button->onDownPress, "down");
    hear(button->onShortPress, "short");
    hear(button->onLongPress, "long");
    hear(button->onUp, "up");
    // Too short for a long press, while 0.3 seconds is enough. The long press is told while the
    // finger is still down, and the short one still follows when it lifts.
    press(0.15f);
    EXPECT_EQ(heard(), "down up short ");
    press(0.3f);
    EXPECT_EQ(heard(), "down long up short ");
    touch(Touch::Began, {});
    // The cell reaches 50 to each side, so 200 is well off it. Leaving tells "up" at once and
    // cancels both kinds of press.
    touch(Touch::Moved, {200, 0});  // off the thing in time
    play(0.5f);
    touch(Touch::Ended, {200, 0});
    EXPECT_EQ(heard(), "down up ");
    // No hold time turns the long press off, however long the finger stays.
    button->HoldTime = 0;
    press(0.5f);
    EXPECT_EQ(heard(), "down up short ");
}

TEST_F(Presses, WhatALongPressOpenedIsClosedHoweverThePressEnds) {
    auto button = cell->add<ButtonStayLongPress>();
    button->UIAudioEffect = ENUM_UIAudio_Effect::None;
    hear(button->onUp, "up");
    // Holds until the long press has come, then ends it in an unusual way. The finger lifts
    // afterwards as well, and "up" must still be heard exactly once.
    auto endsBy = [&](auto end) {
        touch(Touch::Began, {});
        play(0.3f);
        end();
        touch(Touch::Ended, {});
        EXPECT_EQ(heard(), "up ");
    };
    endsBy([&] { theStage.setFocus(false); });
    endsBy([&] { cell->setOn(false); });
    cell->setOn(true);
    // Has to come last, as it takes the cell away with the screen.
    endsBy([&] { stage().destroy(screen); });
}

TEST_F(Presses, TwoPressesInARowAreOneDoublePress) {
    cell->add<Button>();
    hear(cell->add<ButtonDoublePress>()->onClick, "");
    // A single press can't be told at once, because a second may follow: nothing after 0.1
    // seconds, and "0 " once the wait is over.
    press(0);
    play(0.1f);
    EXPECT_EQ(heard(), "");
    press(0);
    EXPECT_EQ(heard(), "1 ");
    press(0);  // the third one begins anew
    play(0.3f);
    EXPECT_EQ(heard(), "0 ");
    cell->get<Button>()->setOn(false);
    press(0);
    play(0.3f);
    EXPECT_EQ(heard(), "");
}

TEST_F(Presses, AThingInAListLetsTheListScroll) {
    struct List : Component, IPointerClick, IDrag {
        std::string* told;
        explicit List(std::string& told) : told(&told) {}
        void OnPointerClick(PointerData&) override { *told += "click "; }
        void OnDrag(PointerData&) override { *told += "scroll "; }
    };
    list->add<List>(told);
    // The cell takes the touch itself and hands just these three kinds on. The plain press below
    // is no drag, so the list hears no click.
    cell->add<ExecuteEventParents>()->Event_Type = ExecuteEventParents::BeginDrag | ExecuteEventParents::Drag |
                                                   ExecuteEventParents::EndDrag;
    press(0, {0, 40});
    press(0);
    EXPECT_EQ(heard(), "scroll ");
}

TEST_F(Presses, APressedSpriteIsDarker) {
    auto tower = stage().create("tower");
    auto sprite = tower->add<SpriteRenderer>();
    sprite->color = Color{0.8f, 0.5f, 1};
    // The colour is multiplied: 0.8, 0.5 and 1 become 0.4, 0.25 and 0.5. Button 1 of the mouse
    // changes nothing.
    tower->add<MonoUI_SpriteRender_Click>()->DownColor = {0.5f, 0.5f, 0.5f};
    PointerData finger, mouse{.button = 1};
    sendUp(tower, PointerKind::Down, mouse);
    EXPECT_EQ(*sprite->color, (Color{0.8f, 0.5f, 1}));
    sendUp(tower, PointerKind::Down, finger);
    EXPECT_EQ(*sprite->color, (Color{0.4f, 0.25f, 0.5f}));
    // Down twice without an end between. If the dark colour were kept as the original now, the
    // sprite would stay dark.
    sendUp(tower, PointerKind::Down, finger);
    for (auto end : {PointerKind::Exit, PointerKind::Up}) {
        sendUp(tower, end, finger);
        EXPECT_EQ(*sprite->color, (Color{0.8f, 0.5f, 1}));
    }
    sendUp(tower, PointerKind::Down, finger);
    tower->setOn(false);  // it hears of no end then
    EXPECT_EQ(*sprite->color, (Color{0.8f, 0.5f, 1}));
}
