// The skills that hold a role, and what they do to it meanwhile.
#pragma once
#include "battle/skill/skill.h"
#include "config/attribute_modifier.h"

namespace pelagor {

// The actions of skills, as the tables number them. skill_actions.cpp has what each of them does.
namespace SkillAction {
enum : int {
    CasterHP = 1, HPOverTime, AcceptHP, FullHP, Shield = 6, MoveInterval, AttackInterval, Damage, NextAttack, HitBurst, HitTaken, GrowingDamage, Drain,
    MoreHealing, MorePain, RepeatedHit = 20, Block, LifeSteal, Dispel, Revive, CounterAttack, Taunt, SplashCount, DamageToTowers, ShiftOnPath,
    DamageShare, Occupied, TargetHP, BlockMany, GroupWard, DamageToClass, HitTakenByClass, DamageToKind, HitTakenByKind,
    Repulse = 40, Controlled, Frozen, Silence, HitProof = 46, TurnSides, Kill, BurstMultiplying = 60, BurstRatio, ShockRatio, DodgeRatio,
    AgainstDamage, AgainstBurstRatio, AgainstShockRatio, AgainstDodgeRatio, Summon = 80, ReplaceNow, ReplaceByMerge,
    SuppliesForPain = 102, CooldownOnDamage, Codes
};
}

class RoleSkillRegistry {
public:
    explicit RoleSkillRegistry(IRole& owner) : owner_(owner) {}

    bool TryAccept(ISkill& skill);
    void Release(ISkill& skill);
    void ReleaseAll();

    bool Has(int action) const { return entries_[std::size_t(action)].count > 0; }
    int StateCode() const;                                               // Frozen, else Controlled, else 0
    const AttributeModifier* Modifier(int action, int index) const;
    std::vector<ISkill*> RandomSkillsOfGroup(int group, int count) const;
    std::vector<ISkill*> EndingWith(int event) const;                    // those of one code whose condition holds at this event

private:
    struct Entry {
        int count = 0;
        std::vector<const SkillEffectSpec*> specs;
        TypedValueGroupList combined;
    };
    IRole& owner_;
    std::array<Entry, SkillAction::Codes> entries_;
    OrderedMap<int, std::vector<ISkill*>> byCode_;
    std::map<int, std::vector<ISkill*>> byGroup_;
};

}  // namespace pelagor
