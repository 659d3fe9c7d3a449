/*
 * Decides whether a tower can rise one level, by its own level, the player's level and the goods
 * in store.
 */
#include "data/tower_growth.h"

#include "config/all_tables.h"
#include "core/global_state.h"
#include "data/common_goods.h"
#include "data/data_center.h"

#include <algorithm>

namespace pelagor {

bool canUpgradeTower(const Data_Role& tower) {
    if (tower.ID <= 0 || tower.RecordCurrentLevel() >= tower.MaxLevel()) return false;
    auto need = data().Tables.BasicBattletowerUpgradeNeeds.GetNeedAttr(tower.Code(), tower.RecordCurrentLevel());
    auto has = [](auto& thing) { return Data_CommonGoods::GetPlayerCount(thing.Code) >= thing.Quantity; };
    // Without a needs record for this level the answer is no, and nothing behind it is read.
    return need && PGGlobal.PlayerLevel >= need->LimitedPlayerLevel && std::ranges::all_of(need->NeedThingsList, has);
}

}  // namespace pelagor
