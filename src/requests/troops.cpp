#include "requests/troops.h"

#include "data/data_center.h"
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "data/player_teams.h"
#include "requests/island.h"

namespace pelagor::DMServerHandler {

// ---- Teams ----

int SetTeamRoles(FightCardAssemblly team, Callback<> done) {
    return request(ask::setTeams({team}), done, [team](const Array<int>& ids) {
        auto saved = team;
        if (saved.Id == -1 && !ids.empty()) saved.Id = ids[0];
        if (saved.Id >= 0) data().PlayerTeams.UpdateAssembly(saved.Order - 1, saved);
    });
}

int SetPlayerDefaultBattleTower(int battleTowerID, Callback<> done) {
    return request(ask::setBattleTower(battleTowerID), done, [battleTowerID](Done) {
        data().PlayerTeams.SetBattleTowerForAll(battleTowerID);
    });
}

int SetPlayerActiveTeam(int teamOrder, Callback<int> done) {
    return request(ask::setActiveTeam(teamOrder), done, [teamOrder](Done) {
        data().PlayerTeams.SetActiveTeam(teamOrder);
        return teamOrder;
    });
}

// ---- Heroes, their skills, and towers ----

template <class Item> static std::string nameOf(const Item& item) { return item ? item->Name() : ""; }

int UpgradeSoldierLevel(int soldierID, const std::vector<UsePropertyQtyVo>& goods, Callback<> done) {
    return request(ask::teachSoldier(goods, soldierID), done, [](const TaughtSoldier& taught) {
        data().UpdatePropertyQuantities(taught.Left);
        data().PlayerSoldiers.Update(taught.Soldier);
    });
}

int UpgradeSkill(int skillID, Callback<> done) {
    ServerRefusals::Context = nameOf(data().PlayerSkills.GetSkill(skillID));
    return request(ask::upgradeSkill(skillID), done, [](const UpgradedSkill& upgraded) {
        data().PlayerSkills.Update(upgraded.Skill);
        data().UpdatePropertyQuantities(upgraded.Left);
    });
}

int UpgradeSoldierVisual(int soldierID, Callback<int> done) {
    ServerRefusals::Context = nameOf(data().PlayerSoldiers.GetRole(soldierID));
    return request(ask::raiseSoldier(soldierID), done, [](const RisenSoldier& risen) -> std::optional<int> {
        auto& soldier = risen.Soldier;
        if (!soldier) return {};  // the old one stays
        auto& skills = data().PlayerSkills;
        auto& soldiers = data().PlayerSoldiers;
        if (auto old = soldiers.GetRole(risen.OldID))
            for (int skill : old->BindedSkillIDList) skills.Remove(skill);
        skills.Update(risen.Skills);
        skills.Update(soldier->Skills);
        soldiers.ReplaceRole(risen.OldID, soldier);
        data().PlayerTeams.RebindRole(risen.OldID, soldier->ID);
        data().UpdatePropertyQuantities(risen.Left);
        return soldier->ID;
    });
}

int UpgradePlayerBattletower(int ownID, Callback<> done) {
    return request(ask::upgrade(ownID), done, [](const Upgraded& upgraded) {
        payUpgrade(upgraded);
        data().PlayerBattletowers.Update(upgraded.Thing);
    });
}

}  // namespace pelagor::DMServerHandler
