/*
 * Checks how clips, states, armatures and paths behave as time passes. Objects come from JSON with
 * their components under "with", and pass() steps the stage by the given seconds, so positions,
 * times and calls can be worked out by hand. Clips and states can also call operations, which are
 * found by object name and operation name; counters and Engine::told record those calls.
 */
#include "engine/motion/armature.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/path_curve.h"
#include "engine/motion/state_animator.h"
#include "engine/screens/scene_painter.h"
#include "tests/engine/stage_fixture.h"

using namespace pelagor;

namespace {

struct Motion : Engine {
    Motion() { registerScene(); }
    Ref<Object> make(const char* json) { return stage().enter(makeTree(Json::parse(json).items.front(), "test")); }
    void pass(float seconds) { stage().step(seconds); }
};

struct Greeter : Component {
    int greetings = 0;
    void greet() { ++greetings; }
    static const Operations operations;
};
// Links the name that a clip's "call" uses to the member function.
const Operations Greeter::operations{{"Greet", &Greeter::greet}};

// lift raises the arm by 2 units a second, walk keeps it 2 to the side, and kneel turns the hero
// itself, written as ".". Nothing plays until a test asks for it, and each clip moves other
// values, so their effects can be told apart.
constexpr auto hero = R"({"Hero": {"Arm": {}, "with": {"ClipPlayer": {"playsAtStart": false, "clips": [
    {"name": "lift", "length": 2, "moves": ["Arm place 0: 0 0 0  2: 0 4 0"]},
    {"name": "walk", "length": 1, "wrap": "loop", "moves": ["Arm place 0: 2 0 0"]},
    {"name": "kneel", "length": 1, "wrap": "hold", "moves": [". turn 0: 0 0 0  1: 0 90 0"]}]}}}})";

}  // namespace

TEST_F(Motion, AClipShowsItsBeginningFirstAndStaysAtItsEnd) {
    auto object = make(hero);
    auto arm = object->children()[0].get();
    arm->position = {1, 0, 0};
    auto clips = object->get<ClipPlayer>();
    pass(0.5f);
    // Plays from within a step and switches itself off, so that it happens once. That step shows
    // the clip's beginning and doesn't count its 0.5 seconds yet.
    struct Starter : Component { void update() override { object()->get<ClipPlayer>()->play("lift"), setOn(false); } };
    object->add<Starter>();
    pass(0.5f);
    EXPECT_EQ(arm->position, Vec3(1, 0, 0));
    pass(0.5f);
    // Half a second of lift is 0.5 / 2 = 0.25 of its length and 1 unit up. The x of 1 stays, since
    // the clip's places are added to where the arm stood.
    EXPECT_EQ(arm->position, Vec3(1, 1, 0));
    EXPECT_FLOAT_EQ(clips->state("lift")->normalizedTime(), 0.25f);
    pass(9);
    EXPECT_EQ(arm->position, Vec3(1, 4, 0));
    EXPECT_FALSE(clips->isPlaying());
    EXPECT_FLOAT_EQ(clips->state("lift")->normalizedTime(), 1);
    clips->state("lift")->speed = -1;  // and back
    clips->play("lift");
    pass(0.5f);
    // Backwards from the end: 4 - 0.5 * 2 = 3.
    EXPECT_EQ(arm->position, Vec3(1, 3, 0));
    EXPECT_FALSE(clips->play("no such clip"));
    EXPECT_FALSE(clips->state("no such clip"));
}

TEST_F(Motion, OnlyClipsThatEndLetTheNextOneBegin) {
    auto object = make(hero);
    auto clips = object->get<ClipPlayer>();
    pass(0.1f);
    clips->play("walk");
    clips->queue("kneel");
    for (int i = 0; i < 30; ++i) pass(0.1f);
    // Time keeps counting over the rounds of a loop, so 3 seconds of a clip of length 1 give more
    // than 2. As walk never ends, kneel waits in vain.
    EXPECT_GT(clips->state("walk")->normalizedTime(), 2);
    EXPECT_FALSE(clips->isPlaying("kneel"));
    clips->play("lift");
    clips->queue("kneel");
    for (int i = 0; i < 40; ++i) pass(0.1f);
    EXPECT_TRUE(clips->isPlaying("kneel"));
    EXPECT_NEAR(object->rotation.euler().y, 90, 0.1f);
}

TEST_F(Motion, AnUnknownClipInTheQueueIsLeftOut) {
    auto clips = make(hero)->get<ClipPlayer>();
    // The unknown name must not block the queue: kneel still gets its turn.
    clips->queue("no such clip");
    clips->queue("kneel");
    for (int i = 0; i < 3; ++i) pass(0.1f);
    EXPECT_TRUE(clips->isPlaying("kneel"));
}

TEST_F(Motion, AClipMayReplaceItself) {
    struct Changer : Component {
        void change() { object()->get<ClipPlayer>()->add("wave", {.length = 9}); }
        void greet() { Engine::told += "hello "; }
    };
    static const Operations operations{{"Change", &Changer::change}, {"Greet", &Changer::greet}};
    // Set by hand, because a local class can't have static data members.
    kindOf<Changer>.operations = &operations;
    auto object = make(R"({"Hero": {"with": {"ClipPlayer": {"clips": [{"name": "wave", "length": 1, "calls": [
        {"at": 0.5, "then": [{"target": "Hero", "call": "Change"}, {"target": "Hero", "call": "Greet"}]},
        {"at": 0.5, "then": [{"target": "Hero", "call": "Greet"}]}]}]}}}})");
    object->add<Changer>();
    // The five steps pass 0.5 once. Change replaces the playing clip by one without calls, yet
    // what the old clip had due at that moment is still called, hence two hellos.
    for (int i = 0; i < 5; ++i) pass(0.2f);
    EXPECT_EQ(tell(), "hello hello ");
    EXPECT_EQ(object->get<ClipPlayer>()->state("wave")->length(), 9);
}

TEST_F(Motion, ClipsFadeIntoEachOther) {
    auto object = make(hero);
    auto clips = object->get<ClipPlayer>();
    pass(0.1f);
    // Standing still, lift adds no movement, so the arm shows the weight of walk alone: after 0.2
    // of 0.4 seconds half of 2, which is 1.
    clips->state("lift")->speed = 0;
    clips->play("lift");
    pass(0.1f);
    clips->fadeTo("walk", 0.4f);
    pass(0.1f);
    pass(0.1f);
    EXPECT_NEAR(object->children()[0]->position.x, 1, 0.01f);
    pass(0.3f);
    EXPECT_EQ(object->children()[0]->position, Vec3(2, 0, 0));
    EXPECT_FALSE(clips->isPlaying("lift"));
}

TEST_F(Motion, AClipOnTopAddsToTheOthersAndAllCanRest) {
    auto object = make(hero);
    auto arm = object->children()[0].get();
    auto clips = object->get<ClipPlayer>();
    pass(0.1f);
    clips->play("walk");
    clips->playOnTop("lift");
    pass(0.5f);
    // walk gives x = 2, and lift on top adds 0.5 * 2 = 1 in y.
    EXPECT_EQ(arm->position, Vec3(2, 1, 0));
    clips->fadeTo("kneel", 0.2f);  // what it doesn't move comes to rest
    pass(0.1f);
    EXPECT_NEAR(arm->position.x, 1, 0.01f);
    pass(0.1f);
    pass(0.1f);
    EXPECT_NEAR(arm->position.x, 0, 0.01f);
    // The fade concerns only walk; the clip on top goes on rising until rest() puts the arm back
    // at once, without a step.
    EXPECT_GT(arm->position.y, 1);
    clips->rest();
    EXPECT_EQ(arm->position, Vec3());
    EXPECT_FALSE(clips->isPlaying());
}

TEST_F(Motion, WhatHadFadedAwayIsWholeOnTopAndStaysThere) {
    auto object = make(hero);
    auto arm = object->children()[0].get();
    auto clips = object->get<ClipPlayer>();
    pass(0.1f);
    clips->play("lift");
    clips->fadeTo("walk", 0.2f);
    for (int i = 0; i < 3; ++i) pass(0.1f);
    // lift has lost all its weight in the fade and has to come back with full weight and from its
    // beginning, or y wouldn't be 0.5 * 2 = 1. stop() then leaves it running, and y reaches 2.
    clips->playOnTop("lift");
    pass(0.5f);
    EXPECT_EQ(arm->position, Vec3(2, 1, 0));
    clips->stop();
    pass(0.5f);
    EXPECT_EQ(arm->position.y, 2);
    EXPECT_TRUE(clips->isPlaying("lift"));
}

TEST_F(Motion, ClipsCallOperations) {
    registerComponent<Greeter>("Greeter");
    auto object = make(R"({"Hero": {"with": {"Greeter": {}, "ClipPlayer": {"clips": [
        {"name": "wave", "length": 1, "wrap": "loop",
         "calls": [{"at": 0.5, "then": [{"target": "Hero", "call": "Greet"}]}]}]}}}})");
    // Uneven steps of one second in all pass the moment 0.5 only once.
    for (float time : {0.1f, 0.4f, 0.2f, 0.3f}) pass(time);
    EXPECT_EQ(object->get<Greeter>()->greetings, 1);
    // One long step covers three rounds of the loop, and each must make its call: 1 + 3 = 4.
    pass(3);
    EXPECT_EQ(object->get<Greeter>()->greetings, 4);
}

TEST_F(Motion, WhatIsDueAtTheBeginningIsCalledOnceWhoeverPlays) {
    registerComponent<Greeter>("Greeter");
    std::string clip = R"({"name": "wave", "length": 9,
                           "calls": [{"at": 0, "then": [{"target": "Hero", "call": "Greet"}]}]})";
    // Each text leaves its list open, and the line that builds the object closes it. A call at
    // time 0 is easily skipped or repeated, so the same clip is tried with all three players.
    for (std::string player : {R"("ClipPlayer": {"clips": )",
                               R"("Armature": {"playsAtStart": true, "clip": "wave", "clips": )",
                               R"("StateAnimator": {"states": )"}) {
        auto object = make((R"({"Hero": {"with": {"Greeter": {}, )" + player + "[" + clip + "]}}}}").c_str());
        for (int i = 0; i < 5; ++i) pass(0.1f);
        EXPECT_EQ(object->get<Greeter>()->greetings, 1) << player;
        // The next object has the same name, and calls find their target by name.
        stage().destroy(object);
    }
}

TEST_F(Motion, StatesFollowEachOtherAndWhatTheyAreTold) {
    struct Listener : Component, IStateListener {
        void OnStateEnter(const std::string& path) override { Engine::told += path + " "; }
    };
    auto object = make(R"({"Portal": {"with": {"StateAnimator": {"states": [
        {"name": "Close", "to": ["Open when IsOpen"]},
        {"name": "Open", "length": 2, "to": ["Close unless IsOpen", "OpenIdle"]},
        {"name": "OpenIdle"}]}}}})");
    object->add<Listener>();
    auto portal = object->get<StateAnimator>();
    pass(5);
    portal->set("IsOpen", true);
    pass(1);
    EXPECT_EQ(portal->length(), 2);
    pass(1);
    pass(1);
    EXPECT_EQ(tell(), "Base Layer.Close Base Layer.Open Base Layer.OpenIdle ");
    // Starts halfway through Open. A way with a condition is taken at once, so Close follows long
    // before the end; the way to OpenIdle has none and had to wait for the full 2 seconds.
    portal->play("Open", 0.5f);
    portal->set("IsOpen", false);
    pass(0.1f);
    EXPECT_EQ(portal->state(), "Close");
}

TEST_F(Motion, ArmaturesSayOnceThatTheyAreOver) {
    auto box = make(R"({"Box": {"with": {"Armature": {"clips": [
        {"name": "Box_*", "length": 0.5, "count": 2}, {"name": "Glow", "length": 0.5}]}}}})")->get<Armature>();
    int ends = 0;
    box->OnComplete += always([&] { ++ends; });
    auto run = [&](const char* name, int times, float seconds) {
        box->play(name, times);
        // The step of no length comes first, so that the clip has begun before time counts.
        // std::exchange then hands over the number of ends and resets it for the next run.
        for (pass(0); seconds > 0; seconds -= 0.25f) pass(0.25f);
        return std::exchange(ends, 0);
    };
    EXPECT_EQ(run("Box_1", 1, 0.25f), 0);
    EXPECT_EQ(run("Box_1", 1, 2), 1);
    EXPECT_EQ(run("Box_1", -1, 0.75f), 0);
    // With -1 the clip's own count decides: 2 * 0.5 = 1 second, so 0.75 wasn't enough and 2 are.
    // "Box_*" also stands for Box_1.
    EXPECT_EQ(run("Box_1", -1, 2), 1) << "twice, as its asset says";
    EXPECT_FALSE(box->isPlaying());
    EXPECT_EQ(run("Glow", -1, 9), 0) << "without end";
    EXPECT_TRUE(box->isPlaying());
}

TEST_F(Motion, AnArmatureMayBeToldByItsOwnClipWhatComesNext) {
    struct Opener : Component { void open() { object()->get<Armature>()->play("Open", 0); } };
    static const Operations operations{{"Open", &Opener::open}};
    kindOf<Opener>.operations = &operations;
    auto object = make(R"({"Box": {"with": {"Armature": {"clips": [{"name": "Open", "length": 9},
        {"name": "Shut", "length": 0.5, "calls": [
            {"at": 0.5, "then": [{"target": "Box", "call": "Open"}, {"target": "Box", "call": "Open"}]}]}]}}}})");
    object->add<Opener>();
    auto box = object->get<Armature>();
    int ends = 0;
    box->OnComplete += always([&] { ++ends; });
    // The calls come exactly at the end of Shut and start Open, so the armature isn't over and
    // must not say so. Being told twice changes nothing.
    box->play("Shut", 1);
    for (int i = 0; i < 4; ++i) pass(0.25f);
    EXPECT_EQ(box->animation(), "Open");
    EXPECT_TRUE(box->isPlaying());
    EXPECT_EQ(ends, 0);
}

TEST_F(Motion, PathsAreWalkedAlong) {
    auto object = make(R"({"Path": {"position": [10, 0, 0],
        "with": {"PathCurve": {"points": [[0, 0, 0], [0, 0, 10], [0, 0, 20]]}}}})");
    auto path = object->get<PathCurve>();
    EXPECT_FLOAT_EQ(path->way().length(), 20);

    auto near = [](Vec3 a, Vec3 b) { return length(a - b) < 0.01f; };
    EXPECT_TRUE(near(path->way().pointAt(5), {10, 0, 5}));
    // 25 is 5 beyond the length of 20: a loop starts over at 5, the way back reaches 20 - 5 = 15,
    // and a stop stays at 20.
    EXPECT_TRUE(near(path->way().pointAt(25, PathEnd::Loop), {10, 0, 5}));
    EXPECT_TRUE(near(path->way().pointAt(25, PathEnd::Reverse), {10, 0, 15}));
    EXPECT_TRUE(near(path->way().pointAt(25, PathEnd::Stop), {10, 0, 20}));
    EXPECT_TRUE(near(path->way().rotationAt(5) * Vec3(0, 0, 1), {0, 0, 1}));

    EXPECT_NEAR(path->way().closestDistance({14, 3, 12}), 12, 0.01f);
    // The hint where to look, even one far past the end, must not change the result.
    for (float around : {0.0f, 11.0f, 100.0f})
        EXPECT_NEAR(path->way().closestDistance({14, 3, 12}, around), 12, 0.01f) << around;
    EXPECT_NEAR(path->way().closestTime({14, 3, 12}), 0.6f, 0.01f);

    object->position.x = 0;
    // The points belong to the object, so the way moves along with it.
    EXPECT_TRUE(near(path->way().pointAt(5), {0, 0, 5}));
}
