/*
 * Stands between the form, the attic and the requests. SetupData ties the form's events to methods
 * that mostly pass the question on through UI_DMServerHandler::Ask, with a callback that brings
 * the answer back into the form. A game in the attic goes from onStartStepMimeGameEvent through
 * OnStarted to onCreateStepMimeEvent, and ends in onCloseStepMimeEvent. Which area waits is kept
 * in the tab, which the form's selection points to as well, so both see a change at once.
 */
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
    form_ = CreateScreen<UIForm_Activity>(object());
    // The listeners are tied before UpdateDatas below, because that selects the first tab and so
    // raises OnRefreshTabData straight away.
    on(form_->OnStartChallenge, &MonoUI_ActivityHandler::onLaunchStageEvent);
    on(form_->OnOpenRank, &MonoUI_ActivityHandler::onOpenRankEvent);
    on(form_->OnReceiveScoreReward, &MonoUI_ActivityHandler::onReceiveScoreRewardEvent);
    on(form_->OnRefreshTabData, &MonoUI_ActivityHandler::onRefreshTabDataEvent);
    on(form_->OnStartStepMimeGame, &MonoUI_ActivityHandler::onStartStepMimeGameEvent);
    // A press on back doesn't change the layer by itself; that happens in onCloseStepMimeEvent,
    // once the attic raises OnClose.
    on(form_->OnBackClick, [this] { StepMine()->OnBackClickEvent(); });
    on(StepMine()->OnStarted, &MonoUI_ActivityHandler::onCreateStepMimeEvent);
    on(StepMine()->OnClose, &MonoUI_ActivityHandler::onCloseStepMimeEvent);

    std::vector<UIForm_Activity::Tab> tabs;
    for (auto& activity : Data().PlayerActivities.GetActivityList()) {
        auto tab = std::make_shared<DataUI_Activity_Tab>();
        tab->SourcePlayerData = activity;
        tabs.push_back(tab);
    }
    form_->UpdateDatas(tabs);
    InitialEnd();
}

void MonoUI_ActivityHandler::Release() {
    form_->DestroyMe();
    IMonoUIHandler::Release();
}

void MonoUI_ActivityHandler::Show() {
    object()->setOn(true);
    // Hide only switches the object off, so the form still has its old selection and needs fresh
    // data when it comes back.
    form_->RefreshData();
    StepMine()->EndMonsterBattle();
    if (form_->IsRankOpen()) updateRank();
}

void MonoUI_ActivityHandler::onLaunchStageEvent(const DataUI_Activity& activity, const DataUI_Activity::Stage& stage) {
    UI_DMServerHandler::Ask(this, OnLaunchStage, [] {}, activity.Activity(), stage);
}

void MonoUI_ActivityHandler::onOpenRankEvent(const DataUI_Activity& activity) {
    // The ranks open only with the answer, since ShowRank creates their window if there is none.
    auto told = [this](const SurvivalRanks& ranks) { form_->ShowRank(ranks); };
    UI_DMServerHandler::Ask(this, OnRefreshRank, told, activity.Activity().Code);
}

// Asks for the new ranks after a storm. The old ones are in sight, so the player doesn't have to wait. If he has closed
// them before the answer comes, they stay closed.
void MonoUI_ActivityHandler::updateRank() {
    if (!UI_DMServerHandler::ConnectBefore(InBackground)) return;

    auto told = [this](DMServerResultStatus status, const SurvivalRanks& ranks) {
        // Whether the ranks are open is tested again here, because ShowRank would otherwise open
        // them anew.
        if (form_->IsRankOpen() && UI_DMServerHandler::ConnectAfter(status, InBackground)) form_->ShowRank(ranks);
    };
    OnRefreshRank(form_->SelectActivity().Activity().Code, bind(this, told));
}

void MonoUI_ActivityHandler::onReceiveScoreRewardEvent(int activity, int score) {
    auto received = [this](const GainedThings& gains) {
        form_->RefreshData();
        PlayInterface("reward_item");
        UIWin_ReceiveReward::Instance()->ShowReceiveReward(gains);
    };
    UI_DMServerHandler::Ask(this, OnReceiveScoreReward, received, activity, score);
}

// Now and then the servers are asked whether a go through the attic waits: it may have begun on another device.
void MonoUI_ActivityHandler::onRefreshTabDataEvent(const UIForm_Activity::Tab& tab, const Delegate<void()>& then) {
    constexpr double fiveMinutes = 5 * 60;
    auto& activity = *tab->SourcePlayerData;
    // An answer counts for 300 seconds: one that came at 1000 is still good at 1300, and at 1301
    // the question is asked again. Activities of other types go on at once without asking.
    bool isKnown = DataUI_PlayerInfo::ServerDateTime() - tab->Activity02_SaveAreaIDTime <= fiveMinutes;
    if (activity.Category != ENUM_ActivityType::StepMine || isKnown) return then();

    // Takes copies of tab and then, because the answer may come after this method has returned.
    auto told = [tab, then](const std::string& area) {
        tab->Activity02_SaveAreaIDTime = DataUI_PlayerInfo::ServerDateTime();
        // "7" becomes area 7 and "0" means that none waits. Text that isn't a number leaves the
        // last known area in place, yet the time above is renewed all the same.
        tab->Activity02_SaveAreaID = parseNumber<int>(area).value_or(tab->Activity02_SaveAreaID);
        then();
    };
    UI_DMServerHandler::Ask(this, OnGetStepMine_OldAreaID, told, activity.Code);
}

void MonoUI_ActivityHandler::onStartStepMimeGameEvent(const DataUI_Activity& activity) {
    StepMine()->StartStepMineGame(activity.ParentTab->SourcePlayerData, activity.AreaData);
}

void MonoUI_ActivityHandler::onCreateStepMimeEvent() {
    form_->ChangeShowActivity_2();
    StepMine()->InitialUIMenu(form_->RootUI());
}

void MonoUI_ActivityHandler::onCloseStepMimeEvent(int waitingArea) {
    // The area is stored first, because ChangeHideActivity_2 ends in a refresh that draws the hint
    // and the buttons from it. The selection is still the one that was started, as the menu is
    // hidden during the game.
    form_->SelectActivity().ParentTab->Activity02_SaveAreaID = waitingArea;
    StepMine()->Release();
    form_->ChangeHideActivity_2();
}

}  // namespace pelagor
