// Goods, which lie in the backpack, and stuff: resources, points and materials that are only counted.
#pragma once
#include "config/items.h"
#include "core/date_value.h"

namespace pelagor {

// The tables' numbers are cast straight to these members, so their order is fixed. GeneStone is
// the upper bound in GoodsType(): a member added behind it needs that check moved too.
enum class ENUM_GoodsType { Undefine, EXPPotion, ActionPotion, Rice, Mine, Wood, Point, LuckyBag, SkillFormula, ReinforcedMaterial, GeneStone };
// Also cast from numbers, with Task as the upper bound in UseRestriction().
enum class Enum_UseLimit { None_ = -1, UnableUse, AbleUse, Task };

extern const AttrSchema GoodsAttrs, StuffAttrs;

class Data_Goods : public Item<GoodsAttrs> {
public:
    bool IsNew = false;  // gained since the player last looked
    ServerDateTimeValue Expiry;

    std::string IconCode() const { return attrs.text(20012); }
    ENUM_GoodsType GoodsType() const;
    Enum_UseLimit UseRestriction() const;
    int ObtainAmount() const { return attrs.whole(20003); }
    int RoleLevel_Min() const { return attrs.whole(20004); }
    bool IsStackingValid() const { return attrs.isOn(20006); }
    int StakingAmount() const { return attrs.whole(20007); }
    int ShowColor() const { return attrs.whole(20009); }
    int GoodsRarity() const { return attrs.whole(20010); }
    int SellPrice() const { return attrs.whole(20013); }
    bool ForSellValid() const { return attrs.isOn(20014); }
    int ProduceThingsCode() const { return attrs.whole(20015); }
    // The amount lives among the attributes, under 30000, and SetAmount writes to the same place,
    // so there is no second copy to keep in step.
    int Amount() const { return attrs.whole(30000); }
    void SetAmount(int amount) { attrs.set(30000, amount); }
    float ExpireLocalTime() const { return Expiry.LocalShiftTime(); }
};

class Data_Stuff : public Item<StuffAttrs, -2> {
public:
    // Codes differ from those of goods: 20007 is the icon here but StakingAmount there, and 20010
    // is SpeedUpTime here but GoodsRarity there.
    std::string IconCode() const { return attrs.text(20007); }
    int SpeedUpTime() const { return attrs.whole(20010); }
    int Amount() const { return attrs.whole(30000); }
    void SetAmount(int amount) { attrs.set(30000, amount); }
};

}  // namespace pelagor
