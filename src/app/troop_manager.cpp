#include "app/troop_manager.h"

namespace pelagor {

void TroopCfgGameManager::SetHandlerEvent(MonoUI_TroopCfgHandler& /*handler*/) {}

}  // namespace pelagor
