// Buildings of the island and the technologies that are researched in them.
#pragma once
#include "base/numbers.h"
#include "config/enhance.h"
#include "config/items.h"

namespace pelagor {

enum class ENUM_BuildingCodeType { ControlCenter = 1010001, Farm, Mine, Sawmill, ResearchCenter };
enum class ENUM_BuildingCategory { Unknown_, ControlCenter, Farm, Mine, Sawmill, ResearchCenter };
enum class ENUM_TechnologyResearchType { Undefined_, Major, Fighter, Assassin, Striker, Archer, Wizard, Guardan };

extern const AttrSchema BuildingAttrs, TechAttrs;

class Data_Building : public Item<BuildingAttrs> {
public:
    UpgradeItems RecordAttrUpgradeCollection;  // of a configured building
    TypedValueTable Enhancements;

    ENUM_BuildingCategory Kind() const { return ENUM_BuildingCategory(attrs.whole(20002)); }
    int MaxLevel() const { return attrs.whole(20003); }
    int UnitProduceInterval() const { return attrs.whole(20006); }
    int UnitProduceCount() const { return attrs.whole(20007); }
    int CurrentLevel() const { return attrs.whole(40000); }
    int UnitProduceAmount_Basic() const { return attrs.whole(30000); }
    int UnitProduceAmount_Enhance() const { return saturate<int>(Enhancements.ValueOf(EnhanceAttr::UnitProduceAmount, attrs.real(30000))); }  // what comes on top
    float ResourcTotalCumulativeTime() const { return float(UnitProduceCount()) * float(UnitProduceInterval()); }
    float GetCurrentResourcesUnit() const;  // what it has in store by now, with the part of a unit that is under way
    std::int64_t LastProduceDateTimeTick() const { return attrs.date(40001).ticks(); }
    void SetLastProduceDateTimeTick(std::int64_t ticks) { attrs.set(40001, DateTime::of(ticks)); }
    float CooldownEndTime() const;  // of an upgrade, on the clock of PGTime::realtimeSinceStartup()

    using Item::SetupData;
    void SetupData(const Family_XML& row);
};

class Data_Tech : public Item<TechAttrs> {
public:
    std::shared_ptr<const Data_EnhanceSets> EnhanceSets;  // of its present level

    bool Published() const { return attrs.isOn(20001); }
    ENUM_TechnologyResearchType ResearchType() const { return ENUM_TechnologyResearchType(attrs.whole(20002)); }
    int MaxLevel() const { return attrs.whole(20003); }
    std::string IconCode() const { return attrs.text(20004); }
    int UnlockType() const { return attrs.whole(20005); }
    int UnlockLevel() const { return attrs.whole(20006); }
    int CurrentLevel() const { return attrs.whole(40000); }
};

}  // namespace pelagor
