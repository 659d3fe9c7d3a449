/*
 * Keeps the servers of several entry servers in one map by giving each a combined id.
 */
#include "config/game_servers.h"

namespace pelagor {

std::vector<std::shared_ptr<const Data_GameServer>> GameServerTable::GetAllServers() const {
    std::vector<std::shared_ptr<const Data_GameServer>> all;
    for (auto& [id, server] : servers_) all.push_back(server);
    return all;
}

void GameServerTable::AddServers(int entryServer, const std::vector<GameServerVo>& servers) {
    for (auto& vo : servers) {
        // Server 7 of entry server 2 becomes 20007. Ids must stay below 10000, or they run into
        // the next entry server's range.
        int id = vo.ID + entryServer * 10000;
        servers_.set(id, std::make_shared<Data_GameServer>(id, vo.IP, vo.Port, vo.Server_name, vo.App_name, vo.Busy_Status_code, vo.IsNew == 1));
    }
}

}  // namespace pelagor
