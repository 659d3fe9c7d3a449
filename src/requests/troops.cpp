/*
 * Carries the server's answers about teams, heroes, skills and towers into the lists that hold
 * them. These lists refer to each other by id: a hero names its skills, and a team names its
 * heroes. When a hero is replaced by a new one, all three must therefore change together.
 */
#include "requests/troops.h"

#include "data/data_center.h"
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "data/player_teams.h"
#include "requests/island.h"

namespace pelagor::DMServerHandler {

// ---- Teams ----

int SetTeamRoles(FightCardAssemblly team, Callback<> done) {
    return RequestForLatest(ask::SetTeams({team}), done, [team](const Array<int>& ids) {
        auto saved = team;
        // A new team, with the id -1, takes the first id of the answer. If there is none, the list
        // stays as it is.
        if (saved.Id == -1 && !ids.empty()) saved.Id = ids[0];
        // Orders count from 1 and the list from 0, so team 1 is stored at index 0.
        if (saved.Id >= 0) Data().PlayerTeams.UpdateAssembly(saved.Order - 1, saved);
    });
}

int SetPlayerDefaultBattleTower(int battleTowerID, Callback<> done) {
    return RequestForLatest(ask::SetBattleTower(battleTowerID), done, [battleTowerID](Done) {
        Data().PlayerTeams.SetBattleTowerForAll(battleTowerID);
    });
}

int SetPlayerActiveTeam(int teamOrder, Callback<int> done) {
    return RequestForLatest(ask::SetActiveTeam(teamOrder), done, [teamOrder](Done) {
        Data().PlayerTeams.SetActiveTeam(teamOrder);
        return teamOrder;
    });
}

// ---- Heroes, their skills, and towers ----

template <class Item> static std::string nameOf(const Item& item) { return item ? item->Name() : ""; }

int UpgradeSoldierLevel(int soldierID, const std::vector<UsePropertyQtyVo>& goods, Callback<> done) {
    return RequestForLatest(ask::TeachSoldier(goods, soldierID), done, [](const TaughtSoldier& taught) {
        Data().UpdatePropertyQuantities(taught.Left);
        Data().PlayerSoldiers.Update(taught.Soldier);
    });
}

int UpgradeSkill(int skillID, Callback<> done) {
    // Noted before the request is sent, so that it is there if a refusal comes. A skill that isn't
    // found gives an empty name.
    ServerRefusals::Context = nameOf(Data().PlayerSkills.GetSkill(skillID));
    return RequestForLatest(ask::UpgradeSkill(skillID), done, [](const UpgradedSkill& upgraded) {
        Data().PlayerSkills.Update(upgraded.Skill);
        Data().UpdatePropertyQuantities(upgraded.Left);
    });
}

int UpgradeSoldierVisual(int soldierID, Callback<int> done) {
    ServerRefusals::Context = nameOf(Data().PlayerSoldiers.GetRole(soldierID));
    return RequestForLatest(ask::RaiseSoldier(soldierID), done, [](const RisenSoldier& risen) -> std::optional<int> {
        auto& soldier = risen.Soldier;
        if (!soldier) return {};  // the old one stays

        auto& skills = Data().PlayerSkills;
        auto& soldiers = Data().PlayerSoldiers;
        // The old hero must be looked up before ReplaceRole(), as its skills are known only
        // through it. They go before the new ones come, so that a skill which both have is still
        // there at the end.
        if (auto old = soldiers.GetRole(risen.OldID))
            for (int skill : old->BindedSkillIDList) skills.Remove(skill);
        skills.Update(risen.Skills);
        skills.Update(soldier->Skills);

        soldiers.ReplaceRole(risen.OldID, soldier);
        // The teams still name the old id. Without this they would point to a hero that has been
        // replaced.
        Data().PlayerTeams.RebindRole(risen.OldID, soldier->ID);

        Data().UpdatePropertyQuantities(risen.Left);
        return soldier->ID;
    });
}

int UpgradePlayerBattletower(int ownID, Callback<> done) {
    // Asks the same question as UpgradePlayerTech(), but the improved thing belongs to the towers
    // here.
    return RequestForLatest(ask::Upgrade(ownID), done, [](const Upgraded& upgraded) {
        ApplyUpgrade(upgraded);
        Data().PlayerBattletowers.Update(upgraded.Thing);
    });
}

}  // namespace pelagor::DMServerHandler
