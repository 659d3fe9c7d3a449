/*
 * Stands between the form and the scene's manager: each wish of the form becomes a request, and
 * the answer goes back to the form. All requests pass through send, which runs the given success
 * on a good answer and otherwise has the form show the stored team again. The form is created a
 * frame after the setup begins, and its first page is opened a frame later.
 */
#include "screens/team/team_handler.h"

#include "core/messages.h"
#include "data/data_center.h"
#include "data/player_goods.h"
#include "data/player_teams.h"
#include "engine/objects/object_files.h"
#include "screens/team/showcase/role_control.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"

namespace pelagor {

Routine MonoUI_TroopCfgHandler::ie_SetupData() {
    co_await nextFrame();
    LoadingProgress = 0.7f;
    showSoldierTeamConfigForm();
    co_await nextFrame();  // the form and its first page would make one frame long
    // The setup counts as finished only when the first page has come in, as the form calls
    // InitialEnd at the end of that switch.
    form_->ShowDefaultPage(bind(this, &MonoUI_TroopCfgHandler::InitialEnd));
}

void MonoUI_TroopCfgHandler::showSoldierTeamConfigForm() {
    using Form = UIForm_TeamConfig;
    // form_ is inherited from the part for lessons, so from here on lessons work on this same
    // form.
    form_ = CreateScreen<Form>(object());

    // What the player asks for, the request that it becomes, and what shows a good answer.
    auto join = [this](auto& event, auto& request, void (Form::*success)()) {
        // The request is held by reference, so that listeners who join it later are reached too.
        // It is a member of this handler and lives as long as it does.
        on(event, [this, &request, success](int id) { send(request, bind(form_.get(), success), id); });
    };
    join(form_->OnUpgradeStar, OnStarUpgrade, &Form::UpgradeRoleStarSucess);
    join(form_->OnUpgradeTalent, OnTalentUpgrade, &Form::UpgradeRoleTalentSucess);
    join(form_->OnUpgradeSkill, OnSkillUpgrade, &Form::UpgradeSkillSucess);
    join(form_->OnUpgradeTowerLevel, OnUpgradeTowerLevel, &Form::RefreshAllTower);
    join(form_->OnUpgradeSoulStoneLevel, OnUpgradeSoulStoneLevel, &Form::RefreshAllTower);
    join(form_->OnJoinTower, OnJoinTower, &Form::RefreshAllTower);

    on(form_->OnTeamConfirm, &MonoUI_TroopCfgHandler::onTeamConfirmEvent);
    on(form_->OnActivateTeam, &MonoUI_TroopCfgHandler::onActivateTeamEvent);
    on(form_->OnUpgradeLevel, &MonoUI_TroopCfgHandler::onUpgradeLevelEvent);
}

void MonoUI_TroopCfgHandler::onTeamConfirmEvent(const FightCardAssemblly& team) {
    auto stored = [this] {
        // The form shows the stored team before OnTeam is raised, so a lesson that goes on from
        // there finds the bench up to date. After a refusal OnTeam isn't raised.
        form_->RefreshTeam();
        OnTeam();
    };
    send(OnTeamModifiedConfirm, bind(this, stored), team);
}

void MonoUI_TroopCfgHandler::onActivateTeamEvent(int order) {
    // An empty team is turned down here, before any request is made.
    if (IsManned(order)) send(OnActivateTeam, bind(form_.get(), &UIForm_TeamConfig::RefreshTeam), order);
    else UIWin_DialogSystem::Dialog_Center(Message::TeamIsEmpty);
}

// What heroes learn from lies in several stacks: the first ones are used up first.
void MonoUI_TroopCfgHandler::onUpgradeLevelEvent(int roleID, int itemCount) {
    std::vector<UsePropertyQtyVo> used;
    for (auto& stack : Data().PlayerBackpack.GetGoodsByCode(ExpItemCode)) {
        // With stacks of 5, 4 and 10 and 12 asked for, this takes 5, 4 and 3. Once nothing is left
        // to take, the count is 0 and further stacks aren't listed. If the stacks hold less than
        // was asked for, all of them are used.
        int count = std::min(stack->Amount(), itemCount);
        if (count > 0) used.push_back({stack->ID, count});
        itemCount -= count;
    }
    if (used.empty()) return;

    auto success = bind(form_.get(), &UIForm_TeamConfig::UpgradeRoleLevelSucess);
    send(OnExpItemUse, success, roleID, used);
}

// What the player has changed on the screen holds only if the server agrees.
template <class Request, class... Asked>
void MonoUI_TroopCfgHandler::send(const Request& request, Delegate<void()> success, const Asked&... asked) {
    // Takes any arguments, because some requests answer with a number and others with nothing.
    auto agreed = [success](const auto&...) { success(); };
    auto takeBack = [this] { form_->RefreshTeam(); };
    bool isSent = UI_DMServerHandler::AskForPower(this, request, Either{agreed, takeBack}, asked...);
    // A request that wasn't sent gets no answer, so the screen is put back at once.
    if (!isSent) takeBack();
}

void MonoUI_TroopCfgHandler::RegisterParts() {
    REGISTER(MonoUI_AbilityControl, MonoUI_Troop_RoleControl, AnimationStateController);
}

}  // namespace pelagor
