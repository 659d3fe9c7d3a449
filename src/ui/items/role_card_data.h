// What a card shows of a role. Screens derive their own from it.
#pragma once
#include <string>

namespace pelagor {

struct DataUI_RoleCard {
    int ID = -1, Code = -1;
    std::string Name;
    int RoleClass = -1, PhysicalProp = 0;
    int Star = -1, Level = -1, MaxLevel = -1;
    std::string Picture;  // a sprite
};

}  // namespace pelagor
