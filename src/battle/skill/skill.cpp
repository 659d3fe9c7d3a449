/*
 * Runs single casts from their start to their end and counts them by who cast them. A cast gathers
 * the roles that take it on, and finishing it tells each of them to end it. BattleSkillSystem
 * looks at all casts in every update, finishes those that are due, and hands them to the context
 * to be retired.
 */
#include "battle/skill/skill.h"

#include "battle/logic/conditions.h"
#include "battle/role.h"

namespace pelagor {

constexpr float usualKeepTime = 3;
// The red is that of the numbers for damage that enemies do.
constexpr Color teammatesTint{1, 0.9f, 0.5f}, enemiesTint{1, 0.54f, 0.45f};

static double keepUntil(const BattleContext& context, const Data_Skill& data) {
    float time = data.Attrs.Real(SkillAttr::ForceKeepTime);
    // CheckEnd ignores this moment when the levelled keep time is 0, so the usual time alone ends
    // no cast there.
    return context.Clock.After(time > 0 ? time / 1000 : usualKeepTime);
}

ISkill::ISkill(BattleContext& context, std::shared_ptr<const Data_Skill> data, IRole* source, int level)
    : Context(context),
      InstanceID(context.NextInstanceID()),
      SourceRole(source),
      LevelRecord(data),
      KeepUntil(keepUntil(context, *data)) {
    if (level > 0) LevelRecord.ApplyLevel(level);
    if (!source) return;

    Color tint = source->IsSoldierSide() ? teammatesTint : enemiesTint;
    source->Show(&RoleViewBase::ShowColoredText, data->Name(), tint, 1);
}

void ISkill::AddForcedRole(IRole& role) {
    // hasHeld_ stays true after the last role has left, which lets CheckEnd tell a cast that was
    // let go from one that has not arrived yet.
    if (isFinished_ || std::ranges::find(held_, &role) != held_.end()) return;
    held_.push_back(&role);
    hasHeld_ = true;
}

void ISkill::RemoveForcedRole(const IRole& role) {
    // Once finished, the list stays as it is, because Finish may still be walking through it.
    if (!isFinished_) std::erase(held_, &role);
}

bool ISkill::CheckCastCondition(int event, const IRole* role) const {
    auto& condition = DataSkill().CastCondition;
    return condition && condition.Evaluate(SkillJudge(event, role, {}));
}

void ISkill::CheckEnd() {
    bool isTimeOver = LevelRecord.Value(SkillAttr::ForceKeepTime) != 0 && Context.Clock.Passed(KeepUntil);
    bool isLetGo = LevelRecord.Value(SkillAttr::ForceInterval) == 0 && hasHeld_ && held_.empty();
    if (isTimeOver || isLetGo) Finish();
}

void ISkill::Finish() {
    // The flag is set before the roles are told, so a call that comes back here from EndSkill does
    // nothing.
    if (std::exchange(isFinished_, true)) return;
    for (auto* role : held_) role->EndSkill(*this);
}

static CastBy casterOf(const ISkill& skill) {
    auto* role = skill.SourceRole;
    if (!role) return CastBy::Teammates;
    // Asked before the camp, so such a role counts as a soul stone on either side.
    if (role->IsUntargetableKind) return CastBy::SoulStones;
    return role->CampId == PlayerCamp ? CastBy::Teammates : CastBy::Enemies;
}

void BattleSkillSystem::AddSkill(ISkill& skill) {
    active_.add(skill);
    auto who = std::size_t(casterOf(skill));
    // Counts casts, not casts at work: nothing here lowers the numbers when a skill ends.
    ++casts_[who][skill.SkillCode()];
    ++totals_[who];
}

int BattleSkillSystem::CastCount(CastBy who, int code) const {
    auto& casts = casts_[std::size_t(who)];
    auto found = casts.find(code);
    return found == casts.end() ? 0 : found->second;
}

int BattleSkillSystem::CastTotal(CastBy who) const { return totals_[std::size_t(who)]; }

void BattleSkillSystem::Update() {
    active_.each([](ISkill& skill) { skill.CheckEnd(); });
    // A second pass, so that casts ended by the first leave in the same update, together with
    // those that were only requested to finish.
    active_.each([&](ISkill& skill) {
        if (skill.WantsFinish()) skill.Finish();
        if (!skill.IsFinished()) return;
        active_.remove(skill);
        context_.Retire(&skill);
    });
}

void BattleSkillSystem::Release() {
    active_.each([&](ISkill& skill) {
        // The roles still held must be freed before the cast is retired.
        skill.Finish();
        context_.Retire(&skill);
    });
    active_.clear();
}

}  // namespace pelagor
