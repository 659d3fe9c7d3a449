// Soldiers can be enhanced step by step, for goods and with luck.
#pragma once
#include "config/reading/code_table.h"
#include "config/reading/rows.h"
#include "config/reading/typed_value.h"

namespace pelagor {

struct SoldierEnhanceAttr {
    int AttrCode = 0, AttrCategory = 0;
};

struct SoldierEnhanceCalcAttr {
    int Code = 0;
    TypedValue Value;
};

struct SoldierLevelEnhanceRecord {
    int Level = 0;
    int SuccessProp = 0, FailProp = 0;
    int NeedGoodsCode = 0, NeedGoodsQty = 0;
    int SuccessNeedGoodsCode = 0, SuccessNeedGoodsQty = 0;
    std::vector<SoldierEnhanceAttr> Attrs;
    std::vector<SoldierEnhanceCalcAttr> CalcAttrs;  // what the soldier gains, on top of what the levels below give

    void SetupData(const SoldierLevelEnhance_XML& row);
};

// The enhancement levels of one soldier.
class SoldierEnhanceGroup {
public:
    int Code() const { return code_; }
    const OrderedMap<int, SoldierLevelEnhanceRecord>& Levels() const { return levels_; }
    void SetupData(const SoldierEnhance_XML& row);

private:
    int code_ = 0;
    OrderedMap<int, SoldierLevelEnhanceRecord> levels_;
};

class SoldierEnhanceTable : public CodeTable<SoldierEnhance_XML, SoldierEnhanceGroup> {
public:
    SoldierEnhanceTable() : CodeTable("soldiers", {.LastWins = true}) {}
    auto GetGroup(int roleCode) const { return Get(roleCode); }
};

}  // namespace pelagor
