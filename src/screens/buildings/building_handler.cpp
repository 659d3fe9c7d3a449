/*
 * Sets up the scene of the buildings and turns the menu's four events into requests. Which
 * building is meant is read from the menu at the press, not at the answer. Each answer's callback
 * calls refreshForm, besides its sound or message. Hurrying takes a step more than the others:
 * onSpeedUPEvent works out the cost and asks the player, and speedUP sends the request after a
 * yes.
 */
#include "screens/buildings/building_handler.h"

#include "base/log.h"
#include "base/numbers.h"
#include "config/trade/goods.h"
#include "core/clock.h"
#include "core/messages.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/items/rewards.h"
#include "ui/scene/scene_state_controller.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

void MonoUI_BuildingHandler::SetupData(BuildingGameInfo& info) {
    // Only the address is kept, and the form gets it too, so the info has to outlive both.
    info_ = &info;
    start(ie_SetupData());
}

Routine MonoUI_BuildingHandler::ie_SetupData() {
    co_await nextFrame();
    LoadingProgress = 0.5f;
    setForm();

    bool opens = form_->OpenPage(info_->Opened.Scene);
    // The repeated refresh is for a page that really opened. A player who is about to be sent back
    // doesn't need it.
    if (opens) schedule(&MonoUI_BuildingHandler::refreshForm, 1, 1);
    // Reached in both cases. For a closed building the routine then goes on to wait for the end of
    // loading before it changes the scene.
    InitialEnd();
    if (opens) co_return;

    // The player may not enter this building yet, so he goes back as soon as the scene is there.
    while (Mono_SceneStateController::Instance->IsLoading) co_await nextFrame();
    UISystem_Scene::ChangeScene(ENUM_UIScene::Home);
}

void MonoUI_BuildingHandler::setForm() {
    form_ = CreateScreen<UIForm_Building>(object(), info_);
    // The menu is made in the form's Initial, so its events can be bound only once the form has
    // been created.
    auto menu = form_->Menu();
    on(menu->OnUpgrade, &MonoUI_BuildingHandler::onUpgradeEvent);
    on(menu->OnSpeedUP, &MonoUI_BuildingHandler::onSpeedUPEvent);
    on(menu->OnCollect, &MonoUI_BuildingHandler::onCollectEvent);
    on(menu->OnResearch, &MonoUI_BuildingHandler::onResearchEvent);
}

void MonoUI_BuildingHandler::onUpgradeEvent() {
    // Captured now, because the player may turn to another page before the answer. The message
    // then still names the building that has grown, with its level read after the answer.
    auto building = form_->Menu()->Building();
    auto upgraded = [this, building] {
        refreshForm();
        PlayInterface("scaffolding");
        auto level = numberText(building->CurrentLevel());
        UIWin_DialogSystem::Dialog_Center(Message::BuildingHasGrown, {building->Name(), level});
    };
    UI_DMServerHandler::Ask(this, OnUpgrade, upgraded, building->ID);
}

// The player agrees to the most that hurrying can cost: the servers take what is still needed when they hear of it.
void MonoUI_BuildingHandler::onSpeedUPEvent() {
    auto building = form_->Menu()->Building();
    auto gem = info_->GetPlayerGem();
    // Both times count on the same clock: an end at 500 and a present of 440 leave 60. At 500 or
    // later nothing is left to hurry.
    float left = building->CooldownEndTime() - PGTime::RealtimeSinceStartup();
    if (left <= 0) return refreshForm();  // the work is done, only the page hasn't noticed yet

    int cost = CountToHurry(left, gem ? gem->SpeedUpTime() : 0);
    // A cost of 0 means that no price can be offered, so it is logged and the player isn't asked.
    if (!cost) return logError("Nothing hurries the work on " + building->Name());

    auto withCost = [cost](Message title, Message message) {
        return DialogText(PGGameMessage::GetMessage(title), PGGameMessage::GetMessage(message, {groupedText(cost)}));
    };
    // Having exactly the cost is enough: for a cost of 3, an amount of 3 leads to the question and
    // 2 to the refusal.
    if (gem->Amount() >= cost) {
        // The ID is bound here, so a yes hurries the building that the question was about,
        // whatever page is open by then.
        auto yes = bind(this, &MonoUI_BuildingHandler::speedUP, building->ID);
        UIWin_DialogSystem::Ask(withCost(Message::HurryTitle, Message::Hurry), yes);
    } else {
        auto refusal = withCost(Message::HurryNeedsMoreTitle, Message::HurryNeedsMore);
        UIWin_DialogSystem::Tell(refusal, ENUM_DialogButtonType::Cancel);
    }
}

void MonoUI_BuildingHandler::speedUP(int building) {
    auto hurried = [this] {
        refreshForm();
        PlayInterface("hurry");
    };
    UI_DMServerHandler::Ask(this, OnSpeedUP, hurried, building);
}

void MonoUI_BuildingHandler::onCollectEvent(int count) {
    auto collected = [this](const DMServerHandler::Harvested& gain) {
        // The gain is taken from the answer, not from the count that was asked for. Its type
        // becomes a text, since things are named by a text code: type 2 turns into "2".
        GainedThings gains{{.Code = numberText(int(gain.Type)), .Qty = gain.Amount}};
        UIWin_ReceiveReward::Instance()->ShowReceiveReward(gains);
        refreshForm();
    };
    // This request names the kind of building by its code, while upgrading and hurrying send the
    // building's ID.
    auto building = ENUM_BuildingCodeType(form_->Menu()->Building()->Code());
    UI_DMServerHandler::Ask(this, OnCollect, collected, building, count);
}

void MonoUI_BuildingHandler::onResearchEvent(int id) {
    auto researched = [this] {
        refreshForm();
        PlayInterface("idea");
    };
    // Research goes through AskForPower, where the other three requests use Ask.
    UI_DMServerHandler::AskForPower(this, OnResearch, researched, id);
}

}  // namespace pelagor
