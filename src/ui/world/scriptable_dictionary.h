// Spare: what scripted scenes read from files.
#pragma once
#include "base/fields.h"

#include <string>
#include <vector>

namespace pelagor {

struct ScriptableDictionary {
    struct KeyValue {
        std::string Key, Data;
        static const Fields fields;
    };
    std::vector<KeyValue> Table;
    static const Fields fields;
};

}  // namespace pelagor
