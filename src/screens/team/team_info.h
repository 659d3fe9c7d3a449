// What the screen of the player's teams asks about them.
#pragma once
#include "config/config_tables.h"
#include "data/data_center.h"
#include "data/player_teams.h"

namespace pelagor {

struct TroopCfgGameInfo {
    int TroopSetsCount() const { return data().Tables.BasicGlobalParams.GetTeamSetsCount(); }
    int TroopCellCount() const { return data().Tables.BasicGlobalParams.GetTeamCellCount(); }
    int ActiveTroopOrder() const { return data().PlayerTeams.ActiveTeamOrder(); }
};

}  // namespace pelagor
