// Timed events beside the world map, with areas and stages of their own. Some are a mine that is dug out step by step.
#pragma once
#include "config/reading/code_table.h"
#include "config/reading/items.h"
#include "config/world/release_times.h"
#include "config/world/world_map.h"

namespace pelagor {

// One kind of thing that lies in a mine.
struct Data_Activity_StepMineProp {
    int ThingsCode = 0;
    std::string Name;
    int Qty = 0, Allocate = 0;
};

struct Data_Activity_StepMine {
    int Stairs = 0, Row = 0, Column = 0;
    std::vector<Data_Activity_StepMineProp> Items;
};

struct Data_StepMineRewardPoint {
    int Value = 0;  // the points that it needs
    int Record_Status = 1;
    std::vector<Data_GainProperty> GainPropList;
};

struct Data_SurvivalRankRewardRank {
    int StartRank = 0, EndRank = 0;
    std::vector<Data_GainProperty> GainPropList;
};

enum class ENUM_ActivityType { General = 1, StepMine, Endless };

class Data_Activity_Area : public Data_WorldMap_Area, public ReleaseTimes {
public:
    std::string RuleInfo, UIImageName;
    int ImageCode = 0;
    std::optional<Data_Activity_StepMine> StepMine;

    void SetupData(const Area_XML& row);
};

class Data_Activity : public ReleaseTimes, public WorldMapAreas {
public:
    int Code = 0;
    ENUM_ActivityType Category{};
    std::string Name, IconName, EntryIconName, RuleInfo;
    int TagNo = 0, MaxEntryTimes = 0;
    int PointCode = -1;
    OrderedMap<int, Data_StepMineRewardPoint> StepMineRewardPoints;  // by their points
    std::vector<Data_SurvivalRankRewardRank> SurvivalRankRewardRankList;
    int Record_EntryCount = 0, Record_Status = 0;  // the player's

    std::shared_ptr<Data_WorldMap_Area> GetArea(int areaNo) const override { return areas_.get(areaNo); }
    std::vector<std::shared_ptr<Data_Activity_Area>> GetDataActivityAreaList() const;

    void SetupData(const Activity_XML& row);
    void SetRecord(const PlayerActivityStatusVo& status) {
        Record_EntryCount = status.Entry_Count;
        Record_Status = status.Status;
    }
    void SetRewardPointStatus(int points, int status);

private:
    void readPointRewards(const StepMineReward_XML& rewards, const std::string& activity);

    OrderedMap<int, std::shared_ptr<Data_Activity_Area>> areas_;
};

class ActivityTable : public CodeTable<Activity_XML, Data_Activity> {
public:
    ActivityTable() : CodeTable("activities", {.ReportsRepeated = true}) {}
    auto GetActivity(int code) const { return Get(code); }
    auto GetActivityList() const { return All(); }
};

// What can be dug out of a mine.
struct StepMineAttr {
    enum : int { Code = 20000, Name, IconType, ReleatedStage = 20004, GainThings = 20006, Execution };
};
extern const AttrSchema StepMineAttrs;

// How a thing changes the player's strength when it is found, and when its fight is won.
struct ExecutionProp {
    int Opening = 0, Victory = 0;
};

class Data_StepMine : public Item<StepMineAttrs> {
public:
    std::string Name() const { return Attrs.Text(StepMineAttr::Name); }
    int IconType() const { return Attrs.Whole(StepMineAttr::IconType); }
    std::string ReleatedStage() const { return Attrs.Text(StepMineAttr::ReleatedStage); }
    std::vector<CodeValuePair> GainThingsList() const { return Attrs.Pairs(StepMineAttr::GainThings); }
    ExecutionProp Execution() const;
};

class StepMineTable : public CodeTable<Family_XML, Data_StepMine> {
public:
    StepMineTable() : CodeTable("types", {.ReportsRepeated = true}) {}
    auto GetStepMine(int code) const { return Get(code); }
    auto GetStepMineList() const { return All(); }
};

}  // namespace pelagor
