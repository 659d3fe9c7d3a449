// What the home screen may ask of the player's data.
#pragma once
#include "config/emergent_message.h"
#include "data/producing_info.h"
#include "requests/request.h"

namespace pelagor {

struct HomeGameInfo : ProducingInfo {
    auto GetUILimitPlayerLevel(int screen) const { return Data().GetUILimitPlayerLevel(screen); }
    bool GetMailIsNew() const { return Data().HasNewPlayerMail(); }
    bool GetBackpackIsNew() const { return Data().CheckBackbagGoodsHasNew() || Data().CheckTemporaryGoodsHasNew(); }
    bool GetFarmIsNew() const { return int(GetCollectCount(ENUM_BuildingCodeType::Farm)) > 0; }
    int GetAllCount(ENUM_BuildingCodeType type) const;  // of the resource, in whole units

    auto GetPlayerEmergentMessageList() const { return Data().GetPlayerEmergentMessageList(); }
    void LoadNewEmergentMessage(Callback<int> done) const;  // how many are new

    auto GetActiveTower() const { return Data().GetActiveTeamAssemblyBattletower(); }
    std::vector<std::shared_ptr<Data_Role>> GetActiveSoliders() const;
    std::shared_ptr<Data_ADSExchange> GetADSExchange(int adsCode) const;  // what a film station swaps; none: nothing
};

}  // namespace pelagor
