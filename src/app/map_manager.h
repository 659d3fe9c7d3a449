// The manager of the world map.
#pragma once
#include "screens/world_map/world_map_handler.h"

namespace pelagor {

class WorldMapGameManager : public IUIGameManager<WorldMapGameInfo, MonoUI_WorldMapHandler> {
public:
    static void SetCameraMoveEnable(bool enabled);  // for what stands over the map; elsewhere it does nothing

private:
    void SetHandlerEvent(MonoUI_WorldMapHandler& handler) override;
};

}  // namespace pelagor
