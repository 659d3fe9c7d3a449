#include "config/reading/table_loader.h"

#include "base/log.h"
#include "base/main_thread.h"
#include "core/global_state.h"

#include <algorithm>
#include <span>

namespace pelagor {

void BasicDataLoader::BeginLoad(std::vector<TableLoadClosure> entries, Delegate<void(bool ok)> done) {
    if (isLoading_) return;
    isLoading_ = true;
    tablesReady_ = false;
    progress_ = 0;
    done_ = std::move(done);
    worker_ = std::async(std::launch::async, [this, life = life(), entries = std::move(entries)]() mutable {
        bool ok = false;
        guarded("loading tables", [&] { ok = loadAll(entries); });
        entries.clear();  // and with them the packs
        post([this, life, ok] {
            if (!life.lasts()) return;
            isLoading_ = false;
            tablesReady_ = true;
            PGGlobal.IsActive = true;
            done_(ok);
        });
    });
}

bool BasicDataLoader::loadAll(const std::vector<TableLoadClosure>& entries) {
    constexpr std::size_t batch = 5;
    bool ok = true;
    int reported = 0;
    for (std::size_t from = 0; from < entries.size(); from += batch) {
        auto tables = std::span(entries).subspan(from, std::min(batch, entries.size() - from));
        for (auto& [source, table, fileName] : tables) table.StartLoad(*source, fileName);
        for (auto& [source, table, fileName] : tables) {
            table.WaitForLoad();
            progress_ = float(++reported) / float(entries.size());
            if (table.IsLoaded()) continue;
            logError("Table is not loaded: " + fileName);
            ok = false;
        }
    }
    return ok;
}

}  // namespace pelagor
