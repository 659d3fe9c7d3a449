/*
 * Holds the skills a role can cast and picks the next one for an event. slots_ owns the selectors,
 * while byEvent_ and lastCast_ only point into it, so all three must be emptied together.
 * ChooseSkill respects the rest shared by all skills and tries the waiting ones in turn through
 * TryCast, which starts that rest anew.
 */
#include "battle/skill/skill_set.h"

#include "battle/role.h"
#include "battle/skill/events.h"
#include "config/all_tables.h"
#include "config/heroes/models.h"

namespace pelagor {

void RoleSkillSet::AddSlot(std::unique_ptr<SkillTargetSelector> slot) {
    if (!slot) return;
    int event = slot->SkillData->TriggerKey();
    // The pointer stays good when slots_ grows, since only the unique_ptr moves.
    byEvent_[event].push_back(slot.get());
    slots_.push_back(std::move(slot));
    if (event == SkillEvent::TowerHPChanged) owner_.Context.Watchers.Register(owner_);
}

void RoleSkillSet::AddFromLevelList(const ISkillProvider& skills, const Data_CodeLevelList& list) {
    for (auto& [key, level] : list) {
        auto skill = skills.GetSkill(key);
        auto model = skill ? owner_.Context.Tables.BasicModels.GetModel(skill->ModelCode()) : nullptr;
        if (model) AddSlot(std::make_unique<SkillTargetSelector>(owner_, skill, model, level));
    }
}

void RoleSkillSet::ReplaceFromCodeLevels(const OrderedMap<int, int>& levels) {
    if (levels.empty()) return;
    // The shared rest is not reset, so a role that has just cast still waits before it uses its
    // new skills.
    slots_.clear();
    byEvent_.clear();
    lastCast_ = nullptr;

    auto& tables = owner_.Context.Tables;
    for (auto& [code, level] : levels) {
        auto skill = tables.BasicSkills.GetSkill(code);
        if (!skill) continue;
        auto model = tables.BasicModels.GetModel(skill->ModelCode());
        AddSlot(std::make_unique<SkillTargetSelector>(owner_, skill, model, level));
    }
}

const std::vector<SkillTargetSelector*>& RoleSkillSet::SlotsForKey(int event) const {
    // Static, because a reference to it is returned.
    static const std::vector<SkillTargetSelector*> none;
    auto found = byEvent_.find(event);
    return found == byEvent_.end() ? none : found->second;
}

SkillTargetSelector* RoleSkillSet::ChooseSkill(int event, const IRole* about, std::optional<int> number) {
    if (!owner_.Context.Clock.Passed(restsUntil_)) return nullptr;
    auto& slots = SlotsForKey(event);
    if (slots.empty()) return nullptr;

    std::size_t start = cursor_ < slots.size() ? cursor_ : 0;  // it may come from a longer list
    // Moves one step from the start, not past the skill chosen, and does so even if none can be
    // cast. With three slots and a cursor of 2, the order is 2, 0, 1, and the next call begins at
    // 0.
    cursor_ = start + 1 < slots.size() ? start + 1 : 0;
    for (std::size_t i = 0; i < slots.size(); ++i) {
        auto* slot = slots[(start + i) % slots.size()];
        if (TryCast(*slot, event, about, number)) return slot;
    }
    return nullptr;
}

bool RoleSkillSet::TryCast(SkillTargetSelector& slot, int event, const IRole* about, std::optional<int> number) {
    // The shared rest is not tested here but in ChooseSkill. The slot's own cooldown and count of
    // uses wait for MarkUsed.
    if (!slot.CanTrigger(event, about ? about : &owner_, number)) return false;
    rest_ = slot.PublicCooldown();
    // A skill without a shared cooldown leaves an earlier rest running.
    if (rest_ > 0) restsUntil_ = owner_.Context.Clock.After(rest_);
    lastCast_ = &slot;
    return true;
}

// The later of the two counts: a skill ready at 12 and a rest until 10 give 12.
double RoleSkillSet::NextCoolDownTime() const { return std::max(lastCast_ ? lastCast_->ReadyAt() : 0, restsUntil_); }
// Full lengths, not what is left: a cooldown of 8 and a rest of 2 give 8.
float RoleSkillSet::NextCoolDownInterval() const { return std::max(lastCast_ ? lastCast_->Cooldown() : 0, rest_); }

}  // namespace pelagor
