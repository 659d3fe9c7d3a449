// What stands behind the opening and the island. Its buildings are harvested from the island and from their own screen.
#pragma once
#include "screens/home/home_handler.h"
#include "screens/opening/opening_handler.h"

namespace pelagor {

class OpeningGameManager : public IUIGameManager<OpeningGameInfo, MonoUI_OpeningHandler> {
    void SetHandlerEvent(MonoUI_OpeningHandler& handler) override {
        handler.OnPlayEnd = bind(this, &OpeningGameManager::onPlayEndEvent);
    }
    void onPlayEndEvent();
};

class HomeGameManager : public IUIGameManager<HomeGameInfo, MonoUI_HomeHandler> {
    void SetHandlerEvent(MonoUI_HomeHandler& handler) override;
};

void DoHarvesting(ENUM_BuildingCodeType type, int unitCount, const Callback<DMServerHandler::Harvested>& done);

}  // namespace pelagor
