#include "servers/rules.h"

#include "base/files.h"
#include "base/log.h"
#include "config/all_tables.h"
#include "config/battle/stage_waves.h"

namespace pelagor {

static std::shared_ptr<const TableSource> packIn(const std::string& folder, std::string_view pack) {
    return std::make_shared<PackedTableSource>(std::string(pack) + std::to_string(ConfigVersion), [&](const std::string& name) { return readFile(folder + "/" + name); });
}

const ConfigTables& Rules::tables() {
    if (tables_) return *tables_;
    auto tables = std::make_shared<ConfigTables>();
    for (auto& [source, table, fileName] : tables->Queue(packIn(packs_, ConfigPack), packIn(packs_, WavePack)))
        if (&table != &tables->Messages && !table.LoadNow(*source, fileName)) logError("Servers: no table " + fileName);  // a game here has texts of its own
    return *(tables_ = tables);
}

int Rules::stars(const Data_WorldMap_Stage& stage, int seconds) {
    StageWaves waves(tables().BasicWaves, tables().BasicWaveMonsters);
    waves.LoadNow(*packIn(packs_, WavePack), StageWaves::FileName(stage.AssemblyCode));
    return waves.Stars(seconds);
}

}  // namespace pelagor
