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
    auto holds = [](auto& card) { return card.IsValidRoleCard() || card.IsValidSkillCard(); };
    return std::ranges::any_of(data().GetPlayerActiveTeamAssemblyFightCardList(), holds);
}

void MonoUI_WorldMapHandler::SetupData(WorldMapGameInfo&) {
    Form_ = createScreen<UIForm_WorldMap>(object().get());
    on(Form_->OnStartChallenge, &MonoUI_WorldMapHandler::OnStartChallengeEvent);
    on(Form_->OnReciveReward, &MonoUI_WorldMapHandler::OnReciveRewardEvent);
    on(Form_->OnReciveStar, &MonoUI_WorldMapHandler::OnReciveStarEvent);
    InitialEnd();
    start(ShowMap());
}

Routine MonoUI_WorldMapHandler::ShowMap() {
    co_await Form_->ShowDefault();
    RegistTeaching();
}

void MonoUI_WorldMapHandler::Show() {
    object()->setOn(true);
    Form_->UpdateData(false);
    Form_->RefreshCommonTopToolbarInfo();
}

void MonoUI_WorldMapHandler::Release() {
    IMonoUIHandler::Release();
    CellPool::release(Mono2D_MapStage::Asset);
    CellPool::release(Mono2D_MapReward::Asset);
}

void MonoUI_WorldMapHandler::SetCameraMove(bool enabled) {
    SetCameraMoveEnable(enabled);
    GetCurrentCamera()->object()->parent()->get<MonoUI_CameraControl>()->setOn(enabled);
}

// ---- what the servers are asked ----

void MonoUI_WorldMapHandler::OnStartChallengeEvent(Mono2D_MapStage::Stage stage) {
    UI_DMServerHandler::Ask(this, OnLaunchStage, [] {}, stage);
}

void MonoUI_WorldMapHandler::OnReciveRewardEvent(Ref<Mono2D_MapReward> reward) {
    auto update = [this] { Form_->UpdateData(true); };  // after a failure, too: somebody else may have taken it
    auto received = [=, this](const GainedThings& gains) {
        update();
        start(ShowLineReward(reward, gains));
    };
    UI_DMServerHandler::Ask(this, OnReceiveLineReward, Either{received, update}, reward->NodeIndex, reward->Line->LineNo);
}

void MonoUI_WorldMapHandler::OnReciveStarEvent(int area, int star) {
    auto update = [this] { Form_->UpdateData(false); };
    auto received = [=, this](const GainedThings& gains) {
        update();
        ShowGains(gains);
    };
    UI_DMServerHandler::Ask(this, OnReceiveAreaStar, Either{received, update}, area, star);
}

Routine MonoUI_WorldMapHandler::ShowLineReward(Ref<Mono2D_MapReward> reward, GainedThings gains) {
    co_await Form_->PlayRewardOpenAn(reward);
    ShowGains(gains);
}

void MonoUI_WorldMapHandler::ShowGains(const GainedThings& gains) {
    Form_->RefreshCommonTopToolbarInfo();
    playInterface("reward_item");
    UIWin_ReceiveReward::Instance()->ShowReceiveReward(gains);
}

void MonoUI_WorldMapHandler::RegisterParts() {
    REGISTER(MonoUI_CameraControl, Mono_MapCamera, Mono2D_MapAreaNode, Mono2D_MapStage, Mono2D_MapReward, SpriteMaskAction);
}

}  // namespace pelagor
