/*
 * Maps each quality to its frame, icon frame and name colours through one constant table, which
 * all four getters read by way of lookOf.
 */
#include "ui/items/goods_item.h"

namespace pelagor {

namespace {

struct Look {
    std::string_view frame, iconFrame;
    Color name;
    std::string_view nameCode;  // texts have tints of their own, slightly brighter ones
};
// Turns channels of 0 to 255 into shares of 1, so 71 becomes about 0.278; alpha is full.
constexpr Color tint(float red, float green, float blue) { return {red / 255, green / 255, blue / 255, 1}; }
// The rows follow the order of ENUM_ItemColor from White = 0, so index 3 is Purple. A new colour
// needs a row here and a new upper bound in lookOf.
constexpr Look looks[] = {
    {"06_img_StageProperty_W", "06_img_StagePropertyIcon_W", {}, "#ffffffff"},
    {"06_img_StageProperty_G", "06_img_StagePropertyIcon_G", tint(71, 224, 0), "#46e100ff"},
    {"06_img_StageProperty_B", "06_img_StagePropertyIcon_B", tint(82, 215, 255), "#54d7ffff"},
    {"06_img_StageProperty_P", "06_img_StagePropertyIcon_P", tint(255, 20, 157), "#ff159fff"},
    {"06_img_StageProperty_R", "06_img_StagePropertyIcon_R", tint(255, 5, 5), "#ff0707ff"},
};
constexpr Look unknown{"", "", {}, "#ffffffff"};

const Look& lookOf(ENUM_ItemColor quality) {
    // None_ is -1, and qualities are also cast from table numbers, so the range is checked before
    // indexing.
    return quality >= ENUM_ItemColor::White && quality <= ENUM_ItemColor::Red ? looks[int(quality)] : unknown;
}

}  // namespace

std::string_view DataUI_GoodsItem_Extention::GetQualitySprite(ENUM_ItemColor quality) { return lookOf(quality).frame; }
std::string_view DataUI_GoodsItem_Extention::GetQualityIconSprite(ENUM_ItemColor quality) {
    return lookOf(quality).iconFrame;
}
Color DataUI_GoodsItem_Extention::GetNameColor(ENUM_ItemColor quality) { return lookOf(quality).name; }
std::string_view DataUI_GoodsItem_Extention::GetNameColorCode(ENUM_ItemColor quality) {
    return lookOf(quality).nameCode;
}

}  // namespace pelagor
