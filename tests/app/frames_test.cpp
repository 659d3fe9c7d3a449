// No frame takes long, not even the first one of a scene: what has to be made for it is spread over several.
#include "config/trade/goods.h"
#include "engine/pictures/gl.h"
#include "engine/pictures/render_pass.h"
#include "engine/screens/recycling_list.h"
#include "engine/screens/screen_painter.h"
#include "servers/things.h"
#include "tests/app/full_book.h"
#include "tests/app/full_camp.h"
#include "tests/app/shown_battle.h"
#include "tests/engine/frame_time.h"

#include <dlfcn.h>

#include <cstdlib>

using namespace pelagor;

// A card that does nothing gives rubbish for a picture, and to draw a line around rubbish takes long. Here it gives an
// empty one.
extern "C" void glReadPixels(GLint x, GLint y, GLsizei width, GLsizei height, GLenum format, GLenum type,
                             void* pixels) {
    static auto read = reinterpret_cast<decltype(&glReadPixels)>(dlsym(RTLD_NEXT, "glReadPixels"));
    if (!std::getenv("GALLIUM_NOOP")) read(x, y, width, height, format, type, pixels);
}

namespace {

// Here the processor imitates the graphics card, which takes it many times longer than the frame itself. CTest runs
// these tests with a card that does nothing.
struct Frames : ShownBattle {
    double longest = 0;

    void SetUp() override {
        if (!std::getenv("GALLIUM_NOOP")) GTEST_SKIP() << "measured by: ctest -R frames";
        RenderPass::prepare();
        painter_ = std::make_unique<Painter>(Painter::Shows::Motion);
        window_ = std::make_unique<RenderTarget>(1280, 720, 1, false);
    }
    void TearDown() override {
        EXPECT_LT(longest, smoothFrame);
        std::printf("the longest frame took %.1f ms\n", longest * 1000);
    }
    void run(int count) {
        for (int i = 0; i < count; ++i) longest = std::max(longest, timeOf([this] { showFrame(); }));
    }
    void show(std::shared_ptr<ISceneState> next) {
        ASSERT_TRUE(open(next->SceneName));
        state = std::move(next);
        state->StateBegin();
        run(30);
    }

private:
    void showFrame() {
        play(0.03f);
        painter_->begin(theStage.input.screen);
        paintStage(*painter_);
        window_->begin();
        painter_->end();
    }

    std::unique_ptr<Painter> painter_;
    std::unique_ptr<RenderTarget> window_;
};

}  // namespace

TEST_F(Frames, OfACampWithAllThatYearsBring) {
    fillCamp();
    show(MakeScene(ENUM_UIScene::TroopConfig));
    for (auto tab : {"toggle_Skill", "toggle_Tower", "toggle_Role", "toggle_Team_2"}) {
        press(stage().findAnywhere(tab));
        run(30);
    }
}

TEST_F(Frames, OfTheIsland) { show(MakeScene(ENUM_UIScene::Home)); }

TEST_F(Frames, OfTheBuildings) {
    PGGlobal.PlayerLevel = 20;
    show(MakeScene(ENUM_UIScene::Building_Center));
    for (auto toggle : {"Page_Wood", "Page_Food", "Tab_Collect", "Page_Mine", "Page_Research", "Tab_Research"}) {
        press(stage().findAnywhere("toggle_" + std::string(toggle)));
        run(40);
    }
}

TEST_F(Frames, OfThePictureBook) {
    fillBook(player);
    player.load();
    show(MakeScene(ENUM_UIScene::Collections));
    for (auto& chapter : allBelow<Toggle>(stage().findAnywhere("uiToolbar_Picture_Chapter"))) {
        press(chapter->object());
        run(40);
    }
}

TEST_F(Frames, OfTheMap) {
    FillSceneSlots();
    show(UISystem_Scene::MakeState(ENUM_UIScene::WorldMap, {}));
}

TEST_F(Frames, OfAFight) {
    enter();
    run(300);
}

static void push(std::string_view list) {
    stage().findAnywhere(list)->get<RecyclingList>()->scrollTo(100, 3000);
}

TEST_F(Frames, OfAFullBackpack) {
    auto& own = player.judged();
    own.BackpackCells = MostBackpackCells;
    for (int i = 0; i < MostBackpackCells; ++i) gain(own, player.line.world, {{15070071 + i % 2, 1}});
    player.load();
    show(MakeScene(ENUM_UIScene::Backpack));
    push("LoopScroll");
    run(60);
}

TEST_F(Frames, OfAFullMailbox) {
    auto& letters = player.judged().ToolMails;
    for (int i = 0; i < 500; ++i)
        letters.push_back({.Receiving_ID = 1000 + i, .Mail_ID = 12 + i % 6, .Expired_Time = "2099-12-31 00:00:00"});
    player.load();
    show(MakeScene(ENUM_UIScene::Mail));
    push("Scroll_Main");
    run(60);
}
