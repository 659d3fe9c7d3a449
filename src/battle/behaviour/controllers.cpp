/*
 * Decides which state a role enters and runs its frame. turn() finds the state in the table row of
 * the role's kind, which is fixed at construction; SetState() asks canEnter(), lets the new state
 * enter and retires the one before. UpdateFrame() notes the lists of both sides, seeks targets,
 * casts what waits for arrival and ticks the state, then the timed effects, so a state acts on
 * targets found in the same frame. OnRoleDied() and Reset() clear targets and merges before the
 * state changes or goes.
 */
#include "battle/behaviour/controller.h"
#include "battle/skill/events.h"
#include "battle/skill/registry.h"
#include "battle/skill/timed_effect.h"
#include "config/all_tables.h"
#include "config/heroes/coefficients.h"

#include <bit>

namespace pelagor {

namespace {

using enum StateKind;

// By ControllerKind. What passive roles, soul stones and towers do comes from skills and from outside.
constexpr StateTurns turns[] = {
    {.stopMotion = StopMotion, .spawn = Spawn, .idle = Idle, .walk = Walk, .cooldown = Cooldown, .attack = Attack, .chase = Chase,
     .death = Death, .cast = Cast, .repeatedHit = RepeatedHit, .hurt = Hurt, .controlled = Controlled, .reaction1 = HitReaction1,
     .reaction2 = HitReaction2, .reaction3 = HitReaction3, .frozen = Frozen, .revive = Revive, .forcedChase = ForcedChase,
     .mergeWalk = MergeWalk},
    {.stopMotion = StopMotion, .spawn = Spawn, .idle = QuietIdle, .walk = AsIdle, .cooldown = AsIdle, .attack = AsIdle, .chase = AsIdle,
     .death = Death, .cast = AsIdle, .repeatedHit = RepeatedHit, .hurt = Hurt, .controlled = Controlled, .reaction1 = HitReaction1,
     .reaction2 = HitReaction2, .reaction3 = HitReaction3, .frozen = Frozen, .revive = Revive, .forcedChase = ForcedChase,
     .mergeWalk = MergeWalk},
    {.spawn = Spawn, .idle = SoulStoneIdle, .walk = AsIdle, .cooldown = AsIdle, .attack = AsIdle, .chase = AsIdle, .death = AsIdle,
     .cast = Cast, .repeatedHit = RepeatedHit},
    {.spawn = Spawn, .idle = TowerIdle, .walk = AsIdle, .cooldown = AsIdle, .attack = AsIdle, .chase = AsIdle, .death = Death, .cast = Cast,
     .repeatedHit = RepeatedHit},
    {.stopMotion = StopMotion, .idle = QuietIdle, .attack = ShowAttack},
};

ControllerKind kindOf(const IRole& role, bool isShowcase) {
    if (isShowcase) return ControllerKind::Showcase;
    // Only flags that are exactly standsStill make a role passive; with a further flag its
    // RoleKind decides.
    if (role.Properties.RoleFlags() == standsStill) return ControllerKind::Passive;
    if (role.RoleKind() == RoleKinds::SoulStone) return ControllerKind::SoulStone;
    return role.RoleKind() == RoleKinds::MonsterTower ? ControllerKind::Tower : ControllerKind::Combat;
}

// By a role's kind, in a game without coefficients.
constexpr int kindMasks[] = {1, 1, 3, 5, 1, 1};

// Its own mask, and what the coefficients add for its way of moving and its kind.
int reachableFlags(const IRole& role) {
    // With flags 4 and kind 2, loaded coefficients add the entries ModeMask + 2 and KindMask + 2;
    // otherwise the flags themselves and kindMasks[2] = 3 are added. Flags with several bits add
    // nothing for moving, and a kind outside 1 to 5 reads the entry KindMask + 0.
    auto& coefficients = role.Context.Tables.BasicRoleAttrCoefficients;
    int flags = role.Properties.RoleFlags(), kind = role.RoleKind();
    int mask = role.DataRole->attrs.whole(RoleAttr::TargetMask) | (flags & standsStill);
    bool movesInOneWay = std::has_single_bit(unsigned(flags)) && flags <= 32;
    if (!coefficients.IsLoaded()) return mask | (movesInOneWay ? flags : 0) | (kind >= 0 && kind <= 5 ? kindMasks[kind] : 0);
    if (movesInOneWay) mask |= int(coefficients.Get(Coefficient::ModeMask + std::countr_zero(unsigned(flags))));
    return mask | int(coefficients.Get(Coefficient::KindMask + (kind >= 1 && kind <= 5 ? kind : 0)));
}

}  // namespace

RoleBehaviourController::RoleBehaviourController(IRole& role, BattleFactoryHub* hub, bool isShowcase)
    : role_(role), hub_(hub), kind_(kindOf(role, isShowcase)), reachableFlags_(reachableFlags(role)), attackSlot_(role, true),
      chaseSlot_(role, false), forcedSlot_(role, false) {}

RoleBehaviourController::~RoleBehaviourController() = default;

bool RoleBehaviourController::has(int skillAction) const { return role_.SkillRegistry->Has(skillAction); }

void RoleBehaviourController::turn(Turn what, const StateValues& values) {
    auto& states = turns[std::size_t(kind_)];
    // A tower told to walk thus gets TowerIdle, the idle state of its own row.
    StateKind next = states.*what == AsIdle ? states.idle : states.*what;
    bool isFollowing = next == ForcedChase || next == MergeWalk;
    // A role that can't follow now must not keep whom it was to follow: ClearTargets() also drops
    // a merge leader, by which StartMerge() sees that this member won't come.
    if (isFollowing && !canEnter(next)) ClearTargets();
    else if (next != None) SetState(next, values);
}

void RoleBehaviourController::ChangeToIdle() {
    // Once EndFight() has set a pose, each way back to idle ends in it.
    if (lastPose_ != None) SetState(lastPose_);
    else turn(&StateTurns::idle);
}

// Whoever is still getting up refuses the pose, and takes it when it is idle.
void RoleBehaviourController::EndFight(StateKind pose) {
    lastPose_ = pose;
    SetState(pose);
}

void RoleBehaviourController::ChangeToCooldown() {
    // A skill cast by the trigger takes the place of the rest, so the turn is left out then.
    if (kind_ != ControllerKind::Combat || !TrySkillTrigger(SkillEvent::AttackEnds)) turn(&StateTurns::cooldown);
}

void RoleBehaviourController::ChangeToAttack() {
    if (kind_ != ControllerKind::Combat || !TrySkillTrigger(SkillEvent::BeforeAttack)) turn(&StateTurns::attack);
}

void RoleBehaviourController::ChangeToAttackCode(int code) {
    if (kind_ == ControllerKind::Showcase) SetState(ShowAttack, {.code = code});
}

void RoleBehaviourController::ChangeToRepeatedHit(int code, float radius, float count, TypedValue value) {
    turn(&StateTurns::repeatedHit, {.code = code, .radius = radius, .count = count, .value = value});
}

void RoleBehaviourController::CastAt(IRole& target) { SetState(StateKind::CastAt, {.target = &target}); }

// A frozen role, for instance, refuses Hurt and Idle until its StateCode is 0 again, yet may be
// frozen anew. A locked merge refuses even that.
bool RoleBehaviourController::canEnter(StateKind kind) const {
    if (Merge.isLocked) return false;
    if (role_.Life.Special == SpecialState::Revived) return kind == Revive;  // whatever befalls it until it stands
    if (kind == Frozen) return true;
    int condition = role_.SkillRegistry->StateCode();
    return condition == 0 || (condition == SkillAction::Controlled && kind == Controlled);
}

// The new state enters while the old one is still there: some look at what they interrupt.
void RoleBehaviourController::SetState(StateKind kind, const StateValues& values) {
    auto& life = role_.Life;
    // A role that waits to be revived can't enter Cast, so its skill goes off without a change of
    // state.
    if (!life.IsDead && life.Special == SpecialState::Revived && kind == Cast) return LaunchSelectedSkill();
    if (life.IsDead ? kind != Death : !canEnter(kind)) return;
    // Entering may call SetState() again. Then the inner call has already retired the old state,
    // and the one made here is dropped; otherwise the swap leaves the old one in next. A retired
    // state may still be running its own Tick(), so it has to outlive that call.
    auto *next = role_.Context.Make<RoleState>(*this, kind, values), *before = state_;
    next->Enter();
    bool hasLedOn = state_ != before;  // a skill that is cast on entering has begun a state of its own
    if (!hasLedOn) std::swap(state_, next);
    if (next) role_.Context.Retire(next);
}

void RoleBehaviourController::UpdateFrame(const RoleList& enemies, const RoleList& allies) {
    if (kind_ != ControllerKind::Passive) {
        enemies_ = &enemies;
        allies_ = &allies;
        // The targets are of the side it fought until now. The frame ends here, without a tick of
        // the state or the timed effects.
        if (has(SkillAction::TurnSides) != hasTurnedSides_) {
            hasTurnedSides_ = !hasTurnedSides_;
            ClearTargets();
            return ChangeToIdle();
        }
        if (kind_ == ControllerKind::Combat && !role_.Life.IsDead) searchTargets(hasTurnedSides_ ? allies : enemies);
    }
    if (!forArrival_.empty()) castOnArrival();
    if (state_) state_->Tick();
    timedEffects_.each([&](TimedEffectBase& effect) { if (!effect.Update(role_)) end(effect); });
}

void RoleBehaviourController::end(TimedEffectBase& effect) {
    timedEffects_.remove(effect);
    role_.Context.Retire(&effect);
}

void RoleBehaviourController::RemoveTimedEffectsOfSkill(int skillInstance) {
    // With the list of members gone, those still on their way find that nobody expects them.
    if (Merge.skill == skillInstance) Merge = {};
    timedEffects_.each([&](TimedEffectBase& effect) { if (effect.SkillInstance == skillInstance) end(effect); });
}

void RoleBehaviourController::UpdateAI() {
    ClearTargets();
    if (state_) state_->Tick();
}

// Expects Life.IsDead to be set: SetState() then takes Death whatever the role's condition.
void RoleBehaviourController::OnRoleDied() {
    ClearTargets();
    Merge = {};
    forArrival_.clear();
    ChangeToDeath();
}

void RoleBehaviourController::Reset() {
    ClearTargets();
    Merge = {};
    timedEffects_.each([&](TimedEffectBase& effect) { end(effect); });
    if (state_) role_.Context.Retire(std::exchange(state_, nullptr));
}

}  // namespace pelagor
