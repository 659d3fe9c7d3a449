// The screen of the player's teams. It hands what the player asks for to the scene's manager, and shows what came of it.
#pragma once
#include "requests/request.h"
#include "screens/team/team_form.h"
#include "screens/team/team_info.h"
#include "ui/scene/screen_handler.h"

#include <map>

namespace pelagor {

class MonoUI_TroopCfgHandler : public SceneHandler<MonoUI_TroopCfgHandler, TroopCfgGameInfo> {
public:
    Event<const FightCardAssemblly&, Callback<>> OnTeamModifiedConfirm;
    Event<int, Callback<>> OnActivateTeam;                                 // by its order
    Event<int, const std::map<int, int>&, Callback<>> OnExpItemUse;        // of a role; how many of which goods
    Event<int, Callback<>> OnStarUpgrade, OnTalentUpgrade, OnSkillUpgrade;  // from here on by the player's own number for it
    Event<int, Callback<>> OnUpgradeTowerLevel, OnUpgradeSoulStoneLevel, OnJoinTower;

    void SetupData(TroopCfgGameInfo& info);

private:
    using Success = void (UIForm_TeamConfig::*)();
    template <class Request, class... Asked> void send(const Request& request, Success success, const Asked&... asked);
    void answered(Success success, DMServerResultStatus status);
    Routine IE_SetupData();
    void ShowSoldierTeamConfigForm();

    TroopCfgGameInfo* info_ = nullptr;
    Ref<UIForm_TeamConfig> form_;
};

void registerTeamParts();

}  // namespace pelagor
