/*
 * Answers questions about heroes and skills by joining the tables with the player's records. Two
 * templates do the shared work: teamsWhere searches the cards of the player's teams, and byStar
 * turns codes into sorted entries. Nothing is kept between calls, so answers follow the data of
 * the moment.
 */
#include "screens/team/troop_rules.h"

#include "config/all_tables.h"
#include "config/heroes/models.h"
#include "config/trade/upgrade_needs.h"
#include "data/data_center.h"
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "data/player_teams.h"
#include "ui/items/goods_amount.h"

#include <algorithm>

namespace pelagor {

std::string IconOf(int code) {
    auto item = DataUI_GoodsItemAmount_Generater::BuildItem({.Code = code});
    return item ? item->MainIcon : "";
}

// Adds the order once for each matching card, so two matches in team 2 give 2 twice.
template <class IsIt> static std::vector<int> teamsWhere(IsIt isIt) {
    std::vector<int> orders;
    for (auto& team : Data().PlayerTeams.GetAssemblies())
        for (auto& card : team->GetFightCardList())
            if (isIt(card)) orders.push_back(team->Order);
    return orders;
}

std::vector<int> TeamsWith(const Data_Role& role) {
    return teamsWhere([&](auto& card) { return card.IsValidRoleCard() && card.AppliedRoleID() == role.ID; });
}

std::vector<int> TeamsWith(const Data_Skill& skill) {
    return teamsWhere([&](auto& card) {
        auto applied = card.AppliedCommonSkill();
        return applied && applied->ID == skill.ID;
    });
}

bool IsManned(int order) {
    // Orders count from 1 but assemblies from 0, so team 1 is assembly 0.
    auto team = Data().PlayerTeams.GetAssembly(order - 1);
    return team && std::ranges::any_of(team->GetFightCardList(), &Data_FightCard::IsValidRoleCard);
}

// ---- levels ----

int MaxExperience(const Data_Role& role, int level) {
    auto need = Data().Tables.BasicSoldierUpgradeNeeds.GetNeedAttr(role.Code(), level);
    return need ? need->NeedExpPoint : 0;
}

// ---- stars ----

std::map<int, int> VisualsOf(const Data_Role& role) {
    auto& visuals = Data().Tables.BasicRoleVisualUpgradeNeeds;
    std::map<int, int> codes;
    // The map sorts by star, which CurrentSelfOf relies on. If two codes share a star, the later
    // one stays.
    for (int code : visuals.GetVisualChain(role.Code())) codes[visuals.GetVisualNeed(code)->Phase] = code;
    return codes;
}

// Null, a hero from the tables, and one whose ID the player still has come back unchanged.
// Otherwise the hero's record has been replaced, and the first code by rising star that the player
// owns is taken. If none is found, the old record is returned.
RoleRef CurrentSelfOf(const RoleRef& role) {
    bool isOwn = role && role->ID > 0;
    if (!isOwn || Data().PlayerSoldiers.GetRole(role->ID)) return role;

    for (auto& [star, code] : VisualsOf(*role))
        if (auto risen = Data().PlayerSoldiers.GetByCode(code)) return risen;
    return role;
}

// ---- skills ----

// The skills that codes name, by the star that each comes with. Those without a picture are left out.
template <class Entry> static std::vector<Entry> byStar(const std::vector<CodeValuePair>& codes) {
    auto& tables = Data().Tables;
    std::vector<Entry> entries;
    for (auto& [code, star] : codes) {
        auto skill = tables.BasicSkills.GetSkill(code);
        bool hasPicture = skill && tables.BasicModels.GetModel(skill->ModelCode());
        // Filled by position, so Skill and Star must stay the first two members of each Entry
        // type.
        if (hasPicture) entries.push_back({skill, int(star)});
    }

    // Stable, so skills of the same star keep the order of the table.
    std::ranges::stable_sort(entries, {}, &Entry::Star);
    return entries;
}

std::vector<TroopAttack> AttacksOf(const Data_Role& role) {
    auto attacks = byStar<TroopAttack>(role.AttackMotionBindSkillCodeList);
    // At star 3, attacks of stars 1 and 3 are open and one of star 5 is locked.
    for (auto& attack : attacks) attack.IsLocked = role.Phase() < attack.Star;
    return attacks;
}

std::string SkillDescription(int code, int level) {
    auto skill = Data().Tables.BasicSkills.GetSkill(code);
    if (!skill) return "";
    // The level is applied to a local record, so a level not yet reached can be described, as the
    // trick window does for the next one.
    SkillLevelRecord record(skill);
    record.ApplyLevel(level);
    return record.UIDesc();
}

// The player's own skill for a talent; none when the hero hasn't got it yet.
static SkillRef learntBy(const Data_Role& role, int code) {
    for (int id : role.BindedSkillIDList) {
        auto skill = Data().PlayerSkills.GetSkill(id);
        if (skill && skill->Code() == code) return skill;
    }
    return nullptr;
}

std::vector<TroopTalent> TalentsOf(const Data_Role& role) {
    auto talents = byStar<TroopTalent>(role.AvailableBindSkillCodeList);
    for (auto& talent : talents) {
        auto own = learntBy(role, talent.Skill->Code());
        // Has to come before the need is read, so that it is that of the player's own level.
        // Without an own skill, the one from the tables stays.
        if (own) talent.Skill = own;

        auto need = NextNeedOf(*talent.Skill);
        // Stays 0 when there is no next level.
        if (need) talent.UpgradeLimitedStar = need->LimitedOwnerPhase;
        talent.OwnerStar = role.Phase();
        talent.CanUpgrade = CanUpgrade(*talent.Skill);
    }
    return talents;
}

}  // namespace pelagor
