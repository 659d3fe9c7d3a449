/*
 * Fixes the order in which a stage does its work: the phases of a frame, the start of newcomers,
 * the clocks, and how scenes arrive and go. Components and listeners append to told when they are
 * called, and tell() returns that text and empties it, so one string shows both what was called
 * and in which order. Nothing moves on between calls of theStage.step(), which makes one frame of
 * the given length. The scene tests call load() or unload() first and find the result after the
 * next step.
 */
#include "base/files.h"
#include "engine/objects/container_file.h"
#include "engine/screens/looks.h"
#include "tests/engine/stage_fixture.h"

#include <unistd.h>

#include <filesystem>

using namespace pelagor;

namespace {

// Says in which phase it is called.
struct Phases : Component {
    void say(const char* what) { Engine::told += std::string(what) + ' '; }
    void started() override { say("start"); }
    void update() override { say("update"); }
    void animate() override { say("animation"); }
    void lateUpdate() override { say("late"); }
    void scheduled() { say("scheduled"); }
    Routine story() {
        co_await nextFrame();
        say("routine");
        co_await endOfFrame();
        say("end");
        // Awaited at the end of a frame, this means the end of the next one; if it went on at
        // once, "END" would follow "end" in the same frame.
        co_await endOfFrame();
        say("END");
    }
};

struct Neighbour : Component {
    Ref<Object> Other;
    static const Fields fields;
    // Looks at the neighbour in the earliest call a component gets, so the reference must lead to
    // an active object before any root of the scene is told that it is created.
    void created() override {
        std::string neighbour = Other->active() ? Other->name() : "";
        Engine::told += object()->name() + " sees " + neighbour + ", ";
    }
};
const Fields Neighbour::fields{FIELDS(Neighbour, Other)};

}  // namespace

TEST_F(Engine, AFrameHasOneOrder) {
    auto phases = stage().create("a")->add<Phases>();
    theStage.draw += always([&] { phases->say("picture"); });
    phases->schedule(&Phases::scheduled, 0);
    phases->start(phases->story());
    post([&] { phases->say("arrival"); });
    theStage.step(0.1f);
    // What was posted comes before everything else, even the start. A delay of 0 still waits for
    // the scheduled phase, after the updates.
    EXPECT_EQ(tell(), "arrival start update scheduled routine animation late picture end ");
    theStage.step(0.1f);
    EXPECT_EQ(tell(), "update animation late picture END ");
}

TEST_F(Engine, WhoComesBeforeTheStartStartsInTheSameFrame) {
    auto first = stage().create("a")->add<Teller>();
    first->then["started"] = [&] { stage().create("b")->add<Teller>(); };
    // Drawing comes after the starts of a frame, so "c" has to wait for the next one. The count
    // keeps the second frame from making another.
    theStage.draw += always([&] { if (theStage.steps() == 1) stage().create("c")->add<Teller>(); });
    // Throws away what "a" said while it was made.
    tell();
    theStage.step(0.1f);
    EXPECT_EQ(tell(), "a.started b.created b.enabled b.started c.created c.enabled ");
    theStage.step(0.1f);
    EXPECT_EQ(tell(), "c.started ");
}

TEST_F(Engine, ClocksStandStillWhileTheGameDoes) {
    EXPECT_GT(theStage.frameTime(), 0);  // speeds are divided by it before the first frame
    theStage.timeScale = 0.5f;
    theStage.step(0.25f);
    EXPECT_EQ(theStage.gameTime(), 0.125);
    theStage.timeScale = 0;
    theStage.step(0.25f);
    EXPECT_EQ(theStage.gameTime(), 0.125);
    // 0.25 + 0.25: real time ignores the scale, which let game time grow by 0.25 * 0.5 and then by
    // nothing.
    EXPECT_EQ(theStage.realTime(), 0.5);
    EXPECT_EQ(theStage.unscaledFrameTime(), 0.25f);
    bool due = false;
    // Runs by real time: the scale is still 0, so by game time it would never be due.
    after(600, always([&] { due = true; }));
    theStage.setPaused(true);
    theStage.step(0.5f);
    // A paused step is no frame and isn't counted, though its half second still goes into the real
    // time below.
    EXPECT_EQ(theStage.steps(), 2);
    theStage.setPaused(false);
    theStage.step(0.25f);
    EXPECT_TRUE(due);
    EXPECT_EQ(theStage.realTime(), 1.25);
    // Only the last step. The half second of the pause must not come back as one long frame.
    EXPECT_EQ(theStage.unscaledFrameTime(), 0.25f);
}

TEST_F(Engine, QuitTellsEverybodyOnceThenEndsSurvivorsLast) {
    auto keeper = stage().create("keeper");
    keeper->add<Teller>();
    stage().survive(keeper);
    stage().create("a")->add<Teller>();
    auto hidden = stage().create("hidden");
    hidden->add<Teller>();
    theStage.setFocus(false);
    hidden->setOn(false);
    tell();
    theStage.setFocus(true);
    // "hidden" is off and hears nothing of it.
    EXPECT_EQ(tell(), "keeper.focus a.focus ");
    theStage.step(0.1f);
    tell();
    theStage.quit();
    theStage.step(0.1f);
    // "hidden" isn't told of quitting and has no "disabled" either, as it was disabled before.
    // "keeper" goes last, so that others can still use it while they end.
    EXPECT_EQ(tell(), "keeper.quit a.quit hidden.destroyed a.disabled a.destroyed keeper.disabled keeper.destroyed ");
    theStage.step(0.1f);
    EXPECT_EQ(theStage.steps(), 2);
}

TEST_F(Engine, ScenesArriveWithTheirObjectsThenTheNoticeThenDone) {
    LoadingRef loading;
    // Captures loading by reference and reads it, which works because load() returns before the
    // notice goes out in the next step.
    theStage.sceneLoaded += always([&](Ref<Scene> scene) {
        told += scene->name + (loading->done ? " done" : " loading");
        told += scene->roots.front()->active() ? " active" : "";
    });
    theStage.sceneUnloaded += always([&](Ref<Scene> scene) {
        told += " gone " + scene->name + std::to_string(scene->roots.size());
    });

    loading = theStage.load("Controls");
    EXPECT_FALSE(theStage.scene("Controls"));
    theStage.step(0.1f);
    EXPECT_EQ(tell(), "Controls loading active");
    EXPECT_TRUE(loading->done && !loading->failed);

    auto first = theStage.activeScene();
    theStage.setActive(loading->scene);
    // A refusal is an empty reference, not a loading that failed.
    EXPECT_FALSE(theStage.unload(loading->scene));  // the active one stays
    EXPECT_TRUE(theStage.findRoot("Controls"));
    theStage.setActive(first);

    auto unloading = theStage.unload(loading->scene);
    theStage.step(0.1f);
    // The 0 counts the roots: they are already gone when the notice comes, so a listener can't
    // reach them any more.
    EXPECT_EQ(tell(), " gone Controls0");
    EXPECT_TRUE(unloading->done && !loading->scene && !theStage.findAnywhere("txt_Title"));

    LogCapture log;
    loading = theStage.load("Nowhere");
    theStage.step(0.1f);
    // A failure is also done, so whoever waits for done alone doesn't wait forever.
    EXPECT_TRUE(loading->done && loading->failed && !loading->scene && log.has("Nowhere"));
}

TEST_F(Engine, TheRootsOfASceneKnowEachOtherFromTheBeginning) {
    registerComponent<Neighbour>("Neighbour");
    auto cove = R"({ "Pier": { "with": { "Neighbour": { "Other": "Boat" } } },
                     "Boat": { "with": { "Neighbour": { "Other": "Pier" } } } })";
    theStage.assets.add(Container::open("coast", packFiles({{"scenes/Cove.json", cove}})));
    auto loading = theStage.load("Cove");
    theStage.step(0.1f);
    // Pier is created first and already sees Boat as active; the other direction alone would also
    // work if roots were made one by one.
    EXPECT_EQ(tell(), "Pier sees Boat, Boat sees Pier, ");
    EXPECT_EQ(loading->scene->roots.size(), 2u);
}

TEST_F(Engine, ASceneThatCanNotBeMadeEndsItsLoading) {
    std::string path = testing::TempDir() + "circle" + std::to_string(getpid()) + ".json";
    // A look that is like itself: following it without a check would never end.
    writeFile(path, R"({ "circle": { "like": "circle" } })");
    looks().load(path);  // the next stage loads the game's own again
    std::filesystem::remove(path);

    LogCapture log;
    auto cove = R"({ "Pier": { "like": "circle" } })";
    theStage.assets.add(Container::open("coast", packFiles({{"scenes/Cove.json", cove}})));
    auto loading = theStage.load("Cove");
    theStage.step(0.1f);
    // Nothing half-made stays behind under the name of the scene.
    EXPECT_TRUE(loading->done && loading->failed && !theStage.scene("Cove"));
    EXPECT_TRUE(log.has("looks that are like each other"));
}

TEST_F(Engine, SurvivorsStandInASceneButNotInTheActiveOne) {
    auto root = stage().create("root");
    root->add<Teller>();
    tell();
    stage().survive(root);
    // The move into the other scene is silent: the component is neither disabled nor enabled
    // again.
    EXPECT_EQ(tell(), "");
    EXPECT_FALSE(theStage.findRoot("root"));
    EXPECT_TRUE(root->scene());
    EXPECT_EQ(theStage.findAnywhere("root"), root);
    // Found once, although it has changed its scene.
    EXPECT_EQ(theStage.allOfKind<Teller>().size(), 1u);
}
