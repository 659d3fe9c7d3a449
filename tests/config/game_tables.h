// The tables of the sample game, as they are packed for it.
#pragma once
#include "base/files.h"
#include "base/json.h"
#include "config/all_tables.h"
#include "config/reading/table_loader.h"
#include "tests/config/table_files.h"

#include <memory>

namespace pelagor {

inline std::unique_ptr<ConfigTables> loadGameTables() {
    GameMessageStatics::LoadResource = [](const std::string& name) { return readFile(PACKS "/" + name); };
    auto tables = std::make_unique<ConfigTables>();
    for (auto& entry : tables->Queue())
        if (!entry.Table.LoadNow(*entry.Source, entry.FileName)) throw DataError("no table " + entry.FileName);
    return tables;
}

// Gives one of them rows that a test writes.
inline void rewrite(const ConfigTables& tables, const ConfigTableBase& table, const std::string& text) {
    for (auto& entry : tables.Queue({}, {}))
        if (&entry.Table == &table) TableFiles().load(entry.Table, text);
}

}  // namespace pelagor
