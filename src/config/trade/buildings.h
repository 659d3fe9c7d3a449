// Buildings of the island and the technologies that are researched in them.
#pragma once
#include "base/numbers.h"
#include "config/heroes/enhance.h"
#include "config/reading/items.h"

namespace pelagor {

// The numbers run on from the first: Farm is 1010002 and ResearchCenter 1010005. A name put in
// between would shift those after it.
enum class ENUM_BuildingCodeType { ControlCenter = 1010001, Farm, Mine, Sawmill, ResearchCenter };
// ResearchCenter has to stay last, because Data_Tech::UnlockedBy takes its value as the upper
// bound.
enum class ENUM_BuildingCategory { Unknown_, ControlCenter, Farm, Mine, Sawmill, ResearchCenter };
enum class ENUM_TechnologyResearchType { Undefined_, Major, Fighter, Assassin, Striker, Archer, Wizard, Guardan };

// Names without a number follow the one before: UnitProduceCount is 20007 and UpgradeCoolDownTime
// 40002. The schema's spans rest on this order.
struct BuildingAttr : ItemAttr {
    enum : int {
        Publish = 20001, Kind, MaxLevel, ModelCode, ProductType, UnitProduceInterval, UnitProduceCount,
        UnitProduceAmount = 30000,
        CurrentLevel = 40000, LastProduceDateTime, UpgradeCoolDownTime
    };
};
// IconCode, 20004, is text amid whole numbers, which is why the schema lists the codes before and
// after it as separate spans.
struct TechAttr : ItemAttr {
    enum : int { Published = 20001, ResearchType, MaxLevel, IconCode, UnlockType, UnlockLevel, CurrentLevel = 40000 };
};
extern const AttrSchema BuildingAttrs, TechAttrs;

class Data_Building : public Item<BuildingAttrs> {
public:
    // Filled from the row's attributes by the SetupData overload for Family_XML below.
    UpgradeItems RecordAttrUpgradeCollection;  // of a configured building
    TypedValueTable Enhancements;

    // A plain cast: a number outside the enumeration comes through unchanged.
    ENUM_BuildingCategory Kind() const { return ENUM_BuildingCategory(Attrs.Whole(BuildingAttr::Kind)); }
    int MaxLevel() const { return Attrs.Whole(BuildingAttr::MaxLevel); }
    int UnitProduceInterval() const { return Attrs.Whole(BuildingAttr::UnitProduceInterval); }
    int UnitProduceCount() const { return Attrs.Whole(BuildingAttr::UnitProduceCount); }
    int CurrentLevel() const { return Attrs.Whole(BuildingAttr::CurrentLevel); }
    int UnitProduceAmount_Basic() const { return Attrs.Whole(BuildingAttr::UnitProduceAmount); }
    // Hands the basic amount over as a real number, while UnitProduceAmount_Basic reads the same
    // attribute as a whole one.
    int UnitProduceAmount_Enhance() const {  // what comes on top
        float basic = Attrs.Real(BuildingAttr::UnitProduceAmount);
        return saturate<int>(Enhancements.ValueOf(EnhanceAttr::UnitProduceAmount, basic));
    }
    // The time in which an empty store fills up: 5 units at an interval of 60 take 300. The
    // factors are converted before multiplying, so the product can't overflow an int.
    float ResourcTotalCumulativeTime() const { return float(UnitProduceCount()) * float(UnitProduceInterval()); }
    float GetCurrentResourcesUnit() const;  // what it has in store by now, with the part of a unit that is under way
    std::int64_t LastProduceDateTimeTick() const { return Attrs.Date(BuildingAttr::LastProduceDateTime).ticks(); }
    // Moves the moment from which GetCurrentResourcesUnit counts, and with it what the store
    // holds.
    void SetLastProduceDateTimeTick(std::int64_t ticks) {
        Attrs.Set(BuildingAttr::LastProduceDateTime, DateTime::of(ticks));
    }
    float CooldownEndTime() const;  // of an upgrade, on the clock of PGTime::RealtimeSinceStartup()

    using Item::SetupData;
    // Would hide the inherited overloads of the same name, were it not for the using declaration
    // above.
    void SetupData(const Family_XML& row);
};

class Data_Tech : public Item<TechAttrs> {
public:
    // Null until it is assigned.
    std::shared_ptr<const Data_EnhanceSets> EnhanceSets;  // of its present level

    bool Published() const { return Attrs.IsOn(TechAttr::Published); }
    // Cast without a range check, unlike UnlockedBy.
    ENUM_TechnologyResearchType ResearchType() const {
        return ENUM_TechnologyResearchType(Attrs.Whole(TechAttr::ResearchType));
    }
    int MaxLevel() const { return Attrs.Whole(TechAttr::MaxLevel); }
    std::string IconCode() const { return Attrs.Text(TechAttr::IconCode); }
    ENUM_BuildingCategory UnlockedBy() const {  // the research centre where the table names no building
        int building = Attrs.Whole(TechAttr::UnlockType);
        int last = int(ENUM_BuildingCategory::ResearchCenter);
        // 2 gives Farm, while 0, a negative number or 9 gives ResearchCenter. The value 5 isn't
        // counted as named, but the fallback yields the same building.
        bool isNamed = building > 0 && building < last;
        return ENUM_BuildingCategory(isNamed ? building : last);
    }
    int UnlockLevel() const { return Attrs.Whole(TechAttr::UnlockLevel); }
    int CurrentLevel() const { return Attrs.Whole(TechAttr::CurrentLevel); }
};

}  // namespace pelagor
