// What the screen of the island's buildings may ask of the player's data.
#pragma once
#include "core/codes.h"
#include "data/producing_info.h"
#include "ui/scene/navigation.h"

namespace pelagor {

struct BuildingGameInfo : ProducingInfo {
    OpenedAs Opened;  // by the building whose page opens first

    auto GetBuildingInfoData(ENUM_BuildingCodeType type) const { return data().GetPlayerBuildingByCodeType(type); }
    bool GetBuildingActive(ENUM_BuildingCodeType type) const { return GetBuildingInfoData(type) != nullptr; }
    auto GetBuildingUpgradeNeedAttr(int code, int level) const { return data().GetBasicBuildingUpgradeNeedAttr(code, level); }
    auto GetBasicTechList(ENUM_TechnologyResearchType type) const { return data().GetBasicTechListByResearchType(type); }
    auto GetPlayerTechByCode(int code) const { return data().GetPlayerTechByCode(code); }
    auto GetTechUpgradeNeedAttr(int code, int level) const { return data().GetBasicTechUpgradeNeedAttr(code, level); }
    auto GetUILimitPlayerLevel(int screen) const { return data().GetUILimitPlayerLevel(screen); }
    auto GetPlayerGem() const { return data().GetPlayerStuffByCode(int(ENUM_UIResourcesType::Mall)); }
};

}  // namespace pelagor
