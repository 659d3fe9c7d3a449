// What all configuration tables have in common: they are filled from a file, in the background or at once, and are only
// read afterwards.
#pragma once
#include "config/reading/table_files.h"

#include <atomic>
#include <memory>
#include <mutex>
#include <utility>
#include <vector>

namespace pelagor {

class ConfigTableBase {
public:
    ConfigTableBase() = default;
    ConfigTableBase(const ConfigTableBase&) = delete;
    ConfigTableBase& operator=(const ConfigTableBase&) = delete;
    virtual ~ConfigTableBase() = default;

    // Reads the file on a thread of its own, after the tables that this one depends on, whatever became of them.
    // Call WaitForLoad() before the table is destroyed.
    void StartLoad(const TableSource& source, const std::string& fileName);
    void WaitForLoad() const;
    bool LoadNow(const TableSource& source, const std::string& fileName);
    bool IsLoaded() const { return loaded_; }

    // Before any load: the tables that this one reads from.
    void AddDependency(const ConfigTableBase& table) { dependencies_.push_back(&table); }

protected:
    // What a table holds is looked up and replaced under its lock: a reload may run while late answers still come in.
    template <class Held> Held Replace(Held& held, Held next = {}) {
        std::lock_guard guard(lock_);
        return std::exchange(held, std::move(next));
    }

    mutable std::mutex lock_;

    // False when there is no such file. What does not fit throws.
    virtual bool Load(const TableSource& source, const std::string& fileName) = 0;

private:
    std::vector<const ConfigTableBase*> dependencies_;
    std::atomic<bool> loaded_ = false;
    struct Worker;  // its thread: <future> would cost every screen that reads a table half a second
    std::shared_ptr<Worker> worker_;
};

}  // namespace pelagor
