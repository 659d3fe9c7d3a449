// The skills that the player owns: of roles and battle towers, and common ones that teams share.
#pragma once
#include "config/heroes/skills.h"
#include "data/entity_store.h"

namespace pelagor {

class PlayerSkillManager : public EntityStore<&SkillTable::GetSkill>, public ISkillProvider {
public:
    explicit PlayerSkillManager(const SkillTable& skills)
        : EntityStore(skills, Fetch<ask::GetPlayerAllSkillEntity>, {.LeastCode = 1}) {}

    std::shared_ptr<Data_Skill> GetSkill(int id) const override { return GetById(id); }
    // Of skills with this code, the one that came last, even if the player no longer has it.
    std::shared_ptr<Data_Skill> GetSkillByCode(int code) const { return latest_.get(code); }

    // One of each code, by code; unowned ones as the tables describe them.
    Items GetCommonSkills(bool unownedToo) const;

private:
    void Taken(const std::shared_ptr<Data_Skill>& skill, bool isNew) override {
        if (isNew) latest_.set(skill->Code(), skill);
    }
    void Clear() override {
        EntityStore::Clear();
        latest_.clear();
    }

    OrderedMap<int, std::shared_ptr<Data_Skill>> latest_;
};

}  // namespace pelagor
