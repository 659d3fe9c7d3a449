// The colours that say how rare goods are.
#pragma once
#include "engine/objects/geometry.h"

#include <string_view>

namespace pelagor {

enum class ENUM_ItemColor { None_ = -1, White, Green, Blue, Purple, Red };

struct DataUI_GoodsItem_Extention {
    static std::string_view GetQualitySprite(ENUM_ItemColor quality);      // the frame; empty for none
    static std::string_view GetQualityIconSprite(ENUM_ItemColor quality);  // of the icon alone
    static Color GetNameColor(ENUM_ItemColor quality);
    static std::string_view GetNameColorCode(ENUM_ItemColor quality);      // in a text: "<color=…>"
};

}  // namespace pelagor
