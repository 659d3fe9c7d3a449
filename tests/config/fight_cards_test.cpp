/*
 * Builds teams of fight cards in two ways, from a table of prepared troops and from the player's
 * own data, and checks which cards and skills are found. Both ways look up codes in the four small
 * tables that the fixture fills first. The last test needs no tables and follows the numbers of a
 * supply ship through upgrades and enhancements.
 */
#include "config/heroes/fight_cards.h"
#include "tests/config/attributes.h"
#include "tests/config/table_files.h"

namespace pelagor {
namespace {

struct Teams : testing::Test {
    Teams() {
        // The 12 is the code of the model loaded below, which is how a card's troop comes to have
        // one.
        files.load(roles, tableOf({{{20001, "3000001"}, {20007, "12"}}}));
        files.load(towers, tableOf({{{20001, "2000001"}, {20007, "12"}}}));
        files.load(skills, tableOf({{{20000, "5"}}}));
        files.load(models, tableOf({{{10000, "12"}}}));
    }

    TableFiles files;
    RoleDataCollection roles;
    RoleTableSub towers;
    SkillTable skills;
    ModelTable models;
};

TEST_F(Teams, ArePreparedByTheTables) {
    SpecifiedTroopTable table(roles, towers, skills, models);
    // Two sets share index 1, and the first keeps the place, so two cards remain. Role 9 is in no
    // table, and its card stays without a role. In "5,2" the skill is 5, while "0,1" gives none.
    EXPECT_TRUE(files.load(table, R"({"assemblys":[{"index":4,
        "battletower_code":"02-00-0001","battletower_lv":3,"supply_max_upgrade":3,
        "sets":[{"index":1,"role_code":"03-00-0001","role_lv":5,"skills_params":"5,2"},
                {"index":1,"role_code":"9"},
                {"index":2,"role_code":"9","skills_params":"0,1"}]}]})"));

    auto team = table.GetSpecifiedTroop(4);
    ASSERT_TRUE(team);
    EXPECT_EQ(team->AppliedBattletower()->Code(), 2000001);
    EXPECT_EQ(team->BattletowerCard.Troop->Level, 3);
    EXPECT_FALSE(team->BattletowerCard.Skill);

    auto cards = team->GetFightCardList();
    ASSERT_EQ(cards.size(), 2u);
    EXPECT_EQ(cards[0].Troop->Model->Code(), 12);
    EXPECT_TRUE(cards[0].IsValidSkillCard());
    EXPECT_FALSE(cards[1].IsValidRoleCard());
    EXPECT_EQ(cards[1].AppliedRoleID(), -1);
    EXPECT_FALSE(cards[1].IsValidSkillCard());
    EXPECT_EQ(team->SupplyShip->MaxLevel(), 3);
}

TEST_F(Teams, AreSetUpByThePlayer) {
    Data_FightCardAssembly team({roles, towers, skills, models});
    EXPECT_FALSE(team.AppliedBattletower());
    // Here -1 marks an empty place. The second set for card 1 doesn't clear the first.
    team.SetupData(FightCardAssemblly{.Id = 9, .Order = 2, .Sets = {{1, 3000001, 5}, {1, -1, -1}, {2, -1, -1}}});
    team.SetBattletower(2000001);
    EXPECT_EQ(team.TeamID, 9);
    ASSERT_EQ(team.Cards.size(), 2u);
    EXPECT_EQ(team.Cards.find(1)->AppliedCommonSkill()->Code(), 5);
    EXPECT_FALSE(team.Cards.find(2)->IsValidSkillCard());
    EXPECT_TRUE(team.AppliedBattletower());
}

TEST(SupplyShips, AreUpgradedInBattle) {
    Data_SupplyShip ship;
    ship.SetupData(FightCardSupplyShip{.Init_rsc = 50, .Lot_rsc = 20, .Unit_time = 4000, .Max_rsc = 100,
                                       .Max_upgrade = 2, .Upgrade_unit_time = -500});
    // The 1.7 counts as 1, so the ship can reach level 2 + 1 = 3. From level 1 that makes two
    // upgrades, and the third is refused. Each takes 500 off the time: 4000 becomes 3000.
    ship.Enhancements->Add(EnhanceAttr::MaxUpgrade, {1, 1.7f});  // levels are whole
    // Type 0 is a percentage: 10% of 20 is 2, which gives 22.
    ship.Enhancements->Add(EnhanceAttr::LotResources, {0, 10});

    // The upgrades are made on a copy, so the player's ship is still at level 1 after the battle.
    auto inBattle = ship;
    EXPECT_TRUE(inBattle.Upgrade());
    EXPECT_TRUE(inBattle.Upgrade());
    EXPECT_FALSE(inBattle.Upgrade());
    EXPECT_EQ(inBattle.UnitTime, 3000);

    EXPECT_EQ(ship.Level, 1);
    EXPECT_EQ(ship.EnhancedLotResources(), 22);
    EXPECT_EQ(ship.LotResourcesBonus(), 2);
}

}  // namespace
}  // namespace pelagor
