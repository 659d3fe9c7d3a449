/*
 * Declares how the attributes of buildings and technologies are typed, and derives from a
 * building's stored server dates what the game shows on its own clock. Both time calculations pass
 * the ticks through PGGlobal first, since server dates can't be compared directly with the seconds
 * since startup.
 */
#include "config/trade/buildings.h"

#include "core/clock.h"
#include "core/global_state.h"

namespace pelagor {

using enum AttrKind;

// Two codes and a kind cover the span from one to the other, so a code added inside a span takes
// its kind.
const AttrSchema BuildingAttrs{
    .Thing = "building",
    .Attrs = {{BuildingAttr::Code, BuildingAttr::UnitProduceCount, Int},
              {BuildingAttr::Name, BuildingAttr::Info, Message},
              {BuildingAttr::UIDesc, Description},
              {BuildingAttr::UnitProduceAmount, Float},
              {BuildingAttr::CurrentLevel, Float},
              {BuildingAttr::LastProduceDateTime, BuildingAttr::UpgradeCoolDownTime, Date}},
    .Reports = AttrReports::UnknownToo,
    .NamesTexts = true};

const AttrSchema TechAttrs{
    .Thing = "technology",
    .Attrs = {{TechAttr::Code, TechAttr::MaxLevel, Int},
              {TechAttr::IconCode, Text},
              {TechAttr::UnlockType, TechAttr::UnlockLevel, Int},
              {TechAttr::Name, TechAttr::Info, Message},
              {TechAttr::UIDesc, Description},
              {TechAttr::CurrentLevel, Float}},
    .Reports = AttrReports::UnknownToo,
    .OfOrigin = true,
    .WhenMissing = ""};

void Data_Building::SetupData(const Family_XML& row) {
    Item::SetupData(row);
    RecordAttrUpgradeCollection = ReadUpgradeItems(row.Attrs);
}

float Data_Building::GetCurrentResourcesUnit() const {
    float full = float(UnitProduceCount());
    // Without a positive interval there is nothing to divide by, and the store counts as full.
    if (UnitProduceInterval() <= 0) return full;

    float lastProduced = PGGlobal.GetClientShiftTimeOnServer(LastProduceDateTimeTick(), 0);
    float seconds = PGTime::RealtimeSinceStartup() - lastProduced;
    // With an interval of 60 and a count of 5, 90 seconds give 1.5 and 300 or more give 5. The
    // lower bound catches a production date ahead of the clock.
    return std::clamp(seconds / float(UnitProduceInterval()), 0.f, full);
}

float Data_Building::CooldownEndTime() const {
    auto end = Attrs.Date(BuildingAttr::UpgradeCoolDownTime).ticks();
    // Zero ticks stand for no cooldown and are returned as 0, not converted into a time.
    return end ? PGGlobal.GetClientShiftTimeOnServer(end, 0) : 0;
}

}  // namespace pelagor
