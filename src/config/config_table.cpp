/*
 * Fills a table on a worker or on the caller's thread, both ways through LoadNow, which clears the
 * loaded flag first so that a Load that throws leaves the table not loaded.
 */
#include "config/config_table.h"

#include "base/log.h"

namespace pelagor {

void ConfigTableBase::StartLoad(const TableSource& source, const std::string& fileName) {
    loaded_ = false;
    worker_ = std::async(std::launch::async, [this, &source, fileName] {
        for (auto table : dependencies_) table->WaitForLoad();
        LoadNow(source, fileName);
    });
}

void ConfigTableBase::WaitForLoad() const {
    if (worker_.valid()) worker_.wait();
}

bool ConfigTableBase::LoadNow(const TableSource& source, const std::string& fileName) {
    loaded_ = false;
    guarded(fileName.c_str(), [&] { loaded_ = Load(source, fileName); });
    return loaded_;
}

}  // namespace pelagor
