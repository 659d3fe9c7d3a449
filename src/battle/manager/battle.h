// One battle: two camps, all that flies between them, and who wins. Three kinds of it differ in who fights.
//
//     GeneralBattle battle(context, {.teammates = team, .stageWaves = "1-1-1"});
//     battle.SetBattleMapHandler(map);
//     battle.SpawnSoldierBattletower(), battle.SpawnMonsterBattletower();
//     battle.BeginFight(stage, power, done);
//     while (…) stepBattle(battle, seconds);      // each frame
#pragma once
#include "base/delegate.h"
#include "battle/manager/camps.h"
#include "battle/manager/hub.h"
#include "battle/map.h"
#include "battle/spawning.h"

namespace pelagor {

class BattleWaveSystem;
class System_BattleAI;

enum class ENUM_BattleType { General, Activity, PlayerFight, Specified };

struct ActivityParamData {
    int ActivityCategory = -1, ActivityCode = -1, ActivityGameID = -1, ActivityStepMinePos = -1;
};

struct BattleResult {
    bool Victory = false;
    int Seconds = 0, DeathsCount = 0, DispatchedCount = 0, ActivityCode = -1;
};

// What a battle tells the servers. They may answer after its end, or never.
class IBattleServer {
public:
    virtual ~IBattleServer() = default;
    virtual void StartFight(int stage, int power, int activityCode, Delegate<void(bool)> done) = 0;
    virtual void StartStepMineFight(int game, int position, int power, Delegate<void(bool)> done) = 0;
    virtual void EndFight(const BattleResult& result) = 0;
    virtual void ChangeFightSpeed(float speed) = 0;
};

// Who fights, and where. What it points to outlasts the battle.
struct BattleSetup {
    ENUM_BattleType type = ENUM_BattleType::General;
    std::shared_ptr<const Data_FightCardAssembly> teammates, enemies;  // enemies: of a fight between players
    std::string stageWaves;                                            // the name of the stage's waves
    const ISkillProvider* playerSkills = nullptr;                      // by id; none: the player's soldiers have no skills of their own
    IBattleServer* server = nullptr;                                   // none: nobody is told, and fights begin at once
};

class IPelagorBattleSystemManager : public Living {
public:
    IPelagorBattleSystemManager(BattleContext& context, BattleSetup setup);
    ~IPelagorBattleSystemManager() override;

    BattleContext& Context;
    BattleFactoryHub Hub;
    RoleSpawnContext Spawner;
    BattleCamp& Camp(int camp) { return *camps_[camp]; }               // 0 is the player's
    const BattleCamp& Camp(int camp) const { return *camps_[camp]; }
    ENUM_BattleType BattleType() const { return setup_.type; }

    // ---- wiring ----
    void SetBattleMapHandler(IUI_BattleMapHandler* map) { map_ = map; }
    void SetActivityParamData(const ActivityParamData& activity) { activity_ = activity; }
    bool SpawnSoldierBattletower();
    virtual bool SpawnMonsterBattletower() = 0;
    void BeginFight(int stage, int power, Delegate<void(bool)> done);

    // ---- each frame ----
    bool IsFighting() const { return isBegun_ && !isVictory_ && !isDefeat_; }
    bool IsVictory() const { return isVictory_; }
    bool IsDefeat() const { return isDefeat_; }
    void UpdateIdle();                                                 // before the fight, and after its end
    void UpdateFighting();
    void UpdatePushRate();

    // ---- what the player, the enemy and the waves can do ----
    bool DispatchSoldier(IFightCard& card);
    void SetFocusPathIndex(int spawnerIndex) { focusPath_ = spawnerIndex; }  // -1: any path
    bool DispatchFightCard(const IFightCard& card, int spawnerIndex, int camp);
    IRole* GenerateSoulStone(int skillID, Vec3 position, Vec3 facing);
    bool UpgradeSupplyShip(int camp);
    void LaunchBattletowerCannon(int camp) { Camp(camp).LaunchCannon(); }
    virtual void SetBattleAutomatically(bool) {}
    void ChangeBattleSpeed(float speed);
    void InformServerGameOver();                                       // the player gives up
    bool SpawnWaveMonster(int code, int level, int phase, const Data_CodeLevelList& skills, int spawnerIndex);
    bool SpawnRoleOnMiddlePath(int code, int level, int phase, Vec3 position, int spawnerIndex, int camp);
    void SetMonsterPortal(int spawnerIndex, bool isOpen);

    // ---- what screens, conditions and the enemy's mind ask ----
    float GameTime() const { return float(gameTime_); }                // seconds of the fight
    void SetGameTime(int seconds) { if (seconds) gameTime_ = seconds; }
    virtual float DisplayGameTime() const { return GameTime(); }
    virtual int GetGameStar() { return 0; }                            // that can still be won
    virtual int StageWaveCycleCount() const { return 0; }
    float GetBattletowerHPPercent(int camp) const;
    int GetBattletowerCurrentHP(int camp) const;
    int TeammateScore() const { return Camp(1).Roster.Score(); }       // the power that was struck down
    int EnemyScore() const { return Camp(0).Roster.Score(); }

    Event<> OnSupplyShipUpgraded;
    Event<bool> OnBattletowerCannonStatusChanged;                      // ready or not
    Event<bool> OnEnded;                                               // won or lost, before the servers know

protected:
    virtual void ProcessLeadUpdate();
    virtual void CheckGameSituation();
    void RegisterIntervalSystem(BattleSubsystemBase& system);          // updated twice a second
    void UnregisterIntervalSystem(BattleSubsystemBase& system);
    void decide(bool isVictory) { isVictory_ = isVictory, isDefeat_ = !isVictory; }

    BattleSetup setup_;
    IUI_BattleMapHandler* map_ = nullptr;

private:
    std::unique_ptr<BattleCamp> camps_[2];
    std::optional<ActivityParamData> activity_;
    std::vector<BattleSubsystemBase*> intervalSystems_;
    int focusPath_ = -1;
    double gameTime_ = 0, nextInterval_ = 0, nextCannonCheck_ = 0;
    bool isBegun_ = false, isVictory_ = false, isDefeat_ = false, isCannonReady_ = false;
};

// One frame, with all that belongs to it in its order.
void stepBattle(IPelagorBattleSystemManager& battle, float seconds);

}  // namespace pelagor
