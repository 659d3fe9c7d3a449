// The picture book, as the game and the servers agree on it.
#include "data/player_illustrations.h"
#include "requests/pictures.h"
#include "tests/servers/judged_game.h"

namespace pelagor {
namespace {

using namespace DMServerHandler;
using enum ErrorMsgCode;

constexpr int bug = 6010001, duck = 6010002, cow = 6010003, owl = 6010004, sock = 6030022;
constexpr int dusk = 7010001, high = 7010002;  // groups
constexpr int notes = 15040036, shells = 14010007;

struct PicturesTest : JudgedGame {
    PicturesTest() {
        int passed = int(ENUM_WorldMap_StageStatus::Pass);
        // The stages are marked as passed in the servers' record only, so the game has to load
        // again before it knows of them.
        own().Stages = {{"1-1", "1-1-1", passed}, {"101-2", "101-2-3", passed}};
        comeAgain();
    }
    // The game forgets everything and loads it from the servers again, so what a test finds
    // afterwards is what they have kept. References from picture() or group() don't outlast this;
    // the tests look them up anew each time.
    void comeAgain() {
        player.line.signIn();
        PGDataCenter::Release();
        player.load();
    }
    Data_Illu& picture(int code) { return *Data().PlayerIllus.FindIllu(code); }
    Data_IlluAsm& group(int code) { return *Data().PlayerIllus.FindIlluAsm(code); }

    int study(int code) {
        ResearchIllu(picture(code).ID, into(progress));
        return answered();
    }
    // Requests count cells from 1, while GetCellBindedIlluID counts from 0: what is put into cell
    // 1 is found at 0.
    int putIn(int to, int cell, int code) {
        SetIlluToAsmCell(group(to).ID, cell, picture(code).ID, done);
        return answered();
    }
    int takeOut(int from, int cell, int code) {
        RemoveIlluFromAsmCell(group(from).ID, cell, picture(code).ID, done);
        return answered();
    }
    int progress = 0;
};

}  // namespace

TEST_F(PicturesTest, AStudyTakesNotesAndFourMakeALevel) {
    // This makes it ten notes, whatever the player had before.
    give(notes, 10 - amount(notes));
    // Each study adds 25 percent; the fourth completes the level and the progress begins again at
    // 0.
    for (int percent : {25, 50, 75, 0}) {
        EXPECT_EQ(study(bug), -1);
        EXPECT_EQ(progress, percent);
        EXPECT_EQ(picture(bug).CurrentResearchProgress(), percent);
    }
    EXPECT_EQ(picture(bug).CurrentLevel(), 1);
    EXPECT_TRUE(picture(bug).RefEnhanceSets);
    EXPECT_EQ(amount(notes), 6);
    // The first level took one note a study, 10 - 4 = 6. The next takes two, so the 6 last for
    // three studies, and the fourth is refused with the progress still at 75.
    for (int i = 0; i < 3; ++i) study(bug);
    EXPECT_EQ(study(bug), int(Upgrade_insufficient_upgrade_need_property));
    EXPECT_EQ(picture(bug).CurrentResearchProgress(), 75);

    comeAgain();
    EXPECT_EQ(std::pair(picture(bug).CurrentLevel(), picture(bug).CurrentResearchProgress()), std::pair(1, 75.0f));
    // Level 10 is written into the servers' record alone, and it is their record that decides.
    for (auto& each : own().Illustrations[0].Atlas) attribute(each, IlluAttr::CurrentLevel) = "10";
    EXPECT_EQ(study(bug), int(RESEARCH_ATLAS_REACH_MAX_LV));
}

TEST_F(PicturesTest, PicturesGoIntoAGroupAndOutOfIt) {
    EXPECT_EQ(putIn(dusk, 1, bug), int(APPLY_ATLAS_TO_SET_PLAYER_ATLAS_NOT_OPEN)) << "nobody has studied it";
    // At level 1 all pictures may be used, so the refusals below have other reasons than a lack of
    // study.
    for (auto& chapter : own().Illustrations)
        for (auto& each : chapter.Atlas) attribute(each, IlluAttr::CurrentLevel) = "1";
    EXPECT_EQ(putIn(dusk, 1, bug), -1);
    EXPECT_EQ(putIn(dusk, 1, bug), -1) << "the answer had got lost";
    EXPECT_EQ(group(dusk).GetCellBindedIlluID(0), picture(bug).ID);
    EXPECT_FALSE(group(dusk).EnhancedEnabled());

    // The picture bug is in cell 1 of dusk by now. That cell takes no other picture, and bug can't
    // go into a second cell, be it of the same group or another.
    const std::tuple<int, int, int, ErrorMsgCode> refused[] = {
        {dusk, 1, duck, APPLY_ATLAS_TO_SET_CELL_DUPLICATE_APPLY},
        {dusk, 2, bug, APPLY_ATLAS_TO_SET_ATLAS_DUPLICATE_USE},
        {high, 1, bug, APPLY_ATLAS_TO_SET_ATLAS_DUPLICATE_USE},
        {high, 2, duck, APPLY_ATLAS_TO_SET_ATLAS_STAR_LV_NOT_ENOUGH},
        {dusk, 2, sock, APPLY_ATLAS_TO_SET_ATLAS_SECTION_NOT_OWN_AYLAS},
        {dusk, 0, duck, APPLY_ATLAS_TO_SET_INVALID_CELL_ORDER},
        {dusk, 3, duck, APPLY_ATLAS_TO_SET_INVALID_CELL_ORDER}};
    for (auto& [to, cell, code, why] : refused) EXPECT_EQ(putIn(to, cell, code), int(why)) << codeName(why);
    // With INT_MIN even cell - 1 would overflow, so the range has to be checked before the number
    // is turned into an index.
    SetIlluToAsmCell(group(dusk).ID, INT_MIN, picture(duck).ID, done);
    EXPECT_EQ(answered(), int(APPLY_ATLAS_TO_SET_INVALID_CELL_ORDER));
    SetIlluToAsmCell(group(dusk).ID, 2, 999, done);
    EXPECT_EQ(answered(), int(APPLY_ATLAS_TO_SET_PLAYER_NO_ATLAS));
    SetIlluToAsmCell(999, 2, picture(duck).ID, done);
    EXPECT_EQ(answered(), int(APPLY_ATLAS_TO_SET_PLAYER_NO_ATLAS_SET));

    // dusk has two cells, and its effect begins only when both are filled.
    EXPECT_EQ(putIn(dusk, 2, owl), -1);
    EXPECT_TRUE(group(dusk).EnhancedEnabled());
    comeAgain();
    EXPECT_TRUE(group(dusk).EnhancedEnabled());

    // With 70 shells one removal can be paid and a second can't: 70 - 50 = 20. Repeating the
    // removal of owl costs nothing, and the refused one leaves bug in its cell.
    Data().UpdateEntities({addStuff(own(), shells, 70 - amount(shells))});
    EXPECT_EQ(takeOut(dusk, 2, cow), int(APPLY_ATLAS_TO_SET_PLAYER_NO_ATLAS)) << "another one is there";
    for (int i = 0; i < 2; ++i) EXPECT_EQ(takeOut(dusk, 2, owl), -1);
    EXPECT_EQ(amount(shells), 20) << "paid once";
    EXPECT_FALSE(group(dusk).EnhancedEnabled());
    EXPECT_EQ(takeOut(dusk, 1, bug), int(Upgrade_insufficient_upgrade_need_property));
    EXPECT_EQ(group(dusk).GetCellBindedIlluID(0), picture(bug).ID);

    // Once taken out, owl is free for another group. Both changes must still be there after
    // loading again; -1 is an empty cell.
    EXPECT_EQ(putIn(high, 3, owl), -1);
    comeAgain();
    EXPECT_EQ(group(dusk).GetCellBindedIlluID(1), -1);
    EXPECT_EQ(group(high).GetCellBindedIlluID(2), picture(owl).ID);
}

}  // namespace pelagor
