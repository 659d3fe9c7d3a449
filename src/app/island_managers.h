// The managers of the player's island: the way onto it, the island itself, and its buildings.
#pragma once
#include "screens/buildings/building_handler.h"
#include "screens/home/home_handler.h"
#include "screens/opening/opening_handler.h"

namespace pelagor {

class OpeningGameManager : public IUIGameManager<OpeningGameInfo, MonoUI_OpeningHandler> {
    void SetHandlerEvent(MonoUI_OpeningHandler& handler) override { handler.OnPlayEnd = bind(this, &OpeningGameManager::OnPlayEndEvent); }
    void OnPlayEndEvent();
};

class HomeGameManager : public IUIGameManager<HomeGameInfo, MonoUI_HomeHandler> {
public:
    // For what stands over the island; elsewhere they do nothing.
    static void RefreshTop();
    static void SetCameraMoveEnable(bool enabled);

private:
    void SetHandlerEvent(MonoUI_HomeHandler& handler) override;
    static Ref<MonoUI_HomeHandler> screen();
};

class BuildingGameManager : public IUIGameManager<BuildingGameInfo, IUI_BuildingHandler> {
public:
    explicit BuildingGameManager(ENUM_BuildingCodeType first) { info_.First = first; }

private:
    void SetHandlerEvent(IUI_BuildingHandler& handler) override;
};

}  // namespace pelagor
