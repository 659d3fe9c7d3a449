/*
 * Tells how many of a thing the player has, whatever its kind. The group in the code decides which
 * data is asked: stuff and goods have amounts, while towers, soldiers and skills count as 1 when
 * owned and 0 when not.
 */
#include "data/common_goods.h"

#include "config/all_tables.h"
#include "config/trade/upgrade_needs.h"
#include "core/codes.h"
#include "data/data_center.h"
#include "data/player_goods.h"
#include "data/player_roles.h"
#include "data/player_skills.h"

#include <algorithm>

namespace pelagor {

int Data_CommonGoods::GetPlayerCount(int code) {
    using enum ENUM_PGGroupType;
    switch (ENUM_PGGroupType(ToGroupTypeCode(code))) {
        case Battletower: return Data().PlayerBattletowers.GetByCode(code) != nullptr;
        case Soldier: return CheckRoleCodeOwn(code);
        case Skill: return CheckSkillCodeOwn(code);
        case Stuff: {
            auto stuff = Data().GetPlayerStuffByCode(code);
            return stuff ? stuff->Amount() : 0;
        }
        case Goods: {
            int count = 0;
            // Goods may lie in several stacks: 99 and 20 make 119.
            for (auto& stack : Data().PlayerBackpack.GetGoodsByCode(code)) count += stack->Amount();
            return count;
        }
        default: return 0;
    }
}

bool Data_CommonGoods::CheckSkillCodeOwn(int skillCode) {
    auto is = [=](const Data_Skill& skill) { return skill.Kind() == SkillKind::Common && skill.Code() == skillCode; };
    // Until the skills are loaded, each one counts as owned.
    return !Data().PlayerSkills.IsLoaded() || !Data().PlayerSkills.Where(is).empty();
}

bool Data_CommonGoods::CheckRoleCodeOwn(int roleCode) {
    // A role is owned through its first look or any later one; a role without an entry counts as
    // not owned.
    auto phase = Data().Tables.BasicRoleVisualUpgradeNeeds.GetVisualNeed(roleCode);
    return phase && CheckRoleCodeVisualOwn(phase->FirstVisualCode);
}

bool Data_CommonGoods::CheckRoleCodeVisualOwn(int visualCode) {
    auto owned = [](int code) { return Data().PlayerSoldiers.GetByCode(code) != nullptr; };
    auto chain = Data().Tables.BasicRoleVisualUpgradeNeeds.GetVisualChain(visualCode);
    // A later look proves the earlier ones: in a chain A, B, C, owning C answers for B, but owning
    // A doesn't. The code itself is asked first, since it may be absent from the chain.
    return owned(visualCode) || std::any_of(std::ranges::find(chain, visualCode), chain.end(), owned);
}

}  // namespace pelagor
