/*
 * Checks where laid-out objects end up on the screen. A test describes a small tree in JSON or
 * builds it by hand under the root canvas, has it laid out, and then compares the edges and sizes
 * that at() reads by object name. Many expectations are relations, such as one edge above another;
 * exact numbers stand where sizes, gaps or ratios determine them.
 */
#include "base/json.h"
#include "engine/objects/object_files.h"
#include "engine/screens/layout_groups.h"
#include "engine/screens/recycling_list.h"
#include "tests/engine/screen_fixture.h"

using namespace pelagor;

namespace {

struct Layout : Screen {
    Ref<Object> root = canvas("canvas", 0);

    // Builds only the first item of the JSON. Controls are registered before the tree is made, and
    // the layout is done before returning, so a caller can measure at once.
    Ref<Object> make(const char* json) {
        registerControls();
        auto file = Json::parse(json);
        auto made = stage().enter(makeTree(file.items.front(), "test"), root);
        layOutScreens();
        return made;
    }
    // The first element of that name wins, so what a test measures needs unique names. A missing
    // one is a failure that doesn't stop the test: the comparison goes on with an empty box.
    Box at(const char* name) {  // in units from the screen's lower left corner
        for (auto& element : elementsOnScreen())
            if (element.object->name() == name) return element.bounds();
        ADD_FAILURE() << name << " isn't there";
        return {};
    }
    float left(const char* name) { return at(name).corner.x; }
    float right(const char* name) { return left(name) + at(name).size.x; }
    float low(const char* name) { return at(name).corner.y; }
    float top(const char* name) { return low(name) + at(name).size.y; }
    float middle(const char* name) { return at(name).center().y; }

    // What can be seen of a screen: nothing covers anything else, and all is inside what holds it.
    void expectTidy(Object& o) {
        // Children are compared with the siblings already seen, so each pair is tested once. With
        // the check against the parent and the recursion this covers whole subtrees, since what
        // stays inside two separate boxes can't meet, but for the tolerance of one unit.
        std::vector<Object*> seen;
        for (auto& child : o.children()) {
            if (!child->isOn()) continue;
            Box own = at(child->name().c_str()), all = at(o.name().c_str());
            Vec2 ownEnd = own.corner + own.size, allEnd = all.corner + all.size;
            bool isInside = own.corner.x > all.corner.x - 1 && own.corner.y > all.corner.y - 1 &&
                            ownEnd.x < allEnd.x + 1 && ownEnd.y < allEnd.y + 1;
            EXPECT_TRUE(isInside) << child->name() << " leaves " << o.name();

            for (auto* other : seen) {
                Box their = at(other->name().c_str());
                Vec2 theirEnd = their.corner + their.size;
                // Boxes are apart once one ends before the other begins on either axis. Up to one
                // unit of overlap passes: with ends at 100 and a start at 99.5, 99.5 >= 99 holds.
                bool apart = own.corner.x >= theirEnd.x - 1 || their.corner.x >= ownEnd.x - 1 ||
                             own.corner.y >= theirEnd.y - 1 || their.corner.y >= ownEnd.y - 1;
                EXPECT_TRUE(apart) << child->name() << " covers " << other->name();
            }
            seen.push_back(child.get());
            expectTidy(*child);
        }
    }
};

}  // namespace

TEST_F(Layout, BareNamesMakeAScreen) {
    auto screen = make(R"({ "uiToolbar_Setting": {
        "txt_Title": "Settings", "txtTitle_Name": {}, "txtInput_Name": {},
        "txtTitle_Surroundings": {}, "toggle_Wind": {}, "toggle_Rain": {},
        "img_Hero": {}, "txt_HeroName": {}, "txt_HeroText": {},
        "btn_Save": {}, "btn_SignOut": {}, "btn_Close": {} } })");
    expectTidy(*screen);
    EXPECT_GT(low("txt_Title"), top("txtInput_Name"));
    EXPECT_FLOAT_EQ(middle("txtTitle_Name"), middle("txtInput_Name"));
    EXPECT_FLOAT_EQ(left("txtInput_Name"), left("toggle_Wind"));  // though their captions differ in length
    EXPECT_FLOAT_EQ(low("toggle_Wind"), low("toggle_Rain"));
    EXPECT_GT(left("txt_HeroText"), right("img_Hero"));
    EXPECT_GT(low("txt_HeroName"), top("txt_HeroText") - 1);
    EXPECT_FLOAT_EQ(at("btn_Save").size.x, at("btn_SignOut").size.x);
    EXPECT_GT(right("btn_Close"), right("uiToolbar_Setting") - 40);
    EXPECT_GT(top("btn_Close"), top("uiToolbar_Setting") - 40);
}

TEST_F(Layout, NothingIsCutOrCovered) {
    std::string many = R"({ "uiToolbar_Many": { "txt_Title": "Many", "btn_Close": {})";
    std::string text(900, 'x');
    // Spaces at 20, 29, 38 and so on leave words of eight letters, so the text has places to
    // break.
    for (size_t i = 20; i < text.size(); i += 9) text[i] = ' ';

    for (int i = 0; i < 30; ++i) {
        auto n = std::to_string(i);
        many += ", \"txt_Long" + n + "\": \"" + (i % 5 ? "A line of text" : text) + "\"";
        many += ", \"btn_A" + n + "\": {}, \"btn_B" + n + "\": {}";
    }
    expectTidy(*make((many + "} }").c_str()));
}

TEST_F(Layout, EdgesKeepTheirStripAndListsTakeTheRest) {
    make(R"({ "uiForm_Store": {
        "txt_Title": {},
        "btn_Return": {},
        "obj_Bar": { "at": "bottom fill", "lay": "row", "btn_Buy": {} },
        "uiMenu_Left": { "scroll_Menu": { "toggle_A": {}, "toggle_B": {} } },
        "uiMenu_Right": { "btn_Sort": {}, "scroll_Main": {} } } })");

    EXPECT_EQ(at("uiForm_Store").size, Vec2(1920, 1080));
    EXPECT_FLOAT_EQ(at("txt_Title").center().x, 960);
    EXPECT_LT(right("btn_Return"), 130);
    EXPECT_GT(at("obj_Bar").size.x, 1800);
    EXPECT_LT(top("obj_Bar"), low("uiMenu_Left"));
    EXPECT_LT(top("uiMenu_Right"), low("txt_Title"));
    EXPECT_EQ(at("uiMenu_Left").size.y, at("uiMenu_Right").size.y);
    EXPECT_GT(at("uiMenu_Right").size.x, 2 * at("uiMenu_Left").size.x);
    EXPECT_GT(at("scroll_Main").size.y, 500);
    EXPECT_GT(low("toggle_A"), top("toggle_B"));
}

TEST_F(Layout, WhatCodeMovesStaysMoved) {
    auto screen = make(R"({ "uiToolbar_A": { "btn_One": {}, "btn_Two": {}, "txt_Text": "short" } })");
    auto button = findChild(screen, "btn_One");
    Vec2 before = at("btn_One").corner, other = at("btn_Two").corner;
    // The position is changed directly, and the new text then gives the panel a reason to be laid
    // out again. That layout must keep the button 30 higher and its neighbour where it was.
    button->rect.position += Vec2{0, 30};  // a button that hops
    findUi<Text>(screen, "txt_Text")->text = "another one";
    layOutScreens();
    EXPECT_EQ(at("btn_One").corner, before + (Vec2{0, 30}));
    EXPECT_EQ(at("btn_Two").corner, other);

    button->rect.sizeDelta.x = 400;
    EXPECT_EQ(at("btn_One").size.x, 400);
    findChild(screen, "btn_Two")->setOn(false);
    EXPECT_EQ(at("btn_One").size.x, 400);

    auto moved = stage().create("img_Moved", screen);
    moved->add<Image>();
    moved->rect.position = Vec2{-300, 200};  // before its first layout: it is on its own
    Vec2 middle = at("uiToolbar_A").center();
    EXPECT_EQ(at("img_Moved").center(), middle + (Vec2{-300, 200}));
}

TEST_F(Layout, OnlyWhatChangedIsLaidOutAgain) {
    struct Counter : Arranger {
        int count = 0;
        Vec2 preferred(Vec2) override { return {100, 100}; }
        void arrange(Vec2) override { ++count; }
    };
    auto a = box("a", root, {-300, 0}, {200, 200})->add<Counter>();
    auto b = box("b", root, {300, 0}, {200, 200})->add<Counter>();

    layOutScreens();
    // The first pass arranges both. touch() concerns a alone, so the second pass arranges only a,
    // and the third finds nothing to do: 2 and 1.
    a->touch();
    layOutScreens();
    layOutScreens();
    EXPECT_EQ(a->count, 2);
    EXPECT_EQ(b->count, 1);

    stage().input.screen = {2400, 1080};
    layOutScreens();
    EXPECT_EQ(ownRect(*root).size, Vec2(2400, 1080));
}

TEST_F(Layout, NestedPanelsAreMeasuredAFewTimesOnly) {
    // Static, since member functions of a local class can't use the automatic variables around it.
    static int asked;
    struct Counter : Arranger {
        Vec2 preferred(Vec2) override {
            ++asked;
            return {100, 100};
        }
        void arrange(Vec2) override {}
    };
    std::string text(300, 'x'), json;
    for (size_t i = 7; i < text.size(); i += 8) text[i] = ' ';
    for (int i = 0; i < 8; ++i) {  // two long texts beside each other, and in one of the panels the same again
        auto n = std::to_string(i), words = "\"txt_" + n + "\": \"" + text + "\"";
        auto inside = i ? json : "\"obj_End\": {}";
        // Each round wraps the JSON of the one before into a new panel, so obj_End ends up eight
        // panels deep.
        json = "\"uiMenu_A" + n + "\": { " + words + ", " + inside + " }, \"uiMenu_B" + n + "\": { " + words + " }";
    }
    registerControls();
    auto made = makeTree(Json::parse("{ \"uiForm_Deep\": { " + json + " } }").items.front(), "test");
    findChild(made.get(), "obj_End", Among::All)->add<Counter>();
    stage().enter(std::move(made), root);
    asked = 0;
    layOutScreens();
    // If each of the eight levels measured its inner panel just twice, the innermost object would
    // be asked 2^8 = 256 times. A count below 50 shows that the work doesn't double with depth.
    EXPECT_LT(asked, 50);
}

TEST_F(Layout, ABackgroundCoversWithoutStretching) {
    stage().input.screen = {2400, 1080};
    make(R"({ "uiForm_SceneChange": { "img_BG": { "with": { "AspectFitter": { "ratio": 1.5 } } } } })");
    // At ratio 1.5 a width of 2400 needs a height of 1600, 520 more than the screen has; half of
    // that lies below the edge, hence -260. Fitting the height would give a width of only 1620.
    EXPECT_EQ(at("img_BG"), (Box{{0, -260}, {2400, 1600}}));
}

TEST_F(Layout, AGridMayHaveMoreThanNineColumns) {
    std::string json = "{ \"ui_Days\": { \"lay\": \"grid 12\"";
    for (int i = 0; i < 13; ++i) json += ", \"img_" + std::to_string(i) + "\": {}";
    make((json + "} }").c_str());
    // Images 0 to 11 share the first row and number 12 begins the second. If only the first digit
    // of 12 counted, number 11 would stand lower.
    EXPECT_FLOAT_EQ(low("img_11"), low("img_0"));
    EXPECT_LT(low("img_12"), low("img_0"));
}

TEST_F(Layout, AWrappedTextKnowsItsWidthBeforeItsHeight) {
    auto group = box("group", root, {}, {300, 0});
    group->add<VerticalLayoutGroup>()->padding = Margins{10, 10, 10, 10};
    stage().create("text", group)->add<Text>()->text = "a long text that needs more than one line, and then some";
    stage().create("below", group)->add<Image>();
    // The group is 300 wide and pads 10 on both sides, which leaves 280. The height follows from
    // wrapping at that width, and the image must start right at the resulting edge.
    EXPECT_EQ(at("text").size.x, 280);
    EXPECT_GT(at("text").size.y, 100);
    EXPECT_FLOAT_EQ(top("below"), low("text"));
}

TEST_F(Layout, WhatIsTooHighStandsInColumnsEvenWithoutGaps) {
    // Three times 500 is more than 1080, so two objects fill the first column and the third starts
    // another at the same top.
    make(R"({ "uiForm_Tall": { "gap": 0,
        "obj_A": { "size": [300, 500] }, "obj_B": { "size": [300, 500] }, "obj_C": { "size": [300, 500] } } })");
    EXPECT_FLOAT_EQ(low("obj_A"), top("obj_B"));
    EXPECT_FLOAT_EQ(top("obj_A"), top("obj_C"));
    EXPECT_GE(left("obj_C"), right("obj_A"));
}

TEST_F(Layout, ListsLeaveTheGapThatTheyAreTold) {
    make(R"({ "obj_Page": { "ScrollMain": {
        "lay": "column", "gap": 8, "cell": "obj_Cell", "obj_Cell": { "size": [380, 100] } } } })");
    auto list = getBelow<RecyclingList>(root);
    list->setTotal(2);
    list->refill();
    auto cells = list->cells();
    ASSERT_EQ(cells.size(), 2u);
    EXPECT_EQ(cells[0]->rect.position.y - cells[1]->rect.position.y, 108);
}

TEST_F(Layout, AGridFillsItsColumnsAndCanBeReplacedInPart) {
    struct Wide : GridLayoutGroup {
        void placeAcross() override {
            // The room left over becomes three equal gaps, (500 - 2 * 100) / 3 = 100. It must be
            // set before the base class places the columns with it.
            spacing = Vec2{(size_[Across] - 2 * cellSize->x) / 3, spacing->y};
            GridLayoutGroup::placeAcross();
        }
    };
    auto object = box("grid", root, {}, {500, 300});
    auto grid = object->add<Wide>();
    grid->constraint = GridLayoutGroup::Constraint::FixedColumnCount;
    grid->constraintCount = 2;
    grid->alignment = {0.5f, 0};
    for (auto name : {"a", "b", "c"}) stage().create(name, object)->add<Image>();
    layOutScreens();
    // Columns and gap take 300 of 500, and centring leaves 100 on each side: b starts at 100 + 100
    // + 100 = 300.
    EXPECT_EQ(left("a") - left("grid"), 100);
    EXPECT_EQ(left("b") - left("grid"), 300);
    EXPECT_EQ(top("c"), low("a"));
}

TEST_F(Layout, WhatLiesOverItsParentKeepsItsDistances) {
    // Distances count inwards from the named edges: "top right 8 20" gives x = 1000 - 8 - 100 =
    // 892 and y = 600 - 20 - 50 = 530. From the centre they count right and up: 450 - 10 = 440,
    // 275 + 30 = 305. Four numbers after fill are left, top, right and bottom: 1000 - 40 - 60 =
    // 900 wide, 600 - 150 - 36 = 414 high.
    struct { const char* where; Box expected; } cases[] = {  // on a sheet of 1000 x 600, from its lower left corner
        {"top right 8 20", {{892, 530}, {100, 50}}},
        {"center -10 30", {{440, 305}, {100, 50}}},
        {"left 16 3", {{16, 278}, {100, 50}}},
        {"fill 10", {{10, 10}, {980, 580}}},
        {"fill 40 150 60 36", {{40, 36}, {900, 414}}},
        {"top fill 30 8", {{30, 542}, {940, 50}}},
        {"bottom fill 0 8 560", {{0, 8}, {440, 50}}},
        {"right fill 28 24", {{872, 24}, {100, 552}}},
    };
    auto sheet = make(R"({ "obj_Sheet": { "at": "center", "size": [1000, 600], "img_A": { "size": [100, 50] } } })");
    for (auto& [where, expected] : cases) {
        // The same image goes through all cases, so a stretched size must not linger: after "fill
        // 40 150 60 36" the height has to be 50 again.
        lieOver(*findChild(sheet, "img_A"), where);
        Box own = at("img_A");
        EXPECT_EQ((Box{own.corner - at("obj_Sheet").corner, own.size}), expected) << where;
    }
}

TEST_F(Layout, WhatIsShrunkStaysInside) {
    // The row needs 1200 x 300 and has 400 x 200, so its objects must become smaller and still
    // keep their order.
    make(R"({ "obj_Small": { "at": "center", "size": [400, 200], "lay": "row",
        "obj_A": { "size": [600, 100] }, "obj_B": { "size": [600, 300] } } })");
    EXPECT_GE(left("obj_A"), left("obj_Small") - 1);
    EXPECT_LE(right("obj_B"), right("obj_Small") + 1);
    EXPECT_LE(right("obj_A"), left("obj_B"));
    EXPECT_LE(top("obj_B"), top("obj_Small") + 1);
}

TEST_F(Layout, APanelWithASizeWrapsItsTexts) {
    make(R"({ "uiToolbar_A": { "at": "center", "size": [500, 0],
        "txt_Text": "A text that is a good deal longer than this panel is wide, and goes on over several lines" } })");
    EXPECT_EQ(at("uiToolbar_A").size.x, 500);
    EXPECT_GT(at("txt_Text").size.y, 120);
    EXPECT_EQ(findChild(root, "txt_Text")->rect.fit, 1);
}

TEST_F(Layout, SidesStretchAndEqualCellsStayEqual) {
    make(R"({ "uiForm_A": { "obj_Left": { "at": "left fill", "size": [300, 0], "lay": "column", "btn_A": {} },
        "obj_Row": { "lay": "row", "size": [1000, 100],
            "obj_A": { "txt_A": "One" }, "obj_B": { "txt_B": "One" }, "obj_C": { "txt_C": "One" } } } })");
    EXPECT_GT(at("obj_Left").size.y, 900);
    EXPECT_FLOAT_EQ(at("obj_A").size.x, at("obj_B").size.x);
    EXPECT_FLOAT_EQ(at("obj_A").size.x, at("obj_C").size.x);
}

TEST_F(Layout, OnNarrowScreensTheWidthDecides) {
    // The two boxes need 1800 together, and three of these screens are narrower than that, so the
    // layout has to scale them down.
    for (Vec2 screen : {Vec2{1024, 768}, {1080, 1920}, {1280, 720}, {2340, 1080}}) {
        stage().input.screen = screen;
        make(R"({ "uiForm_Wide": {
            "obj_A": { "at": "top left", "size": [1000, 100] },
            "obj_B": { "at": "top right", "size": [800, 100] } } })");
        EXPECT_LE(right("obj_A"), left("obj_B")) << screen.x;
        EXPECT_LE(right("obj_B"), screen.x) << screen.x;
        // The next round uses the same names, so the old form has to be gone before at() looks for
        // them.
        stage().destroy(findChild(root, "uiForm_Wide"));
        stage().step(0);
    }
}
