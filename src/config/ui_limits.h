// From which player level on a screen opens.
#pragma once
#include "config/reading/code_table.h"
#include "config/reading/rows.h"

namespace pelagor {

struct Data_UILimit {
    int Code = 0;  // an ENUM_UIScene
    int PlayerLevel = 0;
    bool Open = false;

    void SetupData(const UILimited_XML& row) {
        Code = row.ID;
        PlayerLevel = row.PlayerLevel;
        Open = row.Open == 1;
    }
};

class UILimitTable : public CodeTable<UILimited_XML, Data_UILimit> {
public:
    UILimitTable() : CodeTable("UIs") {}
    auto GetUILimit(int code) const { return Get(code); }
};

}  // namespace pelagor
