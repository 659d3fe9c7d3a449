// An activity and the ways into it, as the fairground shows them.
// What the player did stands in the tables' own records.
#pragma once
#include "base/delegate.h"
#include "config/world/activities.h"
#include "ui/items/goods_amount.h"

namespace pelagor {

enum class Message : int;

struct DataUI_Activity_Tab {
    std::shared_ptr<Data_Activity> SourcePlayerData;
    int Activity02_SaveAreaID = 0;       // where a go through the attic waits; 0: nowhere
    DateTime Activity02_SaveAreaIDTime;  // when the servers said so

    bool IsOpen() const;
    int Current_ActivityAction() const;  // free goes that are left
};

// One area of an activity, with opening times of its own.
struct DataUI_Activity {
    using Stage = std::shared_ptr<Data_WorldMap_Stage>;
    static constexpr int FixedLine = 1;  // whose stages are the difficulties
    std::shared_ptr<DataUI_Activity_Tab> ParentTab;
    std::shared_ptr<Data_Activity_Area> AreaData;

    const Data_Activity& Activity() const { return *ParentTab->SourcePlayerData; }
    bool IsStorm() const { return Activity().Category == ENUM_ActivityType::Endless; }
    bool IsWaiting() const { return AreaData->ID == ParentTab->Activity02_SaveAreaID; }  // with a go that isn't over

    int LimtPlayerLevel() const { return std::max(Activity().LimitedPlayerLevel, AreaData->LimitedPlayerLevel); }
    bool IsMeetPlayerLevel() const;
    bool CheckDateTime() const;  // whether the servers let anybody in now

    std::string LevelToString(Message words) const;
    std::string FrequencyTimeToString() const;  // "On Mondays 10:00~12:00"
    std::string DayToString() const;            // "2027-03-01~For good"

    std::vector<Stage> Stages() const;          // by their difficulty
    Stage EntryStage() const;                   // the first of them, or none
};

// The tickets that a go costs when none is free; Amount says how many. None where free goes are all there is.
std::optional<DataUI_GoodsItemAmount> TicketFor(const DataUI_Activity::Stage& stage);

// Lets the player in on a free go, or else for tickets, if he agrees. A player who can't go in hears why.
void EnterActivity(const DataUI_Activity& activity, const DataUI_Activity::Stage& stage, const Delegate<void()>& enter);

}  // namespace pelagor
