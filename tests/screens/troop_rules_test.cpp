// What levels, stars, talents and tricks cost, by the sample game's own tables.
#include "config/all_tables.h"
#include "config/heroes/roles.h"
#include "config/trade/goods.h"
#include "data/player_goods.h"
#include "data/player_roles.h"
#include "screens/team/troop_rules.h"
#include "tests/config/attributes.h"
#include "tests/servers/new_player.h"

namespace pelagor {
namespace {

using enum ENUM_UpgradeStatus;

// Checks what levels, stars, buildings, talents and attacks cost, and who may have them, by asking
// the rules and comparing with numbers read from the loaded tables. A test changes one attribute
// or one stack of goods, then asks the same rule again to see its answer turn. The tests lean on
// one owned role, pip, and on a player level of 10 that the constructor sets globally, so a test
// that changes the level leaves it right for the next one.
struct TroopRules : testing::Test {
    NewPlayer player;
    Data_Role& pip = *Data().PlayerSoldiers.GetRole(101);
    // The experience that one experience item yields. The expected item counts are divided by it,
    // so they follow the tables if the amount changes.
    const int each = Data().GetBasicGoodsByCode(ExpItemCode)->ObtainAmount();

    TroopRules() { PGGlobal.PlayerLevel = 10; }

    // Builds the text code from the number: 15010012 gives kind 1 and number 0012, hence
    // 15-01-0012. The 0 before the kind is fixed, so the kind must have one digit. The ID comes
    // from the last three digits of the code, so a second call for the same code names the same
    // stack.
    void give(int code, int amount) {
        std::string kind = std::to_string(code / 10000 % 100);
        std::string number = std::to_string(10000 + code % 10000).substr(1);
        auto goods = entity(9000 + code % 1000, {{30000, std::to_string(amount)}}, "15-0" + kind + "-" + number);
        Data().PlayerBackpack.Update(std::vector{goods});
    }
};

TEST_F(TroopRules, LevelsCostWhatIsMissingAndKeepWhatIsLeft) {
    int first = MaxExperience(pip, 1), second = MaxExperience(pip, 2);
    ASSERT_GT(first, 10);
    // Rounds up, because items can't be split: if one gave 100, then 101 experience would need
    // (101 + 99) / 100 = 2 of them.
    auto items = [&](int experience) { return (experience + each - 1) / each; };
    EXPECT_EQ(LevelCostOf(pip, 1).ItemCount, items(first));
    EXPECT_EQ(LevelCostOf(pip, 2).ItemCount, items(first + second));
    // One point short of the next level, so one item is enough for it. For two levels that point
    // is added to the whole second level, which shows that experience already gained is taken off
    // once.
    pip.Attrs.Set(RoleAttr::CurrentLevelExperience, first - 1);
    EXPECT_EQ(LevelCostOf(pip, 1).ItemCount, 1);
    EXPECT_EQ(LevelCostOf(pip, 2).ItemCount, items(second + 1));
}

TEST_F(TroopRules, LevelsEndWhereThePlayerOrTheTablesEnd) {
    // A rise may reach the player's level but not pass it: 9 + 1 = 10 is allowed at player level
    // 10, 9 + 2 is not. At player level 99 the tables end first, at 40. The limit is filled in
    // just where the player's level is what stops the rise; asking for no levels is an error of
    // its own.
    struct {
        int playerLevel, level, levels;
        ENUM_UpgradeStatus status;
        int limit;
    } cases[] = {{10, 1, 0, DataError, 0},
                 {10, 9, 1, Sucess, 0},
                 {10, 10, 1, LimitedPlayerLevel, 10},
                 {10, 9, 2, LimitedPlayerLevel, 10},
                 {99, 39, 1, Sucess, 0},
                 {99, 39, 2, MaxLevel, 0},
                 {99, 40, 1, MaxLevel, 0}};
    for (auto& [playerLevel, level, levels, status, limit] : cases) {
        PGGlobal.PlayerLevel = playerLevel;
        pip.Attrs.Set(RoleAttr::CurrentLevel, level);
        auto cost = LevelCostOf(pip, levels);
        EXPECT_EQ(cost.Status, status) << level << " and " << levels;
        EXPECT_EQ(cost.LimitedPlayerLevel, limit);
    }
    EXPECT_EQ(LevelCostOf(*Data().Tables.BasicSoldiers.GetRole(pip.Code()), 1).Status, DataError);  // not the player's
}

TEST_F(TroopRules, WhoCanPayCanRise) {
    // An amount of zero for the goods under ID 21, so that the first question finds nothing to pay
    // with.
    Data().PlayerBackpack.Update(std::vector{entity(21, {{30000, "0"}}, "15-01-0000")});
    EXPECT_FALSE(CanAnyUpgrade(pip));
    give(ExpItemCode, LevelCostOf(pip, 1).ItemCount);
    EXPECT_TRUE(CanLevelUpgrade(pip));

    auto cost = StarCost(pip);
    ASSERT_EQ(cost.size(), 2u);
    auto &stones = cost[0], &coins = cost[1];
    // The coins are set to the exact price first. The refusal that follows can then come from
    // nothing but the one missing stone.
    Data().GetPlayerStuffByCode(coins.Code)->SetAmount(coins.Quantity);
    give(stones.Code, stones.Quantity - 1);
    EXPECT_FALSE(CanStarUpgrade(pip));
    give(stones.Code, stones.Quantity);
    EXPECT_TRUE(CanStarUpgrade(pip));
    auto visuals = VisualsOf(pip);
    ASSERT_EQ(visuals.size(), 4u);
    // The visuals are looked up by a key that starts at 1, so the fourth of four is at(4).
    auto best = Data().Tables.BasicSoldiers.GetRole(visuals.at(4));
    best->ID = 101;
    // The last form has no next star and so an empty price. An empty price must not count as one
    // that anybody can pay, hence the refusal in the next line.
    EXPECT_TRUE(StarCost(*best).empty());
    EXPECT_FALSE(CanStarUpgrade(*best));
}

TEST_F(TroopRules, BuildingsGrowWhileNobodyWorksOnThem) {
    auto farm = Data().GetPlayerBuildingByCodeType(ENUM_BuildingCodeType::Farm);
    auto need = NextNeedOf(*farm);
    ASSERT_TRUE(need);
    for (auto& [code, amount] : need->NeedThingsList) Data().GetPlayerStuffByCode(code)->SetAmount(amount);
    auto lighthouse = Data().GetPlayerBuildingByCodeType(ENUM_BuildingCodeType::ControlCenter);
    // The lighthouse gets just the level that the farm's next step asks for, and the goods are the
    // exact price, so both limits are tested at their edge.
    lighthouse->Attrs.Set(BuildingAttr::CurrentLevel, need->LimitedSubGrpLevel);
    EXPECT_TRUE(CanUpgrade(*farm));
    // An end of work that still lies ahead blocks the next step, although goods and levels
    // suffice.
    farm->Attrs.Set(BuildingAttr::UpgradeCoolDownTime, PGGlobal.CurrentServerTime() + 60);
    EXPECT_FALSE(CanUpgrade(*farm));
    farm->Attrs.Set(BuildingAttr::CurrentLevel, farm->MaxLevel());
    // At the highest level there is no next need. CostOf takes that empty need and gives an empty
    // list, so a caller may pass it on without asking first.
    EXPECT_FALSE(NextNeedOf(*farm));
    EXPECT_TRUE(CostOf(NextNeedOf(*farm)).empty());
}

TEST_F(TroopRules, TalentsAndAttacksWaitForTheirStars) {
    auto talents = TalentsOf(pip);
    ASSERT_EQ(talents.size(), 2u);
    EXPECT_EQ(talents[0].Skill->ID, 301);
    EXPECT_EQ(talents[0].UpgradeLimitedStar, 1);
    // A talent the role doesn't have yet still has a Skill to read, with an ID below 1. The star
    // it waits for is told all the same.
    EXPECT_LT(talents[1].Skill->ID, 1);
    EXPECT_EQ(talents[1].Star, 3);
    EXPECT_FALSE(talents[1].CanUpgrade);

    auto attacks = AttacksOf(pip);
    ASSERT_FALSE(attacks.empty());
    // Pip has one star here, so each attack that asks for more must be locked and the others open.
    for (auto& attack : attacks) EXPECT_EQ(attack.IsLocked, attack.Star > 1);
    EXPECT_NE(SkillDescription(talents[0].Skill->Code(), 1), SkillDescription(talents[0].Skill->Code(), 2));
    // An unknown code gives an empty description instead of failing.
    EXPECT_EQ(SkillDescription(1, 1), "");
    EXPECT_EQ(TeamsWith(pip), std::vector{1});
}

}  // namespace
}  // namespace pelagor
