/*
 * Turns rows of enhancement tables into sets of values by code and level, and passes those sets on
 * to what they are aimed at. Loading goes from the row of a type down to its levels and their
 * attributes; afterwards the sets are shared as pointers to const. Callers fetch one level or all
 * levels of a code, then add up the values or have the sets sorted by target for a receiver.
 */
#include "config/heroes/enhance.h"

#include "base/log.h"
#include "config/reading/code_table_load.h"
#include "core/code_text.h"

#include <algorithm>

namespace pelagor {

template class CodeTable<UpgradeEnhanceType_XML, EnhanceSetTable>;

void Data_EnhanceSets::SetupData(const UpgradeEnhanceLevel_XML& row) {
    // A row with target type 6 ends up with group 20 (Ads) and target type 3 (Type), whatever
    // group it names. The 6 itself must not be stored, as DeliverEnhanceSets skips types above 4.
    constexpr int adsByCode = 6;  // a type of the tables only
    bool isForAds = row.TargetType == adsByCode;
    TargetGroup = isForAds ? int(ENUM_PGGroupType::Ads) : row.TargetGroup;
    TargetTypeCode = isForAds ? int(ENUM_EnhanceTargetType::Type) : row.TargetType;
    TargetCode = CodeDataToInt(row.TargetCode);

    props_.clear();
    for (auto& attr : row.Attrs) {
        TypedValue value{attr.ValueType != 0, attr.Value};
        Data_EnhanceProp prop{CodeDataToInt(attr.Code), CodeDataToInt(attr.ReceiveCode), value};
        // The first prop with a code wins, and a repeat is only logged.
        bool isNew = std::ranges::find(props_, prop.Code, &Data_EnhanceProp::Code) == props_.end();
        if (isNew) props_.push_back(prop);
        else logError("Enhancement " + attr.Code + " " + attr.Name + " of " + row.TargetCode +
                      " is there twice in level " + std::to_string(row.Level));
    }
}

EnhanceSetsList EnhanceSetTable::AllSets() const {
    EnhanceSetsList sets;
    for (auto& [level, set] : levels_) sets.push_back(set);
    return sets;
}

void EnhanceSetTable::SetupData(const UpgradeEnhanceType_XML& row) {
    code_ = CodeDataToInt(row.Code);
    levels_.clear();
    for (auto& level : row.Levels) {
        auto sets = std::make_shared<Data_EnhanceSets>();
        sets->SetupData(level);
        levels_.tryAdd(level.Level, std::move(sets));
    }
}

std::shared_ptr<const Data_EnhanceSets> UpgradeEnhanceTable::GetEnhanceSets(int code, int level) const {
    auto group = Get(code);
    return group ? group->Get(level) : nullptr;
}

EnhanceSetsList UpgradeEnhanceTable::GetEnhanceSetsList(int code) const {
    auto group = Get(code);
    return group ? group->AllSets() : EnhanceSetsList();
}

void AddEnhance(TypedValueTable& values, const EnhanceSetsList& sets) {
    for (auto& set : sets)
        for (auto& prop : set->GetDataEnhancePropList()) values.Add(prop.Code, prop.TPValue);
}

void DeliverEnhanceSets(const EnhanceSetsList& sets, ENUM_PGGroupType group, IEnhanceReceiver& receiver,
                        bool subGroupsAreModels) {
    using enum ENUM_EnhanceTargetType;
    std::map<ENUM_EnhanceTargetType, EnhanceSetsByCode> byType;
    for (auto& set : sets) {
        // Compared as a number before TargetType() casts it, because the cast would let through a
        // value that names no type.
        bool isKnownType = set->TargetTypeCode >= int(Group) && set->TargetTypeCode <= int(Entity);
        if (set->TargetGroup != int(group) || !isKnownType) continue;

        auto type = set->TargetType();
        // From here on they share a list with true model sets of the same code.
        if (subGroupsAreModels && type == SubGroup) type = Model;
        byType[type][set->TargetCode].push_back(set);
    }

    // `byType[...]` makes an empty map for a type without sets, so the receiver gets all five
    // calls even when nothing is meant for it. ClearEnhance isn't among them and is left to the
    // caller.
    receiver.ApplyGroupEnhance(byType[Group]);
    receiver.ApplySubGroupEnhance(byType[SubGroup]);
    receiver.ApplyModelEnhance(byType[Model]);
    receiver.ApplyTypeEnhance(byType[Type]);
    receiver.ApplyEntityEnhance(byType[Entity]);
}

}  // namespace pelagor
