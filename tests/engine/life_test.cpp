/*
 * Pins down the order in which components hear that they are created, enabled, started, disabled
 * and destroyed, and what happens when callbacks change the tree meanwhile. Teller components note
 * each event as "name.event ", tell() hands over what was noted since the last call, and a
 * function under then[event] runs inside that callback. Later tests cover failing callbacks,
 * look-ups, sibling order and moving between parents.
 */
#include "engine/screens/controls.h"
#include "tests/engine/stage_fixture.h"

using namespace pelagor;

TEST_F(Engine, CallsThroughNoneVanish) {
    // What is written through an empty Ref is dropped, and what is read is an empty value. Whole
    // chains of calls run through without a check, and the Teller added at their end is never told
    // anything.
    Ref<Text> none;
    none->text = "lost";
    EXPECT_EQ(none->text, std::string());
    none->object()->setOn(false);
    EXPECT_EQ(Ref<Object>()->addChild("x")->parent()->name(), "");
    Ref<Object>()->add<Text>()->object()->add<Teller>();
    theStage.step(0.1f);
    EXPECT_EQ(tell(), "");
}

TEST_F(Engine, AWholeTreeIsCreatedBeforeAnyOfItIsEnabled) {
    auto top = stage().create("a");
    top->setOn(false);
    top->add<Teller>();
    top->addChild("b")->add<Teller>();
    auto hidden = top->addChild("c");
    hidden->setOn(false);
    hidden->add<Teller>();
    theStage.step(0.1f);
    EXPECT_EQ(tell(), "");
    // Switching on the top first creates the whole active tree and then enables it. Started waits
    // for the next step, and switching off and on again doesn't repeat created.
    top->setOn(true);
    EXPECT_EQ(tell(), "a.created b.created a.enabled b.enabled ");
    theStage.step(0.1f);
    EXPECT_EQ(tell(), "a.started b.started ");
    top->setOn(false);
    top->setOn(true);
    EXPECT_EQ(tell(), "a.disabled b.disabled a.enabled b.enabled ");
    stage().destroy(top);
    EXPECT_EQ(tell(), "a.disabled b.disabled a.destroyed b.destroyed ");  // c never was active, and is told nothing
    EXPECT_FALSE(top);
}

TEST_F(Engine, WhatIsMadeWithinACallbackIsWholeAtOnce) {
    auto top = std::make_unique<Object>("a");
    auto teller = top->add<Teller>();
    teller->then["created"] = [&] {
        teller->object()->addChild("late")->add<Teller>();
        teller->object()->add<Teller>()->remove();
    };
    top->addChild("b")->add<Teller>();
    stage().enter(std::move(top));
    // What the callback makes gets its own calls at once, nested in the creation of a; only then
    // follow b and the enabling. The second Teller on a is added and removed there, hence its four
    // calls in a row.
    EXPECT_EQ(tell(), "a.created late.created late.enabled a.created a.enabled a.disabled a.destroyed "
                      "b.created a.enabled b.enabled ");
}

TEST_F(Engine, DestroyedIsGoneAtOnceAndItsMemoryStaysForTheFrame) {
    auto top = stage().create("a"), child = top->addChild("b");
    auto teller = top->add<Teller>();
    teller->then["destroyed"] = [&] {
        EXPECT_TRUE(teller && child);
        stage().destroy(child);  // harmless: it goes with its parent
        stage().destroy(top);
    };
    teller->then["started"] = [&] {
        // The running function is stored in teller itself, so that memory must outlive destroy()
        // although the Refs are already empty.
        stage().destroy(top);
        EXPECT_FALSE(teller || child || stage().findRoot("a"));
        teller->then.clear();  // harmless, too: the Ref is empty
    };
    theStage.step(0.1f);
    EXPECT_EQ(tell(), "a.created a.enabled a.started a.disabled a.destroyed ");
}

TEST_F(Engine, WhatLeavesADyingTreeLivesOnAndWhatJoinsItEnds) {
    const std::pair<const char*, const char*> moments[] = {
        {"disabled", "top.disabled other.disabled top.destroyed other.destroyed "},
        {"destroyed", "top.disabled glow.disabled top.destroyed glow.enabled other.disabled other.destroyed "},
    };
    for (auto [moment, heard] : moments) {
        auto top = stage().create("top"), glow = top->addChild("glow"), other = stage().create("other");
        for (auto& object : {top, glow, other}) object->add<Teller>();
        Ref<Teller> made;
        // During disabled, glow leaves before its own turn and hears nothing. At destroyed it has
        // already been disabled, so leaving enables it again. What joins the dying tree ends with
        // it, and made isn't even told that it was created.
        top->get<Teller>()->then[moment] = [&] {
            glow->setParent(nullptr);
            other->setParent(top);
            made = stage().create("made", top)->add<Teller>();
        };
        theStage.step(0.1f);
        tell();
        stage().destroy(top);
        EXPECT_EQ(tell(), heard);
        EXPECT_FALSE(top || other || made);
        theStage.step(0.1f);
        EXPECT_TRUE(glow->get<Teller>()->running());
        stage().destroy(glow);
        EXPECT_FALSE(stage().findRoot("glow"));
    }
}

TEST_F(Engine, AssetsAreNotDestroyed) {
    registerControls();
    stage().destroy(stage().assets.load<Object>("ui_MailLetter"));
    EXPECT_TRUE(stage().instantiate("ui_MailLetter"));
}

TEST_F(Engine, WhoMovesWhileItEnds) {
    auto parent = stage().create("parent"), child = parent->addChild("child");
    auto teller = child->add<Teller>();
    teller->then["disabled"] = [&] { child->setParent(nullptr); };  // in time
    stage().destroy(parent);
    EXPECT_TRUE(teller->running());
    teller->then.clear();
    teller->then["destroyed"] = [&] { child->setParent(nullptr); };  // too late
    stage().destroy(child);
    EXPECT_FALSE(child);
    // Without a parent an object would be a root of the scene, but one that is already ending must
    // not turn up there.
    EXPECT_TRUE(stage().activeScene()->roots.empty());
    theStage.step(0.1f);
}

TEST_F(Engine, WhatSwitchesItselfOnAgainStillEndsSwitchedOff) {
    auto teller = stage().create("a")->add<Teller>();
    // The function answers each disabled by switching on again, but this works only once. The
    // second disabled is final, or the removal would never end.
    teller->then["disabled"] = [&] { teller->setOn(true); };
    tell();
    teller->remove();
    EXPECT_EQ(tell(), "a.disabled a.enabled a.disabled a.destroyed ");
}

TEST_F(Engine, AFailingCallbackIsLoggedAndTheFrameGoesOn) {
    LogCapture log;
    auto failing = stage().create("a")->add<Teller>();
    failing->then["started"] = [] { throw std::runtime_error("oops"); };
    stage().create("b")->add<Teller>();
    tell();
    theStage.step(0.1f);
    EXPECT_EQ(tell(), "a.started b.started ");
    EXPECT_TRUE(log.has("a: started: oops"));
}

TEST_F(Engine, LookUpsFindWhatIsActive) {
    auto root = stage().create("root"), left = root->addChild("left"), right = root->addChild("right");
    auto hidden = left->addChild("x");
    // This variable is the x below the object named deep. Once hidden is off, it is found before
    // the x directly below right, as the search goes depth first.
    auto deep = right->addChild("deep")->addChild("x");
    right->addChild("x");
    deep->add<Text>();
    EXPECT_EQ(findChild(root, "x"), hidden);
    EXPECT_EQ(findUi<Text>(root, "x")->object(), deep);  // the others have none
    hidden->setOn(false);
    EXPECT_EQ(findChild(root, "x"), deep);
    EXPECT_EQ(findChild(hidden, "x"), hidden);  // the start itself by name alone
    EXPECT_FALSE(findChild(root, "X"));
    EXPECT_EQ(childAt(root, "left/x"), hidden);
    EXPECT_EQ(childAt(root, 1), right);
    EXPECT_FALSE(childAt(root, "left/y"));
    root->setOn(false);
    EXPECT_FALSE(findChild(root, "x"));
    EXPECT_EQ(stage().findRoot("root"), root);
    EXPECT_FALSE(getBelow<Text>(root));
    EXPECT_TRUE(getBelow<Text>(root, Among::All));
    EXPECT_FALSE(stage().findAnywhere("deep"));
}

TEST_F(Engine, ObjectsMoveAmongTheirSiblingsAndKeepTheirPlaceWhenAsked) {
    auto parent = stage().create("parent");
    auto a = parent->addChild("a"), b = parent->addChild("b"), c = parent->addChild("c");
    auto order = [&] {
        std::string names;
        for (auto& child : parent->children()) names += child->name();
        return names;
    };

    c->moveTo(0);
    EXPECT_EQ(order(), "cab");
    // An index past the end means the last place.
    c->moveTo(99);
    EXPECT_EQ(order(), "abc");

    parent->position = {10, 0, 0}, parent->scale = {2, 2, 2};
    b->position = {1, 2, 3};
    b->setParent(nullptr, true);
    // Keeping its place turns 1 2 3 into 10 + 2 * 1 = 12, 2 * 2 = 4 and 2 * 3 = 6, and the old
    // parent's scale becomes its own.
    EXPECT_EQ(b->position, Vec3(12, 4, 6));
    EXPECT_EQ(b->scale, Vec3(2, 2, 2));
    parent->setParent(a);  // it can't stand below itself
    EXPECT_EQ(order(), "ac");
}
