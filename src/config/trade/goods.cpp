/*
 * Types the attributes of goods and stuff, and turns two stored numbers of goods into
 * enumerations. Both conversions check the range, so callers never receive a value without a name
 * and can switch over the result.
 */
#include "config/trade/goods.h"

namespace pelagor {

using enum AttrKind;

// IconCode is text between whole numbers, so it splits what would otherwise be one span.
const AttrSchema GoodsAttrs{
    .Thing = "goods",
    .Attrs = {{GoodsAttr::Code, GoodsAttr::IconShadow, Int},
              {GoodsAttr::IconCode, Text},
              {GoodsAttr::SellPrice, GoodsAttr::SpeedUpTime, Int},
              {GoodsAttr::Name, GoodsAttr::Info, Message},
              {GoodsAttr::UIDesc, Description},
              {GoodsAttr::Amount, Int}},
    .Reports = AttrReports::UnknownToo,
    .OfOrigin = true};

const AttrSchema StuffAttrs{
    .Thing = "stuff",
    .Attrs = {{StuffAttr::Code, StuffAttr::IconShadow, Int},
              {StuffAttr::IconCode, Text},
              {StuffAttr::SalePrice, StuffAttr::SpeedUpTime, Int},
              {StuffAttr::Name, StuffAttr::Info, Message},
              {StuffAttr::UIDesc, Description},
              {StuffAttr::Amount, Int}},
    .Reports = AttrReports::UnknownToo,
    .OfOrigin = true};

ENUM_GoodsType Data_Goods::GoodsType() const {
    int type = Attrs.Whole(GoodsAttr::GoodsType);
    // GeneStone, 10, has to remain the last type: 11 or -1 gives Undefine.
    bool isKnown = type >= 0 && type <= int(ENUM_GoodsType::GeneStone);
    return isKnown ? ENUM_GoodsType(type) : ENUM_GoodsType::Undefine;
}

Enum_UseLimit Data_Goods::UseRestriction() const {
    int limit = Attrs.Whole(GoodsAttr::UseRestriction);
    // The range starts at -1, for None_. An unknown limit such as 3 becomes UnableUse, so goods
    // with an unfamiliar rule count as unusable.
    bool isKnown = limit >= int(Enum_UseLimit::None_) && limit <= int(Enum_UseLimit::Task);
    return isKnown ? Enum_UseLimit(limit) : Enum_UseLimit::UnableUse;
}

}  // namespace pelagor
