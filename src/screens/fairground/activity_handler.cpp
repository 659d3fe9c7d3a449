#include "screens/fairground/activity_handler.h"

#include "base/numbers.h"
#include "data/data_center.h"
#include "data/player_activities.h"
#include "data/player_info.h"
#include "screens/fairground/difficulty_item.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/items/rewards.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

void MonoUI_ActivityHandler::RegisterParts() {
    registerComponent<MonoUI_Activity_DifficultDropdownItem>("MonoUI_Activity_DifficultDropdownItem");
}

void MonoUI_ActivityHandler::SetupData(ActivityGameInfo&) {
    Form_ = createScreen<UIForm_Activity>(object());
    on(Form_->OnStartChallenge, &MonoUI_ActivityHandler::OnLaunchStageEvent);
    on(Form_->OnOpenRank, &MonoUI_ActivityHandler::OnOpenRankEvent);
    on(Form_->OnReceiveScoreReward, &MonoUI_ActivityHandler::OnReceiveScoreRewardEvent);
    on(Form_->OnRefreshTabData, &MonoUI_ActivityHandler::OnRefreshTabDataEvent);
    on(Form_->OnStartStepMimeGame, &MonoUI_ActivityHandler::OnStartStepMimeGameEvent);
    on(Form_->OnBackClick, [this] { StepMine()->OnBackClickEvent(); });
    on(StepMine()->OnStarted, &MonoUI_ActivityHandler::OnCreateStepMimeEvent);
    on(StepMine()->OnClose, &MonoUI_ActivityHandler::OnCloseStepMimeEvent);
    std::vector<UIForm_Activity::Tab> tabs;
    for (auto& activity : data().PlayerActivities.GetActivityList())
        tabs.push_back(std::make_shared<DataUI_Activity_Tab>(DataUI_Activity_Tab{activity}));
    Form_->UpdateDatas(tabs);
    InitialEnd();
}

void MonoUI_ActivityHandler::Release() {
    Form_->DestroyMe();
    IMonoUIHandler::Release();
}

void MonoUI_ActivityHandler::Show() {
    object()->setOn(true);
    Form_->RefreshData();
    StepMine()->EndMonsterBattle();
    if (Form_->IsRankOpen()) UpdateRank();
}

void MonoUI_ActivityHandler::OnLaunchStageEvent(const DataUI_Activity& activity, const DataUI_Activity::Stage& stage) {
    UI_DMServerHandler::Ask(this, OnLaunchStage, [] {}, activity.Activity(), stage);
}

void MonoUI_ActivityHandler::OnOpenRankEvent(const DataUI_Activity& activity) {
    auto told = [this](const SurvivalRanks& ranks) { Form_->ShowRank(ranks); };
    UI_DMServerHandler::Ask(this, OnRefreshRank, told, activity.Activity().Code);
}

// After the storm. The old ranks are in sight, so nobody has to wait; who has closed them by then doesn't see them again.
void MonoUI_ActivityHandler::UpdateRank() {
    if (!UI_DMServerHandler::ConnectBefore(0)) return;
    auto told = [this](DMServerResultStatus status, const SurvivalRanks& ranks) {
        if (Form_->IsRankOpen() && UI_DMServerHandler::ConnectAfter(status, 0)) Form_->ShowRank(ranks);
    };
    OnRefreshRank(Form_->SelectActivity().Activity().Code, bind(this, told));
}

void MonoUI_ActivityHandler::OnReceiveScoreRewardEvent(int activity, int score) {
    auto received = [this](const GainedThings& gains) {
        Form_->RefreshData();
        playInterface("reward_item");
        UIWin_ReceiveReward::Instance()->ShowReceiveReward(gains);
    };
    UI_DMServerHandler::Ask(this, OnReceiveScoreReward, received, activity, score);
}

// Now and then the servers are asked whether a go through the attic waits: it may have begun on another device.
void MonoUI_ActivityHandler::OnRefreshTabDataEvent(const UIForm_Activity::Tab& tab) {
    constexpr double asked = 5 * 60;
    auto& activity = *tab->SourcePlayerData;
    bool isKnown = DataUI_PlayerInfo::ServerDateTime() - tab->Activity02_SaveAreaIDTime <= asked;
    if (activity.Category != ENUM_ActivityType::StepMine || isKnown) return;
    auto told = [this, tab](const std::string& area) {
        tab->Activity02_SaveAreaIDTime = DataUI_PlayerInfo::ServerDateTime();
        tab->Activity02_SaveAreaID = parseNumber<int>(area).value_or(tab->Activity02_SaveAreaID);
        Form_->RefreshData();
    };
    UI_DMServerHandler::Ask(this, OnGetStepMine_OldAreaID, told, activity.Code);
}

void MonoUI_ActivityHandler::OnStartStepMimeGameEvent(const DataUI_Activity& activity) {
    StepMine()->StartStepMineGame(activity.ParentTab->SourcePlayerData, activity.AreaData);
}

void MonoUI_ActivityHandler::OnCreateStepMimeEvent() {
    Form_->ChangeShowActivity_2();
    StepMine()->InitialUIMenu(Form_->RootUI());
}

void MonoUI_ActivityHandler::OnCloseStepMimeEvent(int waitingArea) {
    Form_->SelectActivity().ParentTab->Activity02_SaveAreaID = waitingArea;
    StepMine()->Release();
    Form_->ChangeHideActivity_2();
}

}  // namespace pelagor
