// What a role does: whom it wants, what it is busy with, and which skill it casts. Once a frame it looks for targets
// and goes on with its state; states (states.h) call back to move, strike and change.
//
// Kinds of controllers differ in the states that they take at each turn of events: controller.cpp has a table of them.
#pragma once
#include "battle/behaviour/attackers.h"
#include "battle/behaviour/merge.h"
#include "battle/behaviour/states.h"
#include "battle/behaviour/targets.h"
#include "battle/role.h"
#include "battle/role/model_record.h"
#include "battle/skill/actions.h"

namespace pelagor {

class BattleFactoryHub;

enum class ControllerKind { Combat, Passive, SoulStone, Tower, Showcase };

class RoleBehaviourController : public BattleObject {
public:
    // Without a hub nothing is heard, seen or cast. In showcases all roles only show what they can do.
    RoleBehaviourController(IRole& role, BattleFactoryHub* hub, bool isShowcase = false);
    ~RoleBehaviourController() override;

    IRole& Role() const { return role_; }

    // ---- turns of events ----
    void ChangeToStopMotion() { turn(&StateTurns::StopMotion); }
    void ChangeToSpawn() { turn(&StateTurns::Spawn); }
    void ChangeToIdle();
    void ChangeToWalk() { turn(&StateTurns::Walk); }
    void ChangeToCooldown();
    void ChangeToAttack();
    void ChangeToAttackCode(int code);                     // does nothing outside showcases
    void ChangeToHurt() { turn(&StateTurns::Hurt); }
    void ChangeToChase() { turn(&StateTurns::Chase); }
    void ChangeToControlled() { turn(&StateTurns::Controlled); }
    void ChangeToHitReaction1() { turn(&StateTurns::Reaction1); }
    void ChangeToHitReaction2() { turn(&StateTurns::Reaction2); }
    void ChangeToHitReaction3() { turn(&StateTurns::Reaction3); }
    void ChangeToFrozen() { turn(&StateTurns::Frozen); }
    void ChangeToDeath() { turn(&StateTurns::Death); }
    void ChangeToSkillCast() { turn(&StateTurns::Cast); }
    void ChangeToRepeatedHit(int code, float radius, float count, TypedValue value);
    void ChangeToRevive() { turn(&StateTurns::Revive); }
    void ChangeToForcedChase() { turn(&StateTurns::ForcedChase); }
    void ChangeToMergeWalk() { turn(&StateTurns::MergeWalk); }
    void StandIdle() { SetState(StateKind::Pose); }        // whatever happens around it
    void CastAt(IRole& target);                            // its first skill, to show it
    void EndFight(StateKind pose);                         // Victory or Defeat, for good
    void SetState(StateKind kind, const StateValues& values = {});  // the role's present condition may refuse it
    const RoleState* CurrentState() const { return state_; }

    // ---- its frame ----
    void UpdateFrame(const RoleList& enemies, const RoleList& allies);
    void UpdateAI();                                       // while nobody fights
    void OnRoleDied();
    void Reset();                                          // when the role goes

    // ---- targets ----
    void ClearTargets();
    IRole* AttackTarget() const { return targets_.AttackSlot.Target(); }
    IRole* ChaseTarget() const { return targets_.ChaseSlot.Target(); }
    bool AcceptsAttacker() const { return role_.AsTarget.AcceptsAttacker(); }
    bool MayTarget(const IRole& target) const { return targets_.CanReach(target); }
    void AddAttacker(const IRole& attacker) { attackers_.Add(attacker); }
    void RemoveAttacker(const IRole& attacker) { attackers_.Remove(attacker); }
    int AttackerCount() const { return attackers_.Count(); }
    int GetSlot(const IRole& attacker) { return attackers_.PlaceOf(attacker); }
    void SetSlot(const IRole& attacker, int slot) { attackers_.Move(attacker, slot); }
    void ForceTarget(IRole& target, double until);
    void TauntAround(const ISkill& skill, IRole* first, int count, float range);

    // ---- skills ----
    // Something has happened that skills may wait for; true when one was cast. Events: battle/skill/events.h.
    bool TrySkillTrigger(int event, IRole* about = nullptr, std::optional<int> number = {});
    void Arrive();                                         // into the fight, or back from the dead
    bool HasSkillTarget(int event) const;
    void EndSkillsForTrigger(int event);
    void TriggerAttackVariant(int actionCode);
    void LaunchSelectedSkill();

    // ---- being hit ----
    void ReactToHit(RoleHitOutcome outcome);
    void OnKilledBy(IRole& attacker);
    void OnDamaged();

    // ---- merges ----
    MergeParty Merge;
    void StartMerge(const ISkill& skill);
    bool AwaitsMembers();                                  // until all have come or fallen
    bool IsReserved() const;                               // taken for a merge, or by a skill

    // ---- what skills do to the role over time ----
    void AddTimedEffect(TimedEffectBase& effect) { timedEffects_.add(effect); }
    void RemoveTimedEffectsOfSkill(int skillInstance);

private:
    friend class RoleState;
    friend struct StateRules;
    using Turn = StateKind StateTurns::*;

    void turn(Turn what, const StateValues& values = {});
    bool canEnter(StateKind kind) const;
    bool hasSkill(int skillAction) const;
    void end(TimedEffectBase& effect);
    RoleActionTable& actions() const { return role_.ModelInfo->ActionTable; }

    void turnSides();                                      // a skill has made it do so, or has ended
    void searchTargets(const RoleList& roles);
    void refreshTargets();                                 // of soul stones
    bool forcedTargetHolds();                              // taunt.cpp

    // merge.cpp
    bool followMergeLeader();
    bool canClaim(const IRole& role, float range) const;
    bool claimMembers(const SkillTargetSelector& selector);

    // deeds.cpp
    MotionStatus perform(int code, float speed);
    bool moveToward(const IRole& role);
    void applyActionHit(const SkillActionNode& node);
    void shoot(int action, int mostTargets);
    void applyRadiusHit(float radius, int count, const std::optional<TypedValue>& value, float factor);
    std::vector<IRole*> splashTargets(IRole* main, float radius, int count) const;

    // casting.cpp
    bool mayCast() const;
    void castOnArrival();
    bool engage(SkillTargetSelector& selector);
    void launchFirstSkillAt(IRole& target);
    IRole* findSkillTarget(const SkillTargetSelector& selector) const;

    IRole& role_;
    BattleFactoryHub* hub_;
    const ControllerKind kind_;
    RoleState* state_ = nullptr;
    const RoleList* enemies_ = nullptr;                      // of the last frame
    const RoleList* allies_ = nullptr;
    bool hasTurnedSides_ = false;
    StateKind lastPose_ = StateKind::None;                   // once the fight is over
    int shownAction_ = 0;                                    // whose effects and sounds were begun

    Attackers attackers_;
    Targets targets_;
    double forcedUntil_ = 0;

    std::vector<SkillTargetSelector*> forArrival_;           // skills that haven't had their turn yet
    SkillTargetSelector* selectedSkill_ = nullptr;
    IRole* skillTarget_ = nullptr;
    PGLinkedList<TimedEffectBase> timedEffects_;
};

}  // namespace pelagor
