// Numbers and times that hold for the whole game.
#pragma once
#include "base/numbers.h"
#include "config/reading/config_table.h"
#include "core/global_state.h"

#include <string_view>
#include <unordered_map>

namespace pelagor {

// A time on a day of the week: "5|20:00:00" is Friday evening.
struct DateStampParser {
    int DayOfWeek = 0;                     // 0 is Sunday
    DateTime Time = DateTime::localNow();  // only its time of day counts

    void Parse(std::string_view text);  // what doesn't fit changes nothing
};

class GlobalParamTable : public ConfigTableBase {
public:
    enum Param {
        TeamSets = 1, TeamCells,
        ActionOfDay = 10, ActionUpdate = 12,
        StepMineHPCost = 16, StepMineHP,
        WeeklyWindow = 22
    };

    float GetParam(int code) const;
    int GetTeamSetsCount() const { return saturate<int>(GetParam(TeamSets)); }
    int GetTeamCellCount() const { return saturate<int>(GetParam(TeamCells)); }
    int GetActionLimitedOfDay() const { return saturate<int>(GetParam(ActionOfDay)); }
    int GetStepMine_HPCost() const { return saturate<int>(GetParam(StepMineHPCost)); }
    int GetStepMine_DefaultHP() const { return saturate<int>(GetParam(StepMineHP)); }
    DateTime GetTimeOfActionUpdate() const { return times().actionUpdate; }    // a time of day
    bool IsInWeeklyWindow(DateTime now = PGGlobal.CurrentServerTime()) const;  // when the endless activities rest

private:
    struct Times {
        DateTime actionUpdate;
        DateStampParser windowStart, windowEnd;
    };

    Times times() const {
        std::lock_guard guard(lock_);
        return times_;
    }
    bool Load(const TableSource& source, const std::string& fileName) override;

    std::unordered_map<int, float> numbers_;
    Times times_;
};

}  // namespace pelagor
