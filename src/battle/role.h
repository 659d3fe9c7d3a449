// One fighting unit: a soldier, a hero, a monster, a battle tower, a soul stone.
// Everybody in the battle talks to it; what it does next, its controller decides.
#pragma once
#include "base/delegate.h"
#include "battle/body.h"
#include "battle/map.h"
#include "battle/role/attributes.h"
#include "battle/role/hits.h"
#include "battle/role/life.h"
#include "battle/role/pain.h"
#include "battle/role_list.h"

namespace pelagor {

class Data_Model;
enum class ENUM_ModelSize;
class Data_Role;
class Data_Skill;
class IFightCard;
class ISkill;
class RoleActionNodeLink;
class RoleBehaviourController;
class RoleModelRecord;
class RoleSkillRegistry;
class RoleSkillSet;
class TimedEffectBase;

// Kinds of roles. Those of units are numbered up to LastUnit.
namespace RoleKinds {
enum : int { LastUnit = 6, SoldierTower = 99, MonsterTower, SoulStone };
}
inline constexpr int StandsStillFlag = 2048;  // a unit that has only this flag doesn't walk
inline constexpr int SamePhase = -1;          // for UpgradeToLevel

class IRole : public BattleObject, public Living {
public:
    IRole(BattleContext& context, std::shared_ptr<const Data_Role> data);
    ~IRole() override;

    BattleContext& Context;
    const int InstanceID;
    const std::shared_ptr<const Data_Role> DataRole;

    // ---- parts ----
    const std::unique_ptr<RoleSkillRegistry> SkillRegistry;      // what skills do to it at present
    LeveledRoleProperties Properties;
    RoleAttributeSet BasicAttrs;
    RoleAttributeSet CounterAttrs;                               // against the element that it is strong against
    AttributeSwitchRoller HitRoller;
    RoleLife Life{*this};
    RolePain Pain{*this};
    const std::unique_ptr<RoleModelRecord> ModelInfo;            // its model, and what that does in each action
    std::unique_ptr<RoleBody> BodyProxy;                         // none: it stands nowhere
    std::unique_ptr<ICharacter_PathHandler> PathHandler;         // none: it stays where it is
    std::unique_ptr<RoleBehaviourController> Controller;         // none where only its numbers count
    std::unique_ptr<RoleSkillSet> SkillSet;                      // what it can cast, if anything

    // ---- who it is ----
    int RoleCode() const { return Properties.RoleCode(); }
    int RoleKind() const { return Properties.RoleKind(); }
    int CampType() const { return Properties.CampType(); }
    int CurrentLevel() const { return Properties.Level; }
    bool IsSoldierSide() const { return CampType() == 0; }
    bool IsMonsterSide() const { return CampType() == 1; }
    const bool IsUnitKind, IsTowerKind, IsUntargetableKind;      // walks; is a tower; is never a target

    // What every search for a target asks first, in one place because large fights ask for it a million times a frame.
    struct {
        int Flags;                                               // how it moves
        bool IsLowPriority;                                      // only attacked when nobody else is in reach
        int AttackerCount = 0;
        int MostAttackers = INT_MAX;
        bool AcceptsAttacker() const { return AttackerCount < MostAttackers; }
    } AsTarget;

    int CampId = PlayerCamp;                                     // the camp that it fights for
    void SetModelData(std::shared_ptr<const Data_Model> model);
    int ModelCode() const;
    ENUM_ModelSize ModelSize() const;
    bool HasAction(int code) const;
    std::vector<std::shared_ptr<const Data_Skill>> LoadedDataSkillList() const;
    std::shared_ptr<const Data_Skill> GetFirstTowerCannonDataSkill() const;

    // ---- numbers ----
    void RecalculateAttributes();                                // also gives full life; a new role has none before
    void UpgradeToLevel(int level, int phase);
    float MoveSpeed() const;                                     // units a second
    int CalcAttrs_FullHP() const { return BasicAttrs.FullHP(); }

    // ---- striking, and its end ----
    std::optional<TypedValue> NextAttackBonus;                   // for one blow
    IFightCard* FightCard = nullptr;                             // that sent it out, and charges faster when it strikes
    float AttackTarget(IRole& target, std::optional<TypedValue> skillValue, float factor);  // the damage
    bool CanBeAttackTarget() const;
    void DestroyMe();
    bool Destroyed = false;                                      // it can still be read, until the battle ends

    // ---- skills that reach it ----
    void ReceiveSkill(ISkill& skill);
    void EndSkill(ISkill& skill);
    void RemoveSkillsOfKind(int group, int count);
    bool Trigger(int event, IRole* about = nullptr);             // casts one of its skills that wait for the event
    bool IsForceSkillNoReaction = false;

    // ---- its frame ----
    void UpdateFrame(const RoleList& opponents, const RoleList& allies);
    void UpdateAI();                                             // while nobody fights
    void PushTimedEffect(TimedEffectBase& effect);
    void AddActionNodeLink(RoleActionNodeLink& link) { links_.push_back(&link); }
    void RemoveActionNodeLink(const RoleActionNodeLink& link) { std::erase(links_, &link); }
    void UpdateEffects();                                        // ends those that end with the action
    void ClearEffects();

    // ---- places ----
    Vec3 Position() const { return BodyProxy ? BodyProxy->Position : Vec3(); }
    Vec3 CenterPosition() const { return BodyProxy ? BodyProxy->Center() : Vec3(); }
    void SetPosition(Vec3 position);
    Vec3 GetNodePosition(const SkillActionNode& node) const { return BodyProxy ? BodyProxy->NodePoint(node) : Vec3(); }
    // The same point, because only views know where the role's model has its mounts.
    Vec3 GetNodeTargetPosition(const SkillActionNode& node) const { return GetNodePosition(node); }
    // The squared distance from this role's body, or NoDistance when a body is missing.
    float DistanceTo(Vec3 point) const { return BodyProxy ? BodyProxy->BodyDistanceTo(point) : NoDistance; }
    float DistanceToRole(const IRole* other) const {
        return BodyProxy && other ? BodyProxy->DistanceTo(other->BodyProxy.get()) : NoDistance;
    }
    bool IsBarrierTo(Vec3 point) const;
    bool IsBarrierToRole(const IRole& other) const { return IsBarrierTo(other.Position()); }
    void MoveTo(Vec3 point, float speed, bool judgesDistance = false);
    bool TurnTowards(Vec3 point, float speed, float threshold) {
        return BodyProxy && BodyProxy->TurnTowardsFlat(point, speed, threshold);
    }
    void MoveToWaypointTarget();
    void UpdateWaypointTarget();
    void LocateNextClosestWaypoint();
    bool IsOutEndWaypoint = false;
    void ShiftOnPath(int steps);
    void UpdatePushRate();
    Vec3 GetAttackSlotPosition(const IRole& attacker) const;     // where the attacker should stand to strike it

    // ---- what is seen and heard; nothing without a body ----
    MotionStatus PlayMotion(int actionCode, float speed);
    MotionProgress Progress() const { return BodyProxy ? BodyProxy->Progress() : MotionProgress::NoBody; }
    void ResetMotionProgress() { if (BodyProxy) BodyProxy->Restart(); }
    void StopRoleMotion();
    template <class... T> void Show(void (RoleViewBase::*what)(T...), std::type_identity_t<T>... values) const {
        if (BodyProxy) (BodyProxy->RoleView().*what)(values...);
    }

    // ---- what others hear ----
    Event<IRole&> OnDeath, OnSpecialStateEnd, OnDestroy;
    Event<IRole&, int, int, int> OnSkillNotify;                  // summons: role code, level, count
    Event<IRole&, int, int, int> OnDestroyedByEffect;            // becomes another: role code, level, camp
    Event<IRole&, float, int> OnDamageThreshold;                 // supplies for pain: rate, multiplier

private:
    void removeSkill(ISkill& skill);
    void refreshForceSkillNoReaction();

    std::vector<RoleActionNodeLink*> links_;                     // effects and sounds that go with it
    Vec3 waypointTarget_;
};

}  // namespace pelagor
