// The player's teams, world map, illustrations and activities.
#pragma once
#include "net/records_property.h"

namespace pelagor {

struct PlayerConfigTeam {
    int Assemblys_visible_limit = 0;
    int Sets_limit = 0;
    int BattleTower = 0;  // its entity's ID, the same for all teams
    int DefaultTeamOrder = 0;
    int Fight_Power = 0;
    static const Fields fields;
};

// One place of a team. -1 leaves it empty.
struct FightCardSet {
    int Order = 0, RoleID = 0, SkillID = 0;
    static const Fields fields;
};

struct FightCardAssemblly {
    int Id = 0;
    std::string Desc;
    int Order = 0;  // from 1
    int Fight_Power = 0;
    std::vector<FightCardSet> Sets;
    static const Fields fields;
};

struct PlayerFightCardVO {
    std::optional<PlayerConfigTeam> PlayerConfig_Team;
    std::vector<FightCardAssemblly> Assembllys;
    static const Fields fields;
};

struct FightCardSupplyShip {
    int Init_rsc = 0, Lot_rsc = 0, Unit_time = 0, Max_rsc = 0;
    int Max_upgrade = 0, Upgrade_rsc_add = 0, Upgrade_unit_time = 0, Upgrade_max_rsc = 0;
    int Upgrade_need_rsc = 0, Upgrade_need_rsc_delta = 0;
    static const Fields fields;
};

struct PlayerMapAreaStarReceiveStatus {
    int Star_Qty = 0;  // the stars that the reward needs, by which it is known
    int Status = 0;
    static const Fields fields;
};

struct PlayerMapArea {
    std::string Area_Type;  // the area's number
    int Status = 0;
    std::vector<PlayerMapAreaStarReceiveStatus> Star_Receive_Status;
    static const Fields fields;
};

struct PlayerStageVo {
    std::string Line_Code;   // "area-line"
    std::string Stage_Code;  // "area-line-stage"
    int Status = 0;
    int Stars = 0;
    static const Fields fields;
};

struct PlayerLineRewardReceiveVO {
    std::string Line_Code;
    DateTime Receive_Dt;  // without one the reward waits to be received
    static const Fields fields;
};

// An area in full. The client has these from its own tables.
struct BarrierVo {
    int ID = 0;
    std::string Name, Code, IconFile;
    int XCoord = 0, YCoord = 0, ZCoord = 0, Order = 0, Status = 0;
    std::string Scene, Description;
    std::vector<StageGainPropertyVo> StageGain;
    static const Fields fields;
};

struct BarrierLineVo {
    int LineID = 0;
    std::string Name, Code;
    std::vector<BarrierVo> Barriers;
    static const Fields fields;
};

struct AtlasVo {
    int AtlasType = 0;
    std::string Name, Code, Prefab;
    int XCoord = 0, YCoord = 0, ZCoord = 0, Status = 0, Order = 0;
    std::vector<BarrierLineVo> Lines;
    static const Fields fields;
};

// One chapter of the illustration collection.
struct PlayerAtlasSectionVo {
    std::string Code;
    std::vector<EntityVo> Atlas_sets, Atlas;
    static const Fields fields;
};

struct PlayerAreaStatusVo {
    std::string Code;
    int Status = 0;
    static const Fields fields;
};

struct PlayerActivityStatusVo {
    std::string Code;
    int Status = 0, Entry_Count = 0;
    std::vector<PlayerAreaStatusVo> Areas;
    static const Fields fields;
};

struct PlayerActivityStagesVo {
    std::string Code;
    std::vector<PlayerMapArea> atlases;
    std::vector<PlayerStageVo> stages;
    std::vector<PlayerLineRewardReceiveVO> line_receive;
    static const Fields fields;
};

struct StepMinePointRewardReceiveStatusVo {
    std::string Activity_code;
    int Point = 0;  // the points that the reward needs, by which it is known
    int Status = 0;
    static const Fields fields;
};

struct OpenedStepMineCellVo {
    int Coordinate = 0;
    std::string Type;
    int IsBroken = 0;  // 1: the monsters in it are beaten
    static const Fields fields;
};

struct PlayerStepMineStairLayoutVo {
    int Stair = 0;
    Array<int> Cell_Coordinates;
    std::vector<OpenedStepMineCellVo> OpenedCells;
    static const Fields fields;
};

struct PlayerStepMineCellLayoutVo {
    int Row = 0, Column = 0;
    std::string Type_Code, Opened, MonsterStageIsBreaked;
    static const Fields fields;
};

struct PlayerSurvivalRankVo {
    int Rank = 0, Player_ID = 0;
    std::string Player_Name;
    int Survival_time = 0;
    static const Fields fields;
};

}  // namespace pelagor
