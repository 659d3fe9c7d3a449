/*
 * Turns the XML rows of upgrade levels and visual phases into records, and answers what a level
 * costs and which phases follow each other. SetupData fills the records; lookups then go from a
 * code to its type and from there to a level. What a failed lookup gives differs: null, an empty
 * list, 0 or -1.
 */
#include "config/trade/upgrade_needs.h"

#include "config/reading/code_table_load.h"
#include "core/code_text.h"

#include <algorithm>

namespace pelagor {

template class CodeTable<UpgradeNeedType_XML, UpgradeNeedAttrTable>;
template class CodeTable<UpgradeNeedLevel_XML, Data_UpgradeNeedAttr>;
template class CodeTable<VisualUpgradeNeedType_XML, Data_VisualUpgradeNeed>;

namespace {

std::vector<Data_NeedThings> needThings(const std::vector<UpgradeNeedProperty_XML>& rows) {
    std::vector<Data_NeedThings> things;
    // Order and repeated codes are kept; MissingOf adds the repeats up later.
    for (auto& row : rows) things.push_back({CodeDataToInt(row.Code), row.Quantity});
    return things;
}

}  // namespace

void Data_UpgradeNeedAttr::SetupData(const UpgradeNeedLevel_XML& row) {
    Level = row.Level;
    NeedExpPoint = row.NeedPoint;
    LimitedPlayerLevel = row.LimitedPlayerLevel;
    LimitedOwnerPhase = row.LimitedOwnerPhase;
    LimitedBySubGrp = row.LimitedBySubGrp;
    LimitedSubGrpLevel = row.LimitedSubGrpLevel;
    UpgradeTime = row.UpgradeTime;
    Desc = row.Desc;
    UpgradeDesc = row.UpgradeDesc;
    NeedThingsList = needThings(row.Properties);
}

int UpgradeNeedAttrTable::GetNeedExp(int level) const {
    auto need = GetLevel(level);
    return need ? need->NeedExpPoint : 0;
}

void UpgradeNeedAttrTable::SetupData(const UpgradeNeedType_XML& row) {
    code_ = CodeDataToInt(row.Code);
    // Levels from an earlier call are dropped, so the object ends up with those of this row alone.
    levels_.clear();
    for (auto& level : row.Levels) {
        auto need = std::make_shared<Data_UpgradeNeedAttr>();
        need->SetupData(level);
        levels_.tryAdd(level.Level, std::move(need));
    }
}

std::shared_ptr<const Data_UpgradeNeedAttr> UpgradeNeedTable::GetNeedAttr(int code, int level) const {
    auto type = Get(code);
    return type ? type->GetLevel(level) : nullptr;
}

int UpgradeNeedTable::GetNeedExp(int code, int level) const {
    auto type = Get(code);
    // -1 tells an unknown thing from a known one that lacks the level, for which the inner call
    // gives 0.
    return type ? type->GetNeedExp(level) : -1;
}

int UpgradeNeedLevelTable::GetNeedExp(int level) const {
    auto need = Get(level);
    return need ? need->NeedExpPoint : 0;
}

void Data_VisualUpgradeNeed::SetupData(const VisualUpgradeNeedType_XML& row) {
    Code = CodeDataToInt(row.Code);
    Phase = row.Phase;
    FirstVisualCode = CodeDataToInt(row.FirstVisualCode);
    NextVisualCode = CodeDataToInt(row.NextVisualCode);
    ExchangeSourceCode = CodeDataToInt(row.ExchangeSourceCode);
    NeedThingsList = needThings(row.Properties);
}

std::shared_ptr<Data_VisualUpgradeNeed> VisualUpgradeNeedTable::GetNextVisualNeed(int code) const {
    auto need = Get(code);
    // Null can mean an unknown code as well as a phase with no next one in the table.
    return need ? Get(need->NextVisualCode) : nullptr;
}

std::vector<int> VisualUpgradeNeedTable::GetVisualChain(int code) const {
    auto need = Get(code);
    // The walk starts over at the first phase, so a chain asked for from its middle still holds
    // the earlier ones. If the first phase has no row, the chain is empty.
    if (need) need = Get(need->FirstVisualCode);

    std::vector<int> chain;
    // A code that is in the chain already ends the walk, or a ring would go on forever: 1, 2, 3
    // and back to 1 gives 1, 2, 3.
    while (need && std::ranges::find(chain, need->Code) == chain.end()) {
        chain.push_back(need->Code);
        need = Get(need->NextVisualCode);
    }
    return chain;
}

std::vector<int> VisualUpgradeNeedTable::GetExchangedFrom(int sourceCode) const {
    auto comesFromIt = [=](const Data_VisualUpgradeNeed& need) { return need.ExchangeSourceCode == sourceCode; };
    std::vector<int> codes;
    for (auto& need : Where(comesFromIt)) codes.push_back(need->Code);
    return codes;
}

}  // namespace pelagor
