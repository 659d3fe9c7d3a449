/*
 * Lists common skills with one entry for each code, in ascending order of code. Owned skills enter
 * the map first, so those from the tables only fill the codes that are left.
 */
#include "data/player_skills.h"

#include "base/log.h"

#include <map>

namespace pelagor {

static void logTwice(const Data_Skill& first, const Data_Skill& second) {
    auto ids = std::to_string(first.ID) + ", " + std::to_string(second.ID);
    logError("Common skill " + second.Name() + " is owned twice: " + ids);
}

PlayerSkillManager::Items PlayerSkillManager::GetCommonSkills(bool unownedToo) const {
    auto isCommon = [](const Data_Skill& skill) { return skill.Kind() == SkillKind::Common; };
    std::map<int, std::shared_ptr<Data_Skill>> byCode;
    for (auto& skill : Where(isCommon)) {
        auto [first, isNew] = byCode.try_emplace(skill->Code(), skill);
        // The first one found stays in the list; the other is only logged.
        if (!isNew) logTwice(*first->second, *skill);
    }

    if (unownedToo)
        for (auto& skill : table_.GetAllSkills())
            if (isCommon(*skill)) byCode.try_emplace(skill->Code(), skill);

    Items skills;
    for (auto& [code, skill] : byCode) skills.push_back(skill);
    return skills;
}

}  // namespace pelagor
