#include "screens/fairground/activity_form.h"

#include "core/messages.h"
#include "engine/screens/entrance.h"
#include "screens/fairground/activity_stage_info.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/escape_handler.h"
#include "ui/scene/navigation.h"

namespace pelagor {

using enum ENUM_ActivityType;

void UIForm_Activity::Initial() {
    auto page = RootUI()->parent();
    uiMenu_CommonTop_Activity_ = UIMenu_CommonTop_Style2::Create<UIMenu_CommonTop_Activity>(
        page, page, 1, false, {ENUM_UIResourcesType::ActivityAction, ENUM_UIResourcesType::ActivityGoods});
    on(uiMenu_CommonTop_Activity_->OnBackClick, &UIForm_Activity::OnBackClickEvent);

    addPreview<UIMenu_Activity_Preview1>(General, &UIForm_Activity::OnStartActivity_1);
    auto attic = addPreview<UIMenu_Activity_Preview2>(StepMine, &UIForm_Activity::OnStartActivity_2);
    on(attic->OnReceive, [this](int score) { OnReceiveScoreReward(SelectActivity_.Activity().Code, score); });
    addPreview<UIMenu_Activity_Preview3>(Endless, &UIForm_Activity::OnStartActivity_3);

    menu_Activity_Menu_ = createScreen<UIMenu_Activity_Menu>(obj_MenuBg);
    on(menu_Activity_Menu_->OnSelectTab, &UIForm_Activity::OnRefreshTabData);
    on(menu_Activity_Menu_->OnSelectActivity, &UIForm_Activity::OnMenuSelectActivityEvent);
}

template <class Preview> Ref<Preview> UIForm_Activity::addPreview(ENUM_ActivityType type, void (UIForm_Activity::*start)()) {
    auto preview = createScreen<Preview>(obj_Preview);
    preview->Hide();
    on(preview->OnStartActivity, start);
    menu_Activity_Preview_[type] = preview;
    return preview;
}

// ---- what is chosen ----

void UIForm_Activity::OnMenuSelectActivityEvent(const DataUI_Activity& activity) {
    if (SelectActivity_.AreaData && activity.AreaData != SelectActivity_.AreaData)
        menu_Activity_Preview_[SelectActivity_.Activity().Category]->object()->get<Entrance>()->turn();
    SelectActivity_ = activity;
    for (auto& [type, preview] : menu_Activity_Preview_) preview->SetVisible(activity.AreaData && type == activity.Activity().Category);
    SetPreviewData();
}

void UIForm_Activity::SetPreviewData() {
    if (!SelectActivity_.AreaData) return;
    uiMenu_CommonTop_Activity_->SetActivityData(SelectActivity_);
    menu_Activity_Preview_[SelectActivity_.Activity().Category]->SetData(SelectActivity_);
}

void UIForm_Activity::RefreshData() {
    menu_Activity_Menu_->RefreshMenu();
    SetPreviewData();
    if (menu_ActivityRank_) menu_ActivityRank_->SetData(SelectActivity_);
}

// ---- into it ----

void UIForm_Activity::OnStartActivity_1() {
    auto window = createNewScreen<UIMenu_Activity_StageInfo>(RootUI()->parent());
    on(window->OnStartChallenge, [this](const DataUI_Activity::Stage& stage) { OnStartChallenge(SelectActivity_, stage); });
    window->SetActivityData(SelectActivity_);
}

void UIForm_Activity::OnStartActivity_2() {
    auto start = [this] { OnStartStepMimeGame(SelectActivity_); };
    bool waitsElsewhere = SelectActivity_.ParentTab->Activity02_SaveAreaID && !SelectActivity_.IsWaiting();
    if (SelectActivity_.IsWaiting()) start();
    else if (waitsElsewhere) UIWin_DialogSystem::Ask({Message::OtherAtticTitle, Message::OtherAttic}, bind(this, start));
    else EnterActivity(SelectActivity_, SelectActivity_.EntryStage(), bind(this, start));
}

void UIForm_Activity::OnStartChallengeEvent_3() {
    auto stage = SelectActivity_.EntryStage();
    EnterActivity(SelectActivity_, stage, bind(this, [this, stage] { OnStartChallenge(SelectActivity_, stage); }));
}

// ---- what lies over it ----

void UIForm_Activity::ChangeLayer(ENUM_ActivityLayer layer) {
    ActivityLayer_ = layer;
    obj_MenuBg->setOn(layer == ENUM_ActivityLayer::Menu);
    uiMenu_CommonTop_Activity_->SetBtnMenuActive(layer != ENUM_ActivityLayer::Activity02);
    RefreshData();
}

void UIForm_Activity::ShowRank(const SurvivalRanks& ranks) {
    if (!menu_ActivityRank_) {
        menu_ActivityRank_ = createNewScreen<UIMenu_Activity_Rank>(RootUI());
        on(menu_ActivityRank_->OnStartChallenge, &UIForm_Activity::OnStartChallengeEvent_3);
        MonoUI_System_EscapeHandler::Instance->AddAction(bind(this, &UIForm_Activity::CloseRank));
        ChangeLayer(ENUM_ActivityLayer::Activity03_Rank);
    }
    menu_ActivityRank_->UpdateRank(ranks);
}

void UIForm_Activity::CloseRank() {
    menu_ActivityRank_->DestroyMe();
    MonoUI_System_EscapeHandler::Instance->RemoveLastAction(bind(this, &UIForm_Activity::CloseRank));
    ChangeLayer(ENUM_ActivityLayer::Menu);
}

void UIForm_Activity::Release() { MonoUI_System_EscapeHandler::Instance->RemoveLastAction(bind(this, &UIForm_Activity::CloseRank)); }

void UIForm_Activity::OnBackClickEvent() {
    if (ActivityLayer_ == ENUM_ActivityLayer::Activity02) OnBackClick();
    else if (menu_ActivityRank_) CloseRank();
    else UISystem_Scene::ChangeScene(ENUM_UIScene::Home);
}

}  // namespace pelagor
