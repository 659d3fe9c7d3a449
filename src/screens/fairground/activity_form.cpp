/*
 * Joins the top bar, the menu, the three previews and the ranks into one screen, and turns presses
 * into events that its owner answers. A choice in the menu is stored in selectActivity_, and the
 * previews, the ranks and the ways to start all read it from there. changeLayer decides what is
 * visible and then refreshes, so opening or closing something also brings the data up to date.
 * Initial has to run first, because the other methods use the bar and the menu that it creates.
 */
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
    using enum ENUM_UIResourcesType;
    auto page = RootUI()->parent();
    uiMenu_CommonTop_Activity_ =
        UIMenu_CommonTop_Style2::Create<UIMenu_CommonTop_Activity>(page, {ActivityAction, ActivityGoods});
    on(uiMenu_CommonTop_Activity_->OnBackClick, &UIForm_Activity::onBackClickEvent);

    // Each type that the menu can offer needs a preview here: chosenPreview() looks it up with
    // operator[], which answers an unknown type with an empty Ref.
    addPreview<UIMenu_Activity_Preview1>(General, &UIForm_Activity::onStartActivity_1);
    auto attic = addPreview<UIMenu_Activity_Preview2>(StepMine, &UIForm_Activity::onStartActivity_2);
    // The preview reports only the score, so the code of the chosen activity is added here.
    on(attic->OnReceive, [this](int score) { OnReceiveScoreReward(selectActivity_.Activity().Code, score); });
    addPreview<UIMenu_Activity_Preview3>(Endless, &UIForm_Activity::onStartActivity_3);

    menu_Activity_Menu_ = CreateScreen<UIMenu_Activity_Menu>(obj_MenuBg);
    // The menu raises OnSelectActivity before OnSelectTab, so selectActivity_ already belongs to
    // the new tab when this runs.
    on(menu_Activity_Menu_->OnSelectTab, [this](const Tab& tab) {
        OnRefreshTabData(tab, bind(this, &UIForm_Activity::RefreshData));
    });
    on(menu_Activity_Menu_->OnSelectActivity, &UIForm_Activity::onMenuSelectActivityEvent);
}

// The map keeps the preview as its base type, while the return value keeps the exact one, so that
// Initial can reach OnReceive of the second.
template <class Preview>
Ref<Preview> UIForm_Activity::addPreview(ENUM_ActivityType type, void (UIForm_Activity::*start)()) {
    auto preview = CreateScreen<Preview>(obj_Preview);
    preview->Hide();
    on(preview->OnStartActivity, start);
    menu_Activity_Preview_[type] = preview;
    return preview;
}

// ---- what is chosen ----

void UIForm_Activity::onMenuSelectActivityEvent(const DataUI_Activity& activity) {
    // False for the very first choice and when the same area is chosen again. The turn has to come
    // before selectActivity_ is replaced, because chosenPreview() reads it and must still find the
    // old preview.
    bool isOther = selectActivity_.AreaData && activity.AreaData != selectActivity_.AreaData;
    if (isOther) chosenPreview()->object()->get<Entrance>()->turn();
    selectActivity_ = activity;

    for (auto& [type, preview] : menu_Activity_Preview_) {
        // A tab without areas sends an empty activity, which hides all previews. The area is
        // tested first so that Activity() isn't asked for in that case.
        bool isChosen = activity.AreaData && type == activity.Activity().Category;
        preview->SetVisible(isChosen);
    }
    setPreviewData();
}

void UIForm_Activity::setPreviewData() {
    // The timed refresh can come while nothing is chosen; the bar and the previews are then left
    // alone.
    if (!selectActivity_.AreaData) return;
    uiMenu_CommonTop_Activity_->SetActivityData(selectActivity_);
    chosenPreview()->SetData(selectActivity_);
}

void UIForm_Activity::RefreshData() {
    menu_Activity_Menu_->RefreshMenu();
    setPreviewData();
    if (menu_ActivityRank_) menu_ActivityRank_->SetData(selectActivity_);
}

// ---- the ways into an activity ----

void UIForm_Activity::onStartActivity_1() {
    auto window = CreateNewScreen<UIMenu_Activity_StageInfo>(RootUI()->parent());
    // Reads selectActivity_ when the challenge starts, not when the window opens, since the lambda
    // holds no copy of it.
    auto enter = [this](const DataUI_Activity::Stage& stage) { OnStartChallenge(selectActivity_, stage); };
    on(window->OnStartChallenge, enter);
    window->SetActivityData(selectActivity_);
}

// Asks first whether a go through the attic waits, unless that is known: the first question may have failed.
void UIForm_Activity::onStartActivity_2() {
    OnRefreshTabData(selectActivity_.ParentTab, bind(this, &UIForm_Activity::enterAttic));
}

void UIForm_Activity::enterAttic() {
    auto enter = [this] { OnStartStepMimeGame(selectActivity_); };
    bool waitsHere = selectActivity_.IsWaiting();
    // An ID of 0 means that nothing waits. Any other ID counts, whichever area it names, so a go
    // that waits in this very area has to be dealt with before this is looked at.
    bool waitsSomewhere = selectActivity_.ParentTab->Activity02_SaveAreaID;

    if (waitsHere) return enter();
    if (waitsSomewhere) UIWin_DialogSystem::Ask({Message::OtherAtticTitle, Message::OtherAttic}, bind(this, enter));
    else EnterActivity(selectActivity_, selectActivity_.EntryStage(), bind(this, enter));
}

void UIForm_Activity::onStartChallengeEvent_3() {
    // The stage is taken once and copied into the lambda, so the one that EnterActivity is asked
    // about is the one that starts.
    auto stage = selectActivity_.EntryStage();
    auto enter = [this, stage] { OnStartChallenge(selectActivity_, stage); };
    EnterActivity(selectActivity_, stage, bind(this, enter));
}

// ---- what lies over the fairground ----

void UIForm_Activity::changeLayer(ENUM_ActivityLayer layer) {
    activityLayer_ = layer;
    // The menu is there only on its own layer, but the bar's menu button is missing only in the
    // attic: with the ranks open the menu is hidden and the button stays.
    obj_MenuBg->setOn(layer == ENUM_ActivityLayer::Menu);
    uiMenu_CommonTop_Activity_->SetBtnMenuActive(layer != ENUM_ActivityLayer::Activity02);
    RefreshData();
}

void UIForm_Activity::ShowRank(const SurvivalRanks& ranks) {
    // Opening also refreshes the form, so a new window gets its activity through SetData before
    // the ranks arrive.
    if (!menu_ActivityRank_) openRank();
    menu_ActivityRank_->UpdateRank(ranks);
}

void UIForm_Activity::openRank() {
    menu_ActivityRank_ = CreateNewScreen<UIMenu_Activity_Rank>(RootUI());
    on(menu_ActivityRank_->OnStartChallenge, &UIForm_Activity::onStartChallengeEvent_3);
    MonoUI_System_EscapeHandler::Instance->AddAction(bind(this, &UIForm_Activity::closeRank));
    changeLayer(ENUM_ActivityLayer::Activity03_Rank);
}

void UIForm_Activity::closeRank() {
    menu_ActivityRank_->DestroyMe();
    // The back button comes here too, so the action that openRank added is taken away here,
    // whichever way the ranks are closed.
    MonoUI_System_EscapeHandler::Instance->RemoveLastAction(bind(this, &UIForm_Activity::closeRank));
    changeLayer(ENUM_ActivityLayer::Menu);
}

void UIForm_Activity::Release() {
    // The form can go while the ranks are open. closeRank doesn't run then, so its action is
    // removed here.
    MonoUI_System_EscapeHandler::Instance->RemoveLastAction(bind(this, &UIForm_Activity::closeRank));
}

void UIForm_Activity::onBackClickEvent() {
    // One press leaves one layer: first the attic, whose end is decided outside the form, then the
    // ranks, and only from the menu the fairground itself.
    if (activityLayer_ == ENUM_ActivityLayer::Activity02) OnBackClick();
    else if (menu_ActivityRank_) closeRank();
    else UISystem_Scene::ChangeScene(ENUM_UIScene::Home);
}

}  // namespace pelagor
