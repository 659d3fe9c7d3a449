// A go through the attic as the game shows it.
// The servers tell at once where things lie, but only after the press what they are.
//
//     auto cells = game.OpenCell(position, found);  // for the screen to turn over, in this order
#pragma once
#include "config/attic/go.h"
#include "config/world/world_map.h"

#include <map>

namespace pelagor {

struct DataUI_StepMine_Cell {
    static constexpr int Covered = -99;
    int int_Position = 0;
    int Code = Covered;  // 0 to -8 count the traps around it. A code above 0 says what was found
};

struct DataUI_StepMine_ItemType {
    int Code = 0;
    ENUM_StepMine_ItemType StepMineType{};
    std::string Name, UIDesc;  // UIDesc says what is in a find
    StageNumbers BattleStage;  // of monsters
};
std::optional<DataUI_StepMine_ItemType> GetStepMineType(int code, const ConfigTables& tables);
std::string_view AssetName(ENUM_StepMine_ItemType kind);

struct DataUI_StepMine_GameInfo {
    struct RewardItem {
        int Code = 0, Max_Count = 0, Current_Count = 0;
    };
    int GameID = 0;
    std::string ActivityName;
    int Max_Layer = 0, Current_Layer = 0;
    int Max_HP = 0, Current_HP = 0;
    int OpenCell_HP = 0;  // after the press that is still to be answered
    bool LastLayerEnd = false;
    std::vector<RewardItem> RewardItems;  // three at most
};

class DataUI_StepMine_AllGameInfo {
public:
    int AreaID = 0;
    DataUI_StepMine_GameInfo GameInfo;
    Planks MonsterStageIsBreaked;  // whose fight has been fought

    // What the servers send may be damaged: things off the floor, or on a plank that has one already, are left out.
    void Start(const Data_Activity_Area& area, const PlayerStepMineStairLayoutVo& layout,
               const GainedThings& collected);
    void EnterLayer(const PlayerStepMineStairLayoutVo& layout);  // all its planks are closed

    std::vector<DataUI_StepMine_Cell> OpenCell(int position, int found = -1);
    std::vector<DataUI_StepMine_Cell> GetDisplay() const;

private:
    AtticBoard board_;
    std::map<int, int> found_;  // by plank
};

}  // namespace pelagor
