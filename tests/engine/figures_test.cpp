/*
 * Checks pictures that are drawn by code: figures from a short description, frames with round
 * corners, and the way a Painter spreads slow drawing over frames. The figure tests draw into a
 * small picture and probe single pixels, whose colours at() unpacks to parts between 0 and 1. The
 * Painter tests use drawSlowly() to spend the time of a frame, then look at what is put off and
 * what is shown meanwhile.
 */
#include "engine/pictures/figures.h"

#include "base/json.h"
#include "engine/pictures/frames.h"
#include "engine/pictures/texture_atlas.h"
#include "engine/screens/scene_painter.h"
#include "tests/engine/stage_fixture.h"

#include <chrono>

using namespace pelagor;

namespace {

struct Figures : Engine {
    Figures() { registerScene(); }
    static Pixels draw(const char* json, int width = 100, int height = 100) {
        return fromJson<Figure>(json).draw(width, height, 20);
    }
    // One call takes long enough to use up the time that a Painter grants in a frame, so the next
    // new picture has to wait.
    static Pixels drawSlowly() {
        auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(13);
        while (std::chrono::steady_clock::now() < end) {}
        return Pixels(4, 4);
    }
    static Color at(const Pixels& picture, int x, int y) { return unpack(picture.at(x, y)); }
    // Light and shade change the colour, so red only has to outweigh green clearly.
    static bool isRed(Color c) { return c.a == 1 && c.r > 0.3f && c.r > 2 * c.g; }
};

}  // namespace

TEST_F(Figures, AThingFillsItsPictureWithADarkLineAroundIt) {
    auto picture = draw(R"({"solid": ["box 1 1 1 #ff0000"]})");
    EXPECT_TRUE(isRed(at(picture, 50, 50)));
    EXPECT_TRUE(isRed(at(picture, 6, 50)) && isRed(at(picture, 50, 93)));
    // The dark line is outside the red but still covers the picture, hence little red with much
    // alpha.
    EXPECT_LT(at(picture, 1, 50).r, 0.2f);
    EXPECT_GT(at(picture, 1, 50).a, 0.5f);
    auto wide = draw(R"({"solid": ["box 2 1 1 #ff0000"]})");
    // A box twice as wide as high fills the width and only about half the height, so row 10 stays
    // empty.
    EXPECT_EQ(at(wide, 50, 10).a, 0);
}

TEST_F(Figures, OutlinesMayRunInwardsAndEitherWayRound) {
    // The same arrow twice, its points listed in opposite order. The point 1 1 runs inwards
    // between the two arms that end at x = 2.
    for (auto* arrow : {"cut 0.2 0 0 2 0 1 1 2 2 0 2 #ff0000", "cut 0.2 0 2 2 2 1 1 2 0 0 0 #ff0000"}) {
        auto picture = draw((R"({"solid": [")" + std::string(arrow) + R"("]})").c_str());
        EXPECT_TRUE(isRed(at(picture, 70, 50))) << "x grows to the left";
        EXPECT_TRUE(isRed(at(picture, 20, 10)) && isRed(at(picture, 20, 90)));
        // Column 15 is at about x = 1.7, beyond the inner point at 1, so nothing may be filled
        // between the arms.
        EXPECT_EQ(at(picture, 15, 50).a, 0) << "the notch";
    }
}

TEST_F(Figures, AHeadFillsItsFrameAndIsCutToItsCorners) {
    auto head = draw(R"({"model": "12-01-0003@skin", "show": "head"})");
    EXPECT_EQ(at(head, 50, 99).a, 1) << "somebody has shoulders";
    // The corner stays empty though the shoulders reach the lowest rows.
    EXPECT_EQ(at(head, 1, 98).a, 0);
    auto whole = draw(R"({"model": "12-01-0003@skin"})");
    EXPECT_EQ(at(whole, 10, 50).a, 0) << "all of him is slender";
}

TEST_F(Figures, APoseIsAMomentOfAClip) {
    auto still = draw(R"({"model": "12-01-0001@skin"})");
    auto cheering = draw(R"({"model": "12-01-0001@skin", "pose": "cheer 0.1"})");
    EXPECT_NE(still.data, cheering.data);
    LogCapture log;
    draw(R"({"model": "12-01-0001@skin", "pose": "no such clip"})");
    draw(R"({"model": "nobody"})");
    // The name of a clip ends at the first space, so "no such clip" asks for "no". Neither mistake
    // stops the drawing; both are only logged.
    EXPECT_TRUE(log.has("no clip is called \"no\"") && log.has("no model is called \"nobody\""));
}

TEST_F(Figures, AFrameAroundAHoleDarkensItsCornersOnly) {
    FrameStyle hole{.radius = 30, .rim = {1, 1, 0}, .line = 4, .around = {0, 0, 0, 0.5f}};
    auto picture = hole.draw(100, 100, 1);
    // The pixel is about 41 away from the middle of the corner's curve at {30, 30}, more than the
    // radius of 30, so it gets the colour of "around".
    EXPECT_NEAR(at(picture, 1, 1).a, 0.5f, 0.01f);
    EXPECT_EQ(at(picture, 50, 50).a, 0);
    EXPECT_EQ(at(picture, 1, 50), Color(1, 1, 0));
}

TEST_F(Figures, PicturesThatTakeLongAreSpreadOverSeveralFrames) {
    Painter painter(Painter::Shows::Motion);
    painter.begin({100, 100});
    EXPECT_TRUE(painter.keptSoon("slow one", drawSlowly));
    EXPECT_FALSE(painter.keptSoon("another one", drawSlowly));
    // Kept from the first call, so it costs no time now and is there even though the frame has
    // none left.
    EXPECT_TRUE(painter.keptSoon("slow one", drawSlowly));
    EXPECT_FALSE(painter.lacks()) << "it can be shown without them";

    painter.begin({100, 100});
    EXPECT_TRUE(painter.keptSoon("another one", drawSlowly));
    painter.kept("a needed one", drawSlowly);
    // Unlike keptSoon(), kept() asks for something that the picture can't do without. While that
    // is lacking, end() refuses to show a half-finished picture.
    EXPECT_FALSE(painter.end()) << "the last picture stays";
    painter.begin({100, 100});
    EXPECT_FALSE(painter.keptSoon("a third one", drawSlowly)) << "first what is needed";
    EXPECT_EQ(painter.kept("a needed one", drawSlowly).width, 4);
    EXPECT_FALSE(painter.lacks());
}

TEST_F(Figures, ANewSizeIsShownByTheLastOneUntilItIsMade) {
    auto red = fromJson<Figure>(R"({"solid": ["box 1 1 1 #ff0000"]})");
    Painter painter(Painter::Shows::Motion);
    RenderTarget target(200, 200, 1, false);
    auto middle = [&](float side, bool isBusy) {
        painter.begin({200, 200});
        // Spends the time of this frame before the figure asks for its new size.
        if (isBusy) painter.kept("busy", drawSlowly);
        paintFigure(painter, "red", red, {{100 - side / 2, 100 - side / 2}, {side, side}}, 0);
        EXPECT_EQ(painter.isWhole(), !isBusy);
        // Before end(), since that is what paints, and it should paint into this target.
        target.begin();
        painter.end();
        return unpack(target.read().at(100, 100));
    };
    EXPECT_TRUE(isRed(middle(100, false)));
    // Only the picture for a side of 100 exists yet; it has to fill in at 150.
    EXPECT_TRUE(isRed(middle(150, true)));
}
