/*
 * Keeps, for one role, the casts that hold it and the sum of what they do to it. A cast taken on
 * is filed by skill code and by group, and its accept list is gathered into one entry per action,
 * with a bit in active_ to answer quickly whether the action is at work. Letting a cast go undoes
 * all of this, so lists, entries and bits must change together. Release leaves the cast's own list
 * of held roles alone, while ReleaseAll clears the role from it.
 */
#include "battle/skill/registry.h"

#include "battle/behaviour/controller.h"
#include "battle/skill/events.h"
#include "battle/skill/skill.h"

#include <algorithm>

namespace pelagor {

namespace {

// Compared with the number in the skill's attribute, so the order counts: 0 is refused, 1 adds up,
// 2 takes over.
enum Stacking { IsRefused, AddsUp, TakesOver };  // of a skill with itself, on one role

int stackingOf(const ISkill& skill) { return skill.DataSkill().Attrs.Whole(SkillAttr::Stacking); }
int groupOf(const ISkill& skill) { return skill.DataSkill().Attrs.Whole(SkillAttr::Group); }

}  // namespace

bool RoleSkillRegistry::canAccept(const ISkill& skill) const {
    if (skill.IsFinished() || skill.LevelRecord.AcceptList.empty()) return false;
    // The ward turns away only newcomers; skills of the group that are already here stay.
    auto ward = Modifier(SkillAction::GroupWard, 0);
    if (ward && ward->Codes.contains(groupOf(skill))) return false;
    return !byCode_.find(skill.SkillCode()) || stackingOf(skill) != IsRefused;
}

bool RoleSkillRegistry::TryAccept(ISkill& skill) {
    if (!canAccept(skill)) return false;

    byCode_.tryAdd(skill.SkillCode(), {});
    auto& same = *byCode_.find(skill.SkillCode());
    // A request only sets a flag, so this list stays unchanged during the loop. The older casts
    // end with the next update, for every role they hold, and until then their effects count
    // beside the new one.
    if (stackingOf(skill) == TakesOver)
        for (auto* other : same)
            if (other != &skill) other->RequestFinish();

    skill.AddForcedRole(owner_);
    bool isHereAlready = std::ranges::find(same, &skill) != same.end();
    // The same cast has reached the role again: adding its specs once more would count its amounts
    // twice.
    if (isHereAlready) return true;

    same.push_back(&skill);
    for (auto& spec : skill.LevelRecord.AcceptList) addSpec(spec);
    addToGroup(skill);
    return true;
}

void RoleSkillRegistry::addToGroup(ISkill& skill) {
    int code = groupOf(skill);
    auto& group = byGroup_[code];
    group.push_back(&skill);
    // Only the step from none to one is announced, with the group as the number. It comes last in
    // TryAccept, so whatever the trigger starts finds the new effects in place.
    bool isNew = group.size() == 1;
    if (isNew && owner_.Controller) owner_.Controller->TrySkillTrigger(SkillEvent::NewSkillGroup, nullptr, code);
}

void RoleSkillRegistry::Release(ISkill& skill) {
    auto same = byCode_.find(skill.SkillCode());
    // A cast that is not held here changes nothing. One that is held stands in both indexes, so
    // the group found below needs no test.
    if (!same || !std::erase(*same, &skill)) return;
    if (same->empty()) byCode_.erase(skill.SkillCode());
    for (auto& spec : skill.LevelRecord.AcceptList) removeSpec(spec);

    auto group = byGroup_.find(groupOf(skill));
    std::erase(group->second, &skill);
    if (group->second.empty()) byGroup_.erase(group);
}

void RoleSkillRegistry::ReleaseAll() {
    for (auto& [code, skills] : byCode_)
        for (auto* skill : skills) skill->RemoveForcedRole(owner_);
    byCode_.clear();
    byGroup_.clear();
    entries_.clear();
    active_.reset();
}

void RoleSkillRegistry::addSpec(const SkillEffectSpec& spec) {
    // active_ has one bit per code, from 0 to Codes - 1. Other codes get no entry, so removeSpec
    // finds none and returns before it touches a bit.
    if (spec.ActionCode < 0 || spec.ActionCode >= SkillAction::Codes) return;

    auto entry = std::ranges::find(entries_, spec.ActionCode, &Entry::action);
    if (entry == entries_.end()) entry = entries_.insert(entry, {spec.ActionCode, {}, {}});
    entry->specs.push_back(&spec);
    active_.set(std::size_t(spec.ActionCode));
    combine(*entry, spec.StackMode);
}

void RoleSkillRegistry::removeSpec(const SkillEffectSpec& spec) {
    auto entry = std::ranges::find(entries_, spec.ActionCode, &Entry::action);
    if (entry == entries_.end()) return;

    std::erase(entry->specs, &spec);
    if (!entry->specs.empty()) return combine(*entry, spec.StackMode);
    active_.reset(std::size_t(spec.ActionCode));
    entries_.erase(entry);
}

// The effect that came or went last decides whether all count or only the first.
void RoleSkillRegistry::combine(Entry& entry, SkillEffectStackMode mode) {
    entry.combined.clear();
    for (auto* spec : entry.specs) {
        if (entry.action == SkillAction::GroupWard) entry.combined.AccumulateCodes(spec->Values);
        else entry.combined.AccumulateAmounts(spec->Values);
        // The specs stand in order of arrival, so the oldest counts. When it leaves, the next one
        // moves up.
        if (mode == SkillEffectStackMode::NoStack) return;
    }
}

int RoleSkillRegistry::StateCode() const {
    for (int state : {SkillAction::Frozen, SkillAction::Controlled})
        if (Has(state)) return state;
    return 0;
}

const AttributeModifier* RoleSkillRegistry::Modifier(int action, int index) const {
    // A set bit means that an entry exists, so the search below cannot fail.
    if (!Has(action)) return nullptr;
    return std::ranges::find(entries_, action, &Entry::action)->combined.ModifierAt(index);
}

std::vector<ISkill*> RoleSkillRegistry::RandomSkillsOfGroup(int group, int count) const {
    auto found = byGroup_.find(group);
    if (found == byGroup_.end()) return {};
    auto skills = found->second;
    // Works on a copy and strikes out random ones until count are left: of 5 skills with a count
    // of 2, three are drawn and dropped.
    while (count > 0 && int(skills.size()) > count) {
        int drawn = owner_.Context.Chance.below(0, int(skills.size()));
        skills.erase(skills.begin() + drawn);
    }
    return skills;
}

std::vector<ISkill*> RoleSkillRegistry::EndingWith(int event) const {
    // Only the oldest cast answers for its code. Release drops emptied lists, so there is a front.
    for (auto& [code, skills] : byCode_)
        if (skills.front()->CheckCastCondition(event, &owner_)) return skills;
    return {};
}

}  // namespace pelagor
