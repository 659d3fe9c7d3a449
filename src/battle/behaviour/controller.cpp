/*
 * Steers a role through its states, one at a time. Requests such as ChangeToAttack look up the
 * state for the role's kind in a table, and SetState decides whether it may begin. UpdateFrame
 * drives the rest: it notes who is there, looks for targets, casts skills that waited for the
 * arrival, then ticks the state and the timed effects. States and effects that are over go to the
 * context's Retire. Skills can cut in at several points and begin a state of their own, so code
 * behind such a call can't count on the old one.
 */
#include "battle/behaviour/controller.h"

#include "battle/skill/events.h"
#include "battle/skill/registry.h"
#include "battle/skill/skill_set.h"
#include "battle/skill/timed_effect.h"

namespace pelagor {

namespace {

using enum StateKind;

constexpr StateTurns combatTurns{
    .StopMotion = StopMotion, .Spawn = Spawn, .Idle = Idle, .Walk = Walk, .Cooldown = Cooldown, .Attack = Attack,
    .Chase = Chase, .Death = Death, .Cast = Cast, .RepeatedHit = RepeatedHit, .Hurt = Hurt, .Controlled = Controlled,
    .Reaction1 = HitReaction1, .Reaction2 = HitReaction2, .Reaction3 = HitReaction3, .Frozen = Frozen,
    .Revive = Revive, .ForcedChase = ForcedChase, .MergeWalk = MergeWalk};

// Starts from the combat table, so a change to hurt, death or control there holds for passive
// roles too.
constexpr StateTurns passiveTurns = [] {
    auto turns = combatTurns;
    turns.Idle = QuietIdle;
    turns.Walk = turns.Cooldown = turns.Attack = turns.Chase = turns.Cast = AsIdle;
    return turns;
}();

constexpr StateTurns soulStoneTurns{
    .Spawn = Spawn, .Idle = SoulStoneIdle, .Walk = AsIdle, .Cooldown = AsIdle, .Attack = AsIdle, .Chase = AsIdle,
    .Death = AsIdle, .Cast = Cast, .RepeatedHit = RepeatedHit};

constexpr StateTurns towerTurns{
    .Spawn = Spawn, .Idle = TowerIdle, .Walk = AsIdle, .Cooldown = AsIdle, .Attack = AsIdle, .Chase = AsIdle,
    .Death = Death, .Cast = Cast, .RepeatedHit = RepeatedHit};

// Turns that aren't named keep the defaults of StateTurns.
constexpr StateTurns showcaseTurns{.StopMotion = StopMotion, .Idle = QuietIdle, .Attack = ShowAttack};

// By ControllerKind. Passive roles, soul stones and towers act only through skills.
constexpr StateTurns turns[] = {combatTurns, passiveTurns, soulStoneTurns, towerTurns, showcaseTurns};

// The order matters: a showcase overrules everything, and standing still overrules soul stone and
// tower. The flags must equal StandsStillFlag exactly; one more flag and the role isn't passive.
ControllerKind kindOf(const IRole& role, bool isShowcase) {
    if (isShowcase) return ControllerKind::Showcase;
    if (role.Properties.RoleFlags() == StandsStillFlag) return ControllerKind::Passive;
    if (role.RoleKind() == RoleKinds::SoulStone) return ControllerKind::SoulStone;
    return role.RoleKind() == RoleKinds::MonsterTower ? ControllerKind::Tower : ControllerKind::Combat;
}

}  // namespace

RoleBehaviourController::RoleBehaviourController(IRole& role, BattleFactoryHub* hub, bool isShowcase)
    : role_(role), hub_(hub), kind_(kindOf(role, isShowcase)), attackers_(role), targets_(role) {}

RoleBehaviourController::~RoleBehaviourController() = default;

bool RoleBehaviourController::hasSkill(int skillAction) const { return role_.SkillRegistry->Has(skillAction); }

void RoleBehaviourController::turn(Turn what, const StateValues& values) {
    auto& states = turns[std::size_t(kind_)];
    // AsIdle is no state but a pointer to the table's Idle: a passive role told to attack gets
    // QuietIdle, a tower TowerIdle.
    StateKind next = states.*what == AsIdle ? states.Idle : states.*what;
    if (next == None) return;

    bool isFollowing = next == ForcedChase || next == MergeWalk;
    // A role that can't follow now drops its targets instead of keeping one it doesn't go after.
    if (isFollowing && !canEnter(next)) ClearTargets();
    else SetState(next, values);
}

void RoleBehaviourController::ChangeToIdle() {
    // After EndFight each return to idle leads to the last pose.
    if (lastPose_ != None) SetState(lastPose_);
    else turn(&StateTurns::Idle);
}

// A role that is still getting up refuses the pose, and takes it as soon as it is idle.
void RoleBehaviourController::EndFight(StateKind pose) {
    // Set before SetState, which may refuse; mayCast says no from here on.
    lastPose_ = pose;
    SetState(pose);
}

void RoleBehaviourController::ChangeToCooldown() {
    // An engaged skill takes the place of the cooldown; only if there is none does the usual turn
    // follow.
    if (kind_ == ControllerKind::Combat && TrySkillTrigger(SkillEvent::AttackEnds)) return;
    turn(&StateTurns::Cooldown);
}

void RoleBehaviourController::ChangeToAttack() {
    if (kind_ == ControllerKind::Combat && TrySkillTrigger(SkillEvent::BeforeAttack)) return;
    turn(&StateTurns::Attack);
}

void RoleBehaviourController::ChangeToAttackCode(int code) {
    if (kind_ == ControllerKind::Showcase) SetState(ShowAttack, {.Code = code});
}

void RoleBehaviourController::ChangeToRepeatedHit(int code, float radius, float count, TypedValue value) {
    turn(&StateTurns::RepeatedHit, {.Code = code, .Radius = radius, .Count = count, .Value = value});
}

// Bypasses the table, so all kinds of role enter the same state; SetState may still refuse it.
void RoleBehaviourController::CastAt(IRole& target) { SetState(StateKind::CastAt, {.Target = &target}); }

// For living roles; SetState judges the dead itself. The checks go from strongest to weakest: a
// merge lock stops even Frozen, and getting up stops all but Revive.
bool RoleBehaviourController::canEnter(StateKind kind) const {
    if (Merge.IsLocked) return false;
    if (role_.Life.Special == SpecialState::Revived) return kind == Revive;  // nothing interrupts its getting up
    if (kind == Frozen) return true;

    int condition = role_.SkillRegistry->StateCode();
    // Any condition bars new states, except that a controlled role may enter Controlled.
    return condition == 0 || (condition == SkillAction::Controlled && kind == Controlled);
}

// The new state enters while the old one is still there: some look at what they interrupt.
void RoleBehaviourController::SetState(StateKind kind, const StateValues& values) {
    auto& life = role_.Life;
    bool isRising = !life.IsDead && life.Special == SpecialState::Revived;
    // canEnter would refuse the motion while the role gets up, so the skill is launched without
    // it.
    if (isRising && kind == Cast) return LaunchSelectedSkill();
    bool isAllowed = life.IsDead ? kind == Death : canEnter(kind);
    if (!isAllowed) return;

    auto* before = state_;
    auto* next = role_.Context.Make<RoleState>(*this, kind, values);
    next->Enter();
    // The inner SetState has already retired the state before, so only the one that came too late
    // is left to retire.
    if (state_ != before) return role_.Context.Retire(next);  // a skill cast on entering has begun a state of its own

    state_ = next;
    if (before) role_.Context.Retire(before);
}

void RoleBehaviourController::UpdateFrame(const RoleList& enemies, const RoleList& allies) {
    if (kind_ != ControllerKind::Passive) {
        // Only the addresses are kept, and skills use them between frames too, so both lists must
        // outlive this call.
        enemies_ = &enemies;
        allies_ = &allies;
        // Turning sides takes up the whole frame: arrival skills, state and timed effects wait for
        // the next one.
        if (hasSkill(SkillAction::TurnSides) != hasTurnedSides_) return turnSides();
        if (kind_ == ControllerKind::Combat && !role_.Life.IsDead) searchTargets(hasTurnedSides_ ? allies : enemies);
    }

    // Comes after the search, so that these skills can already use the attack target found in this
    // frame.
    if (!forArrival_.empty()) castOnArrival();
    if (state_) state_->Tick();
    timedEffects_.each([&](TimedEffectBase& effect) {
        // Takes the effect out of the list while `each` is walking through it, which `each` must
        // allow.
        if (!effect.Update(role_)) end(effect);
    });
}

// The old targets belong to what is now its own side, so they go before the role idles; the next
// frame searches the other list.
void RoleBehaviourController::turnSides() {
    hasTurnedSides_ = !hasTurnedSides_;
    ClearTargets();
    ChangeToIdle();
}

void RoleBehaviourController::searchTargets(const RoleList& roles) {
    bool isAttacking = state_ && (state_->Kind == Attack || state_->Kind == Cooldown);
    // Stops at the first that applies: a forced target, then a merge leader, then an attack that
    // still holds. A new search comes last.
    if (forcedTargetHolds() || followMergeLeader() || targets_.AttackHolds(isAttacking)) return;

    if (hasTurnedSides_) roles.NotePlaces();  // its own side moves in this very frame
    targets_.Search(roles);
}

// The first skill decides whom the role looks for. With Self, the role becomes its own target for
// attack and chase.
void RoleBehaviourController::refreshTargets() {
    if (!role_.SkillSet || role_.SkillSet->Slots().empty()) return;

    int kind = role_.SkillSet->Slots().front()->TargetKind();
    if (kind == SkillTarget::Self) {
        targets_.AttackSlot.SetTarget(&role_);
        targets_.ChaseSlot.SetTarget(&role_);
        return;
    }

    // Relies on the order of the SkillTarget values: whatever lies from Ally to Struck searches
    // nearby, and the rest leaves the targets alone.
    bool looksAround = kind >= SkillTarget::Ally && kind <= SkillTarget::Struck;
    auto* roles = kind == SkillTarget::Ally ? allies_ : enemies_;
    if (looksAround && roles) targets_.SearchNearest(*roles);
}

void RoleBehaviourController::ClearTargets() {
    targets_.Clear();
    // Without a leader the merge stays, its lock included; OnRoleDied and Reset clear it in any
    // case.
    if (Merge.Leader) Merge = {};
}

void RoleBehaviourController::end(TimedEffectBase& effect) {
    // Removed before it is retired, so that the list never holds a retired effect.
    timedEffects_.remove(effect);
    role_.Context.Retire(&effect);
}

void RoleBehaviourController::RemoveTimedEffectsOfSkill(int skillInstance) {
    // The merge belongs to the skill that began it and ends with it, leader or not.
    if (Merge.Skill == skillInstance) Merge = {};
    timedEffects_.each([&](TimedEffectBase& effect) {
        if (effect.SkillInstance == skillInstance) end(effect);
    });
}

// Ticks the state with no targets; there is no search, and timed effects don't advance.
void RoleBehaviourController::UpdateAI() {
    ClearTargets();
    if (state_) state_->Tick();
}

void RoleBehaviourController::OnRoleDied() {
    ClearTargets();
    Merge = {};
    // Skills still waiting for the arrival are dropped, or the next UpdateFrame would try them on
    // a dead role.
    forArrival_.clear();
    ChangeToDeath();
}

void RoleBehaviourController::Reset() {
    ClearTargets();
    Merge = {};
    timedEffects_.each([&](TimedEffectBase& effect) { end(effect); });
    // state_ is emptied before the old state is retired, and no new one begins; UpdateFrame and
    // UpdateAI allow for that.
    if (state_) role_.Context.Retire(std::exchange(state_, nullptr));
}

}  // namespace pelagor
