#include "screens/home/new_content.h"

#include "config/all_tables.h"
#include "data/common_goods.h"
#include "data/data_center.h"
#include "data/player_goods.h"
#include "data/player_illustrations.h"
#include "data/player_roles.h"
#include "data/player_world_map.h"
#include "data/waiting_hero.h"
#include "screens/team/troop_rules.h"

namespace pelagor {

constexpr auto Available = ENUM_WorldMap_RewardStatus::Available;

static bool hasReward(const std::shared_ptr<Data_WorldMap_Area>& area) {
    if (!area || area->Record_Status == ENUM_WorldMap_AreaStatus::Locked) return false;
    return std::ranges::any_of(area->StarRewards, [](auto& reward) { return reward.second.Record_RewardStatus == Available; }) ||
           std::ranges::any_of(area->LineList, [](auto& line) { return line.second && line.second->RewardReceivedStatus == Available; });
}

bool UISystem_Home_WorldMapIsNew::GetIsNew() { return std::ranges::any_of(data().Tables.BasicWorldMap.GetAllAreas(), hasReward); }

bool UISystem_Home_CampIsNew::GetIsNew() {
    return waitingHero() || std::ranges::any_of(data().PlayerSoldiers.GetAll(), [](auto& hero) { return canAnyUpgrade(*hero); });
}

static bool canBeResearched(const std::shared_ptr<Data_Illu>& illu) {
    if (!illu || illu->CurrentLevel() >= illu->MaxLevel()) return false;
    auto need = data().Tables.BasicIlluUpgradeNeeds.GetNeedAttr(illu->Code(), illu->CurrentLevel());
    if (!need || need->NeedThingsList.size() != 1) return false;
    auto& [code, amount] = need->NeedThingsList[0];
    return Data_CommonGoods::GetPlayerCount(code) >= amount;
}

bool UISystem_Home_PictureIsNew::GetIsNew() {
    for (auto& chapter : data().Tables.BasicIlluChapters.GetChapterList())
        if (auto own = data().PlayerIllus.GetChapterByCode(chapter->Code()))
            for (auto& [cell, illu] : own->Illus)
                if (canBeResearched(illu)) return true;
    return false;
}

}  // namespace pelagor
