// Goods, which lie in the backpack, and stuff: resources, points and materials that are only counted.
#pragma once
#include "config/reading/items.h"
#include "core/date_value.h"

namespace pelagor {

// Values run from 0 to 10 without gaps. Data_Goods::GoodsType relies on that and on GeneStone
// being last, so a type added after it needs the check there changed too.
enum class ENUM_GoodsType {
    Undefine, EXPPotion, ActionPotion, Rice, Mine, Wood, Point, LuckyBag, SkillFormula, ReinforcedMaterial, GeneStone
};
// Starts below zero, which makes UnableUse 0 and Task, the upper bound in UseRestriction, 2.
enum class Enum_UseLimit { None_ = -1, UnableUse, AbleUse, Task };

// The numbers run on from 20001, so IconCode is 20012 and SpeedUpTime 20016.
struct GoodsAttr : ItemAttr {
    enum : int {
        IsPublic = 20001, GoodsType, ObtainAmount, RoleLevel_Min, RoleLevel_Max, IsStackingValid, StakingAmount,
        UseRestriction, ShowColor, GoodsRarity, IconShadow, IconCode, SellPrice, ForSellValid, ProduceThingsCode,
        SpeedUpTime,
        Amount = 30000
    };
};
// Shares names with GoodsAttr but not numbers: IconCode is 20007 here and 20012 there. The two
// sets can't be exchanged for one another; only Amount, 30000, is the same in both.
struct StuffAttr : ItemAttr {
    enum : int {
        IsPublic = 20001, StuffType, IsStackingValid, StakingAmount, ShowColor, IconShadow, IconCode, SalePrice,
        ForSaleValid, SpeedUpTime,
        Amount = 30000
    };
};
extern const AttrSchema GoodsAttrs, StuffAttrs;

inline constexpr int BackpackCellPrice = 10, MostBackpackCells = 200;  // the price is in gems

class Data_Goods : public Item<GoodsAttrs> {
public:
    // A member of its own and not an attribute, as is Expiry.
    bool IsNew = false;  // gained since the player last looked
    ServerDateTimeValue Expiry;

    std::string IconCode() const { return Attrs.Text(GoodsAttr::IconCode); }
    // Both this and UseRestriction replace unknown numbers by a fallback instead of casting
    // blindly.
    ENUM_GoodsType GoodsType() const;
    Enum_UseLimit UseRestriction() const;
    int ObtainAmount() const { return Attrs.Whole(GoodsAttr::ObtainAmount); }
    int RoleLevel_Min() const { return Attrs.Whole(GoodsAttr::RoleLevel_Min); }
    bool IsStackingValid() const { return Attrs.IsOn(GoodsAttr::IsStackingValid); }
    int StakingAmount() const { return Attrs.Whole(GoodsAttr::StakingAmount); }
    int ShowColor() const { return Attrs.Whole(GoodsAttr::ShowColor); }
    int GoodsRarity() const { return Attrs.Whole(GoodsAttr::GoodsRarity); }
    int SellPrice() const { return Attrs.Whole(GoodsAttr::SellPrice); }
    bool ForSellValid() const { return Attrs.IsOn(GoodsAttr::ForSellValid); }
    int SpeedUpTime() const { return Attrs.Whole(GoodsAttr::SpeedUpTime); }  // seconds of work on a building
    int ProduceThingsCode() const { return Attrs.Whole(GoodsAttr::ProduceThingsCode); }
    int Amount() const { return Attrs.Whole(GoodsAttr::Amount); }
    // Stores the amount as given: neither its sign nor StakingAmount is checked here.
    void SetAmount(int amount) { Attrs.Set(GoodsAttr::Amount, amount); }
    // Expiry converted to local time, for comparison with the local clock.
    float ExpireLocalTime() const { return Expiry.LocalShiftTime(); }
};

class Data_Stuff : public Item<StuffAttrs, -2> {
public:
    std::string IconCode() const { return Attrs.Text(StuffAttr::IconCode); }
    int SpeedUpTime() const { return Attrs.Whole(StuffAttr::SpeedUpTime); }
    int Amount() const { return Attrs.Whole(StuffAttr::Amount); }
    void SetAmount(int amount) { Attrs.Set(StuffAttr::Amount, amount); }
};

}  // namespace pelagor
