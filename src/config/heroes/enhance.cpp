#include "config/heroes/enhance.h"

#include "base/log.h"
#include "config/reading/code_table_load.h"
#include "core/code_text.h"

#include <algorithm>
#include <array>

namespace pelagor {

template class CodeTable<UpgradeEnhanceType_XML, EnhanceSetTable>;

void Data_EnhanceSets::SetupData(const UpgradeEnhanceLevel_XML& row) {
    constexpr int adsByCode = 6;  // a type of the tables only
    TargetGroup = row.TargetType == adsByCode ? int(ENUM_PGGroupType::Ads) : row.TargetGroup;
    TargetTypeCode = row.TargetType == adsByCode ? int(ENUM_EnhanceTargetType::Type) : row.TargetType;
    TargetCode = CodeDataToInt(row.TargetCode);
    props_.clear();
    for (auto& attr : row.Attrs) {
        Data_EnhanceProp prop{CodeDataToInt(attr.Code), CodeDataToInt(attr.ReceiveCode), {attr.ValueType != 0, attr.Value}};
        if (std::ranges::find(props_, prop.Code, &Data_EnhanceProp::Code) == props_.end()) props_.push_back(prop);
        else
            logError("Enhancement " + attr.Code + " " + attr.Name + " of " + row.TargetCode + " is there twice in level " +
                     std::to_string(row.Level));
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

void DeliverEnhanceSets(const EnhanceSetsList& sets, ENUM_PGGroupType group, IEnhanceReceiver& receiver, bool subGroupsAreModels) {
    std::array<EnhanceSetsByCode, 5> byType;
    for (auto& set : sets) {
        if (set->TargetGroup != int(group) || set->TargetTypeCode < 0 || set->TargetTypeCode > int(ENUM_EnhanceTargetType::Entity))
            continue;
        auto type = set->TargetType();
        if (subGroupsAreModels && type == ENUM_EnhanceTargetType::SubGroup) type = ENUM_EnhanceTargetType::Model;
        byType[std::size_t(type)][set->TargetCode].push_back(set);
    }
    receiver.ApplyGroupEnhance(byType[0]);
    receiver.ApplySubGroupEnhance(byType[1]);
    receiver.ApplyModelEnhance(byType[2]);
    receiver.ApplyTypeEnhance(byType[3]);
    receiver.ApplyEntityEnhance(byType[4]);
}

}  // namespace pelagor
