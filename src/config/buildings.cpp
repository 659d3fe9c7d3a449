/*
 * Works out a building's stock and the end of its upgrade from stored dates, and defines the
 * attribute schemas of buildings and technologies.
 */
#include "config/buildings.h"

#include "core/clock.h"
#include "core/global_state.h"

namespace pelagor {

using enum AttrKind;

const AttrSchema BuildingAttrs{
    .thing = "building",
    .attrs = {{20000, 20007, Int}, {20030, 20031, Message}, {20032, Description}, {30000, Float}, {40000, Float}, {40001, 40002, Date}},
    .reports = AttrReports::UnknownToo,
    .namesTexts = true};

const AttrSchema TechAttrs{
    .thing = "technology",
    .attrs = {{20000, 20003, Int}, {20004, Text}, {20005, 20006, Int}, {20030, 20031, Message}, {20032, Description}, {40000, Float}},
    .reports = AttrReports::UnknownToo,
    .ofOrigin = true,
    .missing = ""};

void Data_Building::SetupData(const Family_XML& row) {
    Item::SetupData(row);
    RecordAttrUpgradeCollection = readUpgradeItems(row.Attrs);
}

// With an interval of 60 and a count of 10, 90 seconds give 1.5, and from 600 on it stays at 10. A
// start that still lies ahead gives 0.
float Data_Building::GetCurrentResourcesUnit() const {
    float full = float(UnitProduceCount());
    if (UnitProduceInterval() <= 0) return full;
    float seconds = PGTime::realtimeSinceStartup() - PGGlobal.GetClientShiftTimeOnServer(LastProduceDateTimeTick(), 0);
    return std::clamp(seconds / float(UnitProduceInterval()), 0.f, full);
}

// Without a date the result is 0, which is no moment on the clock.
float Data_Building::CooldownEndTime() const {
    auto end = attrs.date(40002).ticks();
    return end ? PGGlobal.GetClientShiftTimeOnServer(end, 0) : 0;
}

}  // namespace pelagor
