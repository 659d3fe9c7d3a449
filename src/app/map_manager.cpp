/*
 * Connects the world map's screen to stage launches and reward requests, and lets other code
 * switch the camera's movement without holding the manager.
 */
#include "app/map_manager.h"

#include "app/sends.h"
#include "battle_scene/stage_launcher.h"
#include "core/global_state.h"
#include "requests/map.h"

namespace pelagor {

// Stages wait for the tables. Whoever asks too early hears so.
static void LaunchStage(const Mono2D_MapStage::Stage& stage, const Callback<>& done) {
    // A battle launched here leads back to the world map; before PGGlobal is active, done gets a
    // default status.
    if (PGGlobal.IsActive) BattleStageLauncher::PrepairLaunchGeneralStage(stage, ENUM_UIScene::WorldMap, done);
    else done({});
}

void WorldMapGameManager::SetHandlerEvent(MonoUI_WorldMapHandler& handler) {
    handler.OnLaunchStage = LaunchStage;
    handler.OnReceiveLineReward = Sends<&DMServerHandler::DoReceiveLineReward>();
    handler.OnReceiveAreaStar = Sends<&DMServerHandler::DoReceiveAreaStarReward>();
}

void WorldMapGameManager::SetCameraMoveEnable(bool enabled) {
    // Without a manager the call does nothing.
    if (Instance) static_cast<WorldMapGameManager&>(*Instance).handler_->SetCameraMoveEnable(enabled);
}

}  // namespace pelagor
