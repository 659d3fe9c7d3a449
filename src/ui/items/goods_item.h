// Goods as screens show them, and the colours that say how rare they are.
#pragma once
#include "config/trade/goods.h"
#include "engine/objects/geometry.h"

#include <string>
#include <string_view>

namespace pelagor {

enum class ENUM_ItemColor { None_ = -1, White, Green, Blue, Purple, Red };

struct DataUI_GoodsItem {
    int Code = 0;
    std::string Name, Info, MainIcon;
    ENUM_ItemColor Quality = ENUM_ItemColor::None_, NameColor = ENUM_ItemColor::None_;
    ENUM_GoodsType ItemType = ENUM_GoodsType::Undefine;
    Enum_UseLimit UseLimit = Enum_UseLimit::None_;
    int UseGetAmount = 0, UseGetCode = 0;
    int LevelLimit_Min = 0, LevelLimit_Max = 0;
    bool CanStack = false;
    int StackCount_Max = 0;
    bool CanSell = true;
    int SellMoney = 0;
};

struct DataUI_GoodsItem_Extention {
    static std::string_view GetQualitySprite(ENUM_ItemColor quality);      // the frame; empty for none
    static std::string_view GetQualityIconSprite(ENUM_ItemColor quality);  // of the icon alone
    static Color GetNameColor(ENUM_ItemColor quality);
    static std::string_view GetNameColorCode(ENUM_ItemColor quality);      // in a text: "<color=…>"
};

}  // namespace pelagor
