/*
 * Sends touches to boxes that lie one inside the other and checks who hears of them and in what
 * order. Listener and Dragger write "name.event " into a string of the fixture, and heard() hands
 * it over and empties it, so a check sees what has come since the last one. touch() and tap()
 * count positions from the middle of the screen and take effect at once. Where a test feeds
 * theStage.input directly, the touch waits for the next theStage.step().
 */
#include "base/log.h"
#include "engine/objects/click_watcher.h"
#include "tests/engine/screen_fixture.h"

#include <gmock/gmock.h>

using namespace pelagor;

namespace {

// Writes down what it hears, and passes a drag on if told so.
struct Listener : Component, IPointerDown, IPointerUp, IPointerClick, IPointerEnter, IPointerExit {
    // Points to a string of the test, which has to outlive the component.
    std::string* told;
    explicit Listener(std::string& told) : told(&told) {}
    void say(const char* what) { *told += object()->name() + "." + what + " "; }
    void OnPointerEnter(PointerData&) override { say("enter"); }
    void OnPointerExit(PointerData&) override { say("exit"); }
    void OnPointerDown(PointerData&) override { say("down"); }
    void OnPointerUp(PointerData&) override { say("up"); }
    void OnPointerClick(PointerData&) override { say("click"); }
};
struct Dragger : Component, IBeginDrag, IDrag, IEndDrag {
    std::string* told;
    bool passesOn = false;
    explicit Dragger(std::string& told) : told(&told) {}
    void hear(const char* what, PointerKind kind, PointerData& data) {
        *told += object()->name() + "." + what + " ";
        // Goes on from the parent: starting at this object would find this handler again without
        // end.
        if (passesOn) sendUp(object()->parent(), kind, data);
    }
    void OnBeginDrag(PointerData& data) override { hear("begin", PointerKind::BeginDrag, data); }
    void OnDrag(PointerData& data) override { hear("drag", PointerKind::Drag, data); }
    void OnEndDrag(PointerData& data) override { hear("end", PointerKind::EndDrag, data); }
};

// The members are built in the order in which they stand, and each box needs the one before as its
// parent. A touch in the middle lands on the label, which has no handler, so it climbs to the card
// or the view.
struct Pointing : Screen {
    Ref<Object> screen = canvas("canvas", 0);
    Ref<Object> view = box("view", screen, {}, {800, 800});
    Ref<Object> card = box("card", view, {}, {200, 200});
    Ref<Object> label = box("label", card, {}, {100, 50});
};

}  // namespace

TEST_F(Pointing, APressReachesTheNearestHandlerAndEndsInOrder) {
    card->add<Listener>(told);
    card->add<Dragger>(told);
    touch(Touch::Began, {});
    EXPECT_EQ(heard(), "card.enter card.down ");
    // 5 is a slip and tells nobody anything; at 30 the drag begins and moves in the same go.
    touch(Touch::Moved, {5, 0});
    touch(Touch::Moved, {30, 0});
    EXPECT_EQ(heard(), "card.begin card.drag ");
    touch(Touch::Ended, {30, 0});
    // The card was pressed and dragged itself, so it still gets its click, and before the end of
    // the drag.
    EXPECT_EQ(heard(), "card.up card.click card.end card.exit ");
}

TEST_F(Pointing, AWatcherThatFailsKeepsNobodyFromHisClick) {
    struct Watcher : ClickWatcher { void seeClick(const PointerData&) override { throw std::runtime_error("oops"); } };
    LogCapture log;
    stage().create("watcher")->add<Watcher>();
    card->add<Listener>(told);
    tap({});
    EXPECT_EQ(heard(), "card.enter card.down card.up card.click card.exit ");
    EXPECT_TRUE(log.has("oops"));
}

TEST_F(Pointing, UpGoesToThePressedOneAndNoClickElsewhere) {
    card->add<Listener>(told);
    box("other", screen, {600, 0}, {100, 100})->add<Listener>(told);
    touch(Touch::Began, {});
    heard();
    touch(Touch::Ended, {600, 0});
    // The finger enters the other box before the card hears its release. Pressed on one and let go
    // on another, neither is clicked.
    EXPECT_EQ(heard(), "card.exit other.enter card.up other.exit ");
}

TEST_F(Pointing, ScrollingSelectsNoCard) {
    view->add<Dragger>(told);
    card->add<Listener>(told);
    touch(Touch::Began, {});
    heard();
    touch(Touch::Moved, {0, 40});
    // The drag belongs to the view and not to the pressed card, so the card is let go at once and
    // gets no click at the end.
    EXPECT_EQ(heard(), "view.begin card.up view.drag ");
    touch(Touch::Ended, {0, 40});
    EXPECT_EQ(heard(), "view.end card.exit ");

    card->add<Dragger>(told)->passesOn = true;  // the same when the card hands the drag over
    touch(Touch::Began, {});
    heard();
    touch(Touch::Moved, {0, 40});
    // Each handler writes its own word before it passes the event on, so the card stands before
    // the view.
    EXPECT_EQ(heard(), "card.begin view.begin card.up card.drag view.drag ");
    touch(Touch::Ended, {0, 40});
    EXPECT_EQ(heard(), "card.end view.end card.exit ");
}

TEST_F(Pointing, OnAFineScreenAPressMaySlipFurther) {
    theStage.input.screen = {3840, 2160};
    card->add<Dragger>(told);
    touch(Touch::Began, {});
    // On a screen this fine, 15 is still a slip, and 25 is a drag.
    touch(Touch::Moved, {15, 0});
    EXPECT_EQ(heard(), "");
    touch(Touch::Moved, {25, 0});
    EXPECT_EQ(heard(), "card.begin card.drag ");
}

TEST_F(Pointing, ADoubleClickGoesNoStepFurther) {
    auto window = box("window", screen, {}, {800, 800});
    window->add<Dragger>(told);
    // The window lies before the card once it is shown, so a second tap on the same spot would hit
    // it.
    window->add<Button>()->OnClick += always([&] { told += "window "; });
    card->add<Button>()->OnClick += always([&] {
        told += "card ";
        window->setOn(true);
    });
    // Taps at from, lets the given number of pictures pass with each seconds between them, then
    // taps at to. heard is what both taps together may cause.
    struct Case { const char* second; Vec2 from, to; int pictures; float each; const char* heard; };
    constexpr Case cases[] = {
        {"at once", {}, {}, 5, 0.02f, "card "},
        {"by a thumb that slips", {}, {30, 0}, 5, 0.02f, "card "},
        {"after a picture that hung", {}, {}, 1, 2, "card "},
        {"after a look at the window", {}, {}, 30, 0.02f, "card window "},
        {"elsewhere on the window", {}, {200, 0}, 5, 0.02f, "card window "},
        {"after a miss", {110, 0}, {90, 0}, 5, 0.02f, "card "}};
    for (auto& [second, from, to, pictures, each, all] : cases) {
        window->setOn(false);
        // A second of rest, so that the taps of the case before don't count as the first of this
        // one.
        for (int i = 0; i < 10; ++i) theStage.step(0.1f);
        tap(from);
        for (int i = 0; i < pictures; ++i) theStage.step(each);
        tap(to);
        EXPECT_EQ(heard(), all) << second;
    }
    window->setOn(false);
    touch(Touch::Began, {});
    for (int i = 0; i < 10; ++i) theStage.step(0.1f);
    touch(Touch::Ended, {});
    tap({});
    // The finger was down for a whole second, yet the tap after it is held back: the wait counts
    // from the release.
    EXPECT_EQ(heard(), "card ") << "after a long press";
    touch(Touch::Began, {});  // it may still be dragged
    // The press that is held back is hidden from those who poll the input, too, though moving it
    // still drags the window.
    EXPECT_FALSE(theStage.input.down);
    touch(Touch::Moved, {90, 40});
    EXPECT_EQ(heard(), "window.begin window.drag ");
}

TEST_F(Pointing, WhoPutsAClearSheetAwayMeansWhatHeSeesBehindIt) {
    card->get<Image>()->sprite = "panel";
    card->add<Button>()->OnClick += always([&] { told += "card "; });
    auto sheet = box("sheet", screen, {}, {800, 800});
    sheet->add<Button>()->OnClick += always([&] {
        told += "sheet ";
        sheet->setOn(false);
    });
    for (int i = 0; i < 2; ++i) tap({});
    // The sheet has no picture of its own, so the card was seen through it and the second tap is
    // meant for the card.
    EXPECT_EQ(heard(), "sheet card ");

    sheet->setOn(true);
    // 0.6 seconds apart, so that these taps aren't taken together with those before.
    for (int i = 0; i < 6; ++i) theStage.step(0.1f);
    tap({110, 0});
    tap({90, 0});
    EXPECT_EQ(heard(), "sheet card ") << "the first press only just missed the card";

    sheet->setOn(true);
    // Now a picture on the sheet hides the card, so the second tap can't have been meant for it.
    box("page", sheet, {}, {200, 200})->get<Image>()->sprite = "panel";
    for (int i = 0; i < 6; ++i) theStage.step(0.1f);
    for (int i = 0; i < 2; ++i) tap({});
    EXPECT_EQ(heard(), "sheet ") << "the card was out of sight";

    sheet->setOn(false);
    auto lesson = canvas("lesson", 150, screen);
    auto shade = box("shade", lesson, {}, {800, 800})->get<Image>();
    shade->sprite = "panel";
    // The shade lets touches through but still hides what is behind it. What counts for the second
    // tap is what was visible, not what was hit.
    shade->catchesPointers = false;
    box("anywhere", lesson, {}, {800, 800})->add<Button>()->OnClick += always([&] {
        told += "lesson ";
        lesson->setOn(false);
    });
    for (int i = 0; i < 6; ++i) theStage.step(0.1f);
    for (int i = 0; i < 2; ++i) tap({});
    EXPECT_EQ(heard(), "lesson ") << "the card lay in its shade";
}

TEST_F(Pointing, WhatIsInFrontIsHitFirst) {
    auto names = [](const std::vector<Hit>& hits) {
        std::string all;
        for (auto& hit : hits) all += hit.object->name() + " ";
        return all;
    };
    Vec2 middle = theStage.input.screen / 2;
    auto dialog = box("shade", canvas("dialog", 150), {}, {1920, 1080});
    auto copy = box("copy", canvas("floating", 200, screen), {}, {50, 50});
    // The order of the canvases comes first: 200, then 150, then 0. Within a canvas, children come
    // before their parents.
    EXPECT_EQ(names(castAll(middle)), "copy shade label card view ");
    // A canvas that catches nothing takes everything on it out of the list.
    copy->parent()->get<Canvas>()->catchesPointers = false;
    dialog->get<Image>()->color = Color{0, 0, 0, 0};  // even what can't be seen is hit
    EXPECT_EQ(names(castAll(middle)), "shade label card view ");
    // Asks one canvas alone, so the shade of the dialog is missing.
    EXPECT_EQ(names(castOnto(screen->get<Canvas>(), middle)), "label card view ");

    dialog->get<Image>()->catchesPointers = false;
    label->setOn(false);
    // With its label off and its group letting touches through, the card gives way to the view.
    card->add<CanvasGroup>()->blocksPointers = false;
    EXPECT_EQ(names(castAll(middle)), "view ");

    box("far", view, {500, 0}, {300, 100});  // hangs out of the view
    // The view ends at 400 and the box reaches from 350 to 650. At 450 it is hit outside its
    // parent until the mask cuts it off.
    EXPECT_EQ(names(castAll(middle + Vec2{450, 0})), "far ");
    view->add<Mask>();
    EXPECT_EQ(names(castAll(middle + Vec2{450, 0})), "");
}

TEST_F(Pointing, WhoeverTurnsAwayLetsGo) {
    card->add<Listener>(told);
    card->add<Dragger>(told);
    touch(Touch::Began, {});
    touch(Touch::Moved, {30, 0});
    heard();
    theStage.setFocus(false);
    theStage.step(0.02f);
    // The press ends as if the finger had been lifted, but without the click that a real release
    // gave in the first test.
    EXPECT_EQ(heard(), "card.up card.end card.exit ");
    theStage.input.touch(1, Touch::Began, theStage.input.screen / 2);
    theStage.setFocus(false);  // before a step has seen the finger
    theStage.step(0.02f);
    theStage.step(0.02f);
    // The touch came before the focus was lost, so it is still told in full, over two steps, and
    // again without a click.
    EXPECT_EQ(heard(), "card.enter card.down card.up card.exit ");
}

TEST_F(Pointing, AQuickTapIsSeenByThoseWhoPoll) {
    auto& input = theStage.input;
    // The whole tap arrives between two steps. The first step shows the press where it began, the
    // second the release with the way from 10 to 30 in one movement, and the third an empty list.
    input.touch(1, Touch::Began, {10, 10});
    input.touch(1, Touch::Moved, {20, 10});
    input.touch(1, Touch::Ended, {30, 10});
    theStage.step(0.02f);
    EXPECT_TRUE(input.down && input.held && !input.up);
    EXPECT_EQ(input.position, Vec2(10, 10));
    theStage.step(0.02f);
    EXPECT_TRUE(!input.down && !input.held && input.up);
    EXPECT_EQ(input.touches.front().movement, Vec2(20, 0));
    theStage.step(0.02f);
    EXPECT_TRUE(!input.up && input.touches.empty());
}
