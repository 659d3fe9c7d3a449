// What a role is busy with. A state plays one action of the role's model and decides, frame by frame, what comes next.
// Its rules stand in one table, states.cpp.
#pragma once
#include "battle/body.h"
#include "config/reading/typed_value.h"

namespace pelagor {

class RoleBehaviourController;
struct StateRules;

enum class StateKind {
    None, AsIdle,   // in tables of turns. None: nothing changes; AsIdle: the state that the controller has for Idle
    StopMotion, Spawn, Idle, QuietIdle, SoulStoneIdle, TowerIdle, Pose, Walk, Chase, ForcedChase,
    Attack, Cooldown, Cast, RepeatedHit, Death, Revive, Hurt, HitReaction1, HitReaction2, HitReaction3,
    Controlled, Frozen, MergeWalk, CastAt, Victory, Defeat, ShowAttack
};

// The states that a kind of controller takes at each turn of events.
struct StateTurns {
    StateKind StopMotion, Spawn, Idle, Walk, Cooldown, Attack, Chase, Death, Cast, RepeatedHit;
    StateKind Hurt, Controlled, Reaction1, Reaction2, Reaction3, Frozen, Revive, ForcedChase, MergeWalk;
};

// What a state is begun with.
struct StateValues {
    int Code = 0;                     // the action; 0 for the state's own
    float Radius = 0, Count = 0;      // of those who are hit
    std::optional<TypedValue> Value;  // of each hit
    IRole* Target = nullptr;
    double Until = 0;                 // of a rest that goes on
};

class RoleState : public BattleObject {
public:
    RoleState(RoleBehaviourController& controller, StateKind kind, const StateValues& values);

    const StateKind Kind;
    int Code() const { return code_; }
    void Enter();              // before it is the role's present state
    void Tick();

private:
    friend struct StateRules;

    void advance();            // plays the motion on, and finds the moment at which it hits
    void finish();
    void finishUsually();
    void restartTimers();
    void play(float speed = 1);
    void walk();               // or run
    bool isCurrent() const;
    double restOwed() const;
    bool lookForTargets();     // true when there is one: the state has changed
    int chosenAttack() const;
    void strike();             // once or several times, from the moment at which the motion hits
    void beginStrikes(const SkillActionNode* node);

    RoleBehaviourController& controller_;
    IRole& role_;
    const StateRules& rules_;
    StateValues values_;
    int code_;

    double hitAt_ = 0;         // 0: in the second half of the motion
    double nextAt_ = 0;        // when it strikes again, looks around again or has rested
    double restsUntil_;        // the rest that was due when something interrupted it

    bool isHitting_ = false;   // the motion is in the part that hits
    bool isHitDone_ = false;   // its strikes have begun
    bool isStriking_ = false;  // more of its strikes are to come
    int strikes_ = 0;
    bool hasLaunched_ = false;
    bool isFinished_ = false;
};

}  // namespace pelagor
