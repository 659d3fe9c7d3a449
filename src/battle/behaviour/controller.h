// What a role does: whom it wants, what it is busy with, and which skill it casts. Once a frame it looks for targets and goes on
// with its state; states call back to move, strike and change.
//
// Kinds of controllers differ in what they do at each turn of events: controllers.cpp has one table for all.
#pragma once
#include "battle/behaviour/targets.h"
#include "battle/role.h"
#include "battle/role/model_record.h"

#include <set>

namespace pelagor {

class BattleFactoryHub;

class RoleBehaviourController : public BattleObject {
public:
    enum class Kind { Combat, Passive, NearestTarget, Tower, Showcase };
    // In the mode of showcases all roles only show their model.
    static std::unique_ptr<RoleBehaviourController> Create(IRole& role, BattleFactoryHub* hub, bool isShowcase = false);

    RoleBehaviourController(IRole& role, BattleFactoryHub* hub, Kind kind);
    ~RoleBehaviourController() override;

    // ---- turns of events ----
    void ChangeToStopMotion();
    void ChangeToSpawn();
    void ChangeToIdle();
    void ChangeToWalk();
    void ChangeToCooldown();
    void ChangeToAttack();
    void ChangeToAttackCode(int code);                     // of showcases
    void ChangeToHurt();
    void ChangeToChase();
    void ChangeToControlled();
    void ChangeToHitReaction1();
    void ChangeToHitReaction2();
    void ChangeToHitReaction3();
    void ChangeToFrozen();
    void ChangeToDeath();
    void ChangeToSkillCast();
    void ChangeToRepeatedHit(int code, float radius, float count, std::optional<TypedValue> value);
    void ChangeToRevive();
    void ChangeToForcedChase();
    void ChangeToMergeWalk();
    void SetState(RoleStateBase* state);                   // the role's present condition may refuse it
    const RoleStateBase* CurrentState() const { return state_; }
    void EnterWinningState();
    void EnterLosingState();

    // ---- its frame ----
    void UpdateFrame(const RoleList& enemies, const RoleList& allies);
    void UpdateAI();
    void Reset();                                          // when the role goes
    void OnRoleDied();

    // ---- targets ----
    void ClearTargets();
    IRole* AttackTarget() const { return attackSlot_.Target(); }
    bool AcceptsAttacker() const;
    bool IsReserved() const;                               // taken for a merge
    void AddAttacker(const IRole& attacker) { attackers_.insert(attacker.InstanceID); }
    void RemoveAttacker(const IRole& attacker);
    int AttackerCount() const { return int(attackers_.size()); }
    int GetSlot(const IRole& attacker);                    // of the eight places around this role
    void SetSlot(const IRole& attacker, int slot);
    void ForceTarget(IRole& target, double until);
    void TauntAround(const ISkill& skill, IRole* first, int count, float range);

    // ---- skills ----
    // Something has happened that skills may wait for; true when one was cast. Events: battle/skill/events.h.
    bool TrySkillTrigger(int event, IRole* about = nullptr, std::optional<int> number = {});
    bool HasSkillTarget(int event) const;
    void EndSkillsForTrigger(int event);
    void TriggerAttackVariant(int actionCode);
    float NextSkillCoolDownTime() const;
    float NextSkillCoolDownInterval() const;

    // ---- being hit ----
    void OnAttacked();
    void ReactToHit(RoleHitOutcome outcome);
    void OnKilledBy(IRole& attacker);
    void OnNoDamage();
    void OnDamaged();
    float ShareDamage(float amount);                       // what is left for this role
    void SetDamageShare(IRole* role, TypedValue value);
    void SetDamageEvent(TypedValue step, float value);
    void AccumulateDamageEvent(int amount);
    void SetDamageSkill(TypedValue step, TypedValue value, int event);
    void AccumulateDamageSkill(int amount);

    // ---- merges: the leader calls its members, they come and are absorbed ----
    void StartMerge();
    bool MergeComplete() const { return mergeComplete_; }

    // ---- what skills do to the role over time ----
    void AddTimedEffect(TimedEffectBase& effect);
    void RemoveTimedEffect(TimedEffectBase& effect);
    void RemoveTimedEffectsOfSkill(int skillInstance);

    IRole& Role() const { return role_; }

private:
    friend class RoleStateBase;                            // and all states, through it

    IRole& role_;
    BattleFactoryHub* hub_;                                // none in a picture: nothing is heard, seen or cast
    Kind kind_;
    RoleStateBase* state_ = nullptr;
    RoleTargetTracker attackSlot_, chaseSlot_, forcedSlot_;
    std::set<int> attackers_;                              // who have this role in their attack slot
    bool mergeComplete_ = false;
};

}  // namespace pelagor
