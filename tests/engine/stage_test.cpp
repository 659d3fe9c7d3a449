/*
 * Checks the stage's objects, components and routines, mostly by the trace they leave: components
 * append words to the fixture's string, and a test compares it with what it expects. Time moves
 * only when a test calls step with a number of seconds, so nothing here depends on a real clock.
 * The later tests look at references instead: what a copied tree points to, and how a tree made
 * from JSON gets its components and fields.
 */
#include "base/log.h"
#include "engine/controls.h"
#include "engine/stage.h"
#include "engine/trees.h"

#include <gtest/gtest.h>

using namespace pelagor;

namespace {

struct Engine : testing::Test {
    std::string told;  // before the stage: its last callbacks still write here
    Stage theStage{CONTENT};
};

struct Teller : Component {
    std::string* told;
    explicit Teller(std::string& told) : told(&told) {}
    void say(const char* what) { *told += object()->name() + "." + what + " "; }
    void created() override { say("created"); }
    void enabled() override { say("enabled"); }
    void started() override { say("started"); }
    void update() override { say("update"); }
    void disabled() override { say("disabled"); }
    void destroyed() override { say("destroyed"); }
};

}  // namespace

TEST_F(Engine, CallsThroughNoneVanish) {
    Ref<Text> none;
    // A write through an empty reference is dropped rather than kept somewhere shared, so the read
    // after it still gives an empty string.
    none->text = "lost";
    EXPECT_EQ(none->text, std::string());
    none->object()->setOn(false);
    // Each call on nothing must itself return something that can be called, or a chain like this
    // would break in the middle.
    EXPECT_EQ(Ref<Object>()->addChild("x")->parent()->name(), "");
}

TEST_F(Engine, CallbacksComeInTheOrderOfTheFrame) {
    auto top = stage().create("a");
    // While the parent is off, adding components calls nothing. Switching it on then reaches the
    // whole tree: created for both objects before enabled for either.
    top->setOn(false);
    top->add<Teller>(told);
    top->addChild("b")->add<Teller>(told);
    EXPECT_EQ(told, "");
    top->setOn(true);
    EXPECT_EQ(std::exchange(told, ""), "a.created b.created a.enabled b.enabled ");
    // Started waits for the next step, and both components have started before either gets its
    // first update.
    theStage.step(0.1f);
    EXPECT_EQ(std::exchange(told, ""), "a.started b.started a.update b.update ");
    stage().destroy(top);
    // Teardown goes from child to parent, and both are disabled before the first is destroyed.
    EXPECT_EQ(told, "b.disabled a.disabled b.destroyed a.destroyed ");
    EXPECT_FALSE(top);
}

struct Storyteller : Component {
    std::string* told;
    explicit Storyteller(std::string& told) : told(&told) {}
    // Writes a number before each wait: from 2 it gives "2" at once, "1" after a second and "!"
    // after another.
    Routine countdown(int from) {
        for (int n = from; n > 0; --n) {
            *told += std::to_string(n);
            co_await seconds(1);
        }
        *told += "!";
    }
    Routine story() {
        // Resumes only when the inner routine has run to its end, so " end" comes after the "!".
        co_await countdown(2);
        *told += " end";
    }
    Routine stopsAll() {
        co_await nextFrame();
        // Stops this very routine too, but it still runs on to its next wait: " on" gets written,
        // " never" doesn't. The countdown started after the stop isn't touched by it.
        stopRoutines();
        start(countdown(1));
        *told += " on";
        co_await nextFrame();
        *told += " never";
    }
    Routine fails() {
        // The wait moves the throw into a later step, away from the call to start.
        co_await nextFrame();
        throw std::runtime_error("oops");
    }
};

TEST_F(Engine, RoutinesWaitInGameTimeAndNest) {
    auto teller = stage().create("t")->add<Storyteller>(told);
    teller->start(teller->story());
    EXPECT_EQ(told, "2");
    // Five half seconds make 2.5, enough for the two one-second waits of the countdown.
    for (int i = 0; i < 5; ++i) theStage.step(0.5f);
    EXPECT_EQ(told, "21! end");
}

TEST_F(Engine, StopAllFromInsideLetsTheStepEndAndNewRoutinesLive) {
    auto teller = stage().create("t")->add<Storyteller>(told);
    teller->start(teller->stopsAll());
    for (int i = 0; i < 5; ++i) theStage.step(0.5f);
    // "1" comes from the new countdown as it starts, " on" from the stopped routine's last
    // stretch, and "!" a second later.
    EXPECT_EQ(told, "1 on!");
}

TEST_F(Engine, RoutinesEndWithTheirObjectAndFailAlone) {
    auto teller = stage().create("t")->add<Storyteller>(told);
    LogCapture log;
    auto running = teller->start(teller->story());
    teller->start(teller->fails());
    theStage.step(0.5f);
    EXPECT_TRUE(log.has("routine: oops"));
    // Switching the object off ends its routines for good, and one started while it is off doesn't
    // even reach its first line: the string stays at the "2" of the first story.
    teller->object()->setOn(false);
    EXPECT_FALSE(running);
    EXPECT_FALSE(teller->start(teller->story()));
    theStage.step(5);
    EXPECT_EQ(told, "2");
}

struct Cell : Component {
    Ref<Text> Name, Elsewhere;
    static const Fields fields;
    // Found by name and not listed in the fields, so it shows which child a copy ought to have.
    Ref<Text> txt_Name = child("txt_Name");
};

const Fields Cell::fields{{"Name", &Cell::Name}, {"Elsewhere", &Cell::Elsewhere}};

TEST_F(Engine, ACopyPointsIntoItselfAndDropsListeners) {
    registerComponent<Cell>("Cell");
    registerControls();
    auto cell = stage().create("cell");
    cell->addChild("txt_Name")->add<Text>()->text = "Ada";
    cell->add<Button>()->OnClick += always([this] { told += "!"; });
    auto source = cell->add<Cell>();
    source->Name = source->txt_Name;
    source->Elsewhere = stage().create("other")->add<Text>();
    auto copy = stage().instantiate(cell)->get<Cell>();
    EXPECT_EQ(*copy->Name->text, "Ada");
    // A reference to something inside the copied tree moves to its counterpart in the copy; one to
    // something outside keeps its target.
    EXPECT_NE(copy->Name, source->Name);
    EXPECT_EQ(copy->Name, copy->txt_Name);
    EXPECT_EQ(copy->Elsewhere, source->Elsewhere);
    // The listener was added to the source's button by code, and the copy must not have it, so
    // pressing writes no "!".
    press(copy->object());
    EXPECT_EQ(told, "");
    EXPECT_EQ(copy->object()->name(), "cell(copy)");
}

struct Widget : Component {
    int Size = 1;
    int64_t Code = 0;
    std::vector<std::string> Names;
    Ref<Text> Label;
    static const Fields fields;
};
const Fields Widget::fields{{"Size", &Widget::Size}, {"Code", &Widget::Code}, {"Names", &Widget::Names}, {"Label", &Widget::Label}};

TEST_F(Engine, AssetsNameKindsFieldsAndReferences) {
    registerComponent<Widget>("Widget");
    // Code is too large for 32 bits and must arrive whole. Label gives a child's name, which
    // becomes a reference to the Text on it. Size is left out and keeps its default of 1. A bare
    // string makes an object with that text, and the empty btn_SignOut gets its button and its
    // caption from its name.
    auto json = Json::parse(R"({ "obj_A": { "with": { "Widget": { "Code": 9900100032, "Names": ["x", "y"], "Label": "txt_B" } },
                                            "txt_B": "Hello", "btn_SignOut": {} } })");
    auto top = makeTree(json.items.front(), "test");
    auto widget = top->get<Widget>();
    EXPECT_EQ(widget->Size, 1);
    EXPECT_EQ(widget->Code, 9900100032);
    EXPECT_EQ(widget->Names.size(), 2u);
    EXPECT_EQ(*widget->Label->text, "Hello");
    EXPECT_EQ(*findEvenInactive(top.get(), "btn_SignOut")->get<Text>()->text, "Sign Out");
    EXPECT_TRUE(findEvenInactive(top.get(), "btn_SignOut")->get<Button>());
}
