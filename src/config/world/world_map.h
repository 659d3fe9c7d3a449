// The world map: areas with lines of stages, what they give, and how far the player has come.
// Activities have such areas of their own.
#pragma once
#include "config/reading/rows.h"
#include "net/records.h"

#include <map>
#include <memory>

namespace pelagor {

inline constexpr int NightArea = 100;  // added to an island's number: the same one by night

enum class ENUM_WorldMap_AreaStatus { Processing = 120, Pass, Clearance, Locked };
enum class ENUM_WorldMap_StageStatus { Locked = 109, Opened, Pass };
enum class ENUM_WorldMap_RewardStatus { Unavailable = 1, Available, Obtained };
enum class ENUM_GainCategoryType { General, FirstPass };

struct Data_GainProperty {
    int Code = 0;
    float Probability = 0;
    int Qty = 0, Min_qty = 0, Max_qty = 0;
    ENUM_GainCategoryType Category = ENUM_GainCategoryType::General;
};
std::vector<Data_GainProperty> ReadGains(const std::vector<GainProp_XML>& rows);

// Area, line and stage of "1-2-5"; -1 for what is missing.
struct StageNumbers {
    int Area = -1, Line = -1, Stage = -1;
    static StageNumbers SplitStageCode(std::string_view code);
};

class Data_WorldMap_Stage {
public:
    int ID = 0;
    int NodeIndex = 0, LineIndex = 0, StageIndex = 0;  // area, line and stage
    int ActionCost = 0;
    int EntryThingsCode = 0, EntryThingsQty = 0;
    std::string AssemblyCode;  // its waves
    std::string SceneCode, Name, UIDesc;
    std::vector<Data_GainProperty> GainPropList;
    int StarCount = 0;  // the best result

    void SetupData(const Stage_XML& row);
    ENUM_WorldMap_StageStatus Status() const;
    void SetStatus(int status) { status_ = status; }
    void RaiseStarCount(int stars) { StarCount = std::max(StarCount, stars); }
    std::vector<Data_GainProperty> GetSortedGainPropList() const;  // everyday gains first, each thing once

private:
    int status_ = 0;
};

class Data_WorldMap_Line {
public:
    int LineNo = -1;
    std::string Name;
    std::map<int, std::shared_ptr<Data_WorldMap_Stage>> StageList;
    std::vector<Data_GainProperty> GainPropList;
    ENUM_WorldMap_RewardStatus RewardReceivedStatus = ENUM_WorldMap_RewardStatus::Unavailable;

    void SetupData(const Line_XML& row);
    std::shared_ptr<Data_WorldMap_Stage> GetStage(int stageNo) const;
    int GetTotalStarCount() const;
};

struct Data_WorldMap_StarRewards {
    int StarNum = 0;
    int GainThingsCode = 0, Qty = 0;
    ENUM_WorldMap_RewardStatus Record_RewardStatus = ENUM_WorldMap_RewardStatus::Unavailable;
};

class Data_WorldMap_Area {
public:
    int ID = -1;
    std::string Name;
    ENUM_WorldMap_AreaStatus Record_Status = ENUM_WorldMap_AreaStatus::Locked;
    std::map<int, std::shared_ptr<Data_WorldMap_Line>> LineList;
    std::map<int, Data_WorldMap_StarRewards> StarRewards;  // by the stars that they need

    int Code() const { return ID; }
    void SetupData(const Area_XML& row);

    std::shared_ptr<Data_WorldMap_Line> GetLine(int lineNo) const;
    std::shared_ptr<Data_WorldMap_Stage> GetStage(int lineNo, int stageNo) const;
    int GetAllLineTotalStarCount() const;

    void SetRecordStatus(ENUM_WorldMap_AreaStatus status, bool seen);
    bool CheckNewRecordStatus(bool seen);  // whether it changed since it was last seen
    void SetStarRewardStatus(int starCount, ENUM_WorldMap_RewardStatus status);
    void RefreshStarRewards();  // those that the player has the stars for become available

private:
    ENUM_WorldMap_AreaStatus lastStatus_ = ENUM_WorldMap_AreaStatus::Locked;
};

// Finds what codes and numbers name, and takes in what the servers say of the player's progress.
class WorldMapAreas {
public:
    virtual ~WorldMapAreas() = default;
    virtual std::shared_ptr<Data_WorldMap_Area> GetArea(int areaNo) const = 0;
    std::shared_ptr<Data_WorldMap_Line> GetLine(int areaNo, int lineNo) const;
    std::shared_ptr<Data_WorldMap_Stage> GetStage(int areaNo, int lineNo, int stageNo) const;

    // The first two give what they changed. With `seen`, CheckNewRecordStatus() doesn't report the areas as changed.
    std::vector<std::shared_ptr<Data_WorldMap_Area>> ApplyMapAreas(const std::vector<PlayerMapArea>& areas,
                                                                   bool seen) const;
    std::vector<std::shared_ptr<Data_WorldMap_Stage>> ApplyStages(const std::vector<PlayerStageVo>& stages) const;
    void ApplyLineReward(const PlayerLineRewardReceiveVO& reward) const;
    void ApplyWorldMap(const std::vector<PlayerMapArea>& areas, const std::vector<PlayerStageVo>& stages,
                       const std::vector<PlayerLineRewardReceiveVO>& lineRewards) const;
};

}  // namespace pelagor
