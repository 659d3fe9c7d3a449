/*
 * Loads a queue of tables on a worker thread and reports the result on the main thread. BeginLoad
 * resets the state and starts the worker, which runs loadAll and then posts finish. Until finish
 * has run, loading_ stays set and turns further calls away.
 */
#include "config/reading/table_loader.h"

#include "base/log.h"
#include "base/main_thread.h"
#include "core/global_state.h"

#include <algorithm>

namespace pelagor {

void BasicDataLoader::BeginLoad(std::vector<TableLoadClosure> entries, Delegate<void(bool ok)> done) {
    if (loading_) return;
    loading_.emplace();
    tablesReady_ = false;
    progress_ = 0;
    done_ = std::move(done);

    auto load = [this, life = life(), entries = std::move(entries)]() mutable {
        bool ok = false;
        guarded("loading tables", [&] { ok = loadAll(entries); });
        entries.clear();  // and with them the packs

        post([this, life, ok] {
            // The loader may be destroyed between the post and this call, and then its members
            // must not be touched.
            if (life.lasts()) finish(ok);
        });
    };
    // Assigning drops the previous future, which waits for its thread. That thread has already
    // posted finish, or loading_ would still be set.
    worker_ = std::async(std::launch::async, std::move(load));
}

void BasicDataLoader::finish(bool ok) {
    loading_.reset();
    tablesReady_ = true;
    PGGlobal.IsActive = true;
    done_(ok);
}

bool BasicDataLoader::loadAll(const std::vector<TableLoadClosure>& entries) {
    constexpr std::size_t atOnce = 5;
    std::size_t begun = 0;
    bool ok = true;

    for (std::size_t ended = 0; ended < entries.size(); ++ended) {
        // With 12 entries, the first pass starts 0 to 4, and entry 5 starts once entry 0 has
        // ended. Starting in queue order means that a table's dependencies have been started
        // before it waits for them.
        for (; begun < std::min(ended + atOnce, entries.size()); ++begun) {
            auto& [source, table, fileName] = entries[begun];
            table.StartLoad(*source, fileName);
        }

        auto& [source, table, fileName] = entries[ended];
        table.WaitForLoad();
        progress_ = float(ended + 1) / float(entries.size());
        if (table.IsLoaded()) continue;

        logError("Table is not loaded: " + fileName);
        // One failure spoils the result, but the remaining tables are still tried.
        ok = false;
    }
    return ok;
}

}  // namespace pelagor
