#include "screens/team/team_handler.h"

#include "data/player_goods.h"
#include "engine/pictures/trees.h"
#include "ui/dialog_system.h"
#include "ui/server_bridge.h"

namespace pelagor {

void MonoUI_TroopCfgHandler::SetupData(TroopCfgGameInfo& info) {
    info_ = &info;
    start(IE_SetupData());
}

Routine MonoUI_TroopCfgHandler::IE_SetupData() {
    co_await nextFrame();
    LoadingProgress = 0.7f;
    ShowSoldierTeamConfigForm();
    form_->ShowDefaultPage(bind(this, &MonoUI_TroopCfgHandler::InitialEnd));
}

void MonoUI_TroopCfgHandler::ShowSoldierTeamConfigForm() {
    form_ = createScreen<UIForm_TeamConfig>(object());
    using Form = UIForm_TeamConfig;
    on(form_->OnTeamConfirm, [this](const FightCardAssemblly& team) { send(OnTeamModifiedConfirm, &Form::RefreshTeam, team); });
    on(form_->OnActivateTeam, &MonoUI_TroopCfgHandler::OnActivateTeamEvent);
    on(form_->OnUpgradeLevel, &MonoUI_TroopCfgHandler::OnUpgradeLevelEvent);
    on(form_->OnUpgradeStar, [this](int role) { send(OnStarUpgrade, &Form::UpgradeRoleStarSucess, role); });
    on(form_->OnUpgradeTalent, [this](int talent) { send(OnTalentUpgrade, &Form::UpgradeRoleTalentSucess, talent); });
    on(form_->OnUpgradeSkill, [this](int skill) { send(OnSkillUpgrade, &Form::UpgradeSkillSucess, skill); });
    on(form_->OnUpgradeTowerLevel, [this](int tower) { send(OnUpgradeTowerLevel, &Form::RefreshAllTower, tower); });
    on(form_->OnUpgradeSoulStoneLevel, [this](int stone) { send(OnUpgradeSoulStoneLevel, &Form::RefreshAllTower, stone); });
    on(form_->OnJoinTower, [this](int tower) { send(OnJoinTower, &Form::RefreshAllTower, tower); });
}

void MonoUI_TroopCfgHandler::OnActivateTeamEvent(int order) {
    auto team = data().PlayerTeams.GetAssembly(order - 1);
    bool isReady = team && std::ranges::any_of(team->GetFightCardList(), &Data_FightCard::IsValidRoleCard);
    if (isReady) send(OnActivateTeam, &UIForm_TeamConfig::RefreshTeam, order);
    else UIWin_DialogSystem::Dialog_Center({PGGameMessage::GetMessage(2000001)});
}

// It lies in several stacks: the first ones are used up first.
void MonoUI_TroopCfgHandler::OnUpgradeLevelEvent(int roleID, int itemCount) {
    std::vector<UsePropertyQtyVo> used;
    for (auto& stack : data().PlayerBackpack.GetGoodsByCode(ExpItemCode)) {
        int count = std::min(stack->Amount(), itemCount);
        if (count > 0) used.push_back({stack->ID, count});
        itemCount -= count;
    }
    if (!used.empty()) send(OnExpItemUse, &UIForm_TeamConfig::UpgradeRoleLevelSucess, roleID, used);
}

// What the player has changed on the screen holds only if the server agrees.
template <class Request, class... Asked>
void MonoUI_TroopCfgHandler::send(const Request& request, Success success, const Asked&... asked) {
    if (!UI_DMServerHandler::ConnectBefore(ShowConnect | PlayerPowerReady)) return form_->RefreshTeam();
    request(asked..., bind(this, [this, success](DMServerResultStatus status, const auto&...) {
        bool isDone = UI_DMServerHandler::ConnectAfter(status, HideConnect | ShowPlayerPower);
        if (form_) (form_.get()->*(isDone ? success : &UIForm_TeamConfig::RefreshTeam))();
    }));
}

void registerTeamParts() {
    registerComponent<MonoUI_TroopCfgHandler>("MonoUI_TroopCfgHandler");
    registerComponent<MonoUI_AbilityControl>("MonoUI_AbilityControl");
}

}  // namespace pelagor
