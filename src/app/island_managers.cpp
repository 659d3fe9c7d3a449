#include "app/island_managers.h"

#include "app/check_mail.h"
#include "app/scene_states.h"
#include "core/settings.h"
#include "ui/scene/scene_state_controller.h"

namespace pelagor {

// Events have no use for the number of a request.
template <auto Request> struct Sends {
    template <class... A> void operator()(const A&... args) const { Request(args...); }
};

static void DoHarvesting(ENUM_BuildingCodeType type, int unitCount, const Callback<DMServerHandler::Harvested>& done) {
    if (auto building = data().GetPlayerBuildingByCodeType(type)) DMServerHandler::DoHarvest(building, unitCount, done);
}

// Seen is seen, even if the game ends before the island is there.
void OpeningGameManager::OnPlayEndEvent() {
    PGPlayerPrefs_WithPlayer::Instance().SetBool(OpeningSeenKey, true);
    PGPlayerPrefs_WithPlayer::Instance().Save();
    Mono_SceneStateController::Instance->SetState(SceneState_Home());
}

void HomeGameManager::SetHandlerEvent(MonoUI_HomeHandler& handler) {
    handler.OnCollect = DoHarvesting;
    handler.OnExchange = Sends<&DMServerHandler::ExchangeGoods>();
    CheckMailHandler::Instance().CheckMail(bind(this, [] { RefreshTop(); }));
}

Ref<MonoUI_HomeHandler> HomeGameManager::screen() { return Instance ? static_cast<HomeGameManager&>(*Instance).handler_ : nullptr; }
void HomeGameManager::RefreshTop() { screen()->RefreshTop(); }
void HomeGameManager::SetCameraMoveEnable(bool enabled) { screen()->SetCameraMoveEnable(enabled); }

void BuildingGameManager::SetHandlerEvent(IUI_BuildingHandler& handler) {
    handler.OnUpgrade = Sends<&DMServerHandler::UpgradePlayerBuilding>();
    handler.OnSpeedUP = Sends<&DMServerHandler::SpeedupBuildingUpgradeFrozon>();
    handler.OnResearch = Sends<&DMServerHandler::UpgradePlayerTech>();
    handler.OnCollect = DoHarvesting;
}

}  // namespace pelagor
