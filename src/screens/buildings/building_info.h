// What the screen of the island's buildings may ask of the player's data.
#pragma once
#include "core/codes.h"
#include "data/producing_info.h"
#include "ui/scene/navigation.h"

namespace pelagor {

struct BuildingGameInfo : ProducingInfo {
    OpenedAs Opened;  // its Scene is the building whose page opens first

    auto GetBuildingInfoData(ENUM_BuildingCodeType type) const { return Data().GetPlayerBuildingByCodeType(type); }
    bool GetBuildingActive(ENUM_BuildingCodeType type) const { return GetBuildingInfoData(type) != nullptr; }
    auto GetBuildingUpgradeNeedAttr(int code, int level) const {
        return Data().GetBasicBuildingUpgradeNeedAttr(code, level);
    }
    auto GetBasicTechList(ENUM_TechnologyResearchType type) const {
        return Data().GetBasicTechListByResearchType(type);
    }
    auto GetPlayerTechByCode(int code) const { return Data().GetPlayerTechByCode(code); }
    auto GetTechUpgradeNeedAttr(int code, int level) const { return Data().GetBasicTechUpgradeNeedAttr(code, level); }
    auto GetUILimitPlayerLevel(int screen) const { return Data().GetUILimitPlayerLevel(screen); }
    auto GetPlayerGem() const { return Data().GetPlayerStuffByCode(int(ENUM_UIResourcesType::Mall)); }
};

}  // namespace pelagor
