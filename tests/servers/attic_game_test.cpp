// A go through the attic, as the game asks for it: from the first plank to the prize, with a night between.
#include "data/player_activities.h"
#include "requests/attic.h"
#include "requests/battle.h"
#include "requests/films.h"
#include "tests/servers/judged_game.h"

namespace pelagor {
namespace {

using namespace DMServerHandler;
using enum ErrorMsgCode;

// Plays the attic through the game's own requests and compares what the game then shows with what
// the servers keep. A test calls start() first, because the other requests need the ID it puts
// into game; open() and fight() follow. After a start the tests overwrite the servers' record of
// the go, so that they know what lies under each plank. answered() gives -1 for a success and the
// error's number for a refusal.
constexpr int tin = 10'020'007, trap = 10'020'002, kettles = 10'020'003, ladder = 10'020'006;
constexpr int attic = 10'010'002, points = 14'020'012, shells = 14'010'007, secondChance = 1;

struct AtticGameTest : JudgedGame {
    StartedStepMine game;
    OpenedStepMineCell opened;

    AtticGameTest() { own().Info.lv = 10; }

    int start() {
        StartNewStepMineGame(attic, "1", into(game));
        return answered();
    }
    int open(int plank) {
        ProcessStepMineCellOpen(game.GameID, plank, into(opened));
        return answered();
    }
    // One entry goes through all three requests in turn: the check, the start and the end. The
    // strength after the fight is read from that same entry, so the order can't be changed.
    int fight(int plank, bool isWon) {
        auto kettlesAtHome = Data().PlayerActivities.GetActivity(attic)->GetStage(1, 2, 1);
        auto entry = std::make_shared<StageEntry>(StageEntry{kettlesAtHome, -1, attic, game.GameID, plank});
        FightGains gains;
        ValidateStageEntryFight(*entry, done);
        EXPECT_EQ(answered(), -1);
        StartFightStepMineMonsterStage(entry, 300, done);
        EXPECT_EQ(answered(), -1);
        EndFight(entry, {isWon, 60}, into(gains));
        EXPECT_EQ(answered(), -1);
        return entry->StepMineHP;
    }
};

}  // namespace

TEST_F(AtticGameTest, GameAndServersAgreeFromTheFirstPlankToThePrize) {
    EXPECT_EQ(start(), -1);
    EXPECT_EQ(std::pair(game.HP, game.Layout.Stair), std::pair(14, 1));
    EXPECT_EQ(Data().PlayerActivities.GetActivity(attic)->Record_EntryCount, 1);

    auto& go = own().Attic;
    go.Entrance = 0;
    // The entrance counts as pressed from the start, which is why open(0) is refused below.
    go.Pressed = {0};
    go.Things = {{8, ladder}, {2, tin}, {1, trap}, {5, kettles}, {7, kettles}};

    int before = amount(shells);
    EXPECT_EQ(open(2), -1);
    EXPECT_EQ(CodeDataToInt(opened.Found), tin);
    EXPECT_EQ(amount(shells), before + 50);
    EXPECT_EQ(amount(points), amountOf(own(), points));
    EXPECT_EQ(open(2), -1) << "the answer had got lost";
    // The last plank may be asked for again, and the servers repeat their answer. An earlier one,
    // like the entrance, is refused.
    EXPECT_EQ(open(0), int(Activity_STEMP_MINE_CELL_HAVE_BEEN_OPENED));

    open(5);
    int strength = opened.HP;
    // Winning adds strength, while a lost fight leaves it as it was when the plank was opened.
    EXPECT_GT(fight(5, true), strength);
    open(7);
    EXPECT_EQ(fight(7, false), opened.HP);

    // Less than the trap takes, so the strength stops at 0. The go isn't closed by that: the
    // revival is refused for want of a film, not because the go is over.
    go.Strength = 3;
    open(1);
    EXPECT_EQ(opened.HP, 0);
    EXPECT_FALSE(opened.LastLayerEnd);
    RevivalStepMineGame(game.GameID, done);
    EXPECT_EQ(answered(), int(ADS_NOT_FOUND_PLAY_RECORD));

    std::string film;
    // The film has to be begun, then finished with the key from its beginning, before the revival
    // is accepted.
    InitPlayAds(secondChance, game.GameID, into(film));
    EXPECT_EQ(answered(), -1);
    FinishPlayAds(film, game.GameID, into(game.Finds));
    EXPECT_EQ(answered(), -1);
    RevivalStepMineGame(game.GameID, done);
    EXPECT_EQ(answered(), -1);

    // The plank with the ladder must be open before anyone can go down there.
    open(8);
    StepMineStair below;
    ProcessStepMineDownStair(game.GameID, 8, into(below));
    EXPECT_EQ(answered(), -1);
    EXPECT_EQ(std::pair(below.Layout.Stair, below.HP), std::pair(2, go.Strength));

    // Throws away all the game knows and loads it anew, as after a restart, while the servers keep
    // their record. The start below must then find the same go, on the second floor, without
    // counting another entry.
    PGDataCenter::Release();
    player.load();
    std::string area;
    GetStepMineGameAreaID(attic, into(area));
    EXPECT_EQ(answered(), -1);
    EXPECT_EQ(area, "1");
    int id = game.GameID;
    EXPECT_EQ(start(), -1);
    EXPECT_EQ(std::tuple(game.GameID, game.EntryCount, game.Layout.Stair), std::tuple(id, 1, 2)) << "it has waited";
    EXPECT_FALSE(game.Finds.empty());
    EXPECT_EQ(amount(points), amountOf(own(), points)) << "the plank under the ladder counts, too";

    // The gift at 40 points needs at least that many. Its status in the game has to follow the
    // servers' answer without another load.
    give(points, 40);
    GainedThings prize;
    ReceiveStepMinePointReward(attic, 40, into(prize));
    EXPECT_EQ(answered(), -1);
    EXPECT_EQ(prize.size(), 1u);
    auto reward = Data().PlayerActivities.GetActivity(attic)->StepMineRewardPoints.find(40);
    EXPECT_EQ(reward->Record_Status, int(ENUM_WorldMap_RewardStatus::Obtained));

    ExitStepMineGame(id, done);
    EXPECT_EQ(answered(), -1);
    GetStepMineGameAreaID(attic, into(area));
    answered();
    // Area 0 stands for no go that waits.
    EXPECT_EQ(area, "0");
    EXPECT_EQ(open(3), int(Activity_STEMP_MINE_CELL_ENTRY_FORBID));
}

TEST_F(AtticGameTest, AFightWhoseBeginWasLostIsStillToBeFought) {
    start();
    own().Attic.Pressed = {0, 5};
    own().Attic.Things = {{5, kettles}};
    // Asks the servers past the game, which so doesn't learn that the fight has begun. The fight
    // must be possible from the start once more.
    player.line.ask(OperationCode::Start_Fight_Step_Mine_Monster_Stage, {PGGlobal.PlayerID, game.GameID, 5, 300});
    own().Attic.Strength = 3;
    EXPECT_GT(fight(5, true), 3);
    auto monster = Data().PlayerActivities.GetActivity(attic)->GetStage(1, 2, 1);
    // Now the fight has been ended, and the same monster is refused.
    ValidateStageEntryFight({monster, -1, attic, game.GameID, 5}, done);
    EXPECT_EQ(answered(), int(Activity_STEMP_MINE_CELL_DUPLICATE_FIGHT)) << "there is one to a monster";
}

TEST_F(AtticGameTest, EachWeekTheGiftsBeginAnew) {
    give(points, 40);
    GainedThings prize;
    ReceiveStepMinePointReward(attic, 40, into(prize));
    EXPECT_EQ(answered(), -1);
    player.line.world.clock.later += 7 * 86400;
    // The new week is settled at the sign-in, which is why the points and gifts are looked at
    // after it and after a fresh load into the running game.
    player.line.signIn();
    Data().LoadEntity();  // the game has been open all the time
    runPosted(0);
    EXPECT_EQ(amount(points), 0);
    auto gift = Data().PlayerActivities.GetActivity(attic)->StepMineRewardPoints.find(40);
    EXPECT_EQ(gift->Record_Status, int(ENUM_WorldMap_RewardStatus::Unavailable));
}

}  // namespace pelagor
