/*
 * Reads the game's tables from packed files on first use and keeps them for later calls, and works
 * out the stars for a victory from the waves of its stage.
 */
#include "servers/rules.h"

#include "base/files.h"
#include "base/log.h"
#include "config/all_tables.h"
#include "config/battle/stage_waves.h"
#include "config/battle/waves.h"
#include "config/message_table.h"
#include "config/reading/table_loader.h"
#include "config/world/world_map.h"

namespace pelagor {

static std::shared_ptr<const TableSource> packIn(const std::string& folder, std::string_view pack) {
    auto read = [&](const std::string& name) { return readFile(folder + "/" + name); };
    return std::make_shared<PackedTableSource>(std::string(pack) + std::to_string(ConfigVersion), read);
}

const ConfigTables& Rules::tables() {
    if (tables_) return *tables_;

    auto tables = std::make_shared<ConfigTables>();
    auto queue = tables->Queue(packIn(packs_, ConfigPack), packIn(packs_, WavePack));
    for (auto& [source, table, fileName] : queue) {
        bool isOfTheGame = &table == &tables->Messages;  // which has texts of its own
        // A table that fails to load is logged, and the others are still read.
        if (!isOfTheGame && !table.LoadNow(*source, fileName)) logError("Servers: no table " + fileName);
    }

    // Kept only after the whole queue is through; until then a call starts afresh.
    tables_ = tables;
    return *tables_;
}

int Rules::stars(const Data_WorldMap_Stage& stage, int seconds) {
    StageWaves waves(tables().BasicWaves, tables().BasicWaveMonsters);
    // Read anew on every call and not kept, unlike the tables above.
    waves.LoadNow(*packIn(packs_, WavePack), StageWaves::FileName(stage.AssemblyCode));
    return waves.Stars(seconds);
}

}  // namespace pelagor
