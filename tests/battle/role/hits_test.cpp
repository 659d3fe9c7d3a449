/*
 * Checks what a single hit does: whether it lands, how much it hurts and how it shocks. Switches
 * decide which abilities a role may use, while attributes and enhancements say how strong they
 * are. One test drives the ratios to their extremes, so that only a small spread is left to
 * chance, another counts outcomes over many hits, and the last shows that the draws belong to the
 * battle's seed.
 */
#include "config/heroes/coefficients.h"
#include "tests/battle/role/role_fixture.h"

namespace pelagor {
namespace {

using C = Coefficient;

const std::string canAll = "1,1,1,1,1,1,1,1,1,1,1";
// A comma follows each mark, so the mark of type n stands at 2 * n: type 3 is at place 6. There is
// room for eleven types, 0 to 10, and a larger one would write beyond the text.
std::string canOnly(std::initializer_list<ENUM_RoleAttrSwitchType> types) {
    std::string marks = "0,0,0,0,0,0,0,0,0,0,0";
    for (auto type : types) marks[std::size_t(type) * 2] = '1';
    return marks;
}

// Class 0 stands outside the round: it is strong against nobody, and nobody against it.
TEST(Hits, ClassesAreStrongInARound) {
    std::string strong;
    for (int a = 0; a <= 4; ++a)
        for (int b = 0; b <= 4; ++b)
            if (AttributeSwitchRoller::Counters(a, b)) strong += std::to_string(a) + ">" + std::to_string(b) + " ";
    EXPECT_EQ(strong, "1>2 2>3 3>4 4>1 ");
}

// Nothing here is left to chance but the spread of 0 to 2 percent.
TEST_F(RoleTest, HitsAreRolled) {
    using enum ENUM_RoleAttrSwitchType;
    // Chances are drawn from 0 to 100 and a draw equal to the ratio still succeeds, so even a
    // dodge ratio of 0 would work once in 101. Seeing through 1 point takes it below 0, and no
    // attacker with this is ever dodged by chance.
    const std::pair<int, float> seesAll{EnhanceAttr::AgainstDodgeRatio, 1}, hundred{EnhanceAttr::Damage, 100};
    const Enhancements usual{seesAll, hundred};
    const Attributes able{{RoleAttr::Switches, canAll}}, agile{{RoleAttr::Agility, "999"}};
    const Attributes peaceful{{RoleAttr::Switches, canOnly({AgainstDodgeRatio})}};
    // The shock itself is certain, but of its kinds only hanging back is switched on, so the
    // outcome is certain as well.
    const Attributes holdsBack{
        {RoleAttr::Switches, canOnly({Damage, ShockRatio, AgainstDodgeRatio, Shock_HangBackRatio})},
        {RoleAttr::Shock, "999"}};
    // Hits for 100 normally and for 100 + 100 against a class it is strong against, so the damage
    // tells which set of attributes was used.
    auto counters = [](const char* element) {
        return Attributes{{RoleAttr::Switches, canAll}, {RoleAttr::PhysicalProp, element},
                          {RoleAttr::Power, "100"}, {RoleAttr::CounterPower, "100"}};
    };

    struct Case {
        const char* what;
        Attributes attacker;
        Enhancements attackerHas;
        Attributes defender;
        Enhancements defenderHas;
        // Exactly the values that must turn up in the hundred hits, no more and no fewer. With
        // three equally likely values, the chance of missing one is far below one in a billion.
        std::set<int> damage;
        RoleHitOutcome outcome = RoleHitOutcome::None;
        std::optional<TypedValue> skill = {}, bonus = {};
        float factor = 1;
    };

    setCoefficients({{C::Damage_Factor, 1}});
    // The spread multiplies the attack by 1, 1.01 or 1.02, and defence is taken off afterwards:
    // 101 - 40 = 61 and 102 - 40 = 62. Bursts are spread as a whole: 150, 151.5 and 153, with
    // 151.5 going to 152. The skill adds half and the bonus 10 points, so that case begins at 160.
    // In the last case a factor of 0 ends the hit before a dodge is drawn, so its outcome is None
    // even against the agile one.
    const Case cases[] = {
        {"plain", able, usual, {}, {}, {100, 101, 102}},
        {"without the will to hurt", peaceful, usual, {}, {}, {0}},
        {"halves go to the even neighbour", able, usual, {}, {}, {50, 51}, {}, {}, {}, 0.5f},
        {"with a skill and a bonus", able, usual, {}, {}, {160, 162, 163}, {}, TypedValue{0, 50}, TypedValue{1, 10}},
        {"through defence", able, usual, able, {{EnhanceAttr::AgainstDamage, 40}}, {60, 61, 62}},
        {"too much defence", able, usual, able, {{EnhanceAttr::AgainstDamage, 120}}, {0}},
        {"defence that isn't used", able, usual, {}, {{EnhanceAttr::AgainstDamage, 120}}, {100, 101, 102}},
        {"bursts for sure", {{RoleAttr::Switches, canAll}, {RoleAttr::Burst, "999"}},
         {seesAll, hundred, {EnhanceAttr::BurstMultiplying, 0.5f}}, {}, {}, {150, 152, 153}},
        {"dodged for sure", able, usual, agile, {}, {0}, RoleHitOutcome::Dodge},
        {"strong against it", counters("4"), {seesAll}, {{RoleAttr::PhysicalProp, "1"}}, {}, {200, 202, 204}},
        {"the other way round", counters("1"), {seesAll}, {{RoleAttr::PhysicalProp, "4"}}, {}, {100, 101, 102}},
        {"shocks that can only hold back", holdsBack, usual, {}, {}, {100, 101, 102}, RoleHitOutcome::HangBack},
        {"no strength to shock", able, {seesAll, hundred, {EnhanceAttr::ShockRatio, 100}}, {}, {}, {100, 101, 102}},
        {"no attack at all", able, usual, agile, {}, {0}, {}, {}, {}, 0},
    };

    for (auto& c : cases) {
        auto &attacker = role(c.attacker, c.attackerHas), &defender = role(c.defender, c.defenderHas);
        std::set<int> damage;
        for (int i = 0; i < 100; ++i) {
            auto hit = attacker.HitRoller.RollHit(defender, c.skill, c.bonus, c.factor);
            damage.insert(hit.Damage);
            ASSERT_EQ(hit.Outcome, c.outcome) << c.what;
        }
        EXPECT_EQ(damage, c.damage) << c.what;
    }
}

TEST_F(RoleTest, ChancesAreKept) {
    using enum ENUM_RoleAttrSwitchType;
    // With a power of 1 the logarithm adds nothing, so dizziness would have about 30, being
    // repulsed 20 and hanging back the remaining 50. The large divisors keep the level's share
    // small.
    setCoefficients({{C::Repulsed_Start, 20}, {C::Repulsed_LevelDivisor, 100},
                     {C::Dizzy_Start, 30}, {C::Dizzy_LevelDivisor, 100}});
    const Enhancements strong{{EnhanceAttr::Damage, 100},
                              {EnhanceAttr::BurstRatio, 40},
                              {EnhanceAttr::BurstMultiplying, 1}};
    // Dizziness is left out on purpose, so its share has to go to the other two kinds.
    auto shocking = canOnly({Damage, BurstRatio, ShockRatio, Shock_HangBackRatio, Shock_RepulsedRatio});
    auto& attacker = role({{RoleAttr::Switches, shocking}, {RoleAttr::Power, "1"}, {RoleAttr::Shock, "999"}}, strong);
    auto& defender = role({}, {{EnhanceAttr::DodgeRatio, 20}});

    std::map<RoleHitOutcome, int> outcomes;
    int bursts = 0;
    constexpr int hits = 20000;
    for (int i = 0; i < hits; ++i) {
        auto hit = attacker.HitRoller.RollHit(defender, {}, {}, 1);
        ++outcomes[hit.Outcome];
        // Told by the multiplier, which is why the attacker needs a BurstMultiplying above 0.
        bursts += hit.BurstMultiplier > 0;
    }

    // Dodged hits neither burst nor shock, so the other shares are taken of those that landed.
    double landed = hits - outcomes[RoleHitOutcome::Dodge];
    // Over 20000 hits this share strays by about 0.003, so 0.01 leaves more than three times that.
    // Fewer hits would need more room.
    EXPECT_NEAR(outcomes[RoleHitOutcome::Dodge] / double(hits), 21 / 101.0, 0.01);  // 0 to 20 of 0 to 100
    EXPECT_NEAR(bursts / landed, 41 / 101.0, 0.015);
    // 20, and half of what dizziness would have had
    EXPECT_NEAR(outcomes[RoleHitOutcome::Repulsed] / landed, 0.35, 0.015);
    EXPECT_EQ(outcomes[RoleHitOutcome::Dizzy], 0);
    // A shock strength of 999 makes each landed hit a shock of some kind.
    EXPECT_EQ(outcomes[RoleHitOutcome::None], 0);
}

// The same seed gives the same fight.
TEST_F(RoleTest, ChanceBelongsToTheBattle) {
    auto damages = [&] {
        // A context of its own for each run, so the second begins with the seed again instead of
        // going on where the first stopped.
        BattleContext battle(tables, views, 7);
        const Enhancements strong{{EnhanceAttr::Damage, 1000},
                                  {EnhanceAttr::BurstRatio, 50},
                                  {EnhanceAttr::BurstMultiplying, 1}};
        auto fighter = record({{RoleAttr::Switches, canAll}}, strong);
        auto *a = battle.Make<IRole>(battle, fighter), *b = battle.Make<IRole>(battle, fighter);
        // These two are made directly in this battle and not by the fixture's role(), so their
        // attributes are worked out here before they hit.
        a->RecalculateAttributes();
        b->RecalculateAttributes();

        std::vector<int> rolled;
        // Both draw from the same source in turn, so one draw more or fewer by either would shift
        // all the hits that follow. A damage of 1000 makes the spread plain to see.
        for (int i = 0; i < 50; ++i) {
            rolled.push_back(a->HitRoller.RollHit(*b, {}, {}, 1).Damage);
            rolled.push_back(b->HitRoller.RollHit(*a, {}, {}, 1).Damage);
        }
        return rolled;
    };
    EXPECT_EQ(damages(), damages());
}

}  // namespace
}  // namespace pelagor
