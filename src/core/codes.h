// What a code says about the thing that it names.
#pragma once
#include <string_view>

namespace pelagor {

constexpr int ToGroupTypeCode(int code) { return code / 1'000'000; }
constexpr bool IsRoleCode(int code) { return ToGroupTypeCode(code) == 3; }  // soldiers
constexpr bool IsStuffType(int code) { return ToGroupTypeCode(code) == 14; }
constexpr bool IsGoodsType(int code) { return ToGroupTypeCode(code) == 15; }
constexpr bool IsSpecialRangeCode(int code) {  // monsters and what fights with them
    return code < 18'010'000 && (code > 4'009'999 || (code > 2'010'999 && code < 3'010'000));
}
constexpr bool IsAttrType(int number) { return number > 19'999; }  // an attribute's number, no plain parameter

// Spare: kinds 2 to 4 have a place each, and a fourth place is for all others.
struct CodeIndexMapper {
    static constexpr int Map(int kind) { return kind >= 2 && kind <= 4 ? kind - 2 : 3; }
};

// The resources that screens show, by the codes of their stuff.
enum class ENUM_UIResourcesType {
    ActivityGoods = -2, ActivityAction = -1, None_ = 0,
    Action = 14010001, Food = 14010002, Mine = 14010003, Wood = 14010004,
    Mall = 14010005, Experience = 14010006, Currency = 14010007, Cash = 14010008,
};

// The elements, as the names of their badges say them.
constexpr std::string_view KindName(int element) {
    constexpr std::string_view names[] = {"None", "Water", "Fire", "Land", "Wind"};
    return element >= 0 && element < 5 ? names[element] : "";
}

}  // namespace pelagor
