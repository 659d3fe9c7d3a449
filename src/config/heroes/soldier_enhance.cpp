/*
 * Turns table rows into the enhancement levels of a soldier, kept by level number. The group reads
 * its own code, then lets a new record read each level row before storing it.
 */
#include "config/heroes/soldier_enhance.h"

#include "base/log.h"
#include "config/reading/code_table_load.h"
#include "core/code_text.h"

namespace pelagor {

template class CodeTable<SoldierEnhance_XML, SoldierEnhanceGroup>;

void SoldierLevelEnhanceRecord::SetupData(const SoldierLevelEnhance_XML& row) {
    Level = row.Level;
    SuccessProp = row.SuccessProp;
    FailProp = row.FailProp;
    NeedGoodsCode = CodeDataToInt(row.NeedGoodsCode);
    NeedGoodsQty = row.NeedGoodsQty;
    SuccessNeedGoodsCode = CodeDataToInt(row.SuccessNeedGoodsCode);
    SuccessNeedGoodsQty = row.SuccessNeedGoodsQty;

    // Both lists are appended to and not cleared first, so a record should be filled once.
    for (auto& attr : row.Attrs) Attrs.push_back({ParseAttrCode(attr.Code), attr.AttrCategory});
    for (auto& attr : row.CalcAttrs) {
        TypedValue value{attr.ValType == TypedValue::Amount, attr.Value};
        CalcAttrs.push_back({CodeDataToInt(attr.Code), value});
    }
}

void SoldierEnhanceGroup::SetupData(const SoldierEnhance_XML& row) {
    code_ = CodeDataToInt(row.RoleCode);
    for (auto& level : row.Levels) {
        SoldierLevelEnhanceRecord record;
        record.SetupData(level);
        // The record is moved away here, so the message below takes its texts from the row.
        bool isNew = levels_.tryAdd(level.Level, std::move(record));
        if (isNew) continue;
        logError("Soldier " + row.RoleCode + " has enhancement level " + std::to_string(level.Level) + " twice");
    }
}

}  // namespace pelagor
