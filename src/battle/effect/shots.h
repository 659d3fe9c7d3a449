// Whatever travels and hits on its way: arrows, fireballs, beams, and the glow in which a skill arrives.
// How each kind flies and when it hits stands in one table, shot_kinds.cpp.
#pragma once
#include "battle/body.h"
#include "battle/linked_list.h"
#include "battle/subsystem.h"

namespace pelagor {

class BattleEffectSystem;
class ThrottledBattleSoundQueue;
struct ShotKind;

// What flies, and what is seen and heard where it hits.
struct ShotNodes {
    const SkillActionNode* Flight = nullptr;
    const SkillActionNode* HitEffect = nullptr;
    const SkillActionNode* HitSound = nullptr;
};

class ShootMotionState : public BattleObject {
public:
    ShootMotionState(BattleContext& context, const ShotNodes& nodes, ISkill* skill, IRole& caster, IRole& target,
                     bool isHead);

    BattleContext& Context;
    const ShotNodes Nodes;
    ISkill* const Skill;                            // none: an attack
    IRole& Caster;
    const bool IsHead;                              // of a group: the chain goes on when this one ends
    BattleTransformProxy Place;
    Vec3 Speed;                                     // only of shots that fall

    // ---- the target; once it is gone, the place where it was ----
    IRole* Target() const;
    bool HasLiveTarget() const;
    Vec3 TargetPosition() const;                    // the middle of its body
    float TargetDistance() const;                   // squared, from its body; NoDistance without a target
    Vec3 AimPoint() const { return Skill ? origin_ : TargetPosition(); }  // around which it hits

    int MotionCode() const;
    float FlightSpeed() const;
    float Scale() const;                            // of what is seen

    // ---- its time, by its node or its skill ----
    bool HasBegun() const { return Context.Clock.Passed(beginsAt_); }
    bool IsExpired() const { return Context.Clock.Passed(endsAt_); }
    bool IsDue();                                   // once, or at each interval
    void End() { isOver_ = true; }                  // its chain goes on
    bool IsOver() const { return isOver_; }

    // ---- how it hits ----
    struct Reach {
        float Radius = 0;
        int Count = 0;                              // at most so many roles; a target in reach is hit even at 0
        bool MostInjuredFirst = false;
    } Hits;
    Vec3 FirstTargetPosition;                       // when it was launched
    int HitCount = 0;

private:
    friend class BattleProjectileSystem;
    void setTimes();
    void takeAim();

    const ShotKind& kind_;
    IRole* target_;
    Vec3 lastTargetPosition_;
    Vec3 origin_;
    double beginsAt_ = 0, endsAt_ = 0;
    double nextTick_ = 0;
    float interval_ = 0;
    bool isFirstTick_ = true;
    bool isOver_ = false;
};

class BattleProjectileSystem : public BattleSubsystemBase {
public:
    BattleProjectileSystem(BattleContext& context, BattleEffectSystem& effects, ThrottledBattleSoundQueue& sounds)
        : BattleSubsystemBase(context), effects_(effects), sounds_(sounds) {}

    // Launches one shot for the node, and one for each node that begins with it.
    void Launch(const ShotNodes& nodes, ISkill* skill, IRole& caster, IRole& target);
    // Who can be hit.
    void SetRoles(const PGLinkedList<IRole>& soldiers, const PGLinkedList<IRole>& enemies) {
        roles_[PlayerCamp] = &soldiers;
        roles_[EnemyCamp] = &enemies;
    }
    void Update() override;
    void Release() override;

    // ---- for the kinds of shots ----
    void HitTarget(ShootMotionState& shot);                  // it alone
    void HitAt(ShootMotionState& shot, Vec3 point);          // the target, if it is near enough, and others around
    void HitAllAround(ShootMotionState& shot);               // wherever the shot is

private:
    void begin(const ShotNodes& nodes, ISkill* skill, IRole& caster, IRole& target, bool isHead);
    bool flyOn(ShootMotionState& shot);                      // one frame; false at its end
    void launchNext(const ShootMotionState& shot);
    void showHit(ShootMotionState& shot);
    void hitMostInjured(ShootMotionState& shot, Vec3 point);
    void hitAround(ShootMotionState& shot, Vec3 point);
    void hit(ShootMotionState& shot, IRole& role);
    bool canHit(const ShootMotionState& shot, const IRole& role, Vec3 point) const;
    const PGLinkedList<IRole>* rolesOf(const ShootMotionState& shot) const;

    BattleEffectSystem& effects_;
    ThrottledBattleSoundQueue& sounds_;
    const PGLinkedList<IRole>* roles_[2] = {};               // none on screens where roles only pose
    PGLinkedList<ShootMotionState> live_;
};

}  // namespace pelagor
