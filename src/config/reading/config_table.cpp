/*
 * Fills a table from its file, on the caller's thread or on one of its own. Start the tables that
 * it depends on first: WaitForLoad() returns at once for a table without a worker.
 */
#include "config/reading/config_table.h"

#include "base/log.h"

#include <future>

namespace pelagor {

struct ConfigTableBase::Worker {
    std::future<void> done;
};

void ConfigTableBase::StartLoad(const TableSource& source, const std::string& fileName) {
    loaded_ = false;
    // The source is held by reference and must outlive the load; the file name is copied.
    auto loadAfterOthers = [this, &source, fileName] {
        for (auto table : dependencies_) table->WaitForLoad();
        LoadNow(source, fileName);
    };
    worker_ = std::make_shared<Worker>(std::async(std::launch::async, loadAfterOthers));
}

void ConfigTableBase::WaitForLoad() const {
    if (worker_) worker_->done.wait();
}

bool ConfigTableBase::LoadNow(const TableSource& source, const std::string& fileName) {
    loaded_ = false;
    guarded(fileName.c_str(), [&] { loaded_ = Load(source, fileName); });
    return loaded_;
}

}  // namespace pelagor
