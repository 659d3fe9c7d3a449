/*
 * Holds together one role of a battle: its attributes, the skills that act on it, its body, its
 * path and its controller. Body, path and controller may be absent, and the methods here check for
 * them before use. In a frame the role first learns where to walk, then its controller acts, and
 * its body moves last. Skills come in through ReceiveSkill and go through EndSkill or
 * RemoveSkillsOfKind, which also renew the no-reaction flag. DestroyMe takes the role apart, once.
 */
#include "battle/role.h"

#include "battle/behaviour/controller.h"
#include "battle/effect/chains.h"
#include "battle/skill/actions.h"
#include "battle/skill/registry.h"
#include "battle/skill/skill.h"
#include "battle/skill/skill_set.h"
#include "config/all_tables.h"
#include "config/heroes/coefficients.h"

namespace pelagor {

constexpr int lowPriority = 1;  // the flags of those that are only attacked when nobody else is in reach

// Members are initialised in the order of their declaration, and later ones use earlier ones:
// Properties needs DataRole and SkillRegistry, and both attribute sets need Properties. Keep that
// order in the class.
IRole::IRole(BattleContext& context, std::shared_ptr<const Data_Role> data)
    : Context(context),
      InstanceID(context.NextInstanceID()),
      DataRole(std::move(data)),
      SkillRegistry(std::make_unique<RoleSkillRegistry>(*this)),
      Properties(*DataRole, *SkillRegistry),
      BasicAttrs(Properties, context.Tables.BasicRoleAttrCoefficients),
      CounterAttrs(Properties, context.Tables.BasicRoleAttrCoefficients, true),
      HitRoller(*this, context.Chance.fork()),
      ModelInfo(std::make_unique<RoleModelRecord>()),
      IsUnitKind(RoleKind() >= 0 && RoleKind() <= RoleKinds::LastUnit),
      IsTowerKind(RoleKind() == RoleKinds::SoldierTower || RoleKind() == RoleKinds::MonsterTower),
      IsUntargetableKind(RoleKind() == RoleKinds::SoulStone),
      AsTarget{Properties.RoleFlags(), Properties.RoleFlags() == lowPriority} {}

IRole::~IRole() = default;

// ---- who it is ----

void IRole::SetModelData(std::shared_ptr<const Data_Model> model) { ModelInfo->SetModel(std::move(model)); }
int IRole::ModelCode() const { return ModelInfo->Model ? ModelInfo->Model->Code() : 0; }
ENUM_ModelSize IRole::ModelSize() const {
    return ModelInfo->Model ? ModelInfo->Model->ModelSize() : ENUM_ModelSize::Small;
}
bool IRole::HasAction(int code) const { return ModelInfo->ActionTable.Has(code); }

std::vector<std::shared_ptr<const Data_Skill>> IRole::LoadedDataSkillList() const {
    std::vector<std::shared_ptr<const Data_Skill>> skills;
    // A role without a skill set has an empty list, so its power comes from its attributes alone.
    if (SkillSet)
        for (auto& slot : SkillSet->Slots()) skills.push_back(slot->SkillData);
    return skills;
}

std::shared_ptr<const Data_Skill> IRole::GetFirstTowerCannonDataSkill() const {
    auto skills = LoadedDataSkillList();
    auto cannon = std::ranges::find(skills, SkillKind::Cannon, &Data_Skill::Kind);
    return cannon == skills.end() ? nullptr : *cannon;
}

// ---- numbers ----

void IRole::RecalculateAttributes() {
    if (IsUnitKind) {
        // The limit keeps the conversion to int within range, and a fraction is rounded up: 2.5
        // attackers become 3.
        float most = std::min(Properties.MaxAttackers(), float(INT_MAX / 2));
        AsTarget.MostAttackers = int(std::ceil(most));
    }
    BasicAttrs.Calculate();
    CounterAttrs.Calculate();
    // Health is reset after the new numbers are there. UpgradeToLevel comes through here too, so a
    // new level also resets health.
    Life.ResetHP();
    if (PathHandler) PathHandler->LocateClosestWaypoint(Position());
}

void IRole::UpgradeToLevel(int level, int phase) {
    Properties.ApplyLevelUpgrade(level, phase);
    RecalculateAttributes();
}

float IRole::MoveSpeed() const {
    float interval = Properties.MoveInterval();
    // An interval of 500 gives a speed of 2; one of 0 or less means that the role doesn't walk.
    return interval > 0 ? 1000 / interval : 0;
}

// ---- its end ----

bool IRole::CanBeAttackTarget() const {
    // Health alone isn't enough: DestroyMe sets IsDead and leaves CurrentHP as it was.
    return Life.CurrentHP > 0 && !Life.IsDead && !IsUntargetableKind && !(Controller && Controller->IsReserved());
}

void IRole::DestroyMe() {
    // The flag is set before anything else happens, so a listener that calls DestroyMe again
    // returns here at once.
    if (std::exchange(Destroyed, true)) return;

    Context.Watchers.Unregister(*this);
    SkillRegistry->ReleaseAll();
    if (Controller) Controller->Reset();
    Life.IsDead = true;
    ClearEffects();
    BodyProxy.reset();
    // Comes last: listeners meet a role that is already dead, without effects and without a body.
    OnDestroy(*this);
}

// ---- skills that reach it ----

void IRole::ReceiveSkill(ISkill& skill) {
    // The registry is asked last, so a dead role or one in a special state never takes the skill
    // in.
    bool isAccepted = !Life.IsDead && !Life.InSpecialState() && SkillRegistry->TryAccept(skill);
    if (isAccepted) Show(&RoleViewBase::ShowSkillStatusEffects, skill);
    refreshForceSkillNoReaction();
    // Fires for refused skills too, while OnSkillAccepted tells of accepted ones. The flag above
    // is already up to date for both.
    OnSkillApplied(skill, *this);
    if (isAccepted) OnSkillAccepted(skill, *this);
}

void IRole::EndSkill(ISkill& skill) {
    // Listeners hear of it while the skill is still registered. RemoveSkillsOfKind doesn't raise
    // this event.
    OnSkillReleased(skill, *this);
    removeSkill(skill);
    refreshForceSkillNoReaction();
}

void IRole::RemoveSkillsOfKind(int group, int count) {
    if (group == 0) return;
    for (ISkill* skill : SkillRegistry->RandomSkillsOfGroup(group, count)) removeSkill(*skill);
    refreshForceSkillNoReaction();
}

void IRole::removeSkill(ISkill& skill) {
    Show(&RoleViewBase::RemoveSkillStatusEffects, skill);
    skill.RemoveForcedRole(*this);
    if (Controller) Controller->RemoveTimedEffectsOfSkill(skill.InstanceID);
    // The registry lets go last, after the steps that still use the skill.
    SkillRegistry->Release(skill);
}

void IRole::refreshForceSkillNoReaction() {
    // Worked out anew from the registry instead of being switched off, so when one of two such
    // skills ends, the other keeps the flag on.
    IsForceSkillNoReaction = SkillRegistry->StateCode() != 0 || SkillRegistry->Has(SkillAction::TurnSides);
}

bool IRole::Trigger(int event, IRole* about) { return Controller && Controller->TrySkillTrigger(event, about); }

// ---- its frame ----

void IRole::UpdateFrame(const RoleList& opponents, const RoleList& allies) {
    // Comes before the controller, which can then walk towards the point of this frame.
    if (IsUnitKind && Properties.RoleFlags() != StandsStillFlag) UpdateWaypointTarget();
    if (Controller) Controller->UpdateFrame(opponents, allies);
    if (BodyProxy) BodyProxy->Update();
}

void IRole::UpdateAI() {
    if (Controller) Controller->UpdateAI();
    if (BodyProxy) BodyProxy->Update();
}

void IRole::PushTimedEffect(TimedEffectBase& effect) {
    if (Controller) Controller->AddTimedEffect(effect);
}

void IRole::UpdateEffects() {
    std::erase_if(links_, [](RoleActionNodeLink* link) {
        bool ends = link->EndsWithAction();
        // A finished link leaves the list in the same pass, so it isn't finished twice. Finish
        // mustn't change links_ meanwhile.
        if (ends) link->Finish();
        return ends;
    });
}

void IRole::ClearEffects() {
    // The list is emptied before the links finish, so one that reaches back to this role finds no
    // links.
    for (auto* link : std::exchange(links_, {})) link->Finish();
}

// ---- places ----

void IRole::SetPosition(Vec3 position) {
    if (BodyProxy) BodyProxy->Position = position;
    ++Context.ShiftCount;
    // Without this the role would walk back to the waypoint of its old place.
    if (PathHandler) PathHandler->LocateClosestWaypoint(Position());
}

// Barriers are judged on the ground, whatever the height of the two points.
static Vec3 onGround(Vec3 point) { return {point.x, 0, point.z}; }

bool IRole::IsBarrierTo(Vec3 point) const {
    return PathHandler && IsUnitKind && PathHandler->CheckBarrier(onGround(Position()), onGround(point));
}

// Fast walkers turn fast, or they would run in circles around their aim.
static float turnSpeed(float speed) {
    // The limits themselves belong to the slower step: a speed of 3 turns with 12, one of 3.1 with
    // 16.
    if (speed > 5) return 20;
    if (speed > 3) return 16;
    if (speed > 2) return 12;
    return 5;
}

void IRole::MoveTo(Vec3 point, float speed, bool judgesDistance) {
    if (!BodyProxy) return;
    // A role close to its aim, at 2 or less, doesn't turn first even when the caller asks for it.
    bool turnsFirst = judgesDistance && DistanceTo(point) > 2;
    BodyProxy->Approach(point, speed, turnSpeed(speed) * Context.Clock.Scale, turnsFirst);
}

// Keeps the role's own height and takes just x and z from the waypoint.
void IRole::MoveToWaypointTarget() { MoveTo({waypointTarget_.x, Position().y, waypointTarget_.z}, MoveSpeed()); }

void IRole::UpdateWaypointTarget() {
    if (!PathHandler) return;
    waypointTarget_ = PathHandler->GetCurrentBatterWaypointPosition(Position(), MoveSpeed(), IsOutEndWaypoint);
}

void IRole::LocateNextClosestWaypoint() {
    if (PathHandler) PathHandler->LocateNextClosestWaypoint(Position());
}

void IRole::ShiftOnPath(int steps) {
    if (PathHandler) SetPosition(PathHandler->GetClosestShiftPositionWaypoint(Position(), steps));
}

void IRole::UpdatePushRate() {
    if (PathHandler && IsUnitKind) PathHandler->UpdatePushRateToSpawnerNode();
}

Vec3 IRole::GetAttackSlotPosition(const IRole& attacker) const {
    if (!BodyProxy || !Controller) return Position();

    // The attacker's own slot is tried first, then this role's centre, then the other places
    // around it in order. The first that no barrier cuts off is the answer.
    int own = Controller->GetSlot(attacker);
    Vec3 place = BodyProxy->RingPoint(own);
    if (!attacker.IsBarrierTo(place)) return place;
    if (!attacker.IsBarrierTo(Position())) return Position();

    for (int slot = 0; slot < PlacesAround; ++slot) {
        if (slot == own) continue;
        place = BodyProxy->RingPoint(slot);
        if (attacker.IsBarrierTo(place)) continue;

        // Remembered, so that the next call starts with the place that could be reached.
        Controller->SetSlot(attacker, slot);
        return place;
    }
    return place;  // it can't be reached anywhere
}

// ---- what is seen and heard ----

MotionStatus IRole::PlayMotion(int actionCode, float speed) {
    return BodyProxy ? BodyProxy->Play(ModelInfo->ActionTable.Node(actionCode), speed) : MotionStatus::Nothing;
}

void IRole::StopRoleMotion() {
    // Effects linked to the action end with its motion, even without a body.
    ClearEffects();
    if (BodyProxy) BodyProxy->Stop();
}

}  // namespace pelagor
