#include "screens/team/troop_rules.h"

#include "config/all_tables.h"
#include "core/codes.h"
#include "core/global_state.h"
#include "data/data_center.h"
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "data/player_teams.h"

#include <algorithm>

namespace pelagor {

TroopCost costOf(const std::vector<Data_NeedThings>& needs) {
    TroopCost cost;
    for (auto& need : needs) {
        if (!IsStuffType(need.Code) && !IsGoodsType(need.Code)) continue;
        if (auto item = DataUI_GoodsItemAmount_Generater::BuildItem({.Code = need.Code, .Qty = need.Quantity})) cost.push_back(std::move(*item));
    }
    return cost;
}

bool canPay(const TroopCost& cost) {
    return std::ranges::all_of(cost, [](auto& item) { return item.PlayerCount() >= item.Amount; });
}

std::string iconOf(int code) {
    auto item = DataUI_GoodsItemAmount_Generater::BuildItem({.Code = code});
    return item ? item->MainIcon : "";
}

template <class IsIt> static std::vector<int> teamsWhere(IsIt isIt) {
    std::vector<int> orders;
    for (auto& team : data().PlayerTeams.GetAssemblies())
        for (auto& card : team->GetFightCardList())
            if (isIt(card)) orders.push_back(team->Order);
    return orders;
}

std::vector<int> teamsWith(const Data_Role& role) {
    return teamsWhere([&](auto& card) { return card.IsValidRoleCard() && card.AppliedRoleID() == role.ID; });
}

std::vector<int> teamsWith(const Data_Skill& skill) {
    return teamsWhere([&](auto& card) { return card.AppliedCommonSkill() && card.AppliedCommonSkill()->ID == skill.ID; });
}

// ---- levels ----

static auto levelNeed(const Data_Role& role, int level) { return data().Tables.BasicSoldierUpgradeNeeds.GetNeedAttr(role.Code(), level); }

static int experienceOfItem() {
    auto item = data().GetBasicGoodsByCode(ExpItemCode);
    return item ? item->ObtainAmount() : 0;
}

LevelCost levelCost(const Data_Role& role, int levels) {
    LevelCost cost;
    int each = experienceOfItem();
    if (role.ID <= 0 || levels <= 0 || each <= 0) return cost;

    int experience = role.CurrentLevelExperience();
    for (int level = role.RecordCurrentLevel(); level < role.MaxLevel(); ++level) {
        auto need = levelNeed(role, level);
        if (!need) return cost;
        if (PGGlobal.PlayerLevel <= need->LimitedPlayerLevel) {
            cost.Status = ENUM_UpgradeStatus::LimitedPlayerLevel;
            cost.LimitedPlayerLevel = need->LimitedPlayerLevel;
            return cost;
        }
        int items = std::max((need->NeedExpPoint - experience + each - 1) / each, 0);
        cost.ItemCount += items;
        experience += items * each - need->NeedExpPoint;  // what is left over counts for the next level
        if (--levels == 0) {
            cost.Status = ENUM_UpgradeStatus::Sucess;
            return cost;
        }
    }
    cost.Status = ENUM_UpgradeStatus::MaxLevel;
    return cost;
}

int maxExperience(const Data_Role& role, int level) {
    auto need = levelNeed(role, level);
    return need ? need->NeedExpPoint : 0;
}

bool canLevelUpgrade(const Data_Role& role) {
    auto cost = levelCost(role, 1);
    return cost.Status == ENUM_UpgradeStatus::Sucess && cost.ItemCount >= 1 && Data_CommonGoods::GetPlayerCount(ExpItemCode) >= cost.ItemCount;
}

// ---- stars ----

std::map<int, int> visualsOf(const Data_Role& role) {
    auto& visuals = data().Tables.BasicRoleVisualUpgradeNeeds;
    std::map<int, int> codes;
    for (int code : visuals.GetVisualChain(role.Code())) codes[visuals.GetVisualNeed(code)->Phase] = code;
    return codes;
}

RoleRef presentOf(const RoleRef& role) {
    if (!role || role->ID <= 0 || data().PlayerSoldiers.GetRole(role->ID)) return role;
    for (auto& [star, code] : visualsOf(*role))
        if (auto risen = data().PlayerSoldiers.GetByCode(code)) return risen;
    return role;
}

static auto nextStar(const Data_Role& role) {
    auto need = data().Tables.BasicRoleVisualUpgradeNeeds.GetVisualNeed(role.Code());
    return need && need->NextVisualCode > 0 ? need : nullptr;
}

TroopCost starCost(const Data_Role& role) {
    auto need = nextStar(role);
    return need ? costOf(need->NeedThingsList) : TroopCost();
}

bool canStarUpgrade(const Data_Role& role) { return role.ID > 0 && role.Phase() < lastStar && nextStar(role) && canPay(starCost(role)); }

// ---- skills ----

// The skills that codes name, by the star that each comes with. Those without a picture are left out.
template <class Entry> static std::vector<Entry> byStar(const std::vector<CodeValuePair>& codes) {
    auto& tables = data().Tables;
    std::vector<Entry> entries;
    for (auto& [code, star] : codes) {
        auto skill = tables.BasicSkills.GetSkill(code);
        if (skill && tables.BasicModels.GetModel(skill->ModelCode())) entries.push_back({skill, int(star)});
    }
    std::ranges::stable_sort(entries, {}, &Entry::Star);
    return entries;
}

std::vector<TroopAttack> attacksOf(const Data_Role& role) {
    auto attacks = byStar<TroopAttack>(role.AttackMotionBindSkillCodeList);
    for (auto& attack : attacks) attack.IsLocked = role.Phase() < attack.Star;
    return attacks;
}

std::string skillDescription(int code, int level) {
    auto skill = data().Tables.BasicSkills.GetSkill(code);
    if (!skill) return "";
    SkillLevelRecord record(skill);
    record.ApplyLevel(level);
    return record.UIDesc();
}

std::shared_ptr<const Data_UpgradeNeedAttr> skillNeed(const Data_Skill& skill) {
    if (skill.Record_CurrentLevel() >= skill.BasicMaxLevel()) return nullptr;
    return data().Tables.BasicSkillUpgradeNeeds.GetNeedAttr(skill.Code(), skill.Record_CurrentLevel());
}

TroopCost skillCost(const Data_Skill& skill) {
    auto need = skillNeed(skill);
    return need ? costOf(need->NeedThingsList) : TroopCost();
}

bool canUpgrade(const Data_Skill& skill) { return skill.ID > 0 && skill.Record_CurrentLevel() < skill.BasicMaxLevel() && canPay(skillCost(skill)); }

std::vector<TroopTalent> talentsOf(const Data_Role& role) {
    auto talents = byStar<TroopTalent>(role.AvailableBindSkillCodeList);
    for (auto& talent : talents) {
        for (int id : role.BindedSkillIDList)
            if (auto own = data().PlayerSkills.GetSkill(id); own && own->Code() == talent.Skill->Code()) talent.Skill = own;
        if (auto need = skillNeed(*talent.Skill)) talent.UpgradeLimitedStar = need->LimitedOwnerPhase;
        talent.OwnerStar = role.Phase();
        talent.CanUpgrade = talent.OwnerStar >= talent.UpgradeLimitedStar && canUpgrade(*talent.Skill);
    }
    return talents;
}

}  // namespace pelagor
