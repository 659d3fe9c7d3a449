// The manager of the player's teams.
#pragma once
#include "screens/team/team_handler.h"

namespace pelagor {

class TroopCfgGameManager : public IUIGameManager<TroopCfgGameInfo, MonoUI_TroopCfgHandler> {
    void SetHandlerEvent(MonoUI_TroopCfgHandler& handler) override;
};

}  // namespace pelagor
