/*
 * Keeps the records of the last good reply and builds the teams from them in a separate step. Team
 * orders count from 1, while the indices in the map count from 0. Later changes act on the built
 * teams and the configuration, not on the records, so another Build starts again from the reply.
 */
#include "data/player_teams.h"

#include "data/player_supply_ship.h"
#include "net/questions.h"

namespace pelagor {

void PlayerTroopManager::Request() {
    SendRequest(ask::GetPlayerAllTeam(), Answer(bind(this, &PlayerTroopManager::onTeamsReply)));
}

bool PlayerTroopManager::onTeamsReply(const Reply& reply) {
    auto records = ask::GetPlayerAllTeam.AnswerIn(reply);
    if (records) records_ = *records;
    return records.has_value();
}

void PlayerTroopManager::Build() {
    config_ = records_.PlayerConfig_Team.value_or(PlayerConfigTeam());
    // With a limit of 5, the orders 0 and 6 both become 1.
    if (config_.DefaultTeamOrder <= 0 || config_.DefaultTeamOrder > config_.Sets_limit) config_.DefaultTeamOrder = 1;

    teams_.clear();
    // The configuration must be set by now, as new teams take their tower from it. If two records
    // share an order, the first one wins.
    for (auto& record : records_.Assembllys)
        if (!GetAssembly(record.Order - 1)) UpdateAssembly(record.Order - 1, record);
}

std::vector<PlayerTroopManager::Team> PlayerTroopManager::GetAssemblies() const {
    std::vector<Team> teams;
    for (auto& [index, team] : teams_) teams.push_back(team);
    return teams;
}

void PlayerTroopManager::UpdateAssembly(int index, const FightCardAssemblly& record) {
    auto team = GetAssembly(index);
    if (!team) {
        team = std::make_shared<Data_FightCardAssembly>(sources_);
        // The ship is fetched only when a team is made, so it has to be loaded before.
        team->SupplyShip = ship_.SupplyShip();
        team->SetBattletower(config_.BattleTower);
        teams_.set(index, team);
    }

    team->SetupData(record);
}

void PlayerTroopManager::SetActiveTeam(int order) {
    if (GetAssembly(order - 1)) config_.DefaultTeamOrder = order;
}

void PlayerTroopManager::SetBattleTowerForAll(int tower) {
    config_.BattleTower = tower;
    for (auto& [index, team] : teams_) team->SetBattletower(tower);
}

void PlayerTroopManager::RebindRole(int oldId, int newId) const {
    // The new soldier must already be in the store, or the cards keep the old one.
    auto role = sources_.Soldiers.GetRole(newId);
    if (!role) return;

    for (auto& [index, team] : teams_) {
        for (auto& [cell, card] : team->Cards) {
            if (card.AppliedRoleID() != oldId) continue;
            card.Troop->RoleData = role;
            card.Troop->Model = sources_.Models.GetModel(role->ModelCode());
        }
    }
}

}  // namespace pelagor
