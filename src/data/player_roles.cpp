/*
 * Works out which roles to show as owned or still to be gained, and keeps soldiers up to date as
 * they grow. Each kind of role decides for itself what counts as unowned, and the shared sorting
 * merges that list with the owned ones.
 */
#include "data/player_roles.h"

#include "core/codes.h"

#include <set>

namespace pelagor {

PlayerRoles::Items PlayerRoles::GetVisualSortedRoles() const {
    Items roles = GetAll(), unowned = GetUnownedRoles();
    roles.insert(roles.end(), unowned.begin(), unowned.end());
    // By UI order, then by code: (2, 5) comes before (2, 9), and that before (3, 1).
    std::ranges::stable_sort(roles, {}, [](auto& role) { return std::pair(role->UIOrder(), role->Code()); });
    return roles;
}

void PlayerRoles::ApplyModelEnhance(const EnhanceSetsByCode& sets) {
    // The sets' target codes are compared with the role's class here.
    Enhance(sets, [](const Data_Role& role, int roleClass) { return role.RoleClass() == roleClass; });
}

// ---- Soldiers ----

PlayerSoldierManager::PlayerSoldierManager(const RoleDataCollection& soldiers, const SoldierEnhanceTable& enhances,
                                           const VisualUpgradeNeedTable& visuals)
    : PlayerRoles(soldiers, FetchGroup<ENUM_PGGroupType::Soldier>), enhances_(enhances), visuals_(visuals) {}

PlayerRoles::Items PlayerSoldierManager::GetUnownedRoles() const {
    std::set<int> owned;
    // A soldier in a later phase has another code than the first phase, so all codes of its chain
    // count as owned.
    for (auto& [id, soldier] : items_)
        for (int phase : visuals_.GetVisualChain(soldier->Code())) owned.insert(phase);

    auto roles = table_.GetFirstPhaseRoles();
    std::erase_if(roles, [&](auto& role) { return owned.contains(role->Code()); });
    return roles;
}

void PlayerSoldierManager::ReplaceRole(int oldId, const std::optional<EntityVo>& entity) {
    Remove(oldId);
    Update(entity);
}

void PlayerSoldierManager::ApplySoldierPoints(const std::vector<GainSoldierPointVo>& points) {
    for (auto& gain : points) {
        auto soldier = GetRole(gain.ID);
        if (!soldier) continue;

        // With 120 points at level 3 and 100 needed, the soldier gets level 4 and keeps 20.
        // Exactly 100 points stay at level 3.
        bool rises = gain.curr_point > gain.upgrade_need_point;
        int spent = rises ? gain.upgrade_need_point : 0;
        soldier->Attrs.Set(RoleAttr::CurrentLevel, gain.curr_lv + rises);
        soldier->Attrs.Set(RoleAttr::CurrentLevelExperience, gain.curr_point - spent);
    }
}

void PlayerSoldierManager::Taken(const std::shared_ptr<Data_Role>& soldier, bool) {
    int code = soldier->Code();
    if (IsRoleCode(code)) soldier->ApplySoldierEnhance(enhances_.GetGroup(code).get());
}

// ---- Battle towers ----

PlayerRoles::Items PlayerBattleTowerManager::GetUnownedRoles() const {
    auto cantBeGained = [&](auto& tower) {
        bool isOfMonsters = tower->CodeRangeFlag() != 0;
        return isOfMonsters || GetByCode(tower->Code());
    };

    auto towers = table_.GetAllRoles();
    std::erase_if(towers, cantBeGained);
    return towers;
}

}  // namespace pelagor
