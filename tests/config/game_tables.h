// The tables of the sample game, as they are packed for it.
#pragma once
#include "base/files.h"
#include "base/json.h"
#include "config/all_tables.h"
#include "core/fixed_texts.h"

#include <memory>

namespace pelagor {

inline std::unique_ptr<ConfigTables> loadGameTables() {
    GameMessageStatics::LoadResource = [](const std::string& name) { return readFile(PACKS "/" + name); };
    auto tables = std::make_unique<ConfigTables>();
    for (auto& entry : tables->Queue())
        if (!entry.Table.LoadNow(*entry.Source, entry.FileName)) throw DataError("no table " + entry.FileName);
    return tables;
}

}  // namespace pelagor
