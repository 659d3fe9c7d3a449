#include "requests/troops.h"

#include "core/global_state.h"
#include "data/data_center.h"
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "data/player_teams.h"
#include "requests/island.h"

namespace pelagor::DMServerHandler {

using enum OperationCode;

// ---- Teams ----

int SetTeamRoles(FightCardAssemblly team, Callback<> done) {
    return request(Set_Team_Roles, {PGGlobal.PlayerID, std::vector{team}}, Needs(1), done, [team](const Reply& reply) {
        auto saved = team;
        auto ids = reply.get<Array<int>>(1);
        if (saved.Id == -1 && !ids.empty()) saved.Id = ids[0];
        if (saved.Id >= 0) data().PlayerTeams.UpdateAssembly(saved.Order - 1, saved);
    });
}

int SetPlayerDefaultBattleTower(int battleTowerID, Callback<> done) {
    return request(Set_Player_Default_BattleTower, {PGGlobal.PlayerID, battleTowerID}, Needs(1), done,
                   [battleTowerID](const Reply&) { data().PlayerTeams.SetBattleTowerForAll(battleTowerID); });
}

int SetPlayerActiveTeam(int teamOrder, Callback<int> done) {
    return request(Set_Player_Default_Team, {PGGlobal.PlayerID, teamOrder}, Needs(1), done, [teamOrder](const Reply&) {
        data().PlayerTeams.SetActiveTeam(teamOrder);
        return teamOrder;
    });
}

// ---- Heroes, their skills, and towers ----

template <class Item> static std::string nameOf(const Item& item) { return item ? item->Name() : ""; }

int UpgradeSoldierLevel(int soldierID, const std::vector<UsePropertyQtyVo>& goods, Callback<> done) {
    return request(upgrade_soldier_lv, {PGGlobal.PlayerID, goods, soldierID}, Needs(3), done, [](const Reply& reply) {
        data().UpdatePropertyQuantities(reply.get<std::vector<PropertyQtyVo>>(1));
        data().PlayerSoldiers.Update(reply.find<EntityVo>(2));
    });
}

int UpgradeSkill(int skillID, Callback<> done) {
    ServerRefusals::Context = nameOf(data().PlayerSkills.GetSkill(skillID));
    return request(upgrade_player_skill, {PGGlobal.PlayerID, skillID}, Needs(4), done, [](const Reply& reply) {
        data().PlayerSkills.Update(reply.find<EntityVo>(2));
        data().UpdatePropertyQuantities(reply.get<std::vector<PropertyQtyVo>>(3));
    });
}

int UpgradeSoldierVisual(int soldierID, Callback<int> done) {
    ServerRefusals::Context = nameOf(data().PlayerSoldiers.GetRole(soldierID));
    return request(upgrade_soldier_visual, {PGGlobal.PlayerID, soldierID}, Needs(6), done, [](const Reply& reply) -> std::optional<int> {
        int oldId = reply.get<int>(1);
        auto soldier = reply.find<EntityVo>(3);
        if (!soldier) return {};  // the old one stays
        auto& skills = data().PlayerSkills;
        auto& soldiers = data().PlayerSoldiers;
        if (auto old = soldiers.GetRole(oldId))
            for (int skill : old->BindedSkillIDList) skills.Remove(skill);
        skills.Update(reply.get<std::vector<EntityVo>>(5));
        skills.Update(soldier->Skills);
        soldiers.ReplaceRole(oldId, soldier);
        data().PlayerTeams.RebindRole(oldId, soldier->ID);
        data().UpdatePropertyQuantities(reply.get<std::vector<PropertyQtyVo>>(4));
        return soldier->ID;
    });
}

int UpgradePlayerBattletower(int ownID, Callback<> done) {
    return request(upgrade_player_property, {PGGlobal.PlayerID, ownID}, Needs(4), done, [](const Reply& reply) {
        payUpgrade(reply);
        data().PlayerBattletowers.Update(reply.find<EntityVo>(2));
    });
}

}  // namespace pelagor::DMServerHandler
