// The servers' judgement, as the game asks for it: what is paid, gained and opened, and what is refused.
#include "data/player_goods.h"
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "data/player_teams.h"
#include "data/player_world_map.h"
#include "requests/battle.h"
#include "requests/goods.h"
#include "requests/map.h"
#include "requests/trade.h"
#include "requests/troops.h"
#include "servers/things.h"
#include "tests/servers/judged_game.h"

namespace pelagor {
namespace {

using namespace DMServerHandler;
using enum ErrorMsgCode;

// One StageEntry serves all the fights of a test: begin sets its Stage and asks for the two steps
// that lead into a fight, end reports how it went, and win does both. The answers change the
// game's data and the servers' own player, so a test can read either side afterwards.
struct JudgingTest : JudgedGame {
    StageEntryRef fight = std::make_shared<StageEntry>();

    void begin(int line, int number) {
        fight->Stage = Data().GetWorldMapStage(1, line, number);
        ValidateStageEntryFight(*fight, done);
        // answered() puts 0 back after handing out a result, so a request without an answer shows
        // as 0 and not as the -1 of the one before it.
        EXPECT_EQ(answered(), -1);
        StartFight(fight, 300, done);
        EXPECT_EQ(answered(), -1);
    }
    // The answer is written into the local gains by reference, so runPosted has to deliver it
    // before the return. The result code isn't looked at here; a test that cares about it calls
    // EndFight and answered() itself.
    FightGains end(bool victory, int seconds = 100) {
        FightGains gains;
        EndFight(fight, {victory, seconds}, into(gains));
        runPosted(0);
        return gains;
    }
    FightGains win(int line, int number, int seconds = 100) {
        begin(line, number);
        return end(true, seconds);
    }
};

}  // namespace

TEST_F(JudgingTest, AnEarlierDeliveryIsToldAsThingsStandByNow) {
    GainedThings gained;
    // The third receipt repeats the first one after the second has been delivered. It is answered
    // with -1 like a new one, and the gems the game then shows must be those the servers count
    // now, not those of the first delivery.
    for (auto receipt : {"gl09_05_0031 1", "gl09_05_0031 2", "gl09_05_0031 1"}) {
        IAP_ValidateReceipt(285, receipt, into(gained));
        EXPECT_EQ(answered(), -1) << receipt;
    }
    EXPECT_EQ(Data().PlayerGem(), amountOf(own(), 14010005));
}

TEST_F(JudgingTest, AVictoryIsPaidForAndPays) {
    // Everything is measured against what the player has before the fight, so the test doesn't
    // depend on what a new player begins with.
    int pluck = Data().PlayerAction(), gems = Data().PlayerGem();
    auto first = win(1, 1);
    EXPECT_EQ(Data().PlayerAction(), pluck - 5);
    EXPECT_EQ(first.Stars, 3);
    EXPECT_EQ(Data().PlayerGem(), gems + 10);  // only once
    EXPECT_EQ(std::pair(PGGlobal.PlayerLevel, Data().PlayerExperience()), std::pair(2, 5));
    EXPECT_EQ(first.Soldiers.size(), 2u);
    EXPECT_EQ(Data().PlayerSoldiers.GetRole(101)->RecordCurrentLevel(), 2);
    // A victory opens the next stage of the line and no further one: after 1-1-1 the second stage
    // is open and the third still locked.
    EXPECT_EQ(Data().GetWorldMapStageStatus(1, 1, 2), ENUM_WorldMap_StageStatus::Opened);
    EXPECT_EQ(Data().GetWorldMapStageStatus(1, 1, 3), ENUM_WorldMap_StageStatus::Locked);

    // 100 seconds were worth three stars, 160 are worth two. The second victory brings no gems
    // either, so the count stays at gems + 10.
    EXPECT_EQ(win(1, 1, 160).Stars, 2);
    EXPECT_EQ(Data().PlayerGem(), gems + 10);
    EXPECT_EQ(Data().GetWorldMapStage(1, 1, 1)->StarCount, 3);  // the best one stays

    begin(1, 1);
    // The shells are read after begin, so that only the defeat itself could change them.
    int shells = Data().PlayerShellCoin();
    EXPECT_TRUE(end(false).Things.empty());
    EXPECT_EQ(Data().PlayerShellCoin(), shells);
}

TEST_F(JudgingTest, AFightCountsOnceAndWithinReason) {
    // This fight has neither a Stage nor a begin, and its callback is empty. What shows that
    // nothing came of it is the stage, which is still Opened and not Pass.
    EndFight(fight, {true, 100}, {});
    runPosted(0);
    EXPECT_EQ(Data().GetWorldMapStageStatus(1, 1, 1), ENUM_WorldMap_StageStatus::Opened) << "never begun";

    begin(1, 1);
    // DirectLine switches isHurried on, which lets tests claim long fights at once. Without it,
    // 100 seconds claimed right after begin are refused. With it, 3 seconds are still too few,
    // while the 7 below are enough.
    player.line.world.isHurried = false;
    FightGains gains;
    EndFight(fight, {true, 100}, into(gains));
    EXPECT_EQ(answered(), int(FIGHT_TIME_NOT_SAME_BETWEEN_CLIENT_AND_SERVER));
    player.line.world.isHurried = true;
    EndFight(fight, {true, 3}, into(gains));
    EXPECT_EQ(answered(), int(FIGHT_TIME_NOT_SAME_BETWEEN_CLIENT_AND_SERVER)) << "before anybody has crossed the field";

    // The two refused reports haven't used up the fight, so the same begin can still be ended
    // here.
    auto first = end(true, 7);  // the strongest heroes need no longer
    int shells = Data().PlayerShellCoin(), stories = amount(15010000);
    // The same fight is reported a second time, now with 100 seconds instead of 7. It is answered
    // with the gains of the first report, but nothing is added again: shells and stories stay as
    // they were.
    auto again = end(true);
    EXPECT_EQ(again.Things.size(), first.Things.size());
    EXPECT_EQ(again.Player->curr_point, first.Player->curr_point);
    EXPECT_EQ(std::pair(Data().PlayerShellCoin(), amount(15010000)), std::pair(shells, stories));

    // Only 1-1-1 has been won, so the third stage is locked and its entry is refused before any
    // fight begins.
    ValidateStageEntryFight({Data().GetWorldMapStage(1, 1, 3)}, done);
    EXPECT_EQ(answered(), int(FIGHT_NOT_ALLOW_ENTRY_STAGE));
}

// The answer to its begin got lost on the way.
TEST_F(JudgingTest, AFightThatNobodyHeardOfCostsNothing) {
    auto stage = Data().GetWorldMapStage(1, 1, 1);
    // This is a reference into the servers' own record, so setting it changes what they judge by,
    // and it shows later what they have taken. Five is the price of just one fight on this stage.
    auto& pluck = attribute(own().Stuff[0], 30000);
    pluck = "5";
    // Each of the three begins is answered with -1, yet only the first is paid: 5 - 5 leaves 0,
    // and the other two take up the fight that is already open. Once end has closed it, the next
    // entry has to be paid again and is refused.
    for (int i = 0; i < 3; ++i) begin(1, 1);
    EXPECT_EQ(pluck, "0");
    end(false);
    ValidateStageEntryFight({stage}, done);
    EXPECT_EQ(answered(), int(FIGHT_PLAYER_ACTION_POWER_INSUFFICIENT));
}

TEST_F(JudgingTest, AreasOpenOneAfterTheOther) {
    // The servers' record gets enough to pay for every stage of the area, since begin expects no
    // refusal on the way.
    own().Stuff[0].Attrs[0].Value = "1000";
    GainedThings gains;
    DoReceiveLineReward(1, 1, into(gains));
    EXPECT_EQ(answered(), int(Line_reward_not_found_reward));
    // The loop runs over its own copy of the lines, because each victory changes the map that the
    // original belongs to. The order matters too: a stage that isn't open yet would be refused in
    // begin.
    auto lines = Data().PlayerWorldMap.GetArea(1)->LineList;
    for (auto& [lineNo, line] : lines)
        for (auto& [stageNo, stage] : line->StageList) win(lineNo, stageNo);
    EXPECT_EQ(Data().PlayerWorldMap.GetArea(1)->Record_Status, ENUM_WorldMap_AreaStatus::Clearance);
    // Area 1 is followed by two areas at once, and each begins with its first stage open.
    for (int area : {2, 101}) {
        EXPECT_EQ(Data().PlayerWorldMap.GetArea(area)->Record_Status, ENUM_WorldMap_AreaStatus::Processing);
        EXPECT_EQ(Data().GetWorldMapStageStatus(area, 1, 1), ENUM_WorldMap_StageStatus::Opened);
    }

    int gems = Data().PlayerGem();
    DoReceiveLineReward(1, 1, into(gains));
    EXPECT_EQ(answered(), -1);
    EXPECT_EQ(Data().PlayerGem(), gems + 20);
    EXPECT_EQ(Data().PlayerWorldMap.GetLine(1, 1)->RewardReceivedStatus, ENUM_WorldMap_RewardStatus::Obtained);
    DoReceiveLineReward(1, 1, into(gains));
    EXPECT_EQ(answered(), int(Line_reward_not_found_reward));

    // With no cells in the bag the reward is refused but not lost: once the cells are back, the
    // same 12 stars are accepted.
    int cells = std::exchange(own().BackpackCells, 0);
    DoReceiveAreaStarReward(1, 12, into(gains));
    EXPECT_EQ(answered(), int(Player_bag_full));
    own().BackpackCells = cells;
    // The order of the cases counts: the first 12 takes the reward, the second finds it taken, and
    // 13 asks for more stars than there are.
    for (auto [stars, code] : {std::pair(12, -1), {12, int(Area_reward_duplicate_receive)},
                               {13, int(Area_reward_insufficient_star_qty)}}) {
        DoReceiveAreaStarReward(1, stars, into(gains));
        EXPECT_EQ(answered(), code);
    }
    EXPECT_EQ(amount(15050041), 10);
}

TEST_F(JudgingTest, AChestThatAnotherDeviceHasTakenIsEmpty) {
    // The servers have a date for this reward, while the game is told of it without one and so
    // still takes it for available. The request is refused, but it also brings the game's line up
    // to date.
    own().LineRewards = {{"1-1", DateTime::utcNow()}};
    Data().PlayerWorldMap.ApplyLineReward({"1-1"});
    auto line = Data().PlayerWorldMap.GetLine(1, 1);
    EXPECT_EQ(line->RewardReceivedStatus, ENUM_WorldMap_RewardStatus::Available);
    GainedThings gains;
    DoReceiveLineReward(1, 1, into(gains));
    EXPECT_EQ(answered(), int(Line_reward_not_found_reward));
    EXPECT_EQ(line->RewardReceivedStatus, ENUM_WorldMap_RewardStatus::Obtained);
}

TEST_F(JudgingTest, HeroesLearnForStoriesAndRiseForTokens) {
    auto story = Data().PlayerBackpack.GetGoodsByCode(15010000)[0];
    UpgradeSoldierLevel(101, {{story->ID, 2}}, done);
    EXPECT_EQ(answered(), -1);
    EXPECT_EQ(Data().PlayerSoldiers.GetRole(101)->RecordCurrentLevel(), 3);  // 40 points and 110
    EXPECT_EQ(story->Amount(), 8);
    // Each of the two entries would fit the 8 that are left, but they name the same stack, and 5 +
    // 4 = 9 are too many. The entries have to be added up before they are compared.
    UpgradeSoldierLevel(101, {{story->ID, 5}, {story->ID, 4}}, done);
    EXPECT_EQ(answered(), int(Player_bag_issufficient_qty));
    UpgradeSoldierLevel(999, {{story->ID, 1}}, done);
    EXPECT_EQ(answered(), int(UPGRADE_SOLDIER_NO_TARGET_SOLDIER_ID));

    int risen = 0;
    // The first try comes before the tokens do and is refused, so 101 must still be there for the
    // second.
    UpgradeSoldierVisual(101, into(risen));
    EXPECT_EQ(answered(), int(Upgrade_insufficient_upgrade_need_property));
    give(15050041, 10);
    UpgradeSoldierVisual(101, into(risen));
    EXPECT_EQ(answered(), -1);
    // Rising puts a new hero with a new ID in the place of 101. The level stays 3, the skill bound
    // to the new hero has to be known to the game, and the team's first place must point to the
    // new ID.
    auto hero = Data().PlayerSoldiers.GetRole(risen);
    ASSERT_TRUE(hero);
    EXPECT_EQ(std::pair(hero->Code(), hero->RecordCurrentLevel()), std::pair(3020001, 3));
    EXPECT_FALSE(Data().PlayerSoldiers.GetRole(101));
    EXPECT_TRUE(Data().PlayerSkills.GetSkill(hero->BindedSkillIDList.at(0)));
    EXPECT_EQ(Data().GetPlayerActiveTeamAssemblyFightCardList()[0].AppliedRoleID(), risen);
}

TEST_F(JudgingTest, TricksAndTowersHaveTheirPrice) {
    // Skill 301 belongs to the player, but the means to improve it are lacking; 999 belongs to
    // nobody. The two get different answers.
    for (auto [skill, code] : {std::pair(301, Upgrade_insufficient_upgrade_need_property),
                               {999, Upgrade_not_found_player_skill}}) {
        UpgradeSkill(skill, done);
        EXPECT_EQ(answered(), int(code));
    }

    give(15040032, 9);
    int shells = Data().PlayerShellCoin();
    UpgradeSkill(301, done);
    EXPECT_EQ(answered(), -1);
    EXPECT_EQ(Data().PlayerSkills.GetSkill(301)->Record_CurrentLevel(), 2);
    // One step costs 40 shells and 2 of the 9 goods given above, which leaves 7.
    EXPECT_EQ(std::pair(Data().PlayerShellCoin(), amount(15040032)), std::pair(shells - 40, 7));

    int stone = Data().PlayerMine();
    // The same request is made twice. The first raises the tower to level 2, the second would go
    // beyond what the player's level allows and takes no stone, so 100 are paid in all.
    for (int code : {-1, int(Upgrade_insufficient_player_lv)}) {
        UpgradePlayerBattletower(201, done);
        EXPECT_EQ(answered(), code);
    }
    EXPECT_EQ(Data().PlayerBattletowers.GetRole(201)->RecordCurrentLevel(), 2);
    EXPECT_EQ(Data().PlayerMine(), stone - 100);
}

TEST_F(JudgingTest, ATeamHoldsOnlyWhatThePlayerHas) {
    struct {
        int order, role;
        ErrorMsgCode code;
    } teams[] = {{2, 101, Server_Response_OK},
                 {4, 101, Team_reach_max_team_qty_limit},
                 {1, 999, Upgrade_not_found_player_soldier}};
    for (auto [order, role, code] : teams) {
        SetTeamRoles({.Id = -1, .Order = order, .Sets = {{1, role, -1}}}, done);
        EXPECT_EQ(answered(), int(code));
    }

    // A place is written as its number, the hero and the skill lent to him, with -1 for none. The
    // first crew is accepted; each of the others breaks a single rule, so its code tells which one
    // was noticed.
    struct {
        std::vector<FightCardSet> places;
        int code;
    } crews[] = {
        {{{0, 102, 303}, {1, 101, -1}, {2, -1, -1}}, -1},
        {{{0, 101, -1}, {1, 101, -1}}, int(Team_over_team_soldier_capacity)},  // who can't be in two places
        {{{0, 101, -1}, {0, 102, -1}}, int(Team_over_team_soldier_capacity)},
        {{{6, 101, -1}}, int(Team_over_team_soldier_capacity)},
        {{{0, 101, 303}, {1, 102, 303}}, int(Team_reach_max_team_share_skill_qty_limit)},
        {{{0, 101, 302}}, int(Team_not_found_player_share_skill)},             // a talent
        {{{0, -1, 303}}, int(Team_not_found_soldier_in_team)},
    };
    for (auto& [places, code] : crews) {
        SetTeamRoles({.Id = 1, .Order = 1, .Sets = places}, done);
        EXPECT_EQ(answered(), code);
    }

    int active = 0;
    // Team 2 exists since the first loop above. Team 3 was never made, so it can't become the
    // active one.
    for (auto [order, code] : {std::pair(2, -1), {3, int(Team_not_found_player_team)}}) {
        SetPlayerActiveTeam(order, into(active));
        EXPECT_EQ(answered(), code);
    }
    SetPlayerDefaultBattleTower(5, done);
    EXPECT_EQ(answered(), int(Upgrade_not_found_player_property));
}

TEST_F(JudgingTest, TokensBringHeroesAndBagsAreUnpacked) {
    GainedThings gains;
    // Two tokens for the same hero: the first brings him and his skill, the second is refused
    // because he is already here.
    give(15050043, 2);
    int token = Data().PlayerBackpack.GetGoodsByCode(15050043)[0]->ID;
    UseGeneralGoods(token, 1, 0, into(gains));
    EXPECT_EQ(answered(), -1);
    auto tom = Data().PlayerSoldiers.GetByCode(3010003);
    ASSERT_TRUE(tom);
    EXPECT_TRUE(Data().PlayerSkills.GetSkill(tom->BindedSkillIDList.at(0)));
    UseGeneralGoods(token, 1, 0, into(gains));
    EXPECT_EQ(answered(), int(USE_TOOL_DUPLICATE_VISUAL_SERIAL_SOLDIER));

    int pluck = Data().PlayerAction();
    UseGeneralGoods(22, 2, 0, into(gains));  // warm buns
    EXPECT_EQ(answered(), -1);
    EXPECT_EQ(Data().PlayerAction(), pluck + 20);
    UseGeneralGoods(23, 1, 0, into(gains));
    EXPECT_EQ(answered(), -1);
    EXPECT_GT(gains.size(), 1u);

    give(15020013, 1);  // what comes out of it is new, too
    // The player picks what comes out of this bag, and the pick travels as a type code:
    // "15-05-0049" is what amount() below calls 15050049.
    UseExchangeLuckBagGoods(Data().PlayerBackpack.GetGoodsByCode(15020013)[0]->ID, 1, "15-05-0049", into(gains));
    EXPECT_EQ(answered(), -1);
    EXPECT_EQ(amount(15050049), 5);

    constexpr int buns = 15010001;
    give(buns, 150);
    auto stacks = Data().PlayerBackpack.GetGoodsByCode(buns);
    // 150 don't fit into one stack, so the game has to hold two with different IDs.
    ASSERT_EQ(stacks.size(), 2u);
    for (auto& stack : stacks) {
        UseGeneralGoods(stack->ID, 50, 0, into(gains));
        EXPECT_EQ(answered(), -1);
    }
    // The sum is compared with the servers' own, so taking from either stack must have left both
    // sides with the same number.
    EXPECT_EQ(amount(buns), amountOf(own(), buns));
}

}  // namespace pelagor
