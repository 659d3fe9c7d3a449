// The game servers that the player can choose from, as the entry servers list them.
#pragma once
#include "base/ordered_map.h"
#include "net/records.h"

#include <memory>
#include <string>
#include <vector>

namespace pelagor {

struct Data_GameServer {
    int ID = -1;  // unique among all entry servers, though each of them numbers its own from 0 on
    std::string IP;
    int Port = 0;
    std::string Server_name, App_name;
    int Busy_Status = -1;
    bool IsNew = false;

    Data_GameServer(int entryServer, const GameServerVo& server)
        : ID(server.ID + entryServer * 10'000), IP(server.IP), Port(server.Port), Server_name(server.Server_name),
          App_name(server.App_name), Busy_Status(server.Busy_Status_code), IsNew(server.IsNew == 1) {}
};

class GameServerTable {
public:
    std::shared_ptr<const Data_GameServer> GetServer(int id) const { return servers_.get(id); }
    std::vector<std::shared_ptr<const Data_GameServer>> GetAllServers() const {
        std::vector<std::shared_ptr<const Data_GameServer>> all;
        for (auto& [id, server] : servers_) all.push_back(server);
        return all;
    }
    // Servers with ids that are known already take the place of the old ones.
    void AddServers(int entryServer, const std::vector<GameServerVo>& servers) {
        for (auto& server : servers) {
            auto added = std::make_shared<const Data_GameServer>(entryServer, server);
            servers_.set(added->ID, added);
        }
    }

private:
    OrderedMap<int, std::shared_ptr<const Data_GameServer>> servers_;
};

inline GameServerTable GameServers;

}  // namespace pelagor
