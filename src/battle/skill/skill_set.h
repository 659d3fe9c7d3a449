// What a role can cast. Each skill has a selector, which knows when it may be cast, and at whom.
#pragma once
#include "base/ordered_map.h"
#include "base/random.h"
#include "battle/linked_list.h"
#include "battle/role/model_record.h"
#include "battle/skill/actions.h"
#include "config/heroes/skills.h"
#include "config/reading/code_levels.h"

namespace pelagor {

class IRole;

// At whom a skill is cast, as the tables number it.
namespace SkillTarget {
enum : int { Ally = 1, Enemy, Self, LastAttacker, Struck };
}

class SkillTargetSelector {
public:
    SkillTargetSelector(IRole& owner, std::shared_ptr<const Data_Skill> data, std::shared_ptr<const Data_Model> model,
                        int level = 0);

    IRole& Owner;
    const std::shared_ptr<const Data_Skill> SkillData;
    RoleModelRecord Model;                                    // what the skill shows and throws
    const int Level;                                          // 0: its record's own

    // 0 at once, else with one of three motions.
    int CastKind() const { return SkillData->Attrs.Whole(SkillAttr::CastKind); }
    int TargetKind() const { return SkillData->Attrs.Whole(SkillAttr::TargetKind); }
    bool BeginsSpecialState() const { return SkillData->ApplyList.Find(SkillAction::Revive); }

    bool CanTrigger(int event, const IRole* about, std::optional<int> number);
    IRole* SelectTarget(IRole* attackTarget, const PGLinkedList<IRole>& enemies,
                        const PGLinkedList<IRole>& allies) const;
    void MarkUsed();
    void ReduceCooldown(TypedValue value, int times);
    double ReadyAt() const { return readyAt_; }
    float Cooldown() const { return cooldown_; }              // seconds, as is the next
    float PublicCooldown() const { return publicCooldown_; }  // for all skills of the role

private:
    bool castsWithButton() const;
    IRole* accepted(IRole* role) const;
    IRole* nearest(const PGLinkedList<IRole>& roles) const;
    IRole* mostInjured(const PGLinkedList<IRole>& roles) const;
    bool isBlocked(const IRole& role) const;
    float distanceInRange(const IRole& role) const;

    Random random_;
    float cooldown_, publicCooldown_;
    float rangeSquared_;
    bool looksForInjured_;
    double readyAt_ = 0;
    int uses_ = 0;
};

class RoleSkillSet {
public:
    explicit RoleSkillSet(IRole& owner) : owner_(owner) {}

    void AddSlot(std::unique_ptr<SkillTargetSelector> slot);
    void AddFromLevelList(const ISkillProvider& skills, const Data_CodeLevelList& list);  // those that are known
    void ReplaceFromCodeLevels(const OrderedMap<int, int>& levels);  // from the tables; an empty list changes nothing
    const std::vector<std::unique_ptr<SkillTargetSelector>>& Slots() const { return slots_; }
    const std::vector<SkillTargetSelector*>& SlotsForKey(int event) const;  // that wait for it

    // The next skill that can be cast now; each call begins with another one, so that they take turns.
    // None while all of them rest.
    SkillTargetSelector* ChooseSkill(int event, const IRole* about = nullptr, std::optional<int> number = {});
    // True when this skill can be cast now. The cooldown for all skills of the role then begins.
    bool TryCast(SkillTargetSelector& slot, int event, const IRole* about = nullptr, std::optional<int> number = {});
    double NextCoolDownTime() const;
    float NextCoolDownInterval() const;

private:
    IRole& owner_;
    std::vector<std::unique_ptr<SkillTargetSelector>> slots_;
    std::map<int, std::vector<SkillTargetSelector*>> byEvent_;
    std::size_t cursor_ = 0;  // one for all events
    SkillTargetSelector* lastCast_ = nullptr;
    double restsUntil_ = 0;
    float rest_ = 0;
};

}  // namespace pelagor
