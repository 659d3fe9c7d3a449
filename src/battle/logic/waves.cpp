/*
 * Decides in each frame whether a monster enters, and which portals are open. Update() asks the
 * current ordered group first and the background groups only if that yields nothing; a group
 * passes the question to one of its waves, whose timer goes through its states one call at a time.
 * The timers share one table of wanted portals, and the battle hears of changes only after all of
 * them have had their say.
 */
#include "battle/logic/waves.h"

#include "battle/logic/conditions.h"
#include "battle/manager/battle.h"

namespace pelagor {

constexpr float portalLead = 0.3f;  // seconds that a portal is open before anybody comes through it

void WaveGroupSpawnTimer::Reset() {
    // The portal can be open only after WaitsToOpen, and release() closes it after the last entry.
    // Closing it again here could shut it on another wave that uses the same point.
    bool isCutShort = state_ > WaitsToOpen && entry_ < monsters_.size();
    if (isCutShort) setPortal(false);
    state_ = Idle;
    beginEntry(0);
}

std::optional<WaveSpawnerHandle> WaveGroupSpawnTimer::NextMonster(const ConditionJudge& judge) {
    if (state_ == Idle) {
        schedule();
        return {};
    }
    // While the conditions don't hold, the state stands still but the clock runs on, so a time
    // that has passed meanwhile counts at once afterwards.
    if (!wave_.ConditionsHold(judge)) return {};
    if (state_ == Releases) return release();

    auto& clock = context_.Clock;
    if (state_ == WaitsToOpen && clock.Passed(opensAt_)) {
        setPortal(true);
        state_ = WaitsToRelease;
    } else if (state_ == WaitsToRelease && clock.Passed(releasesAt_)) {
        state_ = Releases;
    }
    return {};
}

void WaveGroupSpawnTimer::schedule() {
    // The upper bound is exclusive, hence the + 1. With a BeginTime of 2000 and a FloatTime of
    // 500, the portal opens after 2 s and the release begins 2.3 to 2.8 s after scheduling.
    float later = wave_.FloatTime > 0 ? float(random_.below(0, wave_.FloatTime + 1)) / 1000 : 0;
    opensAt_ = context_.Clock.After(float(wave_.BeginTime) / 1000);
    releasesAt_ = opensAt_ + portalLead + later;
    state_ = WaitsToOpen;
}

// Entries say which monster comes, and how many of it.
void WaveGroupSpawnTimer::beginEntry(std::size_t entry) {
    entry_ = entry;
    released_ = 0;
    entryBegins_ = true;
}

std::optional<WaveSpawnerHandle> WaveGroupSpawnTimer::release() {
    if (entry_ >= monsters_.size()) return {};
    auto& entry = monsters_[entry_];
    auto& clock = context_.Clock;

    // The first call for an entry only starts its delay and opens the portal; monsters come in
    // later calls.
    if (entryBegins_) {
        nextAt_ = clock.After(float(entry.BeginningDelay) / 1000);
        entryBegins_ = false;
        setPortal(true);
        return {};
    }
    if (!clock.Passed(nextAt_)) return {};

    if (released_ >= entry.Quantity) {
        beginEntry(entry_ + 1);
        if (entry_ == monsters_.size()) setPortal(false);
        return {};
    }

    ++released_;
    // After the last monster nextAt_ stays in the past, so the next call moves on without another
    // interval. With a Quantity of 3 and an interval of 1000, the waits between monsters add up to
    // 2 s.
    if (released_ < entry.Quantity) nextAt_ = clock.After(float(entry.DispatchInterval) / 1000);
    setPortal(true);  // another wave that uses it may have closed it
    return WaveSpawnerHandle{&entry, wave_.SpawnerPoint};
}

// ---- one group ----

WaveSpawner::WaveSpawner(BattleContext& context, SpawnStateTable& portals, const StageWaveAssemblyRecord& record)
    : context_(context), record_(record) {
    for (std::size_t i = 0; i < record.Monsters.size(); ++i)
        timers_.emplace_back(context, portals, record.Group->Waves[i], *record.Monsters[i]);
}

void WaveSpawner::Reset() {
    isOver_ = false;
    endsAt_.reset();
    for (auto& timer : timers_) timer.Reset();
}

std::optional<WaveSpawnerHandle> WaveSpawner::NextSpawn(const ConditionJudge& judge) {
    // The time of a group starts with the first question after a Reset(), not with the Reset()
    // itself.
    if (!endsAt_) {
        endsAt_ = context_.Clock.After(float(record_.Group->LimitTime) / 1000);
        turn_ = 0;
        return {};
    }
    if (timers_.empty() || context_.Clock.Passed(*endsAt_)) {
        // Reset() leaves this count alone, so CycleLimit applies to all passes together.
        ++passes_;
        isOver_ = true;
        return {};
    }

    auto& timer = timers_[turn_];
    // One wave is asked per call: with three waves, each gets every third call.
    turn_ = (turn_ + 1) % timers_.size();
    return timer.NextMonster(judge);
}

// ---- all groups ----

BattleWaveSystem::BattleWaveSystem(IPelagorBattleSystemManager& battle, const StageWaves& stage)
    : BattleSubsystemBase(battle.Context), battle_(battle), stage_(stage), judge_(BattleJudge(battle)) {
    for (auto& record : stage.Ordered) ordered_.emplace_back(context_, portals_, record);
    for (auto& record : stage.Background) background_.emplace_back(context_, portals_, record);
}

void BattleWaveSystem::Update() {
    if (auto handle = next()) {
        auto& monster = *handle->Monster;
        battle_.SpawnWaveMonster(monster.RoleCode, monster.Level, monster.Phase, monster.SkillList,
                                 handle->SpawnerPoint);
    }
    showPortals();
}

void BattleWaveSystem::showPortals() {
    for (auto& [point, isOpen] : portals_) {
        // A point that is new here counts as closed. Since only the final wish of a frame is
        // compared, a portal that one wave closes and another reopens in the same frame doesn't
        // flicker.
        bool wasOpen = std::exchange(shownPortals_[point], isOpen);
        if (isOpen != wasOpen) battle_.SetMonsterPortal(point, isOpen);
    }
}

// Monsters from the background wait while one from the ordered groups enters.
std::optional<WaveSpawnerHandle> BattleWaveSystem::next() {
    if (auto handle = nextInOrder()) return handle;

    for (auto& spawner : background_) {
        if (spawner.IsOver()) spawner.Reset();
        // Each background group may deliver in the same frame, but only one monster leaves the
        // queue per call: three that arrive together enter over at least three frames.
        if (auto handle = spawner.NextSpawn(judge_)) waiting_.push_back(*handle);
    }
    if (waiting_.empty()) return {};

    auto handle = waiting_.front();
    waiting_.pop_front();
    return handle;
}

std::optional<WaveSpawnerHandle> BattleWaveSystem::nextInOrder() {
    if (current_ >= ordered_.size() || !context_.Clock.Passed(nextGroupAt_)) return {};

    auto& spawner = ordered_[current_];
    // A group that has used up its passes is skipped without being asked, though its NextInterval
    // still delays the group after it.
    if (!spawner.IsOver() && !spawner.LimitReached()) return spawner.NextSpawn(judge_);

    spawner.Reset();
    nextGroupAt_ = context_.Clock.After(spawner.NextInterval());
    if (++current_ == ordered_.size()) {
        current_ = 0;
        ++cycles_;
    }
    return {};
}

}  // namespace pelagor
