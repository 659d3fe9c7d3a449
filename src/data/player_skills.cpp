#include "data/player_skills.h"

#include "base/log.h"

#include <map>

namespace pelagor {

PlayerSkillManager::Items PlayerSkillManager::GetCommonSkills(bool unownedToo) const {
    auto isCommon = [](const Data_Skill& skill) { return skill.Kind() == SkillKind::Common; };
    std::map<int, std::shared_ptr<Data_Skill>> byCode;
    for (auto& skill : Where(isCommon))
        if (auto [first, isNew] = byCode.try_emplace(skill->Code(), skill); !isNew)
            logError("Common skill " + skill->Name() + " is owned twice: " + std::to_string(first->second->ID) + ", " +
                     std::to_string(skill->ID));
    if (unownedToo)
        for (auto& skill : table_.GetAllSkills())
            if (isCommon(*skill)) byCode.try_emplace(skill->Code(), skill);
    Items skills;
    for (auto& [code, skill] : byCode) skills.push_back(skill);
    return skills;
}

}  // namespace pelagor
