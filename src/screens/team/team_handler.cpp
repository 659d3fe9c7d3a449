#include "screens/team/team_handler.h"

#include "engine/pictures/trees.h"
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
    on(form_->OnUpgradeStar, [this](int role) { send(OnStarUpgrade, &Form::UpgradeRoleStarSucess, role); });
    on(form_->OnUpgradeTalent, [this](int talent) { send(OnTalentUpgrade, &Form::UpgradeRoleTalentSucess, talent); });
    on(form_->OnUpgradeSkill, [this](int skill) { send(OnSkillUpgrade, &Form::UpgradeSkillSucess, skill); });
    on(form_->OnUpgradeTowerLevel, [this](int tower) { send(OnUpgradeTowerLevel, &Form::RefreshAllTower, tower); });
    on(form_->OnUpgradeSoulStoneLevel, [this](int stone) { send(OnUpgradeSoulStoneLevel, &Form::RefreshAllTower, stone); });
    on(form_->OnJoinTower, [this](int tower) { send(OnJoinTower, &Form::RefreshAllTower, tower); });
}

template <class Request, class... Asked>
void MonoUI_TroopCfgHandler::send(const Request& request, Success success, const Asked&... asked) {
    if (UI_DMServerHandler::ConnectBefore(ShowConnect | PlayerPowerReady)) request(asked..., bind(this, &MonoUI_TroopCfgHandler::answered, success));
}

void MonoUI_TroopCfgHandler::answered(Success success, DMServerResultStatus status) {
    if (UI_DMServerHandler::ConnectAfter(status, HideConnect | ShowPlayerPower) && form_) (form_.get()->*success)();
}

void registerTeamParts() { registerComponent<MonoUI_TroopCfgHandler>("MonoUI_TroopCfgHandler"); }

}  // namespace pelagor
