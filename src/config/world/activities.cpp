/*
 * Builds activities from their XML rows: release times, areas, mines, and rewards by points or by
 * rank. Data_Activity::SetupData reads the plain fields, then lets each area read itself and files
 * it under its ID, and at last reads the rewards. The player's progress comes in separately,
 * through SetRecord and SetRewardPointStatus. Things found in a mine have a table of their own,
 * whose attributes are described by a schema.
 */
#include "config/world/activities.h"

#include "base/json.h"
#include "base/log.h"
#include "base/numbers.h"
#include "base/text.h"
#include "config/reading/code_table_load.h"
#include "config/reading/marked_text.h"
#include "core/code_text.h"

namespace pelagor {

template class CodeTable<Activity_XML, Data_Activity>;
template class CodeTable<Family_XML, Data_StepMine>;

using enum AttrKind;

// Execution is declared as text because it holds two numbers with a comma between them, which
// Data_StepMine::Execution takes apart.
const AttrSchema StepMineAttrs{
    .Thing = "step mine",
    .Attrs = {{StepMineAttr::Code, Int},
              {StepMineAttr::Name, Message},
              {StepMineAttr::IconType, Int},
              {StepMineAttr::ReleatedStage, Text},
              {StepMineAttr::GainThings, Pairs},
              {StepMineAttr::Execution, Text}},
    .Reports = AttrReports::BadCodes};

static Data_Activity_StepMine readStepMine(const StepMine_XML& row) {
    Data_Activity_StepMine mine{row.Stairs, row.Row, row.Column, {}};
    // The names are bound by position, so they have to follow the order of the fields in the row's
    // struct.
    for (auto& [code, name, quantity, allocate] : row.Properties)
        mine.Items.push_back({CodeDataToInt(code), ResolveMessages(name), quantity, allocate});
    return mine;
}

void Data_Activity_Area::SetupData(const Area_XML& row) {
    Data_WorldMap_Area::SetupData(row);
    ReleaseTimes::Read(row);
    RuleInfo = ResolveMessages(row.RuleInfo);
    if (row.StepMine) StepMine = readStepMine(*row.StepMine);

    // The text holds a name and, after a comma, an optional code. With "mine,12" the name is
    // "mine" and the second part goes to CodeDataToInt; with "mine" alone ImageCode stays as it
    // was, 0 in a new area.
    auto image = split(row.AreaAssetName, ",");
    UIImageName = image[0];
    if (image.size() > 1) ImageCode = CodeDataToInt(image[1]);
}

// Meant for a new object: areas and rewards are added to what is there, and nothing is cleared
// first.
void Data_Activity::SetupData(const Activity_XML& row) {
    ReleaseTimes::Read(row);
    Code = CodeDataToInt(row.Code);
    PointCode = CodeDataToInt(row.PointCode);
    Category = ENUM_ActivityType(row.Category);
    TagNo = row.TagNo;
    MaxEntryTimes = row.MaxEntryTimes;
    Name = ResolveMessages(row.Name);
    RuleInfo = ResolveMessages(row.RuleInfo);
    IconName = row.IconName;
    EntryIconName = row.EntryIconName;

    for (auto& areaRow : row.Items) {
        // Type has to be a whole number. Other rows are reported and skipped before an area is
        // made, and the rest of the activity is still read.
        if (!parseNumber<int>(areaRow.Type)) {
            tellMisfit(areaRow.Type);
            continue;
        }

        auto area = std::make_shared<Data_Activity_Area>();
        area->SetupData(areaRow);
        // The ID is known only after SetupData, so the area is filled before it is filed.
        bool isNew = areas_.tryAdd(area->ID, area);
        if (!isNew) logError("Activity " + row.Code + " has area " + areaRow.Type + " twice");
    }

    if (row.StepMineReward) readPointRewards(*row.StepMineReward, row.Code);
    if (row.SurvivalRankReward)
        for (auto& [start, end, gains] : row.SurvivalRankReward->Items)
            SurvivalRankRewardRankList.push_back({start, end, ReadGains(gains)});
}

void Data_Activity::readPointRewards(const StepMineReward_XML& rewards, const std::string& activity) {
    for (auto& [points, gains] : rewards.Items) {
        // Record_Status isn't given here and keeps its default of 1 until SetRewardPointStatus
        // changes it.
        Data_StepMineRewardPoint reward{.Value = points, .GainPropList = ReadGains(gains)};
        bool isNew = StepMineRewardPoints.tryAdd(points, std::move(reward));
        if (!isNew) logError("Activity " + activity + " has two rewards for " + std::to_string(points) + " points");
    }
}

std::vector<std::shared_ptr<Data_Activity_Area>> Data_Activity::GetDataActivityAreaList() const {
    std::vector<std::shared_ptr<Data_Activity_Area>> areas;
    // The list is new but its pointers lead to the activity's own areas, so a change made through
    // them shows up here too.
    for (auto& [areaNo, area] : areas_) areas.push_back(area);
    return areas;
}

void Data_Activity::SetRewardPointStatus(int points, int status) {
    auto reward = StepMineRewardPoints.find(points);
    // Points without a reward are passed over silently.
    if (reward) reward->Record_Status = status;
}

// When one of the two numbers is missing, the other doesn't count either.
ExecutionProp Data_StepMine::Execution() const {
    auto parts = split(Attrs.Text(StepMineAttr::Execution), ",");
    auto opening = parseNumber<int>(trim(parts[0]));
    // The second part is touched only if there is one. "5, 20" gives 5 and 20, while "5" gives 0
    // and 0.
    auto victory = parts.size() > 1 ? parseNumber<int>(trim(parts[1])) : std::nullopt;
    return opening && victory ? ExecutionProp{*opening, *victory} : ExecutionProp();
}

}  // namespace pelagor
