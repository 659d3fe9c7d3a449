// Loads the configuration tables in the background, at most five at a time.
// Each waits for those that it depends on, so these stand before it in the queue.
#pragma once
#include "base/awaited.h"
#include "base/delegate.h"
#include "config/reading/config_table.h"

#include <future>
#include <optional>

namespace pelagor {

struct TableLoadClosure {
    std::shared_ptr<const TableSource> Source;
    ConfigTableBase& Table;
    std::string FileName;
};

// The destructor waits for a load that still runs, so declare the loader after the tables.
class BasicDataLoader : public Living {
public:
    // `done` is told on the main thread whether every table was read. While a load runs, no other begins.
    void BeginLoad(std::vector<TableLoadClosure> entries, Delegate<void(bool ok)> done);
    bool IsLoading() const { return loading_.has_value(); }
    bool TablesReady() const { return tablesReady_; }  // all have been tried: some may be empty
    float LoadingProgress() const { return progress_; }

private:
    bool loadAll(const std::vector<TableLoadClosure>& entries);
    void finish(bool ok);

    Delegate<void(bool)> done_;
    std::optional<Awaited> loading_;
    bool tablesReady_ = false;
    std::atomic<float> progress_ = 0;
    std::future<void> worker_;
};

}  // namespace pelagor
