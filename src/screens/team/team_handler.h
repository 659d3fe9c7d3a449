// The screen of the player's teams. It hands what the player asks for to the scene's manager, and shows the outcome.
#pragma once
#include "requests/request.h"
#include "screens/team/team_lessons.h"
#include "ui/scene/screen_handler.h"

namespace pelagor {

struct TroopCfgGameInfo {};  // the screen asks the data center itself

class MonoUI_TroopCfgHandler : public SceneHandler<MonoUI_TroopCfgHandler, TroopCfgGameInfo>,
                               public IUI_TeachingHandler_Troop {
public:
    Event<const FightCardAssemblly&, Callback<>> OnTeamModifiedConfirm;
    Event<int, Callback<int>> OnActivateTeam;  // by its order
    Event<int, const std::vector<UsePropertyQtyVo>&, Callback<>> OnExpItemUse;
    Event<int, Callback<int>> OnStarUpgrade;   // from here on by ID
    Event<int, Callback<>> OnTalentUpgrade;
    Event<int, Callback<>> OnSkillUpgrade;
    Event<int, Callback<>> OnUpgradeTowerLevel;
    Event<int, Callback<>> OnUpgradeSoulStoneLevel;
    Event<int, Callback<>> OnJoinTower;

    static void RegisterParts();
    void SetupData(TroopCfgGameInfo&) { start(ie_SetupData()); }

private:
    template <class Request, class... Asked>
    void send(const Request& request, Delegate<void()> success, const Asked&... asked);
    Routine ie_SetupData();
    void showSoldierTeamConfigForm();
    void onTeamConfirmEvent(const FightCardAssemblly& team);
    void onActivateTeamEvent(int order);
    void onUpgradeLevelEvent(int roleID, int itemCount);
};

}  // namespace pelagor
