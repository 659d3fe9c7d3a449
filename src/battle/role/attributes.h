// The numbers that a role fights with. Its record gives the bases, level and phase raise them, coefficients make combat
// attributes of them, and skills change what is read, at the moment when it is read.
#pragma once
#include "base/numbers.h"
#include "config/heroes/attribute_modifier.h"
#include "config/heroes/roles.h"

#include <algorithm>
#include <array>

namespace pelagor {

class IRole;
class RoleAttrCoefficientTable;
class RoleSkillRegistry;

// A whole amount of life or damage. Tables may name more than anybody has, to mean all of it.
// It is kept within limits, so that the sum of two amounts still fits an int.
inline int RoundedAmount(double value) { return wholeHalfEven(std::clamp(value, -1e9, 1e9)); }

inline constexpr float SureStrength = 999;  // a role with so much of that strength always dodges, bursts or shocks

enum class RoleCalcAttrType {
    FullHP, Damage, BurstRatio, BurstMultiplying,
    ShockRatio, Shock_HangBackRatio, Shock_DizzyRatio, Shock_RepulsedRatio,
    DodgeRatio, AgainstDamage, AgainstBurstRatio, AgainstShockRatio, AgainstDodgeRatio
};
inline constexpr std::size_t CalcAttrTypeCount = 13;

class LeveledRoleProperties {
public:
    LeveledRoleProperties(const Data_Role& record, const RoleSkillRegistry& skills);

    int Level, Phase;
    int RoleCode() const { return code_; }
    int RoleKind() const { return kind_; }
    int Element() const { return element_; }  // decides who is strong against whom
    int RoleFlags() const { return flags_; }
    int CampType() const { return camp_; }
    const Data_Role& Record() const { return record_; }

    bool IsSwitchOn(ENUM_RoleAttrSwitchType type) const { return record_.GetSwitch(type); }
    int StrengthLevel(ENUM_RoleAttrStrengthType type) const { return record_.GetStrength(type); }
    // The number of an attribute from 31000 on, as the level has raised it.
    float GetFloat(int attr) const { return numbers_[std::size_t(attr - firstNumber)]; }
    void ApplyLevelUpgrade(int level, int phase);                      // does nothing beyond the highest level or phase

    bool HasStatus(int actionCode) const;                              // whether a skill does this to it
    float ModifierDelta(int actionCode, int index, float base) const;  // what skills add
    float ApplyStatus(int actionCode, float value) const;              // the value as skills change it, never below 0

    float AttackInterval() const;                                      // milliseconds, as are the next two
    float AttackMotionTime() const { return GetFloat(RoleAttr::AttackMotionTime); }
    float MoveInterval() const;                                        // for one unit, at least 100; 0: it stands still
    float AttackDistance() const { return GetFloat(RoleAttr::AttackDistance); }
    float AttackDistanceSquared() const { return reachSquared_; }      // (distance + 1)²; a distance of 0 has no limit
    float SightSquared() const { return sightSquared_; }
    float SplashRadius() const { return GetFloat(RoleAttr::SplashRange); }
    float SplashCount() const;
    float MaxAttackers() const { return GetFloat(RoleAttr::MaxAttackers); }

private:
    static constexpr int firstNumber = RoleAttr::AttackInterval, numbers = 30;
    void measure();

    const Data_Role& record_;
    const RoleSkillRegistry& skills_;
    std::array<float, numbers> numbers_{};                             // read many times a frame
    const int code_;
    const int kind_;
    const int element_;
    const int flags_;
    const int camp_;
    float reachSquared_, sightSquared_;
};

class RoleAttributeSet {
public:
    // A role has two sets: one with more of most strengths, against those whom it is strong against, and one against
    // all others.
    RoleAttributeSet(const LeveledRoleProperties& properties, const RoleAttrCoefficientTable& coefficients,
                     bool isForCounters = false);
    void Calculate();  // anew, from the record, level and phase

    float StrengthBase(ENUM_RoleAttrStrengthType type) const { return bases_[std::size_t(type)]; }
    float Get(RoleCalcAttrType kind) const { return values_[std::size_t(kind)]; }
    // What technologies and the like add.
    float Enhance(RoleCalcAttrType kind) const { return enhancements_[std::size_t(kind)]; }
    float Total(RoleCalcAttrType kind) const { return Get(kind) + Enhance(kind); }
    // The total as skills change it at the moment.
    float ModifiedTotal(RoleCalcAttrType kind) const;
    int FullHP() const;
    float DamageBonus(const IRole& target, float base, const std::optional<TypedValue>& skillValue,
                      const std::optional<TypedValue>& attackBonus);

private:
    void addTechnologies();

    const LeveledRoleProperties& properties_;
    const RoleAttrCoefficientTable& coefficients_;
    std::array<float, 8> bases_;  // by ENUM_RoleAttrStrengthType
    std::array<float, CalcAttrTypeCount> values_{}, enhancements_{};
    float growingBonus_ = 0;
};

}  // namespace pelagor
