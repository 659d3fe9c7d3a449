/*
 * Launches shots, moves them frame by frame and deals out their hits. Update passes each live shot
 * to flyOn, which lets the shot's kind decide about hitting and flying; the kind calls back into
 * HitTarget, HitAt or HitAllAround. These choose the roles, and hit hands each one the skill or an
 * attack by the caster. When a head ends, the next node of its chain is launched at the same
 * target. SetRoles has to come first if anyone besides the target is to be hit.
 */
#include "battle/effect/shots.h"

#include "base/numbers.h"
#include "battle/behaviour/controller.h"
#include "battle/effect/effects.h"
#include "battle/effect/shot_kinds.h"
#include "battle/effect/sounds.h"
#include "battle/skill/skill.h"

#include <ranges>

namespace pelagor {

namespace {

constexpr float usualSkillRadius = 1.5f;

// What a node says, unless the skill knows better.
float timeOf(const ISkill* skill, int attr, const SkillActionNode& node, std::size_t param) {
    // The skill gives milliseconds, the node seconds: 500 becomes 0.5. A value of 0 or less leaves
    // the choice to the node.
    float own = skill ? skill->LevelRecord.Value(attr) / 1000 : 0;
    return own > 0 ? own : node.Param(param);
}

bool startsAtCaster(const ISkill& skill) { return skill.DataSkill().Attrs.Whole(SkillAttr::ShotOrigin) == 1; }

ShootMotionState::Reach reachOf(const ISkill& skill) {
    float radius = skill.LevelRecord.Value(SkillAttr::ValidRange);
    int count = saturate<int>(skill.LevelRecord.Value(SkillAttr::ValidCount));
    return {radius > 0 ? radius : usualSkillRadius, count, LooksForMostInjured(skill.DataSkill())};
}

}  // namespace

// Members are set in the order of their declaration. MotionCode reads Nodes, and the last two
// positions read FirstTargetPosition, so those must stay declared before them.
ShootMotionState::ShootMotionState(BattleContext& context, const ShotNodes& nodes, ISkill* skill, IRole& caster,
                                   IRole& target, bool isHead)
    : Context(context),
      Nodes(nodes),
      Skill(skill),
      Caster(caster),
      IsHead(isHead),
      Place(context.Clock),
      FirstTargetPosition(target.CenterPosition()),
      kind_(ShotKindOf(MotionCode())),
      target_(&target),
      lastTargetPosition_(FirstTargetPosition),
      origin_(skill && startsAtCaster(*skill) ? caster.CenterPosition() : FirstTargetPosition) {
    if (skill) Hits = reachOf(*skill);
    // A skill always has a radius by now, so the kind's own one serves attacks, unless SetsRadius
    // is on. Kind 2 gives an attack 3 but leaves a skill its 1.5; kind 3 gives both 2.
    if (kind_.Radius > 0 && (Hits.Radius == 0 || kind_.SetsRadius)) Hits.Radius = kind_.Radius;
    setTimes();
    takeAim();
}

void ShootMotionState::setTimes() {
    constexpr float usual = -1;
    auto& flight = *Nodes.Flight;
    interval_ = timeOf(Skill, SkillAttr::ForceInterval, flight, NodeParam::Interval);
    if (interval_ == 0) interval_ = kind_.UsualInterval;
    float duration = timeOf(Skill, SkillAttr::ForceKeepTime, flight, NodeParam::Duration);
    if (duration == usual) duration = kind_.UsualDuration;

    // Both times count from the launch. At clock 10, a delay of 0.5 and a duration of 2 let the
    // shot hit between 10.5 and 12.
    beginsAt_ = Context.Clock.After(flight.Param(NodeParam::Delay));
    endsAt_ = Context.Clock.After(duration);
}

void ShootMotionState::takeAim() {
    bool hasCaster = Caster.BodyProxy != nullptr;  // or it has gone while its last shot was on the way
    Place.Position = hasCaster ? Caster.GetNodeTargetPosition(*Nodes.Flight) : FirstTargetPosition;

    // A skill that starts at its caster has its AimPoint there too, which would give the shot no
    // direction, so it looks at the target's place instead.
    Vec3 aim = Skill && startsAtCaster(*Skill) ? FirstTargetPosition : AimPoint();
    if (Skill) aim.y = Place.Position.y;
    Place.LookAt(aim);
    // Comes last, because a kind may replace the direction or the place set above.
    if (kind_.Aim) kind_.Aim(*this);
}

// A dead role still counts as a target until it is destroyed. The flag is read through the
// pointer, so the role's memory has to outlast the shot.
IRole* ShootMotionState::Target() const { return target_->Destroyed ? nullptr : target_; }
bool ShootMotionState::HasLiveTarget() const { return Target() && !target_->Life.IsDead; }
Vec3 ShootMotionState::TargetPosition() const { return Target() ? target_->CenterPosition() : lastTargetPosition_; }
float ShootMotionState::TargetDistance() const { return Target() ? target_->DistanceTo(Place.Position) : NoDistance; }
int ShootMotionState::MotionCode() const { return int(Nodes.Flight->Param(NodeParam::ShootMotion)); }
float ShootMotionState::FlightSpeed() const { return Nodes.Flight->Param(NodeParam::Speed); }

// A node's scale of 1 counts as not given and lets the skill decide. By target, a model size of 0
// gives 0.5, 1 gives 1 and 2 gives 1.5.
float ShootMotionState::Scale() const {
    float own = Nodes.Flight->Param(NodeParam::Scale);
    if (own != 1) return own;
    if (!Skill) return 1;

    enum Scales { AsItIs, ByTarget, ByRange };
    switch (Skill->DataSkill().Attrs.Whole(SkillAttr::ShotScale)) {
        case ByTarget: return Target() ? 0.5f * float(int(target_->ModelSize()) + 1) : 1;
        case ByRange: return Skill->LevelRecord.Value(SkillAttr::ValidRange);
        default: return 1;
    }
}

// Asking uses up the tick, so callers check their other conditions first. The first tick is due at
// once, since nextTick_ starts at 0 and the clock above it. A long frame yields one tick, not
// several: the next one counts from now.
bool ShootMotionState::IsDue() {
    if (interval_ == 0) return std::exchange(isFirstTick_, false);
    if (!Context.Clock.Passed(nextTick_)) return false;
    nextTick_ = Context.Clock.After(interval_);
    return true;
}

// ---- all shots ----

void BattleProjectileSystem::Launch(const ShotNodes& nodes, ISkill* skill, IRole& caster, IRole& target) {
    // The end of a chain arrives here as a null node.
    if (!nodes.Flight) return;
    constexpr bool isHead = true;
    begin(nodes, skill, caster, target, isHead);
    for (auto& child : nodes.Flight->Children) {
        ShotNodes beside{&child, nodes.HitEffect, nodes.HitSound};
        begin(beside, skill, caster, target, !isHead);
    }
}

void BattleProjectileSystem::begin(const ShotNodes& nodes, ISkill* skill, IRole& caster, IRole& target, bool isHead) {
    auto* shot = context_.Make<ShootMotionState>(context_, nodes, skill, caster, target, isHead);
    // The view is made from the finished shot, which by now has its place and direction.
    shot->Place.View = context_.Views.CreateShotView(*shot);
    live_.add(*shot);
}

void BattleProjectileSystem::Update() {
    live_.each([&](ShootMotionState& shot) {
        // A skill that has ended takes its shots along, and their chains with them. Otherwise the
        // next group would carry on with a finished skill.
        bool hasSkillEnded = shot.Skill && shot.Skill->IsFinished();
        if (!hasSkillEnded && flyOn(shot)) return shot.Place.Update();

        if (!hasSkillEnded) launchNext(shot);
        live_.remove(shot);
        context_.Retire(&shot);
    });
}

bool BattleProjectileSystem::flyOn(ShootMotionState& shot) {
    if (shot.IsExpired() || (shot.kind_.NeedsTarget && !shot.HasLiveTarget())) return false;
    // Noted while the target still exists, so that TargetPosition has a place to give after it is
    // gone.
    if (shot.Target()) shot.lastTargetPosition_ = shot.target_->CenterPosition();

    // The delay holds back only the hits; the shot flies from the start.
    bool canHit = shot.Nodes.Flight->IsPlain && shot.kind_.Hit && shot.HasBegun();
    if (canHit) shot.kind_.Hit(shot, *this);
    // Asked again, because Hit may have ended the shot, which then must not fly on.
    if (shot.IsOver()) return false;

    if (shot.kind_.Fly) shot.kind_.Fly(shot);
    return true;
}

void BattleProjectileSystem::launchNext(const ShootMotionState& shot) {
    if (!shot.IsHead || !shot.Target()) return;
    ShotNodes next{shot.Nodes.Flight->Next, shot.Nodes.HitEffect, shot.Nodes.HitSound};
    Launch(next, shot.Skill, shot.Caster, *shot.Target());
}

void BattleProjectileSystem::Release() {
    // Retires without launching what comes next, so no chain outlives the release.
    live_.each([&](ShootMotionState& shot) { context_.Retire(&shot); });
    live_.clear();
}

// ---- hitting ----

void BattleProjectileSystem::showHit(ShootMotionState& shot) {
    // Without a target nothing is seen or heard, though roles around the point can still be hit.
    if (!shot.Target()) return;
    effects_.ApplyEffect(shot.Nodes.HitEffect, shot.Caster, shot.Place.Position);
    sounds_.Play(shot.Nodes.HitSound, shot.Caster);
}

void BattleProjectileSystem::HitTarget(ShootMotionState& shot) {
    showHit(shot);
    if (auto* target = shot.Target()) hit(shot, *target);
}

void BattleProjectileSystem::HitAt(ShootMotionState& shot, Vec3 point) {
    showHit(shot);
    if (shot.Hits.MostInjuredFirst) hitMostInjured(shot, point);
    else hitAround(shot, point);
}

void BattleProjectileSystem::hitMostInjured(ShootMotionState& shot, Vec3 point) {
    auto* roles = rolesOf(shot);
    if (!roles) return;

    std::vector<IRole*> injured;
    roles->each([&](IRole& role) {
        if (canHit(shot, role, point)) injured.push_back(&role);
    });
    // The lowest share of health comes first, and equal ones keep the order of the list. With a
    // count of 2, shares of 0.9, 0.3 and 0.5 hit the last two. The roles are gathered beforehand,
    // so hits can't disturb the sorting.
    std::ranges::stable_sort(injured, {}, [](auto* role) { return role->Life.HPRatio(); });
    for (auto* role : injured | std::views::take(std::max(shot.Hits.Count, 0))) hit(shot, *role);
}

void BattleProjectileSystem::hitAround(ShootMotionState& shot, Vec3 point) {
    float reach = shot.Hits.Radius * shot.Hits.Radius;
    auto* target = shot.Target();
    // Out of reach, the target loses its place in front and uses up none of the count.
    if (target && target->DistanceTo(point) > reach) target = nullptr;
    if (target) hit(shot, *target);

    int count = target ? 1 : 0;
    auto* roles = rolesOf(shot);
    // Needed before the walk, because the count inside is compared only after a hit. With a count
    // of 3, the target and two others are hit; an attack has a count of 0 and stops here.
    if (!roles || reach == 0 || count >= shot.Hits.Count) return;
    roles->ExecuteJudgement([&](IRole& role) {
        if (&role == target || !canHit(shot, role, point)) return true;
        hit(shot, role);
        return ++count < shot.Hits.Count;
    });
}

// Heeds neither the count nor the order by injury: whoever is within the radius is hit at each
// call.
void BattleProjectileSystem::HitAllAround(ShootMotionState& shot) {
    auto* roles = rolesOf(shot);
    if (!roles) return;

    Vec3 point{shot.Place.Position.x, 0, shot.Place.Position.z};
    roles->each([&](IRole& role) {
        if (canHit(shot, role, point)) hit(shot, role);
    });
}

void BattleProjectileSystem::hit(ShootMotionState& shot, IRole& role) {
    if (shot.Skill) return role.ReceiveSkill(*shot.Skill);

    auto& flight = *shot.Nodes.Flight;
    auto& mind = shot.Caster.Controller;
    // Maps the three special attacks to the plain ones by their distance from the first:
    // SpecialAttack1 + 2 triggers Attack1 + 2. Other events go straight to the attack.
    int special = flight.EventCode - Action::SpecialAttack1;
    bool isSpecial = special >= 0 && special < 3;
    if (isSpecial && mind) mind->TriggerAttackVariant(Action::Attack1 + special);
    shot.Caster.AttackTarget(role, {}, flight.Param(NodeParam::DamageFactor));
}

bool BattleProjectileSystem::canHit(const ShootMotionState& shot, const IRole& role, Vec3 point) const {
    if (!role.CanBeAttackTarget() || role.DistanceTo(point) > shot.Hits.Radius * shot.Hits.Radius) return false;
    // Barriers stop an attack in any case, but a skill only if it asks for the check.
    if (!shot.Skill) return !role.IsBarrierTo(point);

    auto& skill = shot.Skill->DataSkill();
    if (!skill.AppliesToClass(role.RoleKind())) return false;
    return !skill.Attrs.IsOn(SkillAttr::ChecksBarrier) || !role.IsBarrierTo(point);
}

const PGLinkedList<IRole>* BattleProjectileSystem::rolesOf(const ShootMotionState& shot) const {
    // The target's side decides, not the caster's, so a skill aimed at its own side stays there.
    // This works even after the target is destroyed, and the result is null until SetRoles was
    // called.
    return roles_[shot.target_->CampId == PlayerCamp ? PlayerCamp : EnemyCamp];
}

}  // namespace pelagor
