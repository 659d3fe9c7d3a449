/*
 * Fills the game's own data with 200 heroes, who share 12 kinds, and 300 tricks of a kind each.
 * Those kinds are loaded into the skill table first, and only then are heroes and tricks handed
 * over, so that each trick finds its row.
 */
#include "tests/app/full_camp.h"

#include "config/all_tables.h"
#include "config/heroes/skills.h"
#include "data/data_center.h"
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "tests/config/attributes.h"
#include "tests/config/table_files.h"

#include <gtest/gtest.h>

namespace pelagor {

void fillCamp() {
    // Pads to four digits: 7 becomes 10007, and without its first digit "0007".
    auto code = [](const char* kind, int number) { return kind + std::to_string(10000 + number).substr(1); };
    std::vector<EntityVo> heroes, tricks;
    std::vector<Attributes> kinds;
    for (int i = 0; i < 200; ++i) heroes.push_back({.ID = 1000 + i, .TypeCode = code("03-01-", i % 12 + 1)});
    for (int i = 0; i < 300; ++i) {
        auto trick = code("05-01-", i + 11);
        kinds.push_back({{SkillAttr::Code, trick}, {SkillAttr::ModelCode, "12-02-0011"},
                         {SkillAttr::Kind, "1"}, {SkillAttr::Name, "Trick"}});
        tricks.push_back({.ID = 2000 + i, .TypeCode = trick});
    }

    TableFiles files;
    ASSERT_TRUE(files.load(const_cast<SkillTable&>(Data().Tables.BasicSkills), tableOf(kinds)));
    Data().PlayerSoldiers.Update(heroes);
    Data().PlayerSkills.Update(tricks);
}

}  // namespace pelagor
