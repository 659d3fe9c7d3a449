/*
 * Joins the map's form to the servers: what the player picks on the form becomes a question, and
 * the answer comes back as fresh data and a show of gains. SetupData() creates the form and has to
 * run before the methods that use form_. A gift goes from the form's event through Ask() to an
 * update of the map, and after a success on to the reward window.
 */
#include "screens/world_map/world_map_handler.h"

#include "config/heroes/fight_cards.h"
#include "data/data_center.h"
#include "engine/objects/object_files.h"
#include "engine/screens/cell_pool.h"
#include "screens/world_map/camera_control.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/items/rewards.h"
#include "ui/sounds/ui_sounds.h"

#include <algorithm>

namespace pelagor {

bool WorldMapGameInfo::CheckFightTeamReady() const {
    // One valid card of either kind is enough; an empty team is not ready.
    auto holds = [](auto& card) { return card.IsValidRoleCard() || card.IsValidSkillCard(); };
    return std::ranges::any_of(Data().GetPlayerActiveTeamAssemblyFightCardList(), holds);
}

void MonoUI_WorldMapHandler::SetupData(WorldMapGameInfo&) {
    form_ = CreateScreen<UIForm_WorldMap>(object().get());
    on(form_->OnStartChallenge, &MonoUI_WorldMapHandler::onStartChallengeEvent);
    on(form_->OnReciveReward, &MonoUI_WorldMapHandler::onReciveRewardEvent);
    on(form_->OnReciveStar, &MonoUI_WorldMapHandler::onReciveStarEvent);

    InitialEnd();
    start(showMap());
}

Routine MonoUI_WorldMapHandler::showMap() {
    co_await form_->ShowDefault();
    // Comes after ShowDefault() has ended, so a purification or a story is over before lessons
    // begin.
    RegistTeaching();
}

void MonoUI_WorldMapHandler::Show() {
    object()->setOn(true);
    // Progress and resources may have changed while the screen was hidden.
    form_->UpdateData(false);
    form_->RefreshCommonTopToolbarInfo();
}

void MonoUI_WorldMapHandler::Release() {
    IMonoUIHandler::Release();
    CellPool::release(Mono2D_MapStage::Asset);
    CellPool::release(Mono2D_MapReward::Asset);
}

void MonoUI_WorldMapHandler::SetCameraMove(bool enabled) {
    SetCameraMoveEnable(enabled);
    // The control for dragging sits on the parent of the camera's object, so it is switched apart
    // from the camera itself.
    GetCurrentCamera()->object()->parent()->get<MonoUI_CameraControl>()->setOn(enabled);
}

// ---- what the servers are asked ----

void MonoUI_WorldMapHandler::onStartChallengeEvent(Mono2D_MapStage::Stage stage) {
    // The answer needs no work here, hence the empty callback.
    UI_DMServerHandler::Ask(this, OnLaunchStage, [] {}, stage);
}

void MonoUI_WorldMapHandler::onReciveRewardEvent(Ref<Mono2D_MapReward> reward) {
    auto update = [this] { form_->UpdateData(true); };  // after a failure, too: another device may have taken it
    // Copies reward and update, because this method has long returned when the answer comes.
    auto received = [=, this](const GainedThings& gains) {
        update();
        start(showLineReward(reward, gains));
    };

    int area = reward->NodeIndex, line = reward->Line->LineNo;
    UI_DMServerHandler::Ask(this, OnReceiveLineReward, Either{received, update}, area, line);
}

void MonoUI_WorldMapHandler::onReciveStarEvent(int area, int star) {
    auto update = [this] { form_->UpdateData(false); };
    // Stars have no chest to open, so the gains show at once.
    auto received = [=, this](const GainedThings& gains) {
        update();
        showGains(gains);
    };

    UI_DMServerHandler::Ask(this, OnReceiveAreaStar, Either{received, update}, area, star);
}

Routine MonoUI_WorldMapHandler::showLineReward(Ref<Mono2D_MapReward> reward, GainedThings gains) {
    co_await form_->PlayRewardOpenAn(reward);
    showGains(gains);
}

void MonoUI_WorldMapHandler::showGains(const GainedThings& gains) {
    // The bar's counts change only here, so for a chest they wait until its animation has ended.
    form_->RefreshCommonTopToolbarInfo();
    PlayInterface("reward_item");
    UIWin_ReceiveReward::Instance()->ShowReceiveReward(gains);
}

void MonoUI_WorldMapHandler::RegisterParts() {
    REGISTER(MonoUI_CameraControl, Mono_MapCamera, Mono2D_MapAreaNode, Mono2D_MapStage, Mono2D_MapReward,
             SpriteMaskAction);
}

}  // namespace pelagor
