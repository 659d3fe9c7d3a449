/*
 * Settles who gets a drag that starts on a card lying in a list, and what is reported until the
 * finger lifts. Cards and the list write into the same string, told, so the order of their words
 * is checked too, and heard() hands it over and empties it. Touches start in the middle, where the
 * cell lies on the list, and mostly end on the button at {600, 0}. That button also shows whether
 * the screen can be pressed again after a drag.
 */
#include "tests/engine/screen_fixture.h"

#include "ui/parts/drag_cell.h"

using namespace pelagor;

namespace {

// A card whose copy is a plain box, and which writes down what a screen would hear.
template <class Base> struct Card : Base {
    std::string* told;
    bool isEmpty = false;
    explicit Card(std::string& told) : told(&told) {}

    bool CanDarg() override { return !isEmpty; }
    void Build_DragCell() override {
        // The copy hangs on the canvas and not in the list. Base depends on the template's
        // argument, so its members need this-> and add needs the word template.
        this->rect_DragCell = stage().create("copy", this->canvas_->object());
        this->rect_DragCell->template add<Image>();
        this->rect_DragCell->template add<Placement>()->size = {100, 100};
    }
    void Release_DragCell() override { stage().destroy(this->rect_DragCell); }
    void DragIngEvent() override { say("over"); }
    void DragEndEvent() override { say("drop"); }
    void say(const char* what) {
        // The first hit names the target. With no hits the name is empty, which gives the "over: "
        // of a drag that was lost.
        std::string target = this->results_.empty() ? "" : this->results_.front().object->name();
        *told += std::string(what) + ":" + target + " ";
    }
};

struct List : Component, IBeginDrag, IDrag, IEndDrag {
    std::string* told;
    explicit List(std::string& told) : told(&told) {}
    void OnBeginDrag(PointerData&) override { *told += "scrolls "; }
    // Moves write nothing, so a scroll leaves just its start and its end, however long it takes.
    void OnDrag(PointerData&) override {}
    void OnEndDrag(PointerData&) override { *told += "scrolled "; }
};

struct Drags : Screen {
    Ref<Object> screen = canvas("canvas", 0);
    Ref<Object> list = box("list", screen, {}, {600, 300});
    Ref<Object> cell = box("cell", list, {}, {100, 100});
    Ref<Object> place = box("place", screen, {600, 0}, {200, 200});

    Drags() {
        list->add<List>(told);
        on(place->add<Button>()->OnClick, "press ");
    }
    // The pointer is kept and not the text, so what must outlive the subscription, as a literal
    // does.
    void on(Event<>& event, const char* what) { event += always([this, what] { told += what; }); }
    // Initial has to follow add before the card is used. A test that wants another kind of card
    // removes the first, or both would sit on the same cell.
    template <class Base> Ref<Card<Base>> card() {
        auto made = cell->add<Card<Base>>(told);
        made->Initial();
        return made;
    }
    template <class Base> bool takes(Vec2 way) {
        auto card = this->card<Base>();
        touch(Touch::Began, {});
        touch(Touch::Moved, way);
        // The copy has to be looked for while the finger is down, since lifting it releases the
        // copy.
        bool took = bool(stage().findAnywhere("copy"));
        touch(Touch::Ended, way);
        card->remove();
        // Either the card or the list must get the movement: no copy without silence from the
        // list, and no silence without a copy.
        EXPECT_EQ(heard().starts_with("scrolls"), !took);
        return took;
    }
    void pull(Vec2 to) {
        touch(Touch::Began, {});
        // The short way down comes first because the first movement decides. Going straight to
        // {600, 0} would be flat, and a card that is pulled downwards would leave it to the list.
        touch(Touch::Moved, {0, -20});
        touch(Touch::Moved, to);
    }
    void expectFree() {  // nothing stays over the screen
        EXPECT_FALSE(stage().findAnywhere("copy"));
        EXPECT_FALSE(stage().findAnywhere("obj_Blocker"));
    }
};

}  // namespace

TEST_F(Drags, TheFirstMovementSaysWhoseDragItIs) {
    EXPECT_TRUE(takes<IMonoUI_DragWayCell_All>({-20, 20}));
    EXPECT_TRUE(takes<IMonoUI_DragWayCell_Bottom>({3, -20}));
    EXPECT_FALSE(takes<IMonoUI_DragWayCell_Bottom>({20, -3}));
    EXPECT_FALSE(takes<IMonoUI_DragWayCell_Bottom>({20, -4}));  // 1 to 5 is too flat
    EXPECT_FALSE(takes<IMonoUI_DragWayCell_Bottom>({3, 20}));
    EXPECT_TRUE(takes<IMonoUI_DragWayCell_Horizontal>({10, 40}));
    EXPECT_FALSE(takes<IMonoUI_DragWayCell_Horizontal>({10, 60}));
    EXPECT_TRUE(takes<IMonoUI_DragWayCell_Vertical>({40, 10}));
    EXPECT_FALSE(takes<IMonoUI_DragWayCell_Vertical>({60, 10}));
}

TEST_F(Drags, OnlyTheScreenHearsOfADraggedCard) {
    auto card = this->card<IMonoUI_DragWayCell_Bottom>();
    card->Offset = {0, 30};
    // Two moves give two reports: over the cell at {0, -20}, then over the place. The copy under
    // the finger is not named as a target.
    pull({600, 0});
    EXPECT_EQ(heard(), "over:cell over:place ");
    // Offset is added to the finger's position, so the copy floats 30 above it.
    EXPECT_EQ(stage().findAnywhere("copy")->rect.position, Vec2(600, 30));
    touch(Touch::Began, {600, 0}, 2);  // another finger finds nothing to press
    touch(Touch::Ended, {600, 0}, 2);
    EXPECT_EQ(heard(), "");
    // Lifting the finger over the button drops the card there and does not press the button as
    // well.
    touch(Touch::Ended, {600, 0});
    EXPECT_EQ(heard(), "drop:place ");
    expectFree();
    tap({600, 0});
    EXPECT_EQ(heard(), "press ");

    // A card that refuses in CanDarg leaves the whole drag to the list, even in a direction it
    // would take.
    card->isEmpty = true;
    pull({600, 0});
    touch(Touch::Ended, {600, 0});
    EXPECT_EQ(heard(), "scrolls scrolled ");
}

TEST_F(Drags, ADragThatLosesItsCardOrItsPlayerDropsNothing) {
    card<IMonoUI_DragWayCell_All>();
    // The reports of the pull are thrown away first. Losing the card must then give one last
    // "over" without a target, so that a screen can tell nothing is aimed at any more, and the
    // rest of the finger's way must stay silent.
    auto isLost = [&](auto lose) {
        pull({600, 0});
        heard();
        lose();
        EXPECT_EQ(heard(), "over: ");
        expectFree();
        touch(Touch::Moved, {500, 0});
        touch(Touch::Ended, {600, 0});
        EXPECT_EQ(heard(), "");
        tap({600, 0});
        EXPECT_EQ(heard(), "press ");
    };
    isLost([&] { theStage.setFocus(false); });
    isLost([&] { cell->setOn(false); });  // the list was filled anew
    // The cell must be on again or the next pull would find no card. Destroying it comes last
    // because nothing brings it back.
    cell->setOn(true);
    isLost([&] { stage().destroy(cell); });
}

TEST_F(Drags, ASecondFingerOnACardDoesNothing) {
    auto pullTwice = [&] {
        touch(Touch::Began, {});
        // Long enough for a card that is picked up by holding. The second finger then rests as
        // long, so it would have had time to pick the card up too.
        theStage.step(0.2f);
        touch(Touch::Began, {10, 0}, 2);
        theStage.step(0.2f);
        touch(Touch::Moved, {600, 0});
        heard();
        touch(Touch::Moved, {300, 0}, 2);
        touch(Touch::Ended, {200, 0}, 2);
        EXPECT_EQ(heard(), "");
        touch(Touch::Ended, {600, 0});
        EXPECT_EQ(heard(), "drop:place ");
        expectFree();
    };
    auto pulled = card<IMonoUI_DragWayCell_All>();
    pullTwice();
    // The same steps must hold for both ways of picking up, one by movement and one by holding.
    pulled->remove();
    card<IMonoUI_DragCell>();
    pullTwice();
}

TEST_F(Drags, AListThatOneFingerScrollsHearsItsEndWhileAnotherCarriesACard) {
    card<IMonoUI_DragWayCell_Bottom>();
    touch(Touch::Began, {});
    // A flat way goes to the list; the second finger's way straight down goes to the card. Both
    // drags then run side by side.
    touch(Touch::Moved, {40, 0});
    touch(Touch::Began, {10, 0}, 2);
    touch(Touch::Moved, {10, -40}, 2);
    EXPECT_EQ(heard(), "scrolls over:cell ");
    touch(Touch::Ended, {60, 0});
    EXPECT_EQ(heard(), "scrolled ");
    // The finger lifts where it has not moved to before, so the new target is reported first and
    // then the drop.
    touch(Touch::Ended, {600, 0}, 2);
    EXPECT_EQ(heard(), "over:place drop:place ");
    expectFree();
}

TEST_F(Drags, TwoFingersThatHoldACardPickUpOne) {
    card<IMonoUI_DragCell>();
    touch(Touch::Began, {});
    touch(Touch::Began, {10, 0}, 2);
    // Together 0.4 seconds, twice the hold that picks up a card elsewhere in these tests.
    // rect_DragCell has room for one copy, so a second pick-up could leave the first copy on the
    // screen.
    for (int i = 0; i < 4; ++i) theStage.step(0.1f);
    touch(Touch::Ended, {});
    touch(Touch::Ended, {10, 0}, 2);
    expectFree();
}

TEST_F(Drags, ADragWhoseCopyIsTakenAwayFreesItsCard) {
    card<IMonoUI_DragWayCell_All>();
    pull({600, 0});
    heard();
    // Somebody else destroys the copy while the card still thinks it is carried. The next move has
    // to notice, end the drag without a drop and free the screen.
    stage().destroy(stage().findAnywhere("copy"));
    touch(Touch::Moved, {500, 0});
    EXPECT_EQ(heard(), "over: ");
    touch(Touch::Ended, {600, 0});
    tap({600, 0});
    EXPECT_EQ(heard(), "press ");
}

TEST_F(Drags, ADragEndsWithItsScene) {
    card<IMonoUI_DragWayCell_All>();
    pull({600, 0});
    stage().destroy(screen);
    expectFree();
    // The lift arrives when card, list and canvas are gone, and has to pass without harm.
    touch(Touch::Ended, {600, 0});
}

TEST_F(Drags, ACardIsPickedUpByHoldingIt) {
    card<IMonoUI_DragCell>();
    // No time is played between touch and movement, so the list gets the drag.
    pull({0, -40});  // at once
    touch(Touch::Ended, {0, -40});
    EXPECT_EQ(heard(), "scrolls scrolled ");

    touch(Touch::Began, {});
    theStage.step(0.2f);
    EXPECT_TRUE(stage().findAnywhere("copy"));
    // Picked up but not moved: the copy goes and the screen hears of no drop.
    touch(Touch::Ended, {});
    expectFree();
    EXPECT_EQ(heard(), "");

    touch(Touch::Began, {});
    theStage.step(0.2f);
    touch(Touch::Moved, {600, 0});
    touch(Touch::Ended, {600, 0});
    EXPECT_EQ(heard(), "over:place drop:place ");
    expectFree();
}
