/*
 * Turns a role's record, level and skills into the numbers that a fight reads. The properties keep
 * a copy of the record's numbers, raised by level, and ask the skill registry for changes at each
 * read, so a skill that ends leaves nothing to undo in them. The attribute set holds strengths and
 * the combat values that Calculate makes of them, and reads level and skills through the
 * properties. Those values are stored, so Calculate must run again after a change of level or
 * phase.
 */
#include "battle/role/attributes.h"

#include "battle/role.h"
#include "battle/skill/registry.h"
#include "config/heroes/coefficients.h"
#include "core/global_state.h"

namespace pelagor {

using Calc = RoleCalcAttrType;

// ---- what the record, the level and skills say ----

LeveledRoleProperties::LeveledRoleProperties(const Data_Role& record, const RoleSkillRegistry& skills)
    : Level(record.RecordCurrentLevel()),
      Phase(record.Phase()),
      record_(record),
      skills_(skills),
      code_(record.Code()),
      kind_(record.RoleClass()),
      element_(record.PhysicalProp()),
      flags_(record.BehaviorMode()),
      camp_(record.CodeRangeFlag()) {
    for (int i = 0; i < numbers; ++i) numbers_[std::size_t(i)] = record.Attrs.Real(firstNumber + i);
    measure();
}

// Each number starts again from the record, plus the growth from the record's level to the new
// one, so going to 5 and then to 7 gives the same numbers as going to 7 at once. A phase of 0 or
// less, such as SamePhase, keeps the present one.
void LeveledRoleProperties::ApplyLevelUpgrade(int level, int phase) {
    if (level > GlobalState::MaxRoleLevel || phase > GlobalState::MaxRoleVisualLevel) return;
    Level = level;
    if (phase > 0) Phase = phase;
    if (!record_.Upgrades) return;

    for (auto& [attr, growth] : *record_.Upgrades) {
        if (attr < firstNumber || attr >= firstNumber + numbers) continue;
        float grown = growth.SumLevelValues(record_.RecordCurrentLevel(), level);
        numbers_[std::size_t(attr - firstNumber)] = record_.Attrs.Real(attr) + grown;
    }
    measure();
}

// Must run after each change of numbers_, because range checks read these stored squares. A reach
// of 4 becomes (4 + 1)² = 25, a sight of 4 becomes 16.
void LeveledRoleProperties::measure() {
    auto squared = [](float distance, float more) {
        constexpr float noLimit = std::numeric_limits<float>::max();
        return distance > 0 ? (distance + more) * (distance + more) : noLimit;
    };
    reachSquared_ = squared(AttackDistance(), 1);
    sightSquared_ = squared(GetFloat(RoleAttr::SightRange), 0);
}

bool LeveledRoleProperties::HasStatus(int actionCode) const { return skills_.Has(actionCode); }

float LeveledRoleProperties::ModifierDelta(int actionCode, int index, float base) const {
    auto modifier = skills_.Modifier(actionCode, index);
    return modifier ? modifier->Delta(base) : 0;
}

float LeveledRoleProperties::ApplyStatus(int actionCode, float value) const {
    return std::max(value + ModifierDelta(actionCode, 0, value), 0.0f);
}

float LeveledRoleProperties::AttackInterval() const {
    return ApplyStatus(SkillAction::AttackInterval, GetFloat(RoleAttr::AttackInterval));
}

float LeveledRoleProperties::SplashCount() const {
    return ApplyStatus(SkillAction::SplashCount, GetFloat(RoleAttr::SplashCount));
}

float LeveledRoleProperties::MoveInterval() const {
    float interval = ApplyStatus(SkillAction::MoveInterval, GetFloat(RoleAttr::MoveInterval));
    // An interval of 40 becomes 100, but 0 has to pass the floor untouched, or a role that stands
    // still would walk.
    return interval > 0 ? std::max(interval, 100.0f) : 0;  // 0 stands still
}

// ---- what comes of it in a fight ----

namespace {

// What changes a combat attribute besides its strength.
// Enhancements are numbered in another order: a burst's multiplier comes before its ratio.
struct Change {
    int enhancement = 0;
    int status = 0;
};
// Rows follow the order of RoleCalcAttrType, which is their index. The three empty ones are the
// parts of a shock. Damage has no status here, since DamageBonus adds what skills do to it.
constexpr Change changes[CalcAttrTypeCount] = {
    {EnhanceAttr::FullHP, SkillAction::FullHP},
    {EnhanceAttr::Damage},
    {EnhanceAttr::BurstRatio, SkillAction::BurstRatio},
    {EnhanceAttr::BurstMultiplying, SkillAction::BurstMultiplying},
    {EnhanceAttr::ShockRatio, SkillAction::ShockRatio},
    {},
    {},
    {},
    {EnhanceAttr::DodgeRatio, SkillAction::DodgeRatio},
    {EnhanceAttr::AgainstDamage, SkillAction::AgainstDamage},
    {EnhanceAttr::AgainstBurstRatio, SkillAction::AgainstBurstRatio},
    {EnhanceAttr::AgainstShockRatio, SkillAction::AgainstShockRatio},
    {EnhanceAttr::AgainstDodgeRatio, SkillAction::AgainstDodgeRatio},
};

// By ENUM_RoleAttrStrengthType. The 0 is for Physique: no opponent gives a role more life.
constexpr int counterBonuses[8] = {
    RoleAttr::CounterPower, RoleAttr::CounterBurst, RoleAttr::CounterShock, RoleAttr::CounterAgility,
    0, RoleAttr::CounterDefense, RoleAttr::CounterEndurance, RoleAttr::CounterPrecision};

}  // namespace

RoleAttributeSet::RoleAttributeSet(const LeveledRoleProperties& properties,
                                   const RoleAttrCoefficientTable& coefficients, bool isForCounters)
    : properties_(properties), coefficients_(coefficients) {
    auto& attrs = properties.Record().Attrs;
    for (std::size_t i = 0; i < bases_.size(); ++i) {
        bases_[i] = attrs.Real(RoleAttr::Power + int(i));
        if (isForCounters && counterBonuses[i]) bases_[i] += attrs.Real(counterBonuses[i]);
    }
}

// Needs finished values_, since an addition may depend on the value it raises. The result is
// stored apart from the value, so a second run replaces it and doesn't add to it.
void RoleAttributeSet::addTechnologies() {
    for (std::size_t i = 0; i < values_.size(); ++i) {
        int code = changes[i].enhancement;
        if (code) enhancements_[i] = properties_.Record().AdditionOf(code, values_[i]);
    }
}

float RoleAttributeSet::ModifiedTotal(Calc kind) const {
    return properties_.ApplyStatus(changes[std::size_t(kind)].status, Total(kind));
}

int RoleAttributeSet::FullHP() const { return RoundedAmount(ModifiedTotal(Calc::FullHP)); }

// Returns only what comes on top of the base. Each part is worked out from the same base, so parts
// add up and don't compound: two that give 10 each for a base of 100 make 20.
float RoleAttributeSet::DamageBonus(const IRole& target, float base, const std::optional<TypedValue>& skillValue,
                                    const std::optional<TypedValue>& attackBonus) {
    auto added = [&](int action, int index) { return properties_.ModifierDelta(action, index, base); };

    // This bonus grows with every attack, for as long as its skill lasts.
    bool isGrowing = properties_.HasStatus(SkillAction::GrowingDamage);
    // Changes state, so call it once for each blow: a delta of 5 gives 5, 10, 15. The sum falls
    // back to 0 at the first call that finds the skill gone.
    growingBonus_ = isGrowing ? growingBonus_ + added(SkillAction::GrowingDamage, 0) : 0;

    float bonus = added(SkillAction::Damage, 0) + growingBonus_;
    // Elements count from 1 and the modifier's index from 0, while kinds below serve as the index
    // unchanged.
    bonus += added(SkillAction::DamageToElement, target.Properties.Element() - 1);
    bonus += added(SkillAction::DamageToKind, target.RoleKind());
    if (target.IsTowerKind) bonus += added(SkillAction::DamageToTowers, 0);
    if (skillValue) bonus += skillValue->Resolve(base);
    if (attackBonus) bonus += attackBonus->Resolve(base);
    return bonus;
}

}  // namespace pelagor
