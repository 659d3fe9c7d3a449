// The game's tables, as the servers judge by them. They are read when somebody first asks.
//
//     world.rules->BasicSkills.GetSkill(5030021)
#pragma once
#include <memory>
#include <string>

namespace pelagor {

class ConfigTables;
class Data_WorldMap_Stage;

class Rules {
public:
    Rules(std::string packs = {}) : packs_(std::move(packs)) {}  // a folder
    const ConfigTables* operator->() { return &tables(); }
    const ConfigTables& operator*() { return tables(); }
    int stars(const Data_WorldMap_Stage& stage, int seconds);  // for a victory after so long

private:
    const ConfigTables& tables();

    std::string packs_;
    std::shared_ptr<const ConfigTables> tables_;
};

}  // namespace pelagor
