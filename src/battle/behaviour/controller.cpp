#include "battle/behaviour/controller.h"

#include "battle/skill/events.h"
#include "battle/skill/registry.h"
#include "battle/skill/skill_set.h"
#include "battle/skill/timed_effect.h"

namespace pelagor {

namespace {

using enum StateKind;

constexpr StateTurns combatTurns{
    .stopMotion = StopMotion, .spawn = Spawn, .idle = Idle, .walk = Walk, .cooldown = Cooldown, .attack = Attack, .chase = Chase,
    .death = Death, .cast = Cast, .repeatedHit = RepeatedHit, .hurt = Hurt, .controlled = Controlled, .reaction1 = HitReaction1,
    .reaction2 = HitReaction2, .reaction3 = HitReaction3, .frozen = Frozen, .revive = Revive, .forcedChase = ForcedChase,
    .mergeWalk = MergeWalk};

constexpr StateTurns passiveTurns = [] {
    auto turns = combatTurns;
    turns.idle = QuietIdle;
    turns.walk = turns.cooldown = turns.attack = turns.chase = turns.cast = AsIdle;
    return turns;
}();

// By ControllerKind. What passive roles, soul stones and towers do comes from skills and from outside.
constexpr StateTurns turns[] = {
    combatTurns,
    passiveTurns,
    {.spawn = Spawn, .idle = SoulStoneIdle, .walk = AsIdle, .cooldown = AsIdle, .attack = AsIdle, .chase = AsIdle, .death = AsIdle,
     .cast = Cast, .repeatedHit = RepeatedHit},
    {.spawn = Spawn, .idle = TowerIdle, .walk = AsIdle, .cooldown = AsIdle, .attack = AsIdle, .chase = AsIdle, .death = Death, .cast = Cast,
     .repeatedHit = RepeatedHit},
    {.stopMotion = StopMotion, .idle = QuietIdle, .attack = ShowAttack},
};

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

bool RoleBehaviourController::has(int skillAction) const { return role_.SkillRegistry->Has(skillAction); }

void RoleBehaviourController::turn(Turn what, const StateValues& values) {
    auto& states = turns[std::size_t(kind_)];
    StateKind next = states.*what == AsIdle ? states.idle : states.*what;
    bool isFollowing = next == ForcedChase || next == MergeWalk;
    if (isFollowing && !canEnter(next)) ClearTargets();
    else if (next != None) SetState(next, values);
}

void RoleBehaviourController::ChangeToIdle() {
    if (lastPose_ != None) SetState(lastPose_);
    else turn(&StateTurns::idle);
}

// Whoever is still getting up refuses the pose, and takes it when it is idle.
void RoleBehaviourController::EndFight(StateKind pose) {
    lastPose_ = pose;
    SetState(pose);
}

void RoleBehaviourController::ChangeToCooldown() {
    if (kind_ == ControllerKind::Combat && TrySkillTrigger(SkillEvent::AttackEnds)) return;
    turn(&StateTurns::cooldown);
}

void RoleBehaviourController::ChangeToAttack() {
    if (kind_ == ControllerKind::Combat && TrySkillTrigger(SkillEvent::BeforeAttack)) return;
    turn(&StateTurns::attack);
}

void RoleBehaviourController::ChangeToAttackCode(int code) {
    if (kind_ == ControllerKind::Showcase) SetState(ShowAttack, {.code = code});
}

void RoleBehaviourController::ChangeToRepeatedHit(int code, float radius, float count, TypedValue value) {
    turn(&StateTurns::repeatedHit, {.code = code, .radius = radius, .count = count, .value = value});
}

void RoleBehaviourController::CastAt(IRole& target) { SetState(StateKind::CastAt, {.target = &target}); }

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
    if (!life.IsDead && life.Special == SpecialState::Revived && kind == Cast) return LaunchSelectedSkill();
    bool isAllowed = life.IsDead ? kind == Death : canEnter(kind);
    if (!isAllowed) return;
    auto* before = state_;
    auto* next = role_.Context.Make<RoleState>(*this, kind, values);
    next->Enter();
    if (state_ != before) return role_.Context.Retire(next);  // a skill that is cast on entering has begun a state of its own
    state_ = next;
    if (before) role_.Context.Retire(before);
}

void RoleBehaviourController::UpdateFrame(const RoleList& enemies, const RoleList& allies) {
    if (kind_ != ControllerKind::Passive) {
        enemies_ = &enemies;
        allies_ = &allies;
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

void RoleBehaviourController::searchTargets(const RoleList& roles) {
    bool isAttacking = state_ && (state_->Kind == Attack || state_->Kind == Cooldown);
    if (forcedTargetHolds() || followMergeLeader() || targets_.AttackHolds(isAttacking)) return;
    if (hasTurnedSides_) roles.NotePlaces();  // its own side moves in this very frame
    targets_.Search(roles);
}

void RoleBehaviourController::refreshTargets() {
    if (!role_.SkillSet || role_.SkillSet->Slots().empty()) return;
    int kind = role_.SkillSet->Slots().front()->TargetKind();
    auto* roles = kind == SkillTarget::Ally ? allies_ : enemies_;
    if (kind == SkillTarget::Self) {
        targets_.AttackSlot.SetTarget(&role_);
        targets_.ChaseSlot.SetTarget(&role_);
    } else if (kind >= SkillTarget::Ally && kind <= SkillTarget::Struck && roles) {
        targets_.SearchNearest(*roles);
    }
}

void RoleBehaviourController::ClearTargets() {
    targets_.Clear();
    if (Merge.leader) Merge = {};
}

void RoleBehaviourController::end(TimedEffectBase& effect) {
    timedEffects_.remove(effect);
    role_.Context.Retire(&effect);
}

void RoleBehaviourController::RemoveTimedEffectsOfSkill(int skillInstance) {
    if (Merge.skill == skillInstance) Merge = {};
    timedEffects_.each([&](TimedEffectBase& effect) { if (effect.SkillInstance == skillInstance) end(effect); });
}

void RoleBehaviourController::UpdateAI() {
    ClearTargets();
    if (state_) state_->Tick();
}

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
