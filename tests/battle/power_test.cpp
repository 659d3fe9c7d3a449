/*
 * Checks the numbers by which roles, towers, skills and supply ships are compared. The
 * coefficients are set first, then something is built whose value can be worked out by hand.
 * Results are whole numbers with halves going to the even neighbour, and what a role or ship has
 * by itself is rounded apart from what its enhancements add.
 */
#include "battle/power.h"

#include "config/heroes/coefficients.h"
#include "config/heroes/supply_ship.h"
#include "tests/battle/role/role_fixture.h"

namespace pelagor {
namespace {

using C = Coefficient;

TEST_F(RoleTest, PowerCountsWhatAddsUp) {
    struct Case {
        const char* what;
        std::vector<std::pair<int, float>> coefficients;
        Attributes attrs;
        Enhancements enhancements;
        int power;
    };
    // Worked out: 10 * 3 * 2 = 60 for bursts, and 12 * 10 - 2000 * 0.01 = 100 for reach. The last
    // case gives each protection a digit of its own, so 1234 shows which one went astray.
    const Case cases[] = {
        {"what it is and what enhances it are rounded apart: 100.5 and 0.5",
         {{C::FullHP_Factor, 1}, {C::Power_FullHp, 0.5f}},
         {{RoleAttr::Physique, "201"}},
         {{EnhanceAttr::FullHP, 1}}, 100},
        {"bursts count by how often and how much",
         {{C::Power_Burst, 2}},
         {},
         {{EnhanceAttr::BurstRatio, 10}, {EnhanceAttr::BurstMultiplying, 3}}, 60},
        {"reach and patience count as they are",
         {{C::Power_AttackDist, 10}, {C::Power_AttackInterval, -0.01f}},
         {{RoleAttr::AttackDistance, "12"}, {RoleAttr::AttackInterval, "2000"}},
         {}, 100},
        {"all that protects",
         {{C::Power_Suppressed_Damage, 1}, {C::Power_Suppressed_Burst, 10},
          {C::Power_Suppressed_Shock, 100}, {C::Power_Suppressed_Dodge, 1000}},
         {},
         {{EnhanceAttr::AgainstDamage, 4}, {EnhanceAttr::AgainstBurstRatio, 3},
          {EnhanceAttr::AgainstShockRatio, 2}, {EnhanceAttr::AgainstDodgeRatio, 1}}, 1234},
    };

    for (auto& c : cases) {
        setCoefficients(c.coefficients);
        EXPECT_EQ(PowerCalculation::CalculatePowerValue_Role(role(c.attrs, c.enhancements)), c.power) << c.what;
    }
}

TEST_F(RoleTest, PowerOfOtherThings) {
    setCoefficients({{C::Power_BattletowerHp, 0.25f}, {C::Power_SupplyShip_InitialResources, 1},
                     {C::Power_SupplyShip_OneLotResources, 0.1f}});
    EXPECT_EQ(PowerCalculation::BattleTower(role({}, {{EnhanceAttr::FullHP, 1000}})), 250);

    // 12.5 goes down and 13.5 goes up, since 12 and 14 are the even neighbours.
    for (auto [coefficient, power] : {std::pair("12.5", 12), {"13.5", 14}}) {
        Data_Skill skill;
        skill.SetupData(family({{SkillAttr::PowerCoefficient, coefficient}}));
        EXPECT_EQ(PowerCalculation::Skill(skill), power);
    }

    Data_SupplyShip ship;
    ship.InitResources = 100;
    ship.LotResources = 25;
    // 100 + 25 * 0.1 = 102.5, which becomes 102.
    EXPECT_EQ(PowerCalculation::SupplyShip(ship, tables.BasicRoleAttrCoefficients), 102);
    ship.Enhancements->Add(EnhanceAttr::LotResources, {0, 100});
    // The bonus doubles the lot, and its 25 * 0.1 = 2.5 is rounded to 2 by itself. Rounded
    // together, the sum would be 105.
    EXPECT_EQ(PowerCalculation::SupplyShip(ship, tables.BasicRoleAttrCoefficients), 102 + 2);
}

}  // namespace
}  // namespace pelagor
