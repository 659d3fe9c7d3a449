// The numbers that a role fights with. Its record gives the bases, level and phase raise them, coefficients make combat
// attributes of them, and skills change what is read, at the moment when it is read.
#pragma once
#include "config/attribute_modifier.h"
#include "config/roles.h"

#include <array>
#include <map>
#include <memory>

namespace pelagor {

class IRole;
class RoleAttrCoefficientTable;
class RoleSkillRegistry;

enum class RoleCalcAttrType {
    FullHP, Damage, BurstRatio, BurstMultiplying, ShockRatio, Shock_HangBackRatio, Shock_DizzyRatio, Shock_RepulsedRatio,
    DodgeRatio, AgainstDamage, AgainstBurstRatio, AgainstShockRatio, AgainstDodgeRatio
};
inline constexpr std::size_t calcAttrTypes = 13;

class LeveledRoleProperties {
public:
    LeveledRoleProperties(const Data_Role& record, const RoleSkillRegistry& skills);

    int Level = 1, Phase = 1;
    int RoleCode() const { return code_; }
    int RoleKind() const { return kind_; }
    int RoleClass() const { return class_; }  // who is strong against whom
    int RoleFlags() const { return flags_; }
    int CampType() const { return camp_; }
    const Data_Role& Record() const { return record_; }

    bool IsSwitchOn(ENUM_RoleAttrSwitchType type) const { return record_.GetSwitch(type); }
    int StrengthLevel(ENUM_RoleAttrStrengthType type) const { return record_.GetStrength(type); }
    float GetFloat(int attr) const;                                            // as the level has raised it
    void ApplyLevelUpgrade(int level, int phase);                              // beyond the highest ones nothing changes

    float ModifierDelta(int actionCode, int index, float base) const;          // what skills add
    float ApplyStatus(int actionCode, float value) const;                      // never below 0
    float EnhancementSum(int attr, float base) const;                          // what technologies and the like add

    float AttackInterval() const;                                              // milliseconds, as are the next two
    float AttackMotionTime() const;
    float MoveInterval() const;                                                // for one unit; the least is 100
    float AttackDistance() const;
    float AttackDistanceSquared() const;                                       // of those whom it reaches; no limit without one
    float SightSquared() const;
    float SplashRadius() const;
    float SplashCount() const;
    float MaxAttackers() const;

private:
    const Data_Role& record_;
    const RoleSkillRegistry& skills_;
    std::map<int, float> raised_;
    int code_, kind_, class_, flags_, camp_;
    mutable float reachSquared_ = -1, sightSquared_ = -1;
};

class RoleAttributeSet {
public:
    RoleAttributeSet(const LeveledRoleProperties& properties, const RoleAttrCoefficientTable& coefficients) : properties_(properties), coefficients_(coefficients) {}

    float Get(RoleCalcAttrType kind) const { return values_[std::size_t(kind)]; }
    float Enhance(RoleCalcAttrType kind) const;                                // what enhancements add to it
    float Total(RoleCalcAttrType kind) const { return Get(kind) + Enhance(kind); }
    float ModifiedTotal(RoleCalcAttrType kind) const;                          // with what skills do to it
    int FullHP() const;
    float DamageBonus(const IRole& target, float base, const std::optional<TypedValue>& a, const std::optional<TypedValue>& b);

protected:
    const LeveledRoleProperties& properties_;
    const RoleAttrCoefficientTable& coefficients_;
    std::array<float, calcAttrTypes> values_{};
    std::array<float, 8> bases_{};                                             // by ENUM_RoleAttrStrengthType
    float growingBonus_ = 0;
};

class RoleAttrCalculator : public RoleAttributeSet {
public:
    using RoleAttributeSet::RoleAttributeSet;
    virtual ~RoleAttrCalculator() = default;
    void Calculate();                                                          // anew, from the record, level and phase

protected:
    virtual void readBases();
};

// With what the role has against classes that it is strong against.
class RoleAttrCalculatorExt : public RoleAttrCalculator {
public:
    using RoleAttrCalculator::RoleAttrCalculator;

private:
    void readBases() override;
};

}  // namespace pelagor
