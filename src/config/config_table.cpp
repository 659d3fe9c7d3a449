#include "config/config_table.h"

#include "base/log.h"

namespace pelagor {

void ConfigTableBase::StartLoad(const TableSource& source, const std::string& fileName, int index, Completion completion) {
    loaded_ = false;
    worker_ = std::async(std::launch::async, [=, this, &source, completion = std::move(completion)] {
        for (auto table : dependencies_) table->WaitForLoad();
        bool ok = LoadNow(source, fileName);
        if (completion) completion(index, fileName, ok);
    });
}

bool ConfigTableBase::LoadNow(const TableSource& source, const std::string& fileName) {
    loaded_ = false;
    guarded(fileName.c_str(), [&] { loaded_ = Load(source, fileName); });
    return loaded_;
}

void ConfigTableBase::WaitForLoad() const {
    if (worker_.valid()) worker_.wait();
}

}  // namespace pelagor
