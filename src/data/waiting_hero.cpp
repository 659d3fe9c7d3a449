/*
 * Finds a hero for a free place in the active team: the first owned soldier, in the store's order,
 * whose ID is on none of the team's cards.
 */
#include "data/waiting_hero.h"

#include "config/all_tables.h"
#include "config/global_params.h"
#include "data/data_center.h"
#include "data/player_roles.h"
#include "data/player_teams.h"

namespace pelagor {

std::shared_ptr<Data_Role> WaitingHero() {
    auto team = Data().PlayerTeams.ActiveAssembly();
    if (!team) return nullptr;

    auto cards = team->GetFightCardList();
    int places = Data().Tables.BasicGlobalParams.GetTeamCellCount();
    // Only valid role cards take a place: 4 of them with 5 places leave room for one.
    if (std::ranges::count_if(cards, &Data_FightCard::IsValidRoleCard) >= places) return nullptr;

    for (auto& hero : Data().PlayerSoldiers.GetAll()) {
        bool isInTeam = std::ranges::count(cards, hero->ID, &Data_FightCard::AppliedRoleID);
        if (!isInTeam) return hero;
    }
    return nullptr;
}

}  // namespace pelagor
