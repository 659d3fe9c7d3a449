/*
 * Ties the events of the team screen to requests on DMServerHandler, a Sends for each kind of
 * request. The class adds no state or game rules of its own here.
 */
#include "app/troop_manager.h"

#include "app/sends.h"
#include "requests/troops.h"

namespace pelagor {

void TroopCfgGameManager::SetHandlerEvent(MonoUI_TroopCfgHandler& handler) {
    handler.OnTeamModifiedConfirm = Sends<&DMServerHandler::SetTeamRoles>();
    handler.OnActivateTeam = Sends<&DMServerHandler::SetPlayerActiveTeam>();
    handler.OnExpItemUse = Sends<&DMServerHandler::UpgradeSoldierLevel>();
    handler.OnStarUpgrade = Sends<&DMServerHandler::UpgradeSoldierVisual>();
    handler.OnUpgradeTowerLevel = Sends<&DMServerHandler::UpgradePlayerBattletower>();
    handler.OnJoinTower = Sends<&DMServerHandler::SetPlayerDefaultBattleTower>();
    // Three events share this request, so a change to UpgradeSkill reaches all of them.
    handler.OnTalentUpgrade = handler.OnSkillUpgrade = handler.OnUpgradeSoulStoneLevel = Sends<&DMServerHandler::UpgradeSkill>();
}

}  // namespace pelagor
