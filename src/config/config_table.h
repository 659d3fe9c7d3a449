// What all configuration tables have in common: they are filled from a file, in the background or at once, and are only
// read afterwards.
#pragma once
#include "config/table_source.h"

#include <atomic>
#include <functional>
#include <future>
#include <vector>

namespace pelagor {

class ConfigTableBase {
public:
    using Completion = std::function<void(int index, const std::string& fileName, bool ok)>;

    ConfigTableBase() = default;
    ConfigTableBase(const ConfigTableBase&) = delete;
    ConfigTableBase& operator=(const ConfigTableBase&) = delete;
    virtual ~ConfigTableBase() = default;

    // Waits for the tables that this one depends on, whatever became of them, then reads the file. `completion` comes
    // exactly once, on the worker. Whoever starts this waits for its end before the table goes.
    void StartLoad(const TableSource& source, const std::string& fileName, int index, Completion completion);
    bool LoadNow(const TableSource& source, const std::string& fileName);
    void WaitForLoad() const;
    bool IsLoaded() const { return loaded_; }

protected:
    // A constructor names the tables that it reads from.
    void AddDependency(const ConfigTableBase& table) { dependencies_.push_back(&table); }

    // False when the file is missing. What does not fit throws.
    virtual bool Load(const TableSource& source, const std::string& fileName) = 0;

private:
    std::vector<const ConfigTableBase*> dependencies_;
    std::atomic<bool> loaded_ = false;
    std::shared_future<void> worker_;
};

}  // namespace pelagor
