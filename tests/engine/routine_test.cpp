/*
 * Runs routines and scheduled calls on a component and checks at which step they go on. The
 * component adds short marks to one text, so the order of the marks is the order of execution.
 * Each test starts something, takes a counted number of steps and compares the marks.
 */
#include "tests/engine/stage_fixture.h"

using namespace pelagor;

namespace {

struct Storyteller : Component {
    void say(const std::string& what) { Engine::told += what; }
    void tick() { say("t"); }
    Routine countdown(int from) {
        for (int n = from; n > 0; --n) {
            say(std::to_string(n));
            co_await seconds(1);
        }
        say("!");
    }
    Routine story() {
        co_await countdown(2);
        say(" end");
    }
    Routine stopsAll() {
        co_await nextFrame();
        // This stops the routine that calls it too. Its present step still runs on to the next
        // co_await, and the countdown started after this line is left alone.
        stopRoutines();
        start(countdown(1));
        say(" on");
        co_await nextFrame();
        say(" never");
    }
    Routine waitsFor(Ref<Running> other) {
        co_await other;
        say(" then");
    }
    Routine startsAndWaits() {
        co_await start(countdown(1));
        say(" then");
    }
    Routine pause(Wait wait) {
        co_await wait;
        say("+");
    }
    Routine pauseAfter(Ref<Running> other, Wait wait) {
        co_await other;
        co_await wait;
        say("-");
    }
    Routine fails() {
        co_await nextFrame();
        throw std::runtime_error("oops");
    }
};

struct Routines : Engine {
    Ref<Storyteller> teller = stage().create("t")->add<Storyteller>();
    void steps(int count, float dt = 0.5f) { while (count-- > 0) theStage.step(dt); }
};

}  // namespace

TEST_F(Routines, WaitInGameTimeAndNest) {
    teller->start(teller->story());
    EXPECT_EQ(told, "2");  // the first step runs inside the call
    // Two steps of half a second make up one wait: 1 is told after the second step, the mark after
    // the fourth, and the story ends in that same step.
    steps(5);
    EXPECT_EQ(told, "21! end");
}

TEST_F(Routines, StopAllFromInsideLetsTheStepEndAndNewOnesLive) {
    teller->start(teller->stopsAll());
    steps(5);
    EXPECT_EQ(told, "1 on!");
}

TEST_F(Routines, NoWaitEndsInTheTurnThatBeganIt) {
    post([&] { teller->start(teller->pause(nextFrame())); });
    steps(1);
    EXPECT_EQ(tell(), "");
    steps(1);
    EXPECT_EQ(tell(), "+");
    for (auto wait : {nextFrame(), endOfFrame()}) {
        // The inner routine ends in the first step. Only there does the outer one begin its own
        // wait, which therefore lasts until the second.
        teller->start(teller->pauseAfter(teller->start(teller->pause(wait)), wait));
        steps(1);
        EXPECT_EQ(tell(), "+");
        steps(1);
        EXPECT_EQ(tell(), "-");
    }
}

TEST_F(Routines, GoOnWithTheOneTheyWaitFor) {
    teller->start(teller->waitsFor(teller->start(teller->countdown(1))));
    teller->start(teller->startsAndWaits());
    steps(2);
    EXPECT_EQ(tell(), "11! then! then");  // in the same frame
    auto stopped = teller->start(teller->countdown(1));
    auto waiting = teller->start(teller->waitsFor(stopped));
    stopped->stop();
    EXPECT_FALSE(waiting);
    steps(3);
    EXPECT_EQ(tell(), "1");
}

TEST_F(Routines, EndWithTheirObjectAndFailAlone) {
    LogCapture log;
    auto running = teller->start(teller->story());
    teller->start(teller->fails());
    steps(1);
    EXPECT_TRUE(log.has("t: routine: oops"));
    teller->setOn(false);  // only the component: they go on
    steps(1);
    EXPECT_EQ(told, "21");
    teller->schedule(&Storyteller::tick, 1);
    // Switching off the object, unlike the component, ends its routines and scheduled calls for
    // good: switching it on again doesn't bring them back.
    teller->object()->setOn(false);
    EXPECT_FALSE(running);
    EXPECT_FALSE(teller->start(teller->story()));
    teller->object()->setOn(true);
    steps(5);
    EXPECT_EQ(told, "21");
}

TEST_F(Routines, ScheduledCallsComeOnceAFrameAtMostUntilCancelled) {
    teller->schedule(&Storyteller::tick, 0.25f, 0.1f);
    steps(2, 0.125f);
    EXPECT_EQ(tell(), "t");
    // Eight steps of 0.125 cover one second, in which ten calls fall due, but a step makes no more
    // than one.
    steps(8, 0.125f);
    EXPECT_EQ(tell(), "tttttttt");
    steps(1, 1);
    steps(4, 0.05f);
    EXPECT_EQ(tell(), "tttt");  // after a long frame one call is made up for, not ten
    teller->cancel(&Storyteller::tick);
    steps(5);
    EXPECT_EQ(tell(), "");
}

TEST_F(Routines, DestroyLaterWaitsInGameTime) {
    stage().destroy(teller->object(), 1);
    theStage.timeScale = 0;
    steps(4);
    EXPECT_TRUE(teller);
    theStage.timeScale = 1;
    steps(2);
    EXPECT_FALSE(teller);
}
