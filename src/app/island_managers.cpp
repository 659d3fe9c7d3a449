/*
 * Connects the opening and the island to what their screens ask for. The end of the opening is
 * saved and leads to the island. From there, launches look up their stage by number first, and
 * harvests their building, before anything is passed on.
 */
#include "app/island_managers.h"

#include "app/check_mail.h"
#include "app/scenes.h"
#include "battle_scene/stage_launcher.h"
#include "core/settings.h"
#include "requests/trade.h"
#include "ui/scene/scene_state_controller.h"

namespace pelagor {

void DoHarvesting(ENUM_BuildingCodeType type, int unitCount, const Callback<DMServerHandler::Harvested>& done) {
    auto building = Data().GetPlayerBuildingByCodeType(type);
    // The caller gets its answer even without a building: default values, at once and without a
    // request.
    if (!building) return done({}, {});
    DMServerHandler::DoHarvest(building, unitCount, done);
}

// The opening counts as seen, even if the game ends before the island is there.
void OpeningGameManager::onPlayEndEvent() {
    PGPlayerPrefs_WithPlayer::Instance().SetBool(OpeningSeenKey, true);
    PGPlayerPrefs_WithPlayer::Instance().Save();
    Mono_SceneStateController::Instance->SetState(MakeScene(ENUM_UIScene::Home));
}

// A battle that is launched from the island leads back to it.
template <auto Launch> static void launchNumbered(const StageNumbers& numbers, const Callback<>& done) {
    // Launch is a template argument, so each use becomes a plain function that fits the handler's
    // event.
    auto stage = Data().GetWorldMapStage(numbers.Area, numbers.Line, numbers.Stage);
    if (!stage) return done({});
    Launch(stage, ENUM_UIScene::Home, done);
}

static void launchSpecified(int index, const Callback<>& done) {
    auto stage = Data().GetSpecifiedStage(index);
    if (!stage) return done({});
    // The index goes along with the stage, which was itself found by it.
    BattleStageLauncher::PrepairLaunchSpecifiedStage(stage, index, ENUM_UIScene::Home, done);
}

void HomeGameManager::SetHandlerEvent(MonoUI_HomeHandler& handler) {
    handler.OnLaunchStage += launchNumbered<BattleStageLauncher::PrepairLaunchGeneralStage>;
    handler.OnLaunchPlayerFightStage += launchNumbered<BattleStageLauncher::PrepairLaunchPlayerFightStage>;
    handler.OnLaunchSpecifiedStage += launchSpecified;
    handler.OnCollect = DoHarvesting;
    handler.OnExchange = &DMServerHandler::ExchangeGoods;
    // RefreshTop runs only if mail is really asked for and the answer is accepted.
    CheckMailHandler::Instance().CheckMail(bind(&handler, &MonoUI_HomeHandler::RefreshTop));
}

}  // namespace pelagor
