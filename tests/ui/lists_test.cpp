/*
 * Lays out groups, scrolls views and opens a drop-down on a page that holds a canvas and little
 * else. Lists builds the boxes, groups and grids, and scroll adds a view with a content object
 * whose layout follows the view's shape. Layout tests read places after layOutScreens, while the
 * scrolling ones let time pass until the content rests. DropDowns adds one furnished list and
 * writes each record it tells into told.
 */
#include "screens.h"

#include "engine/screens/screen_words.h"
#include "ui/parts/drop_down.h"
#include "ui/parts/scroll_extras.h"
#include "ui/parts/spread_layouts.h"

using namespace pelagor;

namespace {

struct Lists : Screens {
    Ref<Object> page = stage().create("page");
    Lists() { page->add<Canvas>(); }

    Ref<Object> box(Object* parent, Vec2 size) {
        auto box = stage().create("box", parent);
        box->add<Image>();
        box->add<Placement>()->size = size;
        return box;
    }
    template <class T> Ref<T> group(Vec2 size, int children, Vec2 cell) {
        auto group = box(page, size)->add<T>();
        for (int i = 0; i < children; ++i) box(group->object(), cell);
        return group;
    }
    // The number of columns is fixed, so the rows follow from the number of children: 4 children
    // in 2 columns make 2 rows.
    template <class T> Ref<T> grid(Vec2 size, int children, int columns) {
        auto grid = group<T>(size, children, {100, 50});
        grid->constraint = GridLayoutGroup::Constraint::FixedColumnCount;
        grid->constraintCount = columns;
        grid->cellSize = Vec2{100, 50};
        return grid;
    }
    static std::string lefts(const Component& group) {  // of its children, from its own left edge, with their widths
        layOutScreens();
        std::string all;
        for (auto& child : group.object()->children()) {
            float width = child->rect.sizeDelta.x;
            // Positions count from the group's middle and are turned into distances from its left
            // edge: a child 100 wide at -180 in a group of 500 gives -180 - 50 + 250, which is 20.
            float left = child->rect.position.x - width / 2 + ownRect(*group.object()).size.x / 2;
            all += std::to_string(std::lround(left)) + "+" + std::to_string(std::lround(width)) + " ";
        }
        return all;
    }
};

}  // namespace

TEST_F(Lists, GroupsSpreadWhatTheyHold) {
    auto few = grid<GridLayoutGroup_Auto>({}, 1, 3), many = grid<GridLayoutGroup_Auto>({}, 5, 3);
    for (auto& group : {few, many}) {
        group->padding = Margins{5, 0, 5, 0};
        group->spacing = Vec2{10, 0};
    }
    // The width follows the columns in use, not the three allowed: one child needs 5 + 100 + 5.
    // Five children fill three columns, 300 and two gaps of 10 and the padding.
    EXPECT_EQ(preferredSize(*few->object(), {1000, 1000}).x, 110);
    EXPECT_EQ(preferredSize(*many->object(), {1000, 1000}).x, 330);

    auto spread = grid<GridLayoutGroup_ExpandSpace>({500, 200}, 4, 4);
    spread->alignment = {0.5f, 0.5f};
    // 500 less four cells of 100 leaves 100 for five gaps, the two outer ones included, so 20
    // each.
    EXPECT_EQ(lefts(*spread), "20+100 140+100 260+100 380+100 ");
    auto lines = grid<GridLayoutGroup_ExpandSpace>({500, 200}, 4, 2);
    auto near = grid<GridLayoutGroup_ExpandSpace1>({500, 200}, 4, 2);
    auto none = grid<GridLayoutGroup_ExpandSpace>({500, 200}, 0, 4);
    layOutScreens();
    // With no cells there is one gap, which gets the whole room; nothing is divided by zero.
    EXPECT_EQ(none->spacing, Vec2(500, 200));
    // Two columns leave 300 for three gaps and two rows leave 100 for three. The other kind,
    // below, spreads its columns alike but keeps its rows together.
    EXPECT_EQ(lines->spacing, Vec2(100, 100.0f / 3));
    EXPECT_EQ(near->spacing, Vec2(100, 0));

    auto row = group<HorizontalLayoutGroup_Limit>({500, 100}, 3, {120, 50});
    // Here the outer children touch the edges: 500 - 360 leaves 140 for two gaps of 70.
    EXPECT_EQ(lefts(*row), "0+120 190+120 380+120 ");
    row->MaxSpacing = 20;
    // Setting the field doesn't ask for a new layout by itself, so the group is touched. The gaps
    // then stop at 20 and the children stay on the left.
    row->object()->touch();
    EXPECT_EQ(lefts(*row), "0+120 140+120 280+120 ");
    // A single child has no gap to share the room with and stays at the left edge.
    EXPECT_EQ(lefts(*group<HorizontalLayoutGroup_Limit>({120, 100}, 1, {120, 50})), "0+120 ");

    auto even = group<HorizontalLayoutGroup_AverageWidth>({600, 100}, 3, {50, 50});
    even->padding = Margins{10, 0, 10, 0};
    even->spacing = 20;
    // Padding and gaps take 20 + 40 of the 600, and the other 540 make three widths of 180. The
    // children's own width of 50 is ignored.
    EXPECT_EQ(lefts(*even), "10+180 210+180 410+180 ");
}

namespace {

template <class View = ScrollView> Ref<View> scroll(Lists& on, Vec2 size, int cells, Vec2 cell) {
    auto object = on.box(on.page, size);
    moveTo(*object, {});  // or else it takes all the room there is
    auto view = object->template add<View>();
    // A view that is wider than high scrolls sideways, any other up and down.
    view->horizontal = size.x > size.y;
    view->vertical = !view->horizontal;
    view->content = stage().create("content", object);
    if (view->horizontal) view->content->template add<HorizontalLayoutGroup>()->spacing = 20;
    else view->content->template add<VerticalLayoutGroup>();
    for (int i = 0; i < cells; ++i) on.box(view->content, cell);
    return view;
}

}  // namespace

TEST_F(Lists, WhatFitsCantBePulled) {
    auto pull = [&](int rows) {
        auto view = scroll<ScrollRect_ElasticClamped>(*this, {300, 600}, rows, {200, 100});
        play(0.1f);
        float before = view->content->rect.position.y, most = 0;

        for (auto [phase, y] : {std::pair(Touch::Began, 0.0f), {Touch::Moved, 50.0f},
                                {Touch::Moved, 100.0f}, {Touch::Ended, 100.0f}}) {
            stage().input.touch(1, phase, stage().input.screen / 2 + Vec2{0, y});
            stage().step(0.05f);
            // The largest way is kept over the whole pull, since an elastic view could move and
            // spring back before the end.
            most = std::max(most, view->content->rect.position.y - before);
        }
        stage().destroy(view->object());
        return most;
    };
    // Three rows of 100 fit into 600 and must not give way at all; thirty don't fit and follow the
    // finger.
    EXPECT_EQ(pull(3), 0);
    EXPECT_GT(pull(30), 50);
}

TEST_F(Lists, SignsTellOfMoreBeyondTheEnds) {
    auto signs = [&](int rows, float at) {
        auto view = scroll(*this, {300, 600}, rows, {200, 100});
        auto boundary = view->object()->add<ScrollBoundary>();
        boundary->obj_Min = box(page, {20, 20});
        boundary->obj_Max = box(page, {20, 20});
        play(0.1f);
        view->setPosition({0, at});
        play(0.1f);
        auto shown = std::string(boundary->obj_Min->isOn() ? "min " : "") + (boundary->obj_Max->isOn() ? "max" : "");
        // The signs are separate objects beside the view, so the component has to hide them itself
        // when it is switched off.
        boundary->setOn(false);
        EXPECT_FALSE(boundary->obj_Min->isOn() || boundary->obj_Max->isOn());
        stage().destroy(view->object());
        return shown;
    };
    // Position 1 is one end and 0 the other; obj_Min tells of more towards 0.
    EXPECT_EQ(signs(30, 1), "min ");
    EXPECT_EQ(signs(30, 0.5f), "min max");
    // Close to the end counts as the end: 0.005 of the 2400 that can be scrolled is 12.
    EXPECT_EQ(signs(30, 0.005f), "max");
    EXPECT_EQ(signs(3, 1), "");
}

TEST_F(Lists, PagesComeToRestWithTheirCellsInPlace) {
    auto view = scroll(*this, {500, 200}, 4, {310, 100});  // 1300 wide
    auto pages = view->object()->add<HorizontalScrollSnap>();
    // No page has this number, so a 1 below proves that the event came.
    int page = -2;
    pages->OnShowPage += always([&](int now) { page = now; });
    auto rest = [&] {
        play(3, 0.02f);
        return view->content->rect.position.x;
    };
    rest();
    pages->NextCell();
    // 1300 in a view of 500 leaves 800 to scroll, and four cells share it in three steps of 800 /
    // 3.
    EXPECT_NEAR(rest(), -800.0f / 3, 0.5);
    EXPECT_EQ(page, 1);
    // An index past the last page goes to the last one, and so does a further step from there.
    pages->GoToIndex(9);
    EXPECT_NEAR(rest(), -800, 0.5);
    pages->NextCell();
    EXPECT_NEAR(rest(), -800, 0.5);
    pages->PrevCell();
    EXPECT_NEAR(rest(), -1600.0f / 3, 0.5);
    // -350 is about 83 from the second page and 183 from the third, so the nearer one wins.
    view->content->rect.position.x = -350;  // as a finger leaves it
    EXPECT_NEAR(rest(), -800.0f / 3, 0.5);
    EXPECT_EQ(page, 1);
}

namespace {

struct DropDowns : Lists {
    Ref<CustomUIDropdown> list;
    DropDowns() {
        auto drop = stage().create("drop_Kind", page);
        furnishByName(*drop, {});
        list = drop->add<CustomUIDropdown>();
        list->OnSelectData += always([this](CustomUIDropdown::Record data) { told += data->ShowText + " "; });
    }
    void fill(std::initializer_list<const char*> texts, int chosen = 0) {
        std::vector<CustomUIDropdown::Record> records;
        for (auto text : texts) {
            int index = int(records.size());
            records.push_back(std::make_shared<DataUI_CustomUIDropdownItem>(index, text));
        }
        list->InitialDatas(chosen, records);
    }
    std::string shown() { return findUi<Text>(page, "txt_Selected")->text; }
    // The blocker is asked for first, so the first entry isn't touched while the list is closed,
    // when there may be no entries.
    bool isOpen() { return stage().findAnywhere("obj_Blocker") && list->Childs.front()->object()->active(); }
    void pick(int index) {
        press("btn_Main");
        EXPECT_TRUE(isOpen());
        // The qualified name reaches the free function that takes an object rather than a name.
        pelagor::press(list->Childs[size_t(index)]->object());
        EXPECT_FALSE(isOpen());
    }
};

}  // namespace

TEST_F(DropDowns, ShowAndTellWhatIsChosen) {
    fill({"Air", "Bread", "Cats"});
    EXPECT_EQ(heard(), "Air ");
    EXPECT_FALSE(isOpen());
    pick(2);
    // Opening says nothing, but a pick tells the record that is left and then the new one. Picking
    // what is chosen already tells it once, as below.
    EXPECT_EQ(heard(), "Air Cats ");
    EXPECT_EQ(shown(), "Cats");
    pick(2);
    EXPECT_EQ(heard(), "Cats ");
    fill({"Dew", "Elks"}, 1);
    EXPECT_EQ(heard() + shown(), "Elks Elks");
    // Filling with nothing tells nothing, clears the text and leaves no record selected.
    fill({});
    EXPECT_EQ(heard() + shown(), "");
    EXPECT_FALSE(list->SelectData);
}

TEST_F(DropDowns, CloseWithoutAChoice) {
    fill({"Air", "Bread"});
    heard();
    // Each way of closing must take the blocker away at once and tell no choice. ASSERT leaves
    // just this lambda, not the test.
    auto closesBy = [&](auto close) {
        press("btn_Main");
        play(0.1f);
        ASSERT_TRUE(isOpen());
        close();
        EXPECT_FALSE(stage().findAnywhere("obj_Blocker"));
        EXPECT_EQ(heard(), "");
    };
    press("btn_Main");
    tap(*stage().findAnywhere("obj_Group"), {0.5f, 0.01f});
    EXPECT_TRUE(isOpen()) << "the press beside its entries went through to what it hides";
    // Switching it off and on closes the list, since closesBy has to begin with a closed one.
    list->object()->setOn(false);
    list->object()->setOn(true);
    closesBy([&] { tap(*page, {0.01f, 0.01f}); });
    closesBy([&] { list->object()->setOn(false); });
    list->object()->setOn(true);
    closesBy([&] { fill({}); });
    // The list was left empty and needs an entry again to open; its announcement is then thrown
    // away.
    fill({"Air"});
    heard();
    closesBy([&] { stage().destroy(page); });
}
