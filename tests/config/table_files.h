// Table files that a test writes in place.
#pragma once
#include "base/log.h"
#include "config/reading/config_table.h"

#include <gtest/gtest.h>

#include <map>

namespace pelagor {

struct TableFiles : TableSource {
    std::map<std::string, std::string> files;

    // A name that isn't there gives nullopt, which is not the same as an empty file.
    std::optional<std::string> Read(const std::string& name) const override {
        auto at = files.find(name);
        return at == files.end() ? std::nullopt : std::optional(at->second);
    }
    bool load(ConfigTableBase& table, std::string text) {
        // Each text takes the same name, so it replaces the one before.
        files["table"] = std::move(text);
        return table.LoadNow(*this, "table");
    }
};

}  // namespace pelagor
