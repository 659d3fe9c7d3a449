// The picture book, as a player studies pictures, puts them into their groups and takes them out again.
#include "engine/pictures/figures.h"
#include "engine/pictures/sprites.h"
#include "presentation/lessons/teaching_system.h"
#include "screens/book/book_handler.h"
#include "tests/app/full_book.h"
#include "tests/app/poor_line.h"
#include "tests/app/shown_scene.h"

namespace pelagor {

namespace {

// Opens the book for a player of level 10 whose pictures are known to both sides. The judged
// record is filled first, then loaded, and then the page is built from it, so a test that changes
// the record has to call load() and come() again.
struct Book : ShownScene {
    PoorLine line{player.line};

    Book() {
        PGGlobal.PlayerLevel = player.judged().Info.lv = 10;
        fillBook(player);
        player.load();
        come();
    }
    void come() {
        enter(MakeScene(ENUM_UIScene::Collections));
        play(1);
    }
    void tapOn(std::string_view name) {
        touch(name);
        play(0.5f);
    }
    // The pictures of the row, and the places of all groups, in their order.
    template <class Cell> static Object& cell(int index) {
        // Cells are looked up anew for each call. A wrong index throws in at() and fails the test
        // instead of reading past the end.
        auto cells = allBelow<Cell>(stage().findAnywhere("Canvas"));
        return *cells.at(std::size_t(index))->object();
    }
    // Tells by the sprite who lies in a place; an empty one shows the sprite called nobody below.
    static std::string lying(int place) {
        return *findUi<Image>(&cell<UI_Cell_Picture_Combination>(place), "img_Main")->sprite;
    }
    // Leaves the finger down, so that a test can look at the picture in the air. The caller has to
    // end the touch, as drag() does.
    void lift(int picture, Vec2 to) {
        auto from = middleOf(cell<UI_Cell_Picture_Select>(picture));
        touch(Touch::Began, from);
        touch(Touch::Moved, from + Vec2{0, 20});
        touch(Touch::Moved, to);
    }
    void drag(int picture, int place) {
        // The place is measured before the picture is lifted, while nothing on the page is moving.
        auto to = middleOf(cell<UI_Cell_Picture_Combination>(place));
        lift(picture, to);
        touch(Touch::Ended, to);
        play(0.5f);
    }
    void takeOut(int place) {
        tap(cell<UI_Cell_Picture_Combination>(place));
        play(0.5f);
        // The question whether to remove comes up for a taken place. With an empty one there is no
        // button, so a second call does no harm.
        if (stage().findAnywhere("btn_Remove")) tapOn("btn_Remove");
    }
};

constexpr int bug = 0, duck = 1, cow = 2, owl = 3;  // in the row
constexpr auto nobody = "album place";

}  // namespace

TEST_F(Book, BringsTogetherWhoGetsAlong) {
    lookAt("book");
    lift(bug, {900, 300});
    play(0.2f);
    lookAt("book-drag");
    // Let go beside the places, the picture goes back: the place stays empty and no sound of
    // laying down is heard.
    touch(Touch::Ended, {900, 300});  // beside all places
    EXPECT_EQ(lying(0), nobody);
    EXPECT_FALSE(hears("card_drop"));

    auto place = middleOf(cell<UI_Cell_Picture_Combination>(0));
    lift(bug, place);
    touch(Touch::Ended, place);
    EXPECT_TRUE(hears("card_drop"));
    play(0.5f);
    compareBook(player.judged());

    // Five attempts follow, and four must be refused, each for its own reason: the bug lies
    // somewhere already, the place is taken, the place wants more stars, and the owl isn't known.
    // The last one, the duck in place 1, completes the group.
    drag(bug, 1);
    EXPECT_EQ(lying(0), "bug@icon") << "it has a place already";
    EXPECT_EQ(lying(1), nobody);
    drag(duck, 0);
    EXPECT_TRUE(sees("Somebody is in this place already"));
    drag(duck, 3);
    EXPECT_TRUE(sees("somebody with more stars"));
    drag(owl, 1);
    EXPECT_EQ(lying(1), nobody) << "nobody knows the owl yet";
    drag(duck, 1);
    compareBook(player.judged());
    play(4);
    lookAt("book-full");
    EXPECT_TRUE(stage().findAnywhere("img_Done"));

    tap(cell<UI_Cell_Picture_Combination>(1));
    play(0.5f);
    lookAt("book-remove");
    tapOn("btn_Cancel");
    EXPECT_EQ(lying(1), "duck@icon");
    // Without the duck the group is no longer complete, so its mark must go too. Afterwards the
    // duck is free for another place.
    takeOut(1);
    EXPECT_EQ(lying(1), nobody);
    EXPECT_FALSE(stage().findAnywhere("img_Done"));
    compareBook(player.judged());
    drag(duck, 2);
    EXPECT_EQ(lying(2), "duck@icon");
    compareBook(player.judged());
}

TEST_F(Book, KnowsMoreAfterEachStudy) {
    tap(cell<UI_Cell_Picture_Select>(owl));
    play(0.5f);
    EXPECT_EQ(read("txt_Name"), "Night clerk");
    // Four studies of a quarter each make the first level, so the fourth speaks of the level
    // instead of the quarter.
    for (auto words : {"25% wiser", "25% wiser", "25% wiser", "Level 1!"}) {
        tapOn("btn_Upgrade");
        EXPECT_TRUE(sees(words));
        compareBook(player.judged());
        // The same words come three times. The wait is there for the old message to go, or the
        // next look could find it instead of a new one.
        play(4);
    }
    tapOn("btn_ReviewDetail");
    lookAt("book-notes");
    EXPECT_TRUE(sees("Round, with a ruler"));
    EXPECT_TRUE(sees("Study it to Lv 8"));
    tapOn("btn_Close");
    drag(owl, 3);
    EXPECT_EQ(lying(3), "owl@icon");

    // Studies the owl as long as the notes last, then once more. That last touch has to be
    // refused, and both sides must still agree.
    auto own = Data().PlayerIllus.FindIllu(6010004);
    while (!own->CurrentLevel() || CanUpgrade(*own)) tapOn("btn_Upgrade");
    tapOn("btn_Upgrade");
    EXPECT_TRUE(sees("Not enough field notes"));
    compareBook(player.judged());
}

TEST_F(Book, EndsWithWhomTheServersDoNotKnow) {
    auto& pictures = player.judged().Illustrations[0].Atlas;
    // The duck is changed before the bug is erased, because erasing index 0 moves the duck from 1
    // to 0.
    attribute(pictures[duck], IlluAttr::CurrentLevel) = "10";
    pictures.erase(pictures.begin() + bug);
    player.load();
    come();

    EXPECT_FALSE(sees("Lamp bug"));
    // The book still keeps a cell for the bug, without its name, so the indices of the row hold. A
    // picture the servers don't know can't be laid anywhere.
    drag(bug, 0);
    EXPECT_EQ(lying(0), nobody);
    tap(cell<UI_Cell_Picture_Select>(duck));
    play(0.5f);
    EXPECT_TRUE(sees("Known by heart"));
    EXPECT_FALSE(stage().findAnywhere("btn_Upgrade"));
    lookAt("book-known");

    drag(duck, 0);
    EXPECT_EQ(lying(0), "duck@icon");
}

TEST_F(Book, HasAPictureOfEverybody) {
    for (auto& chapter : BuildAllPlayerDatas())
        for (auto& picture : chapter.Pictures)
            for (auto& sprite : {picture->Illu->Icon_Small(), picture->Illu->Icon_Large()}) {
                // Both sizes of each icon must lead to a figure drawn as a scene; the message
                // names the sprite that doesn't.
                auto figure = sprites().find(sprite).figure;
                EXPECT_TRUE(figure && figure->show == Figure::Show::Scene) << sprite;
            }
}

TEST_F(Book, IsShownByNell) {
    // This hook is shared by the whole program and must be empty again at the end, or later tests
    // would be taught too. The checks between are EXPECT and not ASSERT, so a failed one doesn't
    // skip the last line.
    IMonoUIHandler::Rigest = &TeachingSystem::Rigest;
    come();
    play(1);
    EXPECT_TRUE(sees("I draw whoever lives here."));
    lookAt("book-lesson");
    // A tap beside the controls is enough to go on to the next sentence.
    for (auto phase : {Touch::Began, Touch::Ended}) touch(phase, {640, 300});
    play(1);
    EXPECT_TRUE(sees("Study them with field notes."));
    tapOn("btn_Upgrade");
    EXPECT_TRUE(sees("25% wiser"));
    EXPECT_FALSE(sees("Nell"));
    IMonoUIHandler::Rigest = nullptr;
}

// Whatever has been asked for once is done once, and the player sees what the servers know.
TEST_F(Book, SurvivesAPoorLine) {
    // The order counts: the bug can be taken out because the action before has laid it down.
    const std::function<void()> actions[] = {[&] { tapOn("btn_Upgrade"); }, [&] { drag(bug, 0); }, [&] { takeOut(0); }};
    for (auto& act : actions) {
        line.trouble = Trouble::NotSent;
        act();
        EXPECT_TRUE(sees("No connection"));
        compareBook(player.judged());
        tapOn("ui_DialogWindow_Button_Confirm");

        line.trouble = Trouble::None;
        line.delay = 1000;
        // Counts from here, so the two calls that follow must add up to one request.
        line.asked = 0;
        act();
        act();  // before the answer
        play(1);
        EXPECT_EQ(line.asked, 1);
        compareBook(player.judged());
        line.delay = 0;
    }
    for (auto& act : actions) {
        // Here the request arrives and its answer is lost. The client learns of the change when it
        // loads everything again.
        line.trouble = Trouble::NotAnswered;
        act();
        EXPECT_TRUE(sees("No answer"));
        line.trouble = Trouble::None;
        Data().LoadEntity();  // the way on leads through the sign-in
        play(1);
        come();
        compareBook(player.judged());
    }
}

TEST_F(Book, SaysWhenAChapterOpens) {
    // With one chapter and one stage left, the second chapter is closed. Tapping it says what is
    // needed and leaves the first one open, which the name at the end shows.
    player.judged().Illustrations.resize(1);
    player.judged().Stages.resize(1);
    player.load();
    come();
    auto chapters = allBelow<Toggle>(stage().findAnywhere("uiToolbar_Picture_Chapter"));
    tap(*chapters[1]->object());
    play(0.5f);
    EXPECT_TRUE(sees("Opens after: "));
    lookAt("book-closed");
    EXPECT_EQ(read("txt_Name"), "Lamp bug");
}

}  // namespace pelagor
