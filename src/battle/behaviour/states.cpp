/*
 * Carries out what a role is busy with: a table gives each kind of state its functions for
 * entering, ticking and finishing, and RoleState calls them. Timed motions go through advance(),
 * which plays them, finds the moment of the hit and calls finish() in the tick after the end. The
 * functions read targets and the selected skill from the controller and ask it for the next state.
 * That may replace the running state in the middle of a function, so code that must not go on then
 * asks isCurrent(). The rest owed after a blow is handed from state to state.
 */
#include "battle/behaviour/states.h"

#include "base/numbers.h"
#include "battle/behaviour/controller.h"
#include "battle/skill/events.h"
#include "battle/skill/registry.h"
#include "battle/skill/skill_set.h"

namespace pelagor {

constexpr float strikeInterval = 0.1f;
constexpr float lookInterval = 0.5f;  // of soul stones
// Stands for a rest that is owed in full but hasn't begun.
constexpr double wholeRest = std::numeric_limits<double>::max();

constexpr float turnSpeed = 20;             // radians a second
constexpr float toStrike = 20, toCast = 2;  // how far beside its target a role may look, in degrees

// Rows of the table that leave out a function take the default given here. The functions keep
// nothing themselves: what must last from tick to tick is in the RoleState.
struct StateRules {
    using S = RoleState;
    StateKind kind;
    int code;
    void (*enter)(S&) = [](S& state) { state.restartTimers(); };
    void (*tick)(S&) = [](S& state) { state.advance(); };
    void (*finish)(S&) = [](S& state) { state.finishUsually(); };

    static const StateRules all[];
    static const StateRules& of(StateKind kind);

    // ---- standing ----

    static void stop(S& state) {
        state.role_.StopRoleMotion();
        // Lets perform() begin effects and sounds again, even for the action shown last.
        state.controller_.shownAction_ = 0;
    }
    static void nothing(S&) {}
    static void keepPlaying(S& state) { state.play(); }

    static void lookAround(S& state) {
        if (state.lookForTargets()) return;
        state.play();
        if (state.role_.IsOutEndWaypoint) return;

        // The waypoint is chosen anew before walking, as a chase may have led the role off its
        // path.
        state.role_.LocateNextClosestWaypoint();
        state.controller_.ChangeToWalk();
    }

    static void standGuard(S& state) {
        if (!state.lookForTargets()) state.play();
    }

    // A soul stone looks for somebody to help or to hurt.
    static void waitForTarget(S& state) {
        auto& clock = state.role_.Context.Clock;
        if (!clock.Passed(state.nextAt_)) return;
        state.nextAt_ = clock.After(lookInterval);
        state.play();

        auto& controller = state.controller_;
        // Targets have to be fresh before skills are offered the event. Only the attack slot
        // counts, so somebody out of range wakes no skill.
        controller.refreshTargets();
        if (controller.targets_.AttackSlot.HasLiveTarget()) controller.TrySkillTrigger(SkillEvent::TargetNear);
    }

    // ---- going ----

    static void followPath(S& state) {
        if (state.lookForTargets()) return;

        // With turned sides the role leaves its path alone and stands, though its state is still
        // Walk.
        if (state.controller_.hasTurnedSides_) {
            state.code_ = Action::Idle;
            state.play();
        } else if (state.role_.IsOutEndWaypoint) {
            state.controller_.ChangeToIdle();
        } else {
            state.walk();
            if (state.role_.MoveSpeed() != 0) state.role_.MoveToWaypointTarget();
        }
    }

    static void follow(S& state, const IRole& prey) {
        state.walk();
        if (!state.controller_.moveToward(prey)) state.controller_.ChangeToIdle();
    }

    // Serves chosen and forced prey alike. The controller's search fills the attack slot once the
    // prey is in range, and that ends the walk.
    template <auto Slot> static void chase(S& state) {
        auto& controller = state.controller_;
        auto& prey = controller.targets_.*Slot;
        if (state.role_.Life.IsDead) controller.ChangeToDeath();
        else if (controller.targets_.AttackSlot.HasLiveTarget()) controller.ChangeToAttack();
        else if (!prey.HasLiveTarget()) controller.ChangeToIdle();
        else follow(state, *prey.Target());
    }

    static void walkToLeader(S& state) {
        auto* leader = state.controller_.Merge.Leader;
        if (!leader) return state.controller_.ChangeToIdle();

        auto& role = state.role_;
        float motionSpeed = 2 * role.MoveSpeed();
        // At speed 0.3 the motion would run at 0.6 and is raised to 1; at speed 2 it runs at 4,
        // and at 0 it stands still.
        bool isSlow = motionSpeed > 0 && motionSpeed < 1;
        state.play(isSlow ? 1 : motionSpeed);

        float way = std::sqrt(SquaredDistance(role.Position(), leader->Position()));
        // A leader 0.5 away and a frame of 0.05 seconds allow a speed of 10, even if three times
        // the role's own would be 15.
        float atMost = way / role.Context.Clock.RestrictedFrame();  // so that fast roles don't run past the leader
        constexpr bool judgesDistance = true;
        role.MoveTo(leader->Position(), std::min(role.MoveSpeed() * 3, atMost), judgesDistance);
    }

    // ---- fighting ----

    static void beginAttack(S& state) {
        // The attack is chosen first, because the timers read the delay from its node.
        state.code_ = state.chosenAttack();
        state.restartTimers();
    }

    static void attack(S& state) {
        state.advance();
        // advance() may have led to another state, and this one must not strike then.
        if (!state.isCurrent()) return;

        auto& controller = state.controller_;
        if (controller.targets_.AttackSlot.HasLiveTarget()) {
            Vec3 target = controller.AttackTarget()->Position();
            // The blow waits until the role faces its target. If turning takes too long, the
            // motion ends without one.
            if (state.role_.TurnTowards(target, turnSpeed, toStrike)) state.strike();
        } else if (controller.targets_.ChaseSlot.HasLiveTarget()) {
            // The target is lost but another can be followed. With nobody left the motion plays to
            // its end.
            controller.ChangeToCooldown();
        }
    }

    static void endAttack(S& state) { state.controller_.ChangeToCooldown(); }

    static void beginRest(S& state) {
        if (!state.role_.HasAction(state.code_)) state.code_ = Action::Idle;
        state.restartTimers();
        // AttackInterval is in milliseconds: 1500 gives a rest of 1.5 seconds. Until is the end of
        // a rest that a hit has interrupted, and it goes before the new one.
        double whole = state.role_.Context.Clock.After(state.role_.Properties.AttackInterval() / 1000);
        state.nextAt_ = state.values_.Until != 0 ? state.values_.Until : whole;
    }

    static void rest(S& state) {
        auto& controller = state.controller_;
        if (state.role_.Life.IsDead) return controller.ChangeToDeath();
        state.play();
        if (!state.role_.Context.Clock.Passed(state.nextAt_)) return;

        // Forced prey in range is in the attack slot already, so the forced chase is only for prey
        // still out of reach.
        if (controller.targets_.AttackSlot.HasLiveTarget()) controller.ChangeToAttack();
        else if (controller.targets_.ForcedSlot.HasLiveTarget()) controller.ChangeToForcedChase();
        else if (controller.targets_.ChaseSlot.HasLiveTarget()) controller.ChangeToChase();
        else controller.ChangeToIdle();
    }

    // ---- casting ----

    static void beginCast(S& state) {
        auto* skill = state.controller_.selectedSkill_;
        // CastKind 3 gives Cast1 + 2; kinds up to 1 keep Cast1.
        if (skill && skill->CastKind() > 1) state.code_ = Action::Cast1 + skill->CastKind() - 1;
        state.role_.ResetMotionProgress();
        state.restartTimers();
    }

    static void launch(S& state) {
        // A cast launches once, though both its ticks and its end come here.
        if (!std::exchange(state.hasLaunched_, true)) state.controller_.LaunchSelectedSkill();
    }

    static void cast(S& state) {
        state.advance();
        if (!state.isCurrent()) return;

        auto& controller = state.controller_;
        auto* target = controller.skillTarget_;
        bool isThere = target && (!target->Life.IsDead || controller.selectedSkill_->SkillData->DeathAvailable());
        if (!isThere) return controller.ChangeToIdle();

        // Unlike a blow, the skill doesn't wait until the turn is done.
        state.role_.TurnTowards(target->Position(), turnSpeed, toCast);
        if (state.isHitting_) launch(state);
    }

    static void endCast(S& state) {
        // Covers motions that end before their time to hit has come.
        launch(state);
        state.controller_.ChangeToIdle();
    }

    static void castAt(S& state) {
        state.advance();
        auto* target = state.values_.Target;
        // Launches in the first tick that gets here, without waiting for the motion to reach its
        // hit.
        if (state.hasLaunched_ || !target) return;

        constexpr float atOnce = 180;
        state.hasLaunched_ = true;
        state.role_.TurnTowards(target->Position(), turnSpeed, atOnce);
        state.controller_.launchFirstSkillAt(*target);
    }

    static void keepPose(S& state) { state.controller_.StandIdle(); }

    static void repeatHits(S& state) {
        state.advance();
        if (state.isCurrent()) state.strike();
    }

    // ---- suffering ----

    static void fall(S& state) {
        state.restartTimers();
        state.controller_.TrySkillTrigger(SkillEvent::Dying);
    }

    static void leaveOrRise(S& state) {
        // Asked only when the motion is over: whoever has been given life meanwhile gets up
        // instead of leaving.
        if (state.role_.Life.IsDead) state.role_.DestroyMe();
        else state.controller_.ChangeToRevive();
    }

    static void riseAgain(S& state) {
        // Has to come first, since canEnter() refuses everything but Revive while the special
        // state lasts.
        state.role_.Life.EndSpecialState();
        state.controller_.ChangeToIdle();
        state.controller_.Arrive();
    }

    static void appear(S& state) {
        state.restartTimers();
        state.controller_.Arrive();
    }

    // Being hit lets nobody strike sooner: the rest after its last blow is still due.
    static void recover(S& state) {
        // Say a rest lasts until 11.5 and the reaction to a hit is over at 10.8: the role rests
        // 0.7 seconds more. If the hit broke off the attack itself, a whole rest is owed and
        // begins now.
        bool mustRest = !state.role_.Life.IsDead && !state.role_.Context.Clock.Passed(state.restsUntil_);
        if (!mustRest) state.finishUsually();
        else if (state.restsUntil_ == wholeRest) state.controller_.ChangeToCooldown();
        else state.controller_.SetState(StateKind::Cooldown, {.Until = state.restsUntil_});
    }

    static void loseControl(S& state) {
        state.restartTimers();
        if (!state.role_.HasAction(state.code_)) state.code_ = Action::HitReaction2;
    }

    template <int Condition, int Speed> static void endure(S& state) {
        if (state.role_.Life.IsDead) return state.controller_.ChangeToDeath();
        // Speed 0 holds a frozen role's motion still. The state lasts as long as the role has the
        // skill, not as long as the motion.
        state.play(Speed);
        if (!state.controller_.hasSkill(Condition)) state.finishUsually();
    }

    // ---- showing ----

    static void beginPose(S& state) {
        if (!state.role_.HasAction(state.code_)) state.code_ = Action::Idle;
        state.restartTimers();
    }

    // The wanted attack, or any that the model has.
    static void pickAttack(S& state) {
        stop(state);
        std::vector<int> codes;
        for (int code : {Action::Attack1, Action::Attack2, Action::Attack3})
            if (state.role_.HasAction(code)) codes.push_back(code);

        int wanted = state.values_.Code;
        // Code 0 leaves the choice to chance. A code that the model lacks becomes Attack1, and so
        // does a draw from no attacks at all.
        if (wanted == 0 && !codes.empty()) {
            int drawn = state.role_.Context.Chance.below(0, int(codes.size()));
            wanted = codes[std::size_t(drawn)];
        }
        bool isKnown = std::ranges::find(codes, wanted) != codes.end();
        state.code_ = isKnown ? wanted : Action::Attack1;
    }

    static void goIdle(S& state) { state.controller_.ChangeToIdle(); }
};

const StateRules StateRules::all[] = {
    {.kind = StateKind::StopMotion, .code = 0, .enter = stop, .tick = nothing},
    {.kind = StateKind::Spawn, .code = Action::Spawn, .enter = appear},
    {.kind = StateKind::Idle, .code = Action::Idle, .tick = lookAround},
    {.kind = StateKind::QuietIdle, .code = Action::Idle, .tick = keepPlaying},
    {.kind = StateKind::SoulStoneIdle, .code = Action::Idle, .tick = waitForTarget},
    {.kind = StateKind::TowerIdle, .code = Action::Idle, .tick = standGuard},
    {.kind = StateKind::Pose, .code = Action::Idle, .finish = nothing},
    {.kind = StateKind::Walk, .code = Action::Walk, .tick = followPath},
    {.kind = StateKind::Chase, .code = Action::Walk, .tick = chase<&Targets::ChaseSlot>},
    {.kind = StateKind::ForcedChase, .code = Action::Walk, .tick = chase<&Targets::ForcedSlot>},
    {.kind = StateKind::Attack, .code = Action::Attack1, .enter = beginAttack, .tick = attack, .finish = endAttack},
    {.kind = StateKind::Cooldown, .code = Action::Cooldown, .enter = beginRest, .tick = rest},
    {.kind = StateKind::Cast, .code = Action::Cast1, .enter = beginCast, .tick = cast, .finish = endCast},
    {.kind = StateKind::RepeatedHit, .code = Action::RepeatedHit, .tick = repeatHits},
    {.kind = StateKind::Death, .code = Action::Death, .enter = fall, .finish = leaveOrRise},
    {.kind = StateKind::Revive, .code = Action::Revive, .finish = riseAgain},
    {.kind = StateKind::Hurt, .code = Action::Hurt, .finish = recover},
    {.kind = StateKind::HitReaction1, .code = Action::HitReaction1, .finish = recover},
    {.kind = StateKind::HitReaction2, .code = Action::HitReaction2, .finish = recover},
    {.kind = StateKind::HitReaction3, .code = Action::HitReaction3, .finish = recover},
    {.kind = StateKind::Controlled, .code = Action::Controlled, .enter = loseControl,
     .tick = endure<SkillAction::Controlled, 1>},
    {.kind = StateKind::Frozen, .code = Action::Idle, .tick = endure<SkillAction::Frozen, 0>},
    {.kind = StateKind::MergeWalk, .code = Action::HitReaction1, .tick = walkToLeader},
    {.kind = StateKind::CastAt, .code = Action::Cast1, .tick = castAt, .finish = keepPose},
    {.kind = StateKind::Victory, .code = Action::Victory, .enter = beginPose, .tick = keepPlaying},
    {.kind = StateKind::Defeat, .code = Action::Defeat, .enter = beginPose, .tick = keepPlaying},
    {.kind = StateKind::ShowAttack, .code = Action::Attack1, .enter = pickAttack, .finish = goIdle},
};

// A kind without a row must not come here, as the result of the search isn't checked. None and
// AsIdle have no row, and turn() holds them back.
const StateRules& StateRules::of(StateKind kind) { return *std::ranges::find(all, kind, &StateRules::kind); }

// Made while controller.state_ is still the old state, which is how the rest it owes is taken
// over. A code in the values goes before that of the row.
RoleState::RoleState(RoleBehaviourController& controller, StateKind kind, const StateValues& values)
    : Kind(kind),
      controller_(controller),
      role_(controller.Role()),
      rules_(StateRules::of(kind)),
      values_(values),
      code_(values.Code ? values.Code : rules_.code),
      restsUntil_(controller.state_ ? controller.state_->restOwed() : 0) {}

void RoleState::Enter() { rules_.enter(*this); }
void RoleState::Tick() { rules_.tick(*this); }
void RoleState::finish() { rules_.finish(*this); }
// Also false while the state is entering, since SetState() puts it in place only afterwards.
bool RoleState::isCurrent() const { return controller_.state_ == this; }
void RoleState::play(float speed) { controller_.perform(code_, speed); }

double RoleState::restOwed() const {
    if (Kind == StateKind::Attack) return wholeRest;
    if (Kind == StateKind::Cooldown) return nextAt_;
    // Reactions to hits hand on what they took over, so one hit after another doesn't cancel the
    // rest. Other states drop it.
    return rules_.finish == StateRules::recover ? restsUntil_ : 0;
}

void RoleState::restartTimers() {
    auto* node = controller_.actions().Node(code_);
    float delay = node ? node->Param(NodeParam::Delay) : 0;
    // 0 means that the node sets no time, and the half of the motion decides.
    hitAt_ = delay != 0 ? role_.Context.Clock.After(delay) : 0;
}

// The hit falls in the second half of the motion, or when its node says so.
// An action of several motions plays them all.
void RoleState::advance() {
    if (role_.Life.IsDead && code_ != Action::Death) return controller_.ChangeToDeath();
    // Comes again in each tick until another state is accepted.
    if (isFinished_) return finish();
    if (controller_.perform(code_, 1) == MotionStatus::Started) return;

    auto progress = role_.Progress();
    bool isPlaying = progress == MotionProgress::FirstHalf || progress == MotionProgress::SecondHalf;
    bool isTimeToHit = hitAt_ != 0 ? role_.Context.Clock.Passed(hitAt_) : progress == MotionProgress::SecondHalf;
    isHitting_ = isPlaying && isTimeToHit;
    // Without a body there is no progress to go by, so the motion doesn't end the state.
    if (isPlaying || progress == MotionProgress::NoBody) return;

    // Each motion of an action has its own hit, with the delay counted anew.
    isHitDone_ = false;
    if (controller_.actions().TryAdvance(code_)) restartTimers();
    else isFinished_ = true;
}

void RoleState::finishUsually() {
    if (role_.Life.IsDead) return controller_.ChangeToDeath();

    int condition = role_.SkillRegistry->StateCode();
    if (condition == SkillAction::Controlled && Kind != StateKind::Controlled) return controller_.ChangeToControlled();
    if (condition == SkillAction::Frozen && Kind != StateKind::Frozen) return controller_.ChangeToFrozen();
    // Another condition leaves the state in place, and the question comes again with the next
    // tick.
    if (condition == 0) controller_.ChangeToIdle();
}

// True when another state has been asked for, so callers must leave at once.
bool RoleState::lookForTargets() {
    if (role_.Life.IsDead) controller_.ChangeToDeath();
    else if (controller_.targets_.AttackSlot.HasLiveTarget()) controller_.ChangeToAttack();
    else if (controller_.targets_.ChaseSlot.HasLiveTarget()) controller_.ChangeToChase();
    else return false;
    return true;
}

void RoleState::walk() {
    auto& actions = controller_.actions();
    bool runs = role_.Properties.MoveInterval() < actions.RunThreshold();
    code_ = runs ? Action::Run : Action::Walk;
    play(runs ? actions.RunClipSpeed() : 1);
}

// By the target's distance where the model has blows of different reach, else by chance.
int RoleState::chosenAttack() const {
    auto& actions = controller_.actions();
    // Taken in the order of the table: with reaches of 4 and 25 and a distance of 9, the second is
    // chosen. The distance is squared. A target beyond all of them leaves the choice to chance.
    for (auto& [reach, node] : actions.RangedAttacks())
        if (reach > controller_.targets_.AttackSlot.Distance()) return node->EventCode;

    // The weights work as running sums: with 30 and 100, a draw of 20 takes the first attack and
    // 60 the second.
    int drawn = role_.Context.Chance.below(0, actions.TotalWeight());
    for (auto& [code, weight] : actions.AttackWeights())
        if (weight >= float(drawn)) return code;
    return Action::Attack1;
}

void RoleState::strike() {
    auto* node = controller_.actions().Node(code_);
    if (isHitting_ && !isHitDone_) beginStrikes(node);
    auto& clock = role_.Context.Clock;
    if (!isHitDone_ || !isStriking_ || !clock.Passed(nextAt_)) return;

    nextAt_ = clock.After(strikeInterval);
    int times = int(node ? node->Param(NodeParam::Repetitions) : 1);
    // Counted when the blow is already decided, so even 0 repetitions give one.
    isStriking_ = ++strikes_ < times;
    if (Kind == StateKind::Attack) return controller_.applyActionHit(*node);  // an attack without a node never strikes

    float factor = node ? node->Param(NodeParam::DamageFactor) : 1;
    controller_.applyRadiusHit(values_.Radius, saturate<int>(values_.Count), values_.Value, factor);
}

void RoleState::beginStrikes(const SkillActionNode* node) {
    bool isAttack = Kind == StateKind::Attack;
    isHitDone_ = true;
    if (isAttack) {
        // Comes once for each hit of the motion, not for each repetition, and before the first
        // blow falls.
        controller_.TrySkillTrigger(SkillEvent::AttackHits);
        controller_.EndSkillsForTrigger(SkillEvent::AttackHits);
    }

    // Without a node a repeated hit still strikes and an attack doesn't. With one, only a plain
    // node lets blows fall here.
    isStriking_ = node ? node->IsPlain : !isAttack;
    strikes_ = 0;
    // Makes the first blow due in this same tick.
    nextAt_ = 0;
}

}  // namespace pelagor
