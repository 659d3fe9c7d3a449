// Whatever travels and hits on its way: arrows, fireballs, beams, and the clouds in which skills arrive. How a kind of shot
// flies and when it hits stands in one table, shot_motions.cpp.
#pragma once
#include "battle/body.h"
#include "battle/linked_list.h"
#include "battle/manager/subsystem.h"

namespace pelagor {

class IRole;
class ISkill;
class SkillActionNode;

// The nodes of one shot: what flies, and what is seen and heard where it hits.
struct ShotNodes {
    const SkillActionNode* flight = nullptr;
    const SkillActionNode* hitEffect = nullptr;
    const SkillActionNode* hitSound = nullptr;
};

class ShootMotionState : public BattleObject, public Living {
public:
    ShootMotionState(BattleContext& context, const ShotNodes& nodes, ISkill* skill, IRole& caster, IRole& target);

    BattleContext& Context;
    const ShotNodes Nodes;
    ISkill* const Skill;                      // none: an attack
    IRole& Caster;
    BattleTransformProxy Place;

    IRole* Target() const;                    // none once it is gone; the shot then flies to where it was
    Vec3 TargetPosition() const;
    int MotionCode() const;
    float FlightSpeed() const;
    float Scale() const;
    void Finish();

private:
    friend class BattleProjectileSystem;
    IRole* target_;
    Vec3 lastTargetPosition_;
    bool isFinished_ = false;
};

class BattleProjectileSystem : public BattleSubsystemBase {
public:
    using BattleSubsystemBase::BattleSubsystemBase;

    // One shot for the node and for each that begins with it. The chain goes on when the first one ends.
    void Launch(const ShotNodes& nodes, ISkill* skill, IRole& caster, IRole& target);
    void SetRoles(const PGLinkedList<IRole>& camp0, const PGLinkedList<IRole>& camp1) { roles_[0] = &camp0, roles_[1] = &camp1; }  // who can be hit
    void Update() override;
    void Release() override;

private:
    const PGLinkedList<IRole>* roles_[2] = {};
    PGLinkedList<ShootMotionState> live_;
};

}  // namespace pelagor
