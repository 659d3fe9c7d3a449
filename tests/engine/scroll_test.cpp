/*
 * Drives scrolling views and a list that reuses its cells with a simulated finger, then checks
 * where the content stands and which entries are shown. The view is 400 by 300, and entries write
 * their index into their cell, so the visible numbers tell the state of the list. Touches take a
 * step each, and further steps let the content glide or spring back. The last test takes cells
 * from the shared pool directly.
 */
#include "engine/screens/cell_pool.h"
#include "engine/screens/recycling_list.h"
#include "tests/engine/screen_fixture.h"

using namespace pelagor;

namespace {

struct Scrolling : Screen {
    Ref<Object> root = canvas("canvas", 0);
    Ref<Object> object = box("view", root, {}, {400, 300});

    template <class T> Ref<T> view() {
        auto view = object->add<T>();
        view->content = stage().create("Content", object);
        return view;
    }
    void steps(int count) { while (count-- > 0) theStage.step(0.02f); }
};

struct List : Scrolling {
    // This runs before the body of the constructor, which needs the content of the list as the
    // parent of its cell.
    Ref<RecyclingList> list = view<RecyclingList>();
    int asked = 0;
    List() {
        auto cell = stage().create("ui_Cell", list->content);
        cell->add<Placement>()->size = {170, 84};
        cell->add<Text>();
        registerControls();
        list->cell = "ui_Cell";
        list->provideData += always([this](Object* cell, int index) {
            ++asked;
            EXPECT_TRUE(cell->isOn());
            cell->get<Text>()->text = std::to_string(index);
            // Whoever fills a cell may switch it off. Entry 3 does so, which is why it is asked
            // for but missing from the texts below.
            if (index == 3) cell->setOn(false);
        });
    }
    std::string shown() {
        std::vector<int> numbers;
        for (auto& cell : list->cells())
            if (cell->isOn()) numbers.push_back(std::stoi(cell->get<Text>()->text));
        // Reused cells don't stand in the order of their entries, so the numbers are sorted before
        // they are compared.
        std::ranges::sort(numbers);
        std::string all;
        for (int n : numbers) all += std::to_string(n) + " ";
        return all;
    }
};

}  // namespace

TEST_F(Scrolling, ContentFollowsTheFingerAndComesBack) {
    auto view = this->view<ScrollView>();
    view->content->add<Placement>()->size = {400, 1300};
    view->OnChange += always([this](Vec2) { told = "moved"; });
    steps(1);
    EXPECT_EQ(view->position(), Vec2(0, 1));
    touch(Touch::Began, {});
    touch(Touch::Moved, {0, 60});
    touch(Touch::Moved, {0, 110});
    EXPECT_EQ(view->content->rect.position.y, 100);  // the first 10 pixels only tell that it is a drag
    EXPECT_EQ(heard(), "moved");
    touch(Touch::Moved, {0, -500});
    // The finger is now 500 below its start, but past its end the content follows only part of the
    // way.
    EXPECT_LT(view->content->rect.position.y, -50);
    EXPECT_GT(view->content->rect.position.y, -300);  // it resists
    touch(Touch::Ended, {0, -500});
    steps(100);
    EXPECT_NEAR(view->content->rect.position.y, 0, 0.01f);

    // Position 0 is the lower end: 1300 of content in a view of 300 leave 1000 to scroll. Content
    // of 200 leaves nothing, so it returns to 0.
    view->setPosition({0, 0});
    EXPECT_EQ(view->content->rect.position.y, 1000);
    view->content->get<Placement>()->size = {400, 200};  // now it fits
    steps(1);
    EXPECT_EQ(view->content->rect.position.y, 0);
}

TEST_F(Scrolling, AFlingCarriesOn) {
    auto view = this->view<ScrollView>();
    view->content->add<Placement>()->size = {400, 9000};
    steps(1);
    touch(Touch::Began, {});
    // Moving 40 pixels in each step of 0.02 seconds gives the content a speed of about 2000 pixels
    // a second when it is let go.
    for (int y = 40; y <= 200; y += 40) touch(Touch::Moved, {0, float(y)});
    touch(Touch::Ended, {0, 200});
    float released = view->content->rect.position.y;
    steps(10);
    EXPECT_GT(view->content->rect.position.y, released + 50);
    view->stop();
    released = view->content->rect.position.y;
    steps(5);
    EXPECT_EQ(view->content->rect.position.y, released);
}

TEST_F(List, StaysWhereItWasOpenedWhenTheWindowShrinks) {
    list->setTotal(8);
    list->refill(6);
    EXPECT_EQ(shown(), "2 4 5 6 7 ");
    object->rect.sizeDelta.y = 100;
    object->touch();
    steps(2);
    EXPECT_EQ(shown(), "6 7 ");
}

TEST_F(List, ShowsWhatCanBeSeenAndAsksWithActiveCells) {
    list->setTotal(100);
    list->refill();  // in the same moment as it was made
    EXPECT_EQ(shown(), "0 1 2 4 5 ");
    // Two cells of 170 fit side by side and three rows are in view, so six entries are asked for,
    // the hidden one included.
    EXPECT_EQ(asked, 6);
    steps(2);
    EXPECT_EQ(asked, 6);
    // At this speed the list has arrived when the call returns, so no steps are needed.
    list->scrollTo(40, 1e6f);
    EXPECT_EQ(shown(), "40 41 42 43 44 45 ");
    EXPECT_LT(list->content->children().size(), 20u);
    list->moveTo(1);
    steps(2);  // it has arrived, and doesn't go back there
    EXPECT_EQ(shown(), "94 95 96 97 98 99 ");
    // The list stands at its far end, which no longer exists with five entries, so it has to
    // return to the start.
    list->setTotal(5);
    list->refresh();
    EXPECT_EQ(shown(), "0 1 2 4 ");  // what was there is gone, so it came back
    list->setTotal(0);
    list->refill();
    EXPECT_EQ(shown(), "");
}

TEST_F(List, ACellThatEndsLeavesNoHole) {
    list->setTotal(100);
    list->refill();
    stage().destroy(list->cells()[0]);
    list->moveTo(1);
    EXPECT_EQ(shown(), "94 95 96 97 98 99 ");
}

TEST_F(List, ScrollingReusesCells) {
    list->setTotal(100);
    list->refill();
    steps(1);
    auto before = list->content->children().size();
    touch(Touch::Began, {});
    // The finger goes up by 500, of which 10 only start the drag. The stop below keeps the rest of
    // the fling from moving the list on.
    for (int y = 20; y <= 500; y += 20) touch(Touch::Moved, {0, float(y)});
    touch(Touch::Ended, {0, 500});
    list->stop();
    EXPECT_LE(list->content->children().size(), before + 2);
    EXPECT_EQ(shown().substr(0, 5), "10 11");
    asked = 0;
    list->refresh();
    EXPECT_EQ(asked, int(list->cells().size()));
}

TEST_F(List, ComesBackAfterTheCardItWasDraggedByHasLeftTheView) {
    // A card that handles drags itself would keep them from the list, so it hands each of them to
    // its parent.
    struct Card : Component, IBeginDrag, IDrag, IEndDrag {
        void passOn(PointerKind kind, PointerData& data) { sendUp(object()->parent(), kind, data); }
        void OnBeginDrag(PointerData& data) override { passOn(PointerKind::BeginDrag, data); }
        void OnDrag(PointerData& data) override { passOn(PointerKind::Drag, data); }
        void OnEndDrag(PointerData& data) override { passOn(PointerKind::EndDrag, data); }
    };
    list->setTotal(6);
    list->refill();
    for (auto& cell : list->cells()) cell->add<Card>();
    steps(1);
    touch(Touch::Began, {-80, 0});
    // The pressed card is below the first row and is no longer shown when the finger lifts. It
    // must still pass on the end of the drag, or the list would never spring back.
    for (float y : {-20, -9000}) touch(Touch::Moved, {-80, y});
    EXPECT_EQ(shown(), "0 1 ");
    touch(Touch::Ended, {-80, -9000});
    steps(100);
    EXPECT_EQ(shown(), "0 1 2 4 5 ");
}

TEST_F(Screen, APoolGivesOutWhatCameBack) {
    registerControls();
    auto map = stage().create("map");
    auto a = CellPool::take("ui_MailLetter", 2, map), b = CellPool::take("ui_MailLetter", 2, map);
    EXPECT_TRUE(a->active() && b->active() && a != b);
    // The same cell is given back twice, but the pool may hand it out only once, or two users
    // would share it.
    for (int i = 0; i < 2; ++i) CellPool::give(a);
    EXPECT_FALSE(a->isOn());
    EXPECT_EQ(CellPool::take("ui_MailLetter", 2, map), a);
    EXPECT_NE(CellPool::take("ui_MailLetter", 2, map), a) << "it was given back twice";

    stage().destroy(map);  // a scene may end without giving back
    EXPECT_TRUE(CellPool::take("ui_MailLetter"));
    EXPECT_FALSE(CellPool::take("ui_NoSuchCell"));
    CellPool::release("ui_MailLetter");
}
