// What a role can cast: one selector for each skill, which knows when it may and at whom.
#pragma once
#include "battle/linked_list.h"
#include "battle/role/model_record.h"
#include "config/code_levels.h"
#include "config/skills.h"

#include "base/random.h"

namespace pelagor {

class BattleContext;
class IRole;

class SkillTargetSelector {
public:
    SkillTargetSelector(IRole& owner, std::shared_ptr<const Data_Skill> data, std::shared_ptr<const Data_Model> model, int level = 0);

    IRole& Owner;
    const std::shared_ptr<const Data_Skill> SkillData;
    RoleModelRecord Model;                                              // what the skill shows and throws
    const int Level;                                                    // 0: its record's own

    bool CanTrigger(int event, const IRole* about, std::optional<int> number);
    IRole* SelectTarget(IRole* lastAttacker, IRole* attackTarget, const PGLinkedList<IRole>& enemies, const PGLinkedList<IRole>& allies) const;
    void MarkUsed();
    void ReduceCooldown(TypedValue value, int times);
    double ReadyAt() const { return readyAt_; }
    float Cooldown() const { return cooldown_; }
    float PublicCooldown() const { return publicCooldown_; }            // for all skills of the role

private:
    Random random_;
    float cooldown_, publicCooldown_, rangeSquared_;
    double readyAt_ = 0;
    int uses_ = 0;
};

class RoleSkillSet {
public:
    explicit RoleSkillSet(IRole& owner) : owner_(owner) {}

    void AddSlot(std::unique_ptr<SkillTargetSelector> slot);
    void AddFromLevelList(const ISkillProvider& skills, const Data_CodeLevelList& list);
    void ReplaceFromCodeLevels(const OrderedMap<int, int>& levels);     // of the tables' skills; an empty one changes nothing
    const std::vector<std::unique_ptr<SkillTargetSelector>>& Slots() const { return slots_; }
    std::vector<SkillTargetSelector*> SlotsForKey(int event) const;     // that wait for it

    // The next one whose time has come, beginning with another each time. None while all of them rest.
    SkillTargetSelector* ChooseSkill(int event, const IRole* about, std::optional<int> number);
    double NextCoolDownTime() const;
    float NextCoolDownInterval() const;

private:
    IRole& owner_;
    std::vector<std::unique_ptr<SkillTargetSelector>> slots_;
    std::map<int, std::vector<SkillTargetSelector*>> byEvent_;
    std::size_t cursor_ = 0;
    SkillTargetSelector* lastCast_ = nullptr;
    double restsUntil_ = 0;
    float rest_ = 0;
};

}  // namespace pelagor
