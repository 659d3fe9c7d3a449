// The player's soldiers and battle towers.
#pragma once
#include "config/heroes/roles.h"
#include "config/trade/upgrade_needs.h"
#include "data/enhanced_store.h"

namespace pelagor {

class PlayerRoles : public EnhancedStore<&RoleDataCollection::GetRole, &Data_Role::Additions>, public IRoleProvider {
public:
    std::shared_ptr<Data_Role> GetRole(int id) const override { return GetById(id); }
    virtual Items GetUnownedRoles() const = 0;  // that the player can still get, as the tables describe them
    Items GetVisualSortedRoles() const;         // owned and unowned ones, in the order to show them

    void ApplyModelEnhance(const EnhanceSetsByCode& sets) override;

protected:
    PlayerRoles(const RoleDataCollection& table, int (*fetch)(ReplyHandler))
        : EnhancedStore(table, fetch, {.ReportsRepeated = false}) {}
};

class PlayerSoldierManager : public PlayerRoles {
public:
    PlayerSoldierManager(const RoleDataCollection& soldiers, const SoldierEnhanceTable& enhances,
                         const VisualUpgradeNeedTable& visuals);

    Items GetUnownedRoles() const override;  // of each soldier the first phase, unless the player has one of any phase
    void ReplaceRole(int oldId, const std::optional<EntityVo>& entity);  // who enters the next phase is a new soldier
    void ApplySoldierPoints(const std::vector<GainSoldierPointVo>& points);

private:
    void Taken(const std::shared_ptr<Data_Role>& soldier, bool isNew) override;

    const SoldierEnhanceTable& enhances_;
    const VisualUpgradeNeedTable& visuals_;
};

class PlayerBattleTowerManager : public PlayerRoles {
public:
    explicit PlayerBattleTowerManager(const RoleTableSub& towers)
        : PlayerRoles(towers, Fetch<ask::GetPlayerAllBattleTower>) {}
    Items GetUnownedRoles() const override;
};

}  // namespace pelagor
