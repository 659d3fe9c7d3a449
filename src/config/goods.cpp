/*
 * Declares which attribute codes goods and stuff may carry and of what kind each is, and turns two
 * of the goods' numbers into enums. Numbers outside an enum fall back to a fixed member.
 */
#include "config/goods.h"

namespace pelagor {

using enum AttrKind;

const AttrSchema GoodsAttrs{
    .thing = "goods",
    .attrs = {{20000, 20011, Int}, {20012, Text}, {20013, 20016, Int}, {20030, 20031, Message}, {20032, Description}, {30000, Int}},
    .reports = AttrReports::UnknownToo,
    .ofOrigin = true};

const AttrSchema StuffAttrs{
    .thing = "stuff",
    .attrs = {{20000, 20006, Int}, {20007, Text}, {20008, 20010, Int}, {20030, 20031, Message}, {20032, Description}, {30000, Int}},
    .reports = AttrReports::UnknownToo,
    .ofOrigin = true};

ENUM_GoodsType Data_Goods::GoodsType() const {
    int type = attrs.whole(20002);
    return type >= 0 && type <= int(ENUM_GoodsType::GeneStone) ? ENUM_GoodsType(type) : ENUM_GoodsType::Undefine;
}

Enum_UseLimit Data_Goods::UseRestriction() const {
    int limit = attrs.whole(20008);
    // -1 is valid and means None_; 3 or -2 becomes UnableUse, so an unknown limit forbids use.
    return limit >= int(Enum_UseLimit::None_) && limit <= int(Enum_UseLimit::Task) ? Enum_UseLimit(limit) : Enum_UseLimit::UnableUse;
}

}  // namespace pelagor
