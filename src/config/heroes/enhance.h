// Enhancements: what the level of a technology, an illustration or an assembly adds to the numbers of other things.
#pragma once
#include "base/ordered_map.h"
#include "config/reading/code_table.h"
#include "config/reading/rows.h"
#include "config/reading/typed_value.h"

#include <map>

namespace pelagor {

enum class ENUM_PGGroupType {  // the group of a code is its millions
    Undefined_ = -1,
    Building = 1, Battletower, Soldier, Monster, Skill, Illustration, IllustrationAsm, IllustrationChapter, Commodity,
    Activity, SupplyShip, ModelResources, AttrCoefficient, Stuff, Goods, Technology, UpgradeEnhance, SoulStone,
    LuckyBag, Ads,
    TextData = 99
};

enum class ENUM_EnhanceTargetType { Group, SubGroup, Model, Type, Entity };

struct Data_EnhanceProp {
    int Code = 0;         // an EnhanceAttr, the number that grows
    int ReceiveCode = 0;  // the goods or stuff of which an ad then gives more
    TypedValue TPValue;

    std::string TPValueString() const { return TPValue.Text(); }
};

class Data_EnhanceSets {
public:
    int TargetGroup = int(ENUM_PGGroupType::Soldier);
    int TargetTypeCode = 0;
    int TargetCode = 0;

    ENUM_EnhanceTargetType TargetType() const { return ENUM_EnhanceTargetType(TargetTypeCode); }
    const std::vector<Data_EnhanceProp>& GetDataEnhancePropList() const { return props_; }  // one a code
    void SetupData(const UpgradeEnhanceLevel_XML& row);

private:
    std::vector<Data_EnhanceProp> props_;
};

using EnhanceSetsList = std::vector<std::shared_ptr<const Data_EnhanceSets>>;
using EnhanceSetsByCode = std::map<int, EnhanceSetsList>;  // by the code that they are aimed at

// The enhancements of one thing, by level.
class EnhanceSetTable {
public:
    int Code() const { return code_; }
    std::shared_ptr<const Data_EnhanceSets> Get(int level) const { return levels_.get(level); }
    EnhanceSetsList AllSets() const;  // in the table's order
    void SetupData(const UpgradeEnhanceType_XML& row);

private:
    int code_ = 0;
    OrderedMap<int, std::shared_ptr<const Data_EnhanceSets>> levels_;
};

class UpgradeEnhanceTable : public CodeTable<UpgradeEnhanceType_XML, EnhanceSetTable> {
public:
    UpgradeEnhanceTable() : CodeTable("types") {}
    auto GetEnhanceGroup(int code) const { return Get(code); }
    std::shared_ptr<const Data_EnhanceSets> GetEnhanceSets(int code, int level) const;
    EnhanceSetsList GetEnhanceSetsList(int code) const;
};

void AddEnhance(TypedValueTable& values, const EnhanceSetsList& sets);

// Everything that enhancements can be aimed at. A receiver ignores what it doesn't override.
class IEnhanceReceiver {
public:
    virtual ~IEnhanceReceiver() = default;
    virtual void ClearEnhance() {}  // before all are applied anew
    virtual void ApplyGroupEnhance(const EnhanceSetsByCode&) {}
    virtual void ApplySubGroupEnhance(const EnhanceSetsByCode&) {}
    virtual void ApplyModelEnhance(const EnhanceSetsByCode&) {}
    virtual void ApplyTypeEnhance(const EnhanceSetsByCode&) {}
    virtual void ApplyEntityEnhance(const EnhanceSetsByCode&) {}
};

// Hands over those of the sets that are meant for the group, by type of target.
// The sets of technologies say sub-group where they mean a model: for them, `subGroupsAreModels` is true.
void DeliverEnhanceSets(const EnhanceSetsList& sets, ENUM_PGGroupType group, IEnhanceReceiver& receiver,
                        bool subGroupsAreModels = false);

}  // namespace pelagor
