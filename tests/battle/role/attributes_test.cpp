/*
 * Checks how a role's attributes come from its strengths, rank, level and phase, and what counter
 * strengths, enhancements and growth by level add. Each test sets the coefficients before it
 * builds a role, because the role works out its attributes from them. The parts made of strengths
 * round halves away from zero, whereas the totals with enhancements send them to the even
 * neighbour. The last tests turn to changes of level and to the limits of walking speed.
 */
#include "config/heroes/coefficients.h"
#include "tests/battle/role/role_fixture.h"

namespace pelagor {
namespace {

using C = Coefficient;
using Calc = RoleCalcAttrType;

// Worked out by hand.
TEST_F(RoleTest, StrengthsMakeAttributes) {
    struct Law {  // an attribute is made of a strength, by these coefficients
        int strength;
        Calc attribute;
        std::vector<std::pair<int, float>> coefficients;
    };
    struct Case {
        const char* what;
        const Law& law;
        const char *base, *rank;
        int level, phase;
        float value;
    };
    // Rank and phase count from 1, which adds nothing. At rank 3 and phase 2 the base is 10 + 1 =
    // 11 and the factor 2 + 2 * 0.5 + 0.25 = 3.25, which makes 35.75 and so 36. The level's factor
    // is 0.125 + 2 * 0.0625 + 0.5 = 0.75, and four levels of it make 33.
    const Law life{RoleAttr::Physique, Calc::FullHP,
                   {{C::FullHP_Factor, 2}, {C::FullHP_FactorByRank, 0.5f}, {C::FullHP_FactorByPhase, 0.25f},
                    {C::FullHP_BaseByPhase, 1}, {C::FullHP_LevelFactor, 0.125f},
                    {C::FullHP_LevelFactorByRank, 0.0625f}, {C::FullHP_LevelFactorByPhase, 0.5f}}};
    // Unlike life, defence grows out of the phase even from a strength of 0. Its two parts, 0.5
    // and 2.5, are rounded apart to 1 and 3; together they would make only 3.
    const Law defense{RoleAttr::Defense, Calc::AgainstDamage,
                      {{C::AgainstDamage_Factor, 1}, {C::AgainstDamage_LevelFactor, 0.5f},
                       {C::AgainstDamage_Scale, 0.25f}, {C::AgainstDamage_BaseByPhase, 2}}};
    const Law dodge{RoleAttr::Agility, Calc::DodgeRatio,
                    {{C::Dodge_Factor, 5}, {C::Dodge_Divisor, 4},
                     {C::Dodge_LevelBaseDivisor, 2}, {C::Dodge_LevelDivisor, 10}}};
    // Both divisors are missing here and count as 0, so the ratio has to become 0 instead of
    // something infinite.
    const Law endless{RoleAttr::Agility, Calc::DodgeRatio, {{C::Dodge_Factor, 5}}};
    const Law burst{RoleAttr::Burst, Calc::BurstRatio,
                    {{C::Burst_Factor, 5}, {C::Burst_Divisor, 4},
                     {C::Burst_LevelBaseDivisor, 2}, {C::Burst_LevelDivisor, 10}}};
    // Rank lowers the divisor: at rank 3 it is 16 - 2 * 4 = 8.
    const Law bursting{RoleAttr::Power, Calc::BurstMultiplying,
                       {{C::BurstMultiplying_Divisor, 16}, {C::BurstMultiplying_DivisorByRank, 4},
                        {C::BurstMultiplying_LevelDivisor, 8}}};
    // The logarithm is to the base of 10, so a power of 100 counts as 2. At level 4 being repulsed
    // gets 40 + 4 / 1 = 44, which only matters for the law below.
    const Law dizzy{RoleAttr::Power, Calc::Shock_DizzyRatio,
                    {{C::Dizzy_Start, 5}, {C::Dizzy_ByRank, 3}, {C::Dizzy_LogFactor, 10}, {C::Dizzy_LevelDivisor, 2},
                     {C::Repulsed_Start, 40}, {C::Repulsed_LevelDivisor, 1}}};
    // Hanging back has no coefficients of its own: it gets what dizziness and being repulsed leave
    // of 100.
    const Law hangingBack{RoleAttr::Power, Calc::Shock_HangBackRatio, dizzy.coefficients};

    const Case cases[] = {
        {"at the beginning: 10 * 2, and 10 * 0.125 away from zero", life, "10", "1", 1, 1, 21},
        {"without a level", life, "10", "1", 0, 1, 20},
        {"half a point counts: 12.5", life, "6.25", "1", 0, 1, 13},
        {"rank 3, phase 2: 11 * 3.25, and 11 * 0.75 * 4", life, "10", "3", 4, 2, 36 + 33},
        {"nobody lives on phases alone", life, "0", "3", 4, 2, 0},
        {"but a phase can protect: 2 * 0.25, and 2 * 0.5 * 10 * 0.25", defense, "0", "1", 10, 2, 1 + 3},
        {"ratios: 20 / 4 * 5, and 20 / 2 * 3 / 10", dodge, "20", "1", 3, 1, 25 + 3},
        {"bursts the same", burst, "20", "1", 3, 1, 25 + 3},
        {"nearly always", burst, "998.9", "1", 0, 1, 1249},
        {"always, without a draw", burst, "999", "1", 3, 1, 0},
        {"never below 0", burst, "-20", "1", 3, 1, 0},
        {"two decimals: 1 + 1 / 8", bursting, "16", "1", 1, 1, 1.13f},
        {"a high rank divides by less: 16 / 8", bursting, "16", "3", 0, 1, 2},
        {"by the power's digits: 5 + 10 * 2 + 4 / 2 + 3", dizzy, "100", "2", 4, 1, 30},
        {"what is left: 100 - 30 - 44", hangingBack, "100", "2", 4, 1, 26},
        {"no power has no digits", dizzy, "0", "1", 4, 1, 0},
        {"a divisor is missing", endless, "20", "1", 3, 1, 0},
    };
    for (auto& c : cases) {
        setCoefficients(c.law.coefficients);
        auto row = family({{c.law.strength, c.base}});
        // The same rank for all eight strengths, so it doesn't matter which of them an attribute
        // looks up.
        row.Attrs.push_back(listed(RoleAttr::Strengths, std::vector<std::string>(8, c.rank)));
        auto record = std::make_shared<Data_Role>();
        record->SetupData(row);
        auto& tested = role(record);
        tested.UpgradeToLevel(c.level, c.phase);
        // Compared exactly, so 1.125 must really have been rounded to 1.13 and not just come near
        // it.
        EXPECT_EQ(tested.BasicAttrs.Get(c.law.attribute), c.value) << c.what;
        EXPECT_EQ(tested.CounterAttrs.Get(c.law.attribute), c.value) << c.what;  // without bonuses they are the same
    }
}

TEST_F(RoleTest, StrongAgainstSomebody) {
    setCoefficients({{C::Damage_Factor, 1}, {C::FullHP_Factor, 1}});
    // Power has a counter value on top, 10 + 5 = 15, and life has none, so it is 10 in both sets.
    // Defence has nothing but its counter value.
    auto& tested = role({{RoleAttr::Power, "10"}, {RoleAttr::CounterPower, "5"}, {RoleAttr::Physique, "10"},
                         {RoleAttr::CounterDefense, "7"}});
    EXPECT_EQ(tested.BasicAttrs.Get(Calc::Damage), 10);
    EXPECT_EQ(tested.CounterAttrs.Get(Calc::Damage), 15);
    EXPECT_EQ(tested.CounterAttrs.Get(Calc::FullHP), 10);
    EXPECT_EQ(tested.CounterAttrs.StrengthBase(ENUM_RoleAttrStrengthType::Defense), 7);
}

TEST_F(RoleTest, EnhancementsComeOnTop) {
    setCoefficients({{C::FullHP_Factor, 1}});
    auto strong = record({{RoleAttr::Physique, "1000"}});
    // Kind 1 adds points and kind 0 adds percent: first 1000 + 0.5, then 1000 + 501 + 0.5 =
    // 1501.5, which goes to 1502. A new role is built after each change to the record.
    strong->Additions.Add(EnhanceAttr::FullHP, {1, 0.5f});
    EXPECT_EQ(role(strong).CalcAttrs_FullHP(), 1000);  // halves go to the even neighbour
    strong->Additions.Add(EnhanceAttr::FullHP, {0, 50.1f});
    EXPECT_EQ(role(strong).CalcAttrs_FullHP(), 1502);

    // No burst coefficients are set, so the totals come from the enhancements alone.
    auto& bursting = role({}, {{EnhanceAttr::BurstRatio, 30}, {EnhanceAttr::BurstMultiplying, 2}});
    EXPECT_EQ(bursting.BasicAttrs.Total(Calc::BurstRatio), 30);
    EXPECT_EQ(bursting.BasicAttrs.Total(Calc::BurstMultiplying), 2);
}

TEST_F(RoleTest, LevelsRaiseNumbers) {
    auto row = family({{RoleAttr::CurrentLevel, "1"}, {RoleAttr::Phase, "1"}, {RoleAttr::SightRange, "3"}});
    // Adds 5 at levels 2, 4, 6 and so on up to 10. From a base of 4, level 7 has passed three of
    // them and reaches 19, level 3 only one and reaches 9.
    AttrUpgarde_XML growth{.BeginLevel = 2, .EndLevel = 10, .LevelInterval = 2, .UpgardVal = 5};
    row.Attrs.push_back(growing(RoleAttr::AttackDistance, "4", {growth}));
    auto record = std::make_shared<Data_Role>();
    record->SetupData(row);

    auto& tested = role(record);
    // The squared reach has one unit to spare: (4 + 1) * (4 + 1) = 25, and later 20 * 20 = 400 for
    // a distance of 19. Sight gets no such addition, so 3 gives 9.
    EXPECT_EQ(tested.Properties.AttackDistanceSquared(), 25);
    tested.UpgradeToLevel(7, 3);
    EXPECT_EQ(tested.Properties.AttackDistance(), 19);  // with levels 2, 4 and 6
    EXPECT_EQ(tested.Properties.AttackDistanceSquared(), 400);
    EXPECT_EQ(tested.Properties.SightSquared(), 9);
    // A phase of -1 keeps the present one, and a level may also go down.
    tested.UpgradeToLevel(3, -1);
    EXPECT_EQ(tested.Properties.AttackDistance(), 9);
    // Refused as a whole if either number is out of range: level 100 doesn't bring phase 1 with
    // it, nor does phase 5 bring level 5. Level 3 and phase 3 stay.
    tested.UpgradeToLevel(100, 1);
    tested.UpgradeToLevel(5, 5);
    EXPECT_EQ(std::pair(tested.Properties.Level, tested.Properties.Phase), std::pair(3, 3));
    EXPECT_EQ(tested.Properties.AttackDistance(), 9);
}

TEST_F(RoleTest, WalkNeverFasterThanTenUnitsASecond) {
    // The speed is 1000 divided by the interval: 500 gives 2, and 40 would give 25 but is held at
    // 10. An interval of 0 or less means standing still, not a division by zero.
    const std::pair<const char*, float> speeds[] = {{"500", 2}, {"40", 10}, {"0", 0}, {"-5", 0}};
    for (auto& [interval, speed] : speeds)
        EXPECT_EQ(role({{RoleAttr::MoveInterval, interval}}).MoveSpeed(), speed) << interval;
}

}  // namespace
}  // namespace pelagor
