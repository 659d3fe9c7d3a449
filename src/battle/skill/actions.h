// What skills do to a role: when they reach it, when it takes them on, and when they leave it.
#pragma once
#include <vector>

namespace pelagor {

class Data_Skill;
class IRole;
class ISkill;

// As the tables number them.
struct SkillAction {
    enum : int {
        CasterHP = 1, HPOverTime, AcceptHP, FullHP, Shield = 6, MoveInterval, AttackInterval, Damage, NextAttack,
        HitBurst, HitTaken, GrowingDamage, Drain, MoreHealing, MorePain,
        RepeatedHit = 20, Block, LifeSteal, Dispel, Revive, CounterAttack, Taunt, SplashCount, DamageToTowers,
        ShiftOnPath,
        DamageShare, Occupied, HPOfMostInjured, BlockOfMostInjured,  // see LooksForMostInjured
        GroupWard, DamageToElement, HitTakenByElement, DamageToKind, HitTakenByKind,
        Repulse = 40, Controlled, Frozen, Silence, HitProof = 46, TurnSides, Kill,
        BurstMultiplying = 60, BurstRatio, ShockRatio, DodgeRatio,
        AgainstDamage, AgainstBurstRatio, AgainstShockRatio, AgainstDodgeRatio,
        Summon = 80, ReplaceNow, ReplaceByMerge, SuppliesForPain = 102, CooldownOnDamage,
        Codes
    };
};

bool LooksForMostInjured(const Data_Skill& skill);      // it chooses and hits those first
std::vector<int> IdleActions(const Data_Skill& skill);  // that do nothing where they stand: a mistake in the tables

void OnSkillApplied(ISkill& skill, IRole& target);   // it has reached the role
void OnSkillAccepted(ISkill& skill, IRole& target);  // the role takes it on
void OnSkillReleased(ISkill& skill, IRole& target);  // the role is free of it

}  // namespace pelagor
