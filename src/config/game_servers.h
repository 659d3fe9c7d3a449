// The game servers that the player may choose from, as the entry servers list them.
#pragma once
#include "base/ordered_map.h"
#include "net/records.h"

#include <memory>

namespace pelagor {

struct Data_GameServer {
    int ID = -1;  // the server's own, and 10000 times the place of the entry server that lists it
    std::string IP;
    int Port = 0;
    std::string Server_name, App_name;
    int Busy_Status = -1;
    bool IsNew = false;
};

class GameServerTable {
public:
    std::shared_ptr<const Data_GameServer> GetServer(int id) const { return servers_.get(id); }
    std::vector<std::shared_ptr<const Data_GameServer>> GetAllServers() const;
    void AddServers(int entryServer, const std::vector<GameServerVo>& servers);  // the later of two with one id stays

private:
    OrderedMap<int, std::shared_ptr<const Data_GameServer>> servers_;
};

}  // namespace pelagor
