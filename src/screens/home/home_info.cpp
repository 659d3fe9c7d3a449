/*
 * Turns the player's data into the figures and lists that the home screen shows. Each call asks
 * the data anew, and nothing is kept here.
 */
#include "screens/home/home_info.h"

#include "config/heroes/fight_cards.h"
#include "data/emergent_messages.h"

namespace pelagor {

int HomeGameInfo::GetAllCount(ENUM_BuildingCodeType type) const {
    auto building = Data().GetPlayerBuildingByCodeType(type);
    if (!building) return 0;

    int amountOfUnit = building->UnitProduceAmount_Basic() + building->UnitProduceAmount_Enhance();
    // The cast drops the unit under way before the product: 2.9 units of 10 + 5 give 30, not 43.
    return amountOfUnit * int(GetCollectCount(type));
}

void HomeGameInfo::LoadNewEmergentMessage(Callback<int> done) const {
    Data().PlayerEmergentMessages.LoadNewEmergentMessage(std::move(done));
}

std::vector<std::shared_ptr<Data_Role>> HomeGameInfo::GetActiveSoliders() const {
    std::vector<std::shared_ptr<Data_Role>> roles;
    // Cards without an applied role are left out, so the list can be shorter than the team.
    for (auto& card : Data().GetPlayerActiveTeamAssemblyFightCardList())
        if (auto role = card.AppliedRole()) roles.push_back(role);
    return roles;
}

std::shared_ptr<Data_ADSExchange> HomeGameInfo::GetADSExchange(int adsCode) const {
    auto open = Data().GetDataExchangeListWithOpened(adsCode);
    return open.empty() ? nullptr : open.front();
}

}  // namespace pelagor
