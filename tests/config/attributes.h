// Things as tables and servers describe them, from attribute numbers and values.
#pragma once
#include "config/reading/rows.h"
#include "net/records.h"

#include <string>
#include <utility>
#include <vector>

namespace pelagor {

using Attributes = std::vector<std::pair<int, std::string>>;

// Writes an attribute's number as the last digits of a full code: 10004 becomes 15010004 and then
// 15-01-0004. The sum must keep its eight digits, or the cuts fall in the wrong places.
inline std::string codeOf(int attr) {
    std::string digits = std::to_string(attr + 15000000);  // the group doesn't matter
    return digits.substr(0, 2) + "-" + digits.substr(2, 2) + "-" + digits.substr(4);
}

inline Family_XML family(const Attributes& attrs) {
    Family_XML row;
    for (auto& [attr, value] : attrs) row.Attrs.push_back({.Code = codeOf(attr), .Value = value});
    return row;
}

// The same attributes as `family` takes, but as JSON, for tests that go through a table's reader.
// Values are put in as they are, so they can't contain quotes or backslashes.
inline std::string rowOf(const Attributes& attrs) {
    std::string row;
    for (auto& [attr, value] : attrs) {
        std::string comma = row.empty() ? "" : ",";
        row += comma + "{\"code\":\"" + codeOf(attr) + "\",\"value\":\"" + value + "\"}";
    }
    return "{\"attrs\":[" + row + "]}";
}

// The file of a table with these things.
inline std::string tableOf(const std::vector<Attributes>& things) {
    std::string rows;
    for (auto& attrs : things) rows += (rows.empty() ? "" : ",") + rowOf(attrs);
    return "{\"types\":[" + rows + "]}";
}

// For an attribute with several values: they go to Vals, and Value itself stays empty.
inline Attribute_XML listed(int attr, const std::vector<std::string>& values) {
    Attribute_XML row{.Code = codeOf(attr)};
    for (auto& value : values) row.Vals.push_back({.Value = value});
    return row;
}

// One starting value and the steps by which it grows.
inline Attribute_XML growing(int attr, std::string value, std::vector<AttrUpgarde_XML> growth) {
    return {.Code = codeOf(attr), .Value = std::move(value), .UpgradeItems = std::move(growth)};
}

// A thing as the server sends it. The type code is left empty unless a test needs it.
inline EntityVo entity(int id, const Attributes& attrs, std::string typeCode = "") {
    EntityVo vo{id, std::move(typeCode), {}, {}};
    for (auto& [attr, value] : attrs) vo.Attrs.push_back({codeOf(attr), value, {}});
    return vo;
}

}  // namespace pelagor
