// The numbers that a role's attributes and everybody's power are calculated with.
#pragma once
#include "config/config_table.h"

#include <string>
#include <unordered_map>

namespace pelagor {

class RoleAttrCoefficientTable : public ConfigTableBase {
public:
    float Get(int code) const {
        std::lock_guard guard(lock_);
        auto value = values_.find(code);
        return value == values_.end() ? 0 : value->second;
    }

private:
    bool Load(const TableSource& source, const std::string& fileName) override;

    std::unordered_map<int, float> values_;
};

}  // namespace pelagor
