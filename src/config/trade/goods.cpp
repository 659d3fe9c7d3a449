#include "config/trade/goods.h"

namespace pelagor {

using enum AttrKind;

const AttrSchema GoodsAttrs{
    .thing = "goods",
    .attrs = {{GoodsAttr::Code, GoodsAttr::IconShadow, Int},
              {GoodsAttr::IconCode, Text},
              {GoodsAttr::SellPrice, GoodsAttr::SpeedUpTime, Int},
              {GoodsAttr::Name, GoodsAttr::Info, Message},
              {GoodsAttr::UIDesc, Description},
              {GoodsAttr::Amount, Int}},
    .reports = AttrReports::UnknownToo,
    .ofOrigin = true};

const AttrSchema StuffAttrs{
    .thing = "stuff",
    .attrs = {{StuffAttr::Code, StuffAttr::IconShadow, Int},
              {StuffAttr::IconCode, Text},
              {StuffAttr::SalePrice, StuffAttr::SpeedUpTime, Int},
              {StuffAttr::Name, StuffAttr::Info, Message},
              {StuffAttr::UIDesc, Description},
              {StuffAttr::Amount, Int}},
    .reports = AttrReports::UnknownToo,
    .ofOrigin = true};

ENUM_GoodsType Data_Goods::GoodsType() const {
    int type = attrs.Whole(GoodsAttr::GoodsType);
    return type >= 0 && type <= int(ENUM_GoodsType::GeneStone) ? ENUM_GoodsType(type) : ENUM_GoodsType::Undefine;
}

Enum_UseLimit Data_Goods::UseRestriction() const {
    int limit = attrs.Whole(GoodsAttr::UseRestriction);
    return limit >= int(Enum_UseLimit::None_) && limit <= int(Enum_UseLimit::Task) ? Enum_UseLimit(limit) : Enum_UseLimit::UnableUse;
}

}  // namespace pelagor
