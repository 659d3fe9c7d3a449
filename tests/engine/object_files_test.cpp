/*
 * Builds object trees from short JSON texts and checks the result: field values, references,
 * placement, event listeners and the messages about entries that can't be read. Widget lists its
 * copied fields and its callable operations in two static tables. The operations append to
 * Engine::told, which tell() hands over and empties, so a test sees which calls came and in what
 * order. Trees registers the component kinds before a text is read; what make() returns belongs to
 * the caller and joins the stage when it is passed to enter().
 */
#include "base/json.h"
#include "engine/objects/operations.h"
#include "engine/screens/controls.h"
#include "tests/engine/stage_fixture.h"

using namespace pelagor;

namespace {

// Merry has the value 1, and OperationsTakeWhatFilesWrite picks it by the text "1", so the order
// matters.
enum class Mood { Calm, Merry };

// A component with every kind of field.
struct Widget : Component {
    int Size = 1;
    int64_t Code = 0;
    std::vector<std::string> Names;
    Ref<Text> Label;
    std::vector<Ref<Object>> Slots;
    Ref<Object> Model;
    int runtime = 0;  // not declared, so not copied
    // Found by name and not listed in the fields, so a copied widget gets its own child here and
    // not the source's.
    Ref<Text> txt_B = child("txt_B");
    static const Fields fields;

    void Next() { Engine::told += "next "; }
    // The second argument shows in the mark: 21 and true write "21! " and return 42.
    int Choose(int number, bool sure) {
        Engine::told += std::to_string(number) + (sure ? "! " : "? ");
        return number * 2;
    }
    void Feel(Mood mood, const std::string& why) { Engine::told += (mood == Mood::Merry ? "merry " : "calm ") + why; }
    Ref<Object> Mine() { return object(); }
    void Agree(bool yes) { Engine::told += yes ? "yes " : "no "; }
    void Show(Ref<Object> what) { Engine::told += what->name() + ' '; }
    static const Operations operations;
};
// What stands in this list can be set by a file and is carried over to a copy; a field left out
// keeps its initial value there.
const Fields Widget::fields{FIELDS(Widget, Size, Code, Names, Label, Slots, Model)};
const Operations Widget::operations{{"Next", &Widget::Next}, {"Choose", &Widget::Choose}, {"Feel", &Widget::Feel},
                                    {"Mine", &Widget::Mine}, {"Agree", &Widget::Agree}, {"Show", &Widget::Show}};

struct Trees : Engine {
    LogCapture log;
    Trees() {
        registerControls();
        registerComponent<Widget>("Widget");
    }
    // The text holds one top entry, whose key becomes the name of the root. "file" is the word
    // that the log messages begin with.
    std::unique_ptr<Object> make(const std::string& json) { return makeTree(Json::parse(json).items.front(), "file"); }
};

}  // namespace

TEST_F(Trees, FilesNameKindsFieldsAndReferences) {
    auto top = stage().enter(make(R"({ "obj_A": {
        "with": { "Widget": { "Code": 9900100032, "Names": ["x", "y"], "Label": "txt_B",
                              "Slots": ["btn_SignOut", "", "obj_A"], "Model": "ui_MailLetter" } },
        "txt_B": "Hello",
        "btn_SignOut": { "with": { "Button": { "interactable": false } } },
        "obj_Off": { "off": true } } })"));

    auto widget = top->get<Widget>();
    // The file doesn't mention Size, so the initial value stays.
    EXPECT_EQ(widget->Size, 1);
    // Too large for 32 bits, so a narrowing on the way would show.
    EXPECT_EQ(widget->Code, 9900100032);
    EXPECT_EQ(widget->Names.size(), 2u);
    EXPECT_EQ(*widget->Label->text, "Hello");
    EXPECT_EQ(widget->txt_B, widget->Label);
    // An empty name gives a null reference and keeps its place in the list; an object may also
    // name itself.
    EXPECT_EQ(widget->Slots, (std::vector<Ref<Object>>{findChild(top, "btn_SignOut"), nullptr, top}));
    // No object in the tree has this name, so it is looked up among the assets. The reference is
    // to the loaded asset itself, which stands in no scene.
    EXPECT_EQ(widget->Model, stage().assets.load<Object>("ui_MailLetter"));
    EXPECT_FALSE(widget->Model->active() || widget->Model->scene());
    auto known = stage().allKnown();
    EXPECT_TRUE(std::ranges::count(known, widget->Model));
    EXPECT_TRUE(std::ranges::count(known, childAt(top, "obj_Off")));

    auto button = allBelow<Button>(top);
    ASSERT_EQ(button.size(), 1u);  // the file sets the one that its name has brought
    EXPECT_FALSE(*button[0]->interactable);
    EXPECT_FALSE(childAt(top, "obj_Off")->isOn());
}

TEST_F(Trees, FilesPlaceObjects) {
    auto top = make(R"({ "door": {
        "position": [1, 2, 3], "turn": [0, 90, 0], "scale": 2, "layer": 11, "tag": "MainCamera",
        "img_Pin": { "rect": { "anchorMin": [0, 0], "anchorMax": [1, 0.5], "size": [-10, 20] }, "off": true } } })");
    EXPECT_EQ(top->position, Vec3(1, 2, 3));
    // The angle has gone through a quaternion and back, so it is compared with a tolerance.
    EXPECT_NEAR(top->rotation.euler().y, 90, 0.001f);
    // A single number sets all three axes.
    EXPECT_EQ(top->scale, Vec3(2, 2, 2));
    EXPECT_EQ(top->layer, 11);
    EXPECT_EQ(top->tag, "MainCamera");
    // In a box of 100 by 100 the anchors span 100 by 50. The size is added to that: 100 - 10 = 90
    // and 50 + 20 = 70. Half of each difference goes to either side, so the corner lies at 5 and
    // -10.
    EXPECT_EQ(top->children()[0]->rect.in({{}, {100, 100}}), (Box{{5, -10}, {90, 70}}));
    EXPECT_EQ(dump(*top), "door\n  img_Pin (off) [picture]\n");
}

TEST_F(Trees, WhatIsWrongIsNamedAndTheRestStands) {
    auto top = make(R"({ "obj_A": {
        "with": { "Widget": { "Size": "big", "Code": 7, "Slots": [1], "Model": "nobody" }, "Gadget": {} },
        "size": 3, "widht": 3, "txt_B": "ok" } })");
    auto widget = top->get<Widget>();
    // Code comes after the unreadable Size and is still set: a bad entry costs no more than
    // itself.
    EXPECT_EQ(widget->Code, 7);
    EXPECT_TRUE(widget->txt_B);
    EXPECT_TRUE(log.has("file: obj_A: Widget: Size: not a number: big"));
    EXPECT_TRUE(log.has("Slots[0]"));
    EXPECT_TRUE(log.has("Model: not one of its values: nobody"));
    EXPECT_TRUE(log.has("no component is called \"Gadget\""));
    EXPECT_TRUE(log.has("file: obj_A: size"));
    EXPECT_TRUE(log.has("file: obj_A: widht"));
    // A key that is not understood is reported and doesn't turn into a child.
    EXPECT_FALSE(childAt(top.get(), "widht"));
}

TEST_F(Trees, ACopyPointsIntoItselfAndDropsListeners) {
    auto cell = stage().create("cell"), other = stage().create("other");
    cell->addChild("txt_B")->add<Text>()->text = "Ada";
    cell->add<Button>()->OnClick += always([] { told += "code "; });
    // Stored listeners are data and go along with a copy, while the function added above belongs
    // to the running code and does not.
    cell->get<Button>()->OnClick.stored = {{.target = cell, .call = "Next"}};
    cell->add<Widget>();  // the test is about the second one
    auto source = cell->add<Widget>();
    cell->position = {1, 2, 3};
    source->Label = source->txt_B;
    source->Slots = {other, cell};
    source->runtime = 5;
    source->setOn(false);
    auto copy = stage().instantiate(cell, other);
    // The second widget of the copy has to match the second one of the source, not the first.
    auto widget = allBelow<Widget>(copy).at(1);
    EXPECT_EQ(copy->name(), "cell(copy)");
    EXPECT_EQ(copy->position, Vec3(1, 2, 3));
    EXPECT_EQ(*widget->Label->text, "Ada");
    EXPECT_NE(widget->Label, source->Label);
    EXPECT_EQ(widget->Label, widget->txt_B);
    // A reference to something outside the copied tree stays as it is; one to the copied root now
    // points to the new root.
    EXPECT_EQ(widget->Slots, (std::vector<Ref<Object>>{other, copy}));
    EXPECT_EQ(widget->runtime, 0);
    EXPECT_FALSE(widget->isOn());
    copy->get<Button>()->OnClick();
    EXPECT_EQ(tell(), "next ");
    EXPECT_EQ(copy->get<Button>()->OnClick.stored[0].target, copy);
}

TEST_F(Trees, CopiesStandWhereTheyAreAskedTo) {
    auto parent = stage().create("parent"), source = parent->addChild("source");
    parent->position = {10, 0, 0};
    source->position = {1, 0, 0};
    EXPECT_EQ(stage().instantiate(source)->position, Vec3(1, 0, 0));
    // With true the place in the world is kept: 10 of the parent and 1 of its own make 11 without
    // a parent.
    EXPECT_EQ(stage().instantiate(source, nullptr, true)->position, Vec3(11, 0, 0));
    // The position asked for is one in the world, so under a parent at 10 the 12 becomes a local
    // 2.
    EXPECT_EQ(stage().instantiate(source, Vec3(12, 0, 0), {}, parent)->position, Vec3(2, 0, 0));
    EXPECT_FALSE(stage().instantiate(Ref<Object>(), parent));
}

TEST_F(Trees, FilesListenToEventsAheadOfCode) {
    auto top = stage().enter(make(R"({ "top": {
        "with": { "Widget": {} },
        "btn_Go": { "with": { "Button": { "onClick": [
            { "target": "top", "call": "Next" },
            { "target": "top", "call": "Choose", "value": 3 },
            { "target": "top", "call": "Show", "object": "btn_Go" }] } } },
        "toggle_Sure": { "with": { "Toggle": { "onChange": [
            { "target": "top", "call": "Feel" },
            { "target": "top", "call": "Missing" },
            { "target": "top", "call": "Agree" }] } } } } })"));
    auto button = findUi<Button>(top, "btn_Go");
    button->OnClick += always([] { told += "first "; });
    button->OnClick = always([] { told += "code "; });  // takes the place of what code added
    button->OnClick();
    // Choose is given just its number, so its bool is false and the mark is "?". The listeners of
    // the file run first, in their order.
    EXPECT_EQ(tell(), "next 3? btn_Go code ");
    findUi<Toggle>(top, "toggle_Sure")->set(true);
    EXPECT_EQ(tell(), "yes ");  // the event's own value
    // Two listeners that can't be called are logged, and the one after them still runs.
    EXPECT_TRUE(log.has("top: Feel: ") && log.has("top: Missing: "));
}

TEST_F(Trees, OperationsTakeWhatFilesWrite) {
    auto target = stage().create("top");
    target->add<Widget>();
    const Given given[] = {{"21", {}}, {"true", {}}};
    // The returned number comes back as text, while an object comes back in its own member, as
    // with Mine below.
    EXPECT_EQ(call(target, "Choose", given)->text, "42");
    EXPECT_EQ(call(target, "Mine")->object, target);
    const Given merry[] = {{"1", {}}, {"why not", {}}};
    call(target, "Feel", merry);
    EXPECT_EQ(tell(), "21! merry why not");
    EXPECT_FALSE(call(target, "Unheard"));
    target->add<Widget>();
    // send() reaches both widgets, and a name that none of them knows passes quietly, where call()
    // returns an empty result.
    send(target, "Next");
    send(target, "Unheard");
    EXPECT_EQ(tell(), "next next ");
}
