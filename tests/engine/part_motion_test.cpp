// What moves by itself: every screen has it without a line of its own.
#include "base/json.h"
#include "engine/objects/object_files.h"
#include "engine/screens/entrance.h"
#include "engine/screens/text_layout.h"
#include "tests/engine/screen_fixture.h"

using namespace pelagor;

namespace {

struct PartMotion : Screen {
    Ref<Object> root = canvas("canvas", 0);

    // Registers the controls anew for each part, so registering has to bear repetition.
    Ref<Object> make(const char* json) {
        registerControls();
        return stage().enter(makeTree(Json::parse(json).items.front(), "test"), root);
    }
    // Returns a copy, so what a test has seen stays the same while the stage moves on. An object
    // that isn't on the screen gives a default Element.
    Element seen(Object* object) {
        for (auto& element : elementsOnScreen())
            if (element.object == object) return element;
        return {};
    }
};

}  // namespace

TEST_F(PartMotion, PartsComeFromTheirSideAndStandWhereTheyShould) {
    // Unless a case says otherwise, a part starts at full size and unseen. Pop is the other way
    // round: it starts visible at 0.9 of its size, so 200 becomes 180 wide.
    struct { const char* way; Vec2 shift; float size = 1, alpha = 0; } cases[] = {
        {"pop", {}, 0.9f, 1}, {"fade", {}},       {"left", {-60, 0}},
        {"right", {60, 0}},   {"above", {0, 60}}, {"below", {0, -60}}};
    for (auto& [way, shift, size, alpha] : cases) {
        auto file = std::string(R"({ "img_A": { "on": "center", "size": [200, 100], "enters": ")") + way + "\" } }";
        auto part = make(file.c_str());
        auto first = seen(part);
        EXPECT_EQ(first.bounds().center() - (Vec2{960, 540}), shift) << way;
        EXPECT_FLOAT_EQ(first.bounds().size.x, 200 * size) << way;
        EXPECT_EQ(first.alpha, alpha) << way;

        // 15 steps of 0.02 make 0.3 seconds, enough for each of these entrances to end.
        for (int i = 0; i < 15; ++i) stage().step(0.02f);
        auto last = seen(part);
        EXPECT_EQ(last.bounds(), (Box{{860, 490}, {200, 100}})) << way;
        EXPECT_EQ(last.alpha, 1) << way;

        // No step comes between, so the entrance has to be back at its start as soon as the part
        // is on.
        part->setOn(false);
        part->setOn(true);
        EXPECT_EQ(seen(part).bounds(), first.bounds()) << way << ": each time that it is shown";
        stage().destroy(part);
    }
}

TEST_F(PartMotion, WindowsPopUpAndCardsDoNot) {
    auto window = make(R"({ "uiMenu_Ask": { "at": "fill", "img_Bg": { "txt_Message": "Shall we?" } } })");
    auto card = make(R"({ "ui_Card": { "size": [200, 300], "img_Bg": { "txt_Name": "Tea" } } })");
    // The two files differ in the prefix of the top name, and that decides whether the background
    // starts smaller.
    EXPECT_EQ(findChild(window, "img_Bg")->rect.swell, 0.9f);
    EXPECT_EQ(findChild(card, "img_Bg")->rect.swell, 1);
}

TEST_F(PartMotion, APartWhoseEntranceIsEmptyIsThereAtOnce) {
    auto part = make(R"({ "img_A": { "on": "center", "size": [200, 100], "enters": "" } })");
    // The component is there all the same, with no way set, and the part is fully visible before a
    // single step.
    EXPECT_EQ(part->get<Entrance>()->way, Entrance::Way::None);
    EXPECT_EQ(seen(part).alpha, 1);
}

TEST_F(PartMotion, CellsComeOneAfterAnother) {
    std::vector<Ref<Object>> cells;
    for (int i = 0; i < 20; ++i) cells.push_back(make(R"({ "img_Cell": { "on": "center", "size": [200, 100] } })"));
    comeOneByOne(cells);
    // After 0.1 seconds the first cell is ahead of the fourth and the twelfth hasn't begun. From
    // the thirteenth on, cells are not held back at all.
    for (int i = 0; i < 5; ++i) stage().step(0.02f);
    EXPECT_GT(seen(cells[0]).alpha, seen(cells[3]).alpha);
    EXPECT_EQ(seen(cells[11]).alpha, 0);
    EXPECT_EQ(seen(cells[12]).alpha, 1);  // nobody sees these at first
    for (int i = 0; i < 20; ++i) stage().step(0.02f);
    EXPECT_EQ(seen(cells[11]).alpha, 1);
}

TEST_F(PartMotion, AButtonGoesDownAndComesBack) {
    auto button = box("button", root, {}, {200, 100})->add<Button>();
    touch(Touch::Began, {});
    EXPECT_EQ(button->sunk(), 0);
    stage().step(0.03f);
    // Going down takes 0.03 seconds for the first half. Coming back is slower: 0.05 seconds after
    // the release it is still on its way.
    EXPECT_NEAR(button->sunk(), 0.5f, 0.01f);
    touch(Touch::Ended, {});
    stage().step(0.05f);
    EXPECT_TRUE(button->sunk() > 0 && button->sunk() < 0.5f) << button->sunk();
    stage().step(0.1f);
    EXPECT_EQ(button->sunk(), 0);
}

TEST_F(PartMotion, ANumberCountsAndCodeKnowsTheTrueOne) {
    auto text = make(R"({ "txt_Count": { "text": "1,000", "counts": true } })")->get<Text>();
    // Reads the letters that are laid out, not the text that was set; the great width keeps them
    // on one line.
    auto written = [&] {
        std::string letters;
        for (auto& c : text->laidOut(1e6f).characters) letters += char(c.character);
        return letters;
    };
    stage().step(0.1f);
    text->text = "2,000";  // data that have just come
    stage().step(0.1f);
    EXPECT_EQ(written(), "2,000");
    stage().step(0.5f);
    text->text = "3,000";
    // This short step notices the new text and starts the count, which still shows the old number.
    stage().step(0.01f);
    EXPECT_EQ(written(), "2,000");
    stage().step(0.25f);
    // Half of the way from 2,000 to 3,000 after 0.25 seconds, while the text itself already holds
    // the new value.
    EXPECT_EQ(written(), "2,500");
    EXPECT_EQ(*text->text, "3,000");
    // Words can't be counted towards, so they are shown at once.
    text->text = "a lot";
    stage().step(0.01f);
    EXPECT_EQ(written(), "a lot");

    text->text = "500";
    stage().step(0.01f);
    text->text = "-1,300";
    stage().step(0.01f);
    stage().step(0.25f);
    // The count passes zero: halfway between 500 and -1,300 lies -400.
    EXPECT_EQ(written(), "-400");
}
