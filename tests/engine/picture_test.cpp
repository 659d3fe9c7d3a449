/*
 * Puts coloured plates, texts and masks on a canvas, paints them and reads single pixels back to
 * see what covers, tints, clips or fades. In the Drawn fixture plate() makes a filled box, at()
 * takes a picture and samples one point of it, and play() runs a driver script. Since at() takes
 * its own picture, a changed colour or order shows in the next check without a step of the stage;
 * what depends on time needs theStage.step() first. Further tests look at the texture store, the
 * sprite catalogue and what the driver logs when a script fails.
 */
#include "base/files.h"
#include "base/log.h"
#include "engine/driver/driver.h"
#include "engine/driver/picture.h"
#include "engine/pictures/material.h"
#include "engine/pictures/sprites.h"
#include "engine/pictures/texture_atlas.h"
#include "engine/pictures/theme.h"
#include "engine/screens/entrance.h"
#include "engine/screens/finding.h"
#include "engine/screens/screen_painter.h"
#include "tests/engine/screen_fixture.h"

#include <gmock/gmock.h>

#include <filesystem>

#include <unistd.h>

using namespace pelagor;

namespace {

constexpr Color red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1};

struct Drawn : Screen {
    Ref<Object> screen = canvas("canvas", 0);

    // Half the reference screen each way, so one pixel stands for two units; at() relies on this
    // size.
    Drawn() { theStage.input.screen = {960, 540}; }
    Ref<Object> plate(const char* name, Object* parent, Vec2 position, Vec2 size, Color color) {
        auto object = box(name, parent, position, size);
        auto image = object->get<Image>();
        image->sprite = "white";
        image->color = color;
        return object;
    }
    // Units count from the middle with y upwards, while the rows of a picture go down, hence the
    // minus. {100, -300} is read at pixel 530, 420.
    Color at(Vec2 fromMiddle) {  // in units of the reference screen
        auto& picture = takePicture();
        return unpack(picture.at(480 + int(fromMiddle.x / 2), 270 - int(fromMiddle.y / 2)));
    }
    static bool play(const char* script) {
        // The process number keeps test runs that go on side by side from using the same script.
        auto file = std::filesystem::temp_directory_path() / ("pelagor_" + std::to_string(getpid()) + ".drive");
        // If the file can't be written, nothing is driven and the answer is false.
        bool goesWell = writeFile(file, script) && drive(file, nullptr);
        std::filesystem::remove(file);
        return goesWell;
    }
};

}  // namespace

TEST_F(Drawn, WhatIsInFrontCoversWhatIsBehind) {
    auto back = plate("back", screen, {}, {400, 400}, red);
    plate("front", screen, {100, 0}, {200, 200}, green);
    EXPECT_EQ(at({-100, 0}), red);
    EXPECT_EQ(at({100, 0}), green);
    back->moveToFront();
    EXPECT_EQ(at({100, 0}), red);
    // The higher order of its canvas puts the dialog before both plates. It reaches from 75 to
    // 125, so the point at 150 still shows red.
    plate("dialog", canvas("dialogs", 150), {100, 0}, {50, 50}, blue);
    EXPECT_EQ(at({100, 0}), blue);
    EXPECT_EQ(at({150, 0}), red);
}

TEST_F(Drawn, LettersAreDrawnInTheInkOfTheirColour) {
    auto text = plate("plate", screen, {}, {400, 400}, blue)->add<Text>();
    text->fontSize = 300;
    text->align = Align::Center;
    // At this size the full block covers the middle, so the pixel read there is pure letter colour
    // with no plate in it.
    text->text = "<color=#ff0000>█";
    EXPECT_EQ(at({}), theme().ink(red));
    EXPECT_NE(theme().ink(red), red);
    EXPECT_EQ(theme().ink(red.with(0.5f)).a, 0.5f);
    // The block was just seen to cover the middle, so blue here means that the ink leaves this
    // colour as it is.
    text->text = "<color=#0000ff>█";
    EXPECT_EQ(at({}), blue);
}

TEST_F(Drawn, MaterialsTakeColoursAwayOrTurnThem) {
    auto look = plate("plate", screen, {}, {200, 200}, red)->get<Image>();
    look->material = std::make_shared<Material>();
    EXPECT_EQ(at({}), red);
    // The hue is turned by degrees: 120 leads from red to green.
    look->material->set("_Hue", 120.0f);
    EXPECT_EQ(at({}), green);
    look->material = std::make_shared<Material>();
    look->material->shader = "gray";
    Color gray = at({});
    // Equal channels alone would hold for black too, so one of them must be above zero.
    EXPECT_TRUE(gray.r > 0 && gray.r == gray.g && gray.g == gray.b) << gray.text();
}

TEST_F(Drawn, FiguresFollowMaterialsAndStandInTexts) {
    auto look = plate("plate", screen, {}, {200, 200}, {1, 1, 1})->get<Image>();
    look->sprite = "15-02-0011@icon";  // a green bag
    auto isGreen = [](Color c) { return c.g > c.r + 0.1f && c.g > c.b + 0.1f; };
    EXPECT_TRUE(isGreen(at({-30, -50})));
    look->material = std::make_shared<Material>();
    look->material->shader = "gray";
    Color gray = at({-30, -50});
    EXPECT_TRUE(gray.r > 0 && gray.r == gray.g && gray.g == gray.b) << gray.text();
    look->sprite = "";
    auto text = box("txt", screen, {}, {600, 100})->add<Text>();
    text->text = "<sprite=15-02-0011@icon>";
    text->fontSize = 100;
    text->align = Align::Center;
    // In the text the figure is smaller than on the plate, so the sample is taken nearer to the
    // middle.
    EXPECT_TRUE(isGreen(at({-12, -12})));
}

TEST_F(Drawn, MasksClipGroupsFadeAndTurnedThingsAreTurned) {
    auto window = plate("window", screen, {}, {200, 200}, red);
    window->add<Mask>();
    auto inside = plate("inside", window, {100, 0}, {200, 100}, green);
    // The green plate reaches from 0 to 200, but the mask ends at 100: 50 is inside and 150 is cut
    // off.
    EXPECT_EQ(at({50, 0}), green);
    EXPECT_NE(at({150, 0}), green);
    inside->add<CanvasGroup>()->alpha = 0.5f;
    // Half green over red, which has no green of its own, gives 0.5.
    EXPECT_NEAR(at({50, 0}).g, 0.5f, 0.01f);
    auto bar = plate("bar", screen, {0, -300}, {300, 20}, blue);
    bar->get<Image>()->fill = 0.5f;
    // The bar reaches from -150 to 150 and is filled from the left, so at half fill its right side
    // is empty.
    EXPECT_EQ(at({-100, -300}), blue);
    EXPECT_NE(at({100, -300}), blue);
    bar->get<Image>()->fill = 1;
    bar->rotation = Quat::euler({0, 0, 90});
    // Upright, the bar is 20 wide and reaches from -450 to -150. The point at -180 is now on it,
    // and 120 to the side is off it.
    EXPECT_EQ(at({0, -180}), blue);
    EXPECT_NE(at({120, -300}), blue);
}

TEST_F(Drawn, WhatTheCardForgetsIsDrawnAgain) {
    plate("plate", screen, {}, {200, 200}, red)->addChild("txt")->add<Text>()->text = "Letters";
    // A copy of the pixels, to compare with pictures that are taken later.
    auto before = takePicture().data;
    EXPECT_FALSE(paintPicture()) << "nothing has changed";
    cardCloses();  // as when a phone shows something else for a while
    EXPECT_TRUE(paintPicture());
    EXPECT_EQ(takePicture().data, before);
    auto& textures = onCard<TextureAtlas>();
    // The first round takes real pictures between the large textures, the second merely tells the
    // store that a picture has passed. Either way old textures have to give way.
    for (bool isShown : {true, false})
        for (int i = 0; i < 9; ++i) {  // more than there is room for
            textures.keep("large" + std::to_string(i), Pixels(2048, 2048));
            if (isShown) takePicture();
            else textures.nextPicture();
        }
    EXPECT_FALSE(textures.find("large0"));
    // Whatever was dropped to make room, the plate and its letters must come out the same.
    EXPECT_EQ(takePicture().data, before);

    struct Loser : Component, DrawsItself {
        mutable bool loses = true;
        // The flag is cleared as it is read, so the card is lost at the first drawing and not
        // again when the picture is repeated. It is mutable because draw() is const.
        void draw(Painter&, const Element&) const override { if (std::exchange(loses, false)) cardCloses(); }
    };
    box("loser", screen, {}, {10, 10})->add<Loser>()->object()->get<Image>()->sprite = "";
    EXPECT_EQ(takePicture().data, before) << "lost in the middle of a picture";
}

TEST_F(Drawn, AWindowThatIsGoneFades) {
    auto window = plate("window", screen, {}, {200, 200}, green);
    window->add<Entrance>()->way = Entrance::Way::Pop;
    Painter painter(Painter::Shows::Motion);
    RenderTarget target(960, 540, 1, false);
    // Steps the stage, paints it in motion and returns the green of the middle pixel. The painting
    // goes into the target at painter.end(), so target.begin() has to come before that and the
    // reading after it.
    auto greenAfter = [&](float seconds) {
        theStage.step(seconds);
        painter.begin(theStage.input.screen);
        paintStage(painter);
        target.begin();
        painter.end();
        return unpack(target.read().at(480, 270)).g;
    };
    theStage.step(1);
    at({});  // a still picture has all that it needs at once
    EXPECT_EQ(greenAfter(0.01f), 1);
    window->setOn(false);
    // The first picture without the window still shows it in full, and the fade counts from there.
    EXPECT_EQ(greenAfter(0.01f), 1);
    // A still picture knows no fading, so at() gives the bare background. After 0.05 seconds the
    // window is halfway to it, which makes the whole fade 0.1 seconds long.
    float half = greenAfter(0.05f), none = at({}).g;
    EXPECT_NEAR(half, (1 + none) / 2, 0.02f);
    window->setOn(true);
    EXPECT_EQ(greenAfter(0.01f), 1);
    stage().destroy(window);
    greenAfter(0.01f);
    // The object is destroyed by now, and what was last seen of it fades all the same.
    EXPECT_EQ(greenAfter(0.1f), none);

    auto last = plate("last", screen, {}, {200, 200}, green);
    last->add<Entrance>()->way = Entrance::Way::Pop;
    greenAfter(1);
    EXPECT_EQ(greenAfter(0.01f), 1);
    last->get<Entrance>()->turn();
    last->get<Image>()->color = red;
    // The page is red now, so green above the background can come just from its former look fading
    // over it.
    EXPECT_GT(greenAfter(0.05f), none) << "a page that is turned fades, too";
    EXPECT_EQ(greenAfter(1), 0);
    last->get<Image>()->color = green;
    EXPECT_EQ(greenAfter(0.01f), 1);
    last->setOn(false);
    theStage.setActive(theStage.scenes().front().get());
    // A fade would still be near 1 after so short a step; the change of scene ends it at once.
    EXPECT_EQ(greenAfter(0.01f), none) << "it goes along to another scene";
}

TEST_F(Drawn, APageThatIsTurnedTwiceComesNoLater) {
    auto page = plate("page", screen, {}, {200, 200}, green)->add<Entrance>();
    page->way = Entrance::Way::Fade;
    theStage.step(1);
    page->turn();
    theStage.step(0.08f);
    page->turn();
    theStage.step(0.05f);
    // 0.13 seconds have passed since the first turn and 0.05 since the second, and the page is
    // already coming: the second turn doesn't start the wait over.
    EXPECT_GT(elementOf(*page->object())->alpha, 0);
}

TEST_F(Drawn, WhatIsVeryNearIsStretched) {
    auto panel = box("panel", screen, {}, {100, 100});
    panel->get<Image>()->sprite = "panel";
    // 100 units times 600 are 60,000, or 30,000 pixels a side.
    panel->scale = {600, 600, 1};  // drawn at its size it would take gigabytes
    EXPECT_GT(at({}).b, at({}).r + 0.1f);
}

TEST_F(Drawn, TextsStandWhereTheyAreMeasured) {
    auto text = box("txt", screen, {}, {600, 100})->add<Text>();
    text->text = "IIIIIIIIIIIIIIIIIIII";
    text->color = green;
    // Looks for nearly full green in the 40 rows around the middle, one pixel column at a time.
    // The high limit passes over the soft edges of letters.
    auto inked = [&](float from, float to) {
        auto& picture = takePicture();
        for (float x = from; x < to; x += 2)
            for (int y = 250; y < 290; ++y)
                if (unpack(picture.at(480 + int(x / 2), y)).g > 0.9f) return true;
        return false;
    };
    float width = text->preferred(600).x;
    EXPECT_TRUE(inked(-300, -300 + width));
    // The 4 units allow for letters that reach a little past their measured width.
    EXPECT_FALSE(inked(-300 + width + 4, 300));
    text->align = Align::Right;
    EXPECT_FALSE(inked(-300, 300 - width - 4));
    text->text = "A long text that has far too little room in its small box, and is written smaller";
    EXPECT_LT(text->fit({300, 60}), 0.8f);
    // The width is not a number here. Nothing is compared afterwards; the picture has to get
    // finished.
    resize(*text->object(), {NAN, 60});  // a share of nothing
    takePicture();
}

TEST_F(Drawn, TheThemeAndTheCatalogueHoldTogether) {
    LogCapture log;
    theme().load(CONTENT);
    EXPECT_THAT(log.lines, testing::IsEmpty());
    EXPECT_EQ(sprites().find("sword@icon").icon, fonts().icon("sword"));
    EXPECT_TRUE(sprites().find("some-code@icon").icon.face);
    EXPECT_EQ(sprites().find("16_img_ServerFullIcon").tint, Color::named("red"));
    // An unknown name gives an entry marked as not known, so find() can be called with names that
    // may be wrong.
    EXPECT_FALSE(sprites().find("nobody knows").known);
}

TEST_F(Drawn, PicturesThatAreLikeEachOtherShowNothing) {
    LogCapture log;
    std::string path = testing::TempDir() + "sprites" + std::to_string(getpid()) + ".json";
    // Day and night lead to each other, and "moonlight" matches "moon*" again, so it leads to
    // itself. A search that followed these without end would hang.
    writeFile(path, R"({ "day": { "as": "night" }, "night": { "as": "day" }, "moon*": { "as": "moonlight" } })");
    SpriteCatalogue catalogue;
    catalogue.load(path);
    // The catalogue has been read in full by now, so finding doesn't need the file.
    std::filesystem::remove(path);
    for (auto name : {"day", "night", "moonshine"}) EXPECT_TRUE(catalogue.find(name).frame.empty()) << name;
    EXPECT_TRUE(log.has("day: no picture night"));
}

TEST_F(Drawn, AScriptWaitsUntilAButtonTakesPresses) {
    struct Late : Component, IHitFilter {
        // Lets no press through until 0.7 seconds have gone by.
        bool catches(Vec2) const override { return stage().realTime() > 0.7; }
    };
    auto window = plate("window", screen, {}, {960, 540}, blue);
    window->add<PressStop>();
    auto button = plate("btn_Back", window, {200, 100}, {100, 50}, red);
    button->add<Late>();
    button->add<Button>()->OnClick += always([&] { told += "back"; });
    theStage.step(0.1f);
    EXPECT_FALSE(whereToPress(*button));
    // At 0.1 seconds there is no place to press, so the script has to let time pass by itself
    // until there is one.
    EXPECT_TRUE(play("press btn_Back"));
    EXPECT_EQ(heard(), "back");
}

TEST_F(Drawn, AScriptPlaysAndSaysWhatFails) {
    auto button = plate("btn_Buy", screen, {200, 100}, {100, 50}, red);
    button->add<Button>()->OnClick += always([&] { told += "bought"; });
    button->addChild("txt_Price")->add<Text>()->text = "12";
    // The price stands in a child, and the button is still said to read 12. A path with its canvas
    // names the same button as the bare name.
    EXPECT_TRUE(play("# a comment\nexpect btn_Buy 12\npress canvas/btn_Buy\nexpect no btn_Sell\nwait 1"));
    EXPECT_EQ(heard(), "bought");
    LogCapture log;
    EXPECT_FALSE(play("press btn_Buy\nexpect txt_Price 13\npress btn_Buy"));
    // One purchase, not two: the script ends at its second line, so the last press isn't played.
    EXPECT_EQ(heard(), "bought");
    EXPECT_TRUE(log.has(":2: txt_Price reads \"12\""));
    plate("dialog", screen, {}, {960, 540}, blue);
    // The dialog covers the button without being one itself. The press fails, and the log says
    // what is in the way.
    EXPECT_FALSE(play("press btn_Buy"));
    EXPECT_TRUE(log.has("dialog takes the press on btn_Buy"));
}
