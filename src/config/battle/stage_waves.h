// What one stage sends against the player: its tower, its groups of waves in their order,
// and how many stars time costs.
//
//     StageWaves stage(tables.BasicWaves, tables.BasicWaveMonsters);
//     if (stage.LoadNow(*GameMessageStatics::CreateWavePackSource(), StageWaves::FileName("1-1-1"))) …
#pragma once
#include "config/battle/waves.h"
#include "core/fixed_texts.h"

namespace pelagor {

struct WarShipSpec {
    int RoleCode = 0, Phase = 0, Level = 0;  // without a role there is no tower
    Data_CodeLevelList SkillList;
};

struct StageWaveAssemblyRecord {
    std::shared_ptr<const WaveGroupRecord> Group;
    std::vector<std::shared_ptr<const WaveMonsterList>> Monsters;  // of each of its waves
    int CycleLimit = 0;    // how often it comes at most; 0 is no limit
    int NextInterval = 0;  // milliseconds until the next group
    int Order = 0;         // below 0: it runs beside the others, all the time
};

struct StageStarRule {
    int SpendTime = 60, DeductStar = 1;  // from this second on, so many stars less
};

class StageWaves : public ConfigTableBase {
public:
    StageWaves(const WaveTable& groups, const WaveMonsterTable& monsters) : groups_(groups), monsters_(monsters) {}
    static std::string FileName(std::string_view stageWaves) { return std::string(StageWavePrefix).append(stageWaves); }

    WarShipSpec Warship;
    std::vector<StageWaveAssemblyRecord> Ordered, Background;
    std::vector<StageStarRule> StarRules;  // by time

    int AllStars() const;
    int Stars(int seconds) const;  // that are left then
    // What stands against the player at a spawner point, or anywhere: each kind of monster once.
    std::vector<WaveMonsterRecord> MonsterInfos(int spawnerPoint = -1) const;

private:
    bool Load(const TableSource& source, const std::string& fileName) override;
    StageWaveAssemblyRecord readAssembly(const StageWaveAssembly_XML& row) const;

    const WaveTable& groups_;
    const WaveMonsterTable& monsters_;
};

}  // namespace pelagor
