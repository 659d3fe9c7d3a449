// What each level of a thing costs and asks for, and the visual phases that roles go through.
#pragma once
#include "config/reading/code_table.h"
#include "config/reading/rows.h"

#include <climits>

namespace pelagor {

struct Data_NeedThings {
    int Code = -1, Quantity = 0;
};

struct Data_UpgradeNeedAttr {
    int Level = 0;
    int NeedExpPoint = 0;
    int LimitedPlayerLevel = 0, LimitedOwnerPhase = 0;
    int LimitedBySubGrp = -1, LimitedSubGrpLevel = 0;  // a kind of building, and the level that it must have
    int UpgradeTime = INT_MAX;
    std::string Desc, UpgradeDesc;
    std::vector<Data_NeedThings> NeedThingsList;

    int Code() const { return Level; }
    void SetupData(const UpgradeNeedLevel_XML& row);
};

// The levels of one thing.
class UpgradeNeedAttrTable {
public:
    int Code() const { return code_; }
    std::shared_ptr<const Data_UpgradeNeedAttr> GetLevel(int level) const { return levels_.get(level); }
    int GetNeedExp(int level) const;  // 0 for a level that it hasn't got
    void SetupData(const UpgradeNeedType_XML& row);

private:
    int code_ = -1;
    OrderedMap<int, std::shared_ptr<const Data_UpgradeNeedAttr>> levels_;
};

class UpgradeNeedTable : public CodeTable<UpgradeNeedType_XML, UpgradeNeedAttrTable> {
public:
    UpgradeNeedTable() : CodeTable("types") {}
    auto GetType(int code) const { return Get(code); }
    std::shared_ptr<const Data_UpgradeNeedAttr> GetNeedAttr(int code, int level) const;
    int GetNeedExp(int code, int level) const;  // -1 for a thing that it hasn't got
};

// The player's own levels.
class UpgradeNeedLevelTable : public CodeTable<UpgradeNeedLevel_XML, Data_UpgradeNeedAttr> {
public:
    UpgradeNeedLevelTable() : CodeTable("levels") {}
    int GetNeedExp(int level) const;
};

struct Data_VisualUpgradeNeed {
    int Code = 0, Phase = 0;
    int FirstVisualCode = 0, NextVisualCode = 0, ExchangeSourceCode = 0;
    std::vector<Data_NeedThings> NeedThingsList;

    void SetupData(const VisualUpgradeNeedType_XML& row);
};

class VisualUpgradeNeedTable : public CodeTable<VisualUpgradeNeedType_XML, Data_VisualUpgradeNeed> {
public:
    VisualUpgradeNeedTable() : CodeTable("types") {}
    auto GetVisualNeed(int code) const { return Get(code); }
    std::shared_ptr<Data_VisualUpgradeNeed> GetNextVisualNeed(int code) const;
    std::vector<int> GetVisualChain(int code) const;          // all phases, from the first on
    std::vector<int> GetExchangedFrom(int sourceCode) const;  // the phases that the source can be exchanged for
};

}  // namespace pelagor
