// What the screen of the island's buildings asks its manager for, and what it may ask of the player's data.
#pragma once
#include "core/codes.h"
#include "data/producing_info.h"
#include "requests/island.h"
#include "ui/scene/navigation.h"
#include "ui/scene/screen_handler.h"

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

class IUI_BuildingHandler : public SceneHandler<IUI_BuildingHandler, BuildingGameInfo> {
public:
    Event<int, Callback<>> OnUpgrade, OnSpeedUP;  // of a building, by the player's own number for it
    Event<int, Callback<>> OnResearch;
    Event<ENUM_BuildingCodeType, int, Callback<DMServerHandler::Harvested>> OnCollect;

    virtual void SetupData(BuildingGameInfo& /*info*/) { InitialEnd(); }
};

}  // namespace pelagor
