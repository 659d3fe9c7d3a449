// The enemy's waves: which monster comes when, and where. Groups of waves come one after another, for as long as each
// may take; some run alongside them all the time. At most one monster enters in a frame.
#pragma once
#include "battle/subsystem.h"
#include "config/battle/stage_waves.h"

#include <deque>
#include <optional>

namespace pelagor {

class IPelagorBattleSystemManager;

using SpawnStateTable = std::map<int, bool>;  // which portals the waves want open, by spawner point

struct WaveSpawnerHandle {
    const WaveMonsterRecord* Monster;
    int SpawnerPoint;
};

// One wave while it runs: its portal opens, then its monsters come, one after another.
class WaveGroupSpawnTimer {
public:
    WaveGroupSpawnTimer(BattleContext& context, SpawnStateTable& portals, const WaveRecord& wave,
                        const WaveMonsterList& monsters)
        : context_(context),
          portals_(portals),
          wave_(wave),
          monsters_(monsters.Monsters),
          random_(context.Chance.fork()) {}

    void Reset();
    std::optional<WaveSpawnerHandle> NextMonster(const ConditionJudge& judge);

private:
    void schedule();
    void beginEntry(std::size_t entry);
    std::optional<WaveSpawnerHandle> release();
    void setPortal(bool isOpen) { portals_[wave_.SpawnerPoint] = isOpen; }

    BattleContext& context_;
    SpawnStateTable& portals_;
    const WaveRecord& wave_;
    const std::vector<WaveMonsterRecord>& monsters_;
    Random random_;

    enum { Idle, WaitsToOpen, WaitsToRelease, Releases } state_ = Idle;
    double opensAt_ = 0;
    double releasesAt_ = 0;
    double nextAt_ = 0;

    std::size_t entry_ = 0;
    int released_ = 0;  // of this entry
    bool entryBegins_ = true;
};

// One group of the stage. Its waves run side by side and take turns, until its time is over.
class WaveSpawner {
public:
    WaveSpawner(BattleContext& context, SpawnStateTable& portals, const StageWaveAssemblyRecord& record);

    std::optional<WaveSpawnerHandle> NextSpawn(const ConditionJudge& judge);
    bool IsOver() const { return isOver_; }  // this time; Reset() begins anew
    bool LimitReached() const { return record_.CycleLimit > 0 && passes_ >= record_.CycleLimit; }
    float NextInterval() const { return float(record_.NextInterval) / 1000; }
    void Reset();

private:
    BattleContext& context_;
    const StageWaveAssemblyRecord& record_;
    std::vector<WaveGroupSpawnTimer> timers_;
    std::optional<double> endsAt_;
    std::size_t turn_ = 0;
    int passes_ = 0;
    bool isOver_ = false;
};

class BattleWaveSystem : public BattleSubsystemBase {
public:
    BattleWaveSystem(IPelagorBattleSystemManager& battle, const StageWaves& stage);  // the stage outlasts it

    void Update() override;
    int WaveCycleCount() const { return cycles_; }                  // how often all groups have had their turn
    int Stars(int seconds) const { return stage_.Stars(seconds); }  // that can still be won
    const WarShipSpec& Warship() const { return stage_.Warship; }

private:
    std::optional<WaveSpawnerHandle> next();
    std::optional<WaveSpawnerHandle> nextInOrder();
    void showPortals();

    IPelagorBattleSystemManager& battle_;
    const StageWaves& stage_;
    ConditionJudge judge_;
    std::vector<WaveSpawner> ordered_;
    std::vector<WaveSpawner> background_;
    std::deque<WaveSpawnerHandle> waiting_;  // from the background
    SpawnStateTable portals_, shownPortals_;

    std::size_t current_ = 0;                // in ordered_
    double nextGroupAt_ = 0;
    int cycles_ = 0;
};

}  // namespace pelagor
