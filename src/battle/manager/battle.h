// One battle: two camps, all that flies between them, and who wins. What is fought, and by whom, its setup says.
//
//     IPelagorBattleSystemManager battle(context, {.Teammates = team, .Stage = stage});
//     battle.SetBattleMapHandler(&map);
//     battle.SpawnSoldierBattletower();
//     battle.SpawnMonsterBattletower();
//     battle.BeginFight(power, done);
//     while (…) StepBattle(battle, seconds);      // each frame
#pragma once
#include "base/delegate.h"
#include "battle/manager/camps.h"
#include "battle/manager/hub.h"
#include "battle/map.h"
#include "battle/spawning.h"

namespace pelagor {

class BattleWaveSystem;
class StageWaves;
class System_BattleAI;
struct AITroop;

enum class ENUM_BattleType { General, Activity, PlayerFight, Specified };

struct BattleResult {
    bool Victory = false;
    int Seconds = 0;
    int DeathsCount = 0;
    int DispatchedCount = 0;
};

// What a battle tells the servers. The class that carries it there knows which stage is fought.
// The servers may answer after the battle's end, or never.
class IBattleServer {
public:
    virtual ~IBattleServer() = default;
    virtual void StartFight(int power, Delegate<void(bool)> done) = 0;
    virtual void EndFight(const BattleResult& result) = 0;
};

struct BattleSetup {
    ENUM_BattleType Type = ENUM_BattleType::General;
    std::shared_ptr<const Data_FightCardAssembly> Teammates = {};
    std::shared_ptr<const Data_FightCardAssembly> Enemies = {};  // only between players; monsters come in waves
    std::shared_ptr<const StageWaves> Stage = {};                // none between players
    std::shared_ptr<const AITroop> TeammateMind = {};            // plays when the player lets it
    std::shared_ptr<const AITroop> EnemyMind = {};
    const ISkillProvider* PlayerSkills = nullptr;                // by id; none: soldiers have no skills of their own
    IBattleServer* Server = nullptr;                             // none: nobody is told, and fights begin at once
};

class IPelagorBattleSystemManager : public Living {
public:
    IPelagorBattleSystemManager(BattleContext& context, BattleSetup setup);
    ~IPelagorBattleSystemManager() override;

    BattleContext& Context;
    BattleFactoryHub Hub;
    RoleSpawnContext Spawner;
    BattleCamp& Camp(int camp) { return *camps_[camp]; }                     // PlayerCamp or EnemyCamp
    const BattleCamp& Camp(int camp) const { return *camps_[camp]; }
    ENUM_BattleType BattleType() const { return setup_.Type; }

    // ---- wiring ----
    void SetBattleMapHandler(IUI_BattleMapHandler* map) { map_ = map; }
    bool SpawnSoldierBattletower();
    bool SpawnMonsterBattletower();
    void BeginFight(int power, Delegate<void(bool)> done);

    // ---- each frame ----
    bool IsFighting() const { return isBegun_ && !isVictory_ && !isDefeat_; }
    bool IsVictory() const { return isVictory_; }
    bool IsDefeat() const { return isDefeat_; }
    void UpdateIdle();                                                       // before the fight, and after its end
    void UpdateFighting();

    // ---- what the player, the enemy and the waves can do ----
    bool DispatchSoldier(IFightCard& card) { return card.RequestDispatch(dispatchSpawner()); }
    void SetFocusPathIndex(int spawnerIndex) { focusPath_ = spawnerIndex; }  // or AnySpawner
    bool DispatchFightCard(IFightCard& card, int spawnerIndex, int camp);
    IRole* GenerateSoulStone(int skillID, Vec3 position, Vec3 facing);
    bool UpgradeSupplyShip(int camp);
    void LaunchBattletowerCannon(int camp) { Camp(camp).LaunchCannon(); }
    void SetBattleAutomatically(bool isAutomatic) { isAutomatic_ = isAutomatic; }
    void InformServerGameOver();                                             // the player gives up
    bool SpawnWaveMonster(int code, int level, int phase, const Data_CodeLevelList& skills, int spawnerIndex);
    bool SpawnRoleOnMiddlePath(int code, int level, int phase, Vec3 position, int spawnerIndex, int camp);
    void SetMonsterPortal(int spawnerIndex, bool isOpen);

    // ---- what screens, conditions and the enemy's mind ask ----
    int FocusPathIndex() const { return focusPath_; }
    float GameTime() const { return float(gameTime_); }                      // seconds of the fight
    void SetGameTime(int seconds) { if (seconds) gameTime_ = seconds; }      // as the server counts them
    float DisplayGameTime() const;                                           // between players, what is left
    int GetGameStar() const;                                                 // that can still be won
    int StageWaveCycleCount() const;
    float GetBattletowerHPPercent(int camp) const;
    int GetBattletowerCurrentHP(int camp) const;
    int TeammateScore() const { return Camp(EnemyCamp).Roster.Score(); }     // the power that was struck down
    int EnemyScore() const { return Camp(PlayerCamp).Roster.Score(); }

    Event<> OnSupplyShipUpgraded;
    Event<bool> OnBattletowerCannonStatusChanged;                            // ready or not
    Event<bool> OnEnded;                                                     // won or lost; servers answer later

private:
    void onBegun(bool isAccepted);
    void processLeadUpdate();
    void moveEntrances();
    void updateMinds();
    void checkBattletowerCannon();
    std::optional<bool> findWinner() const;                                  // whether it is the player
    void end(bool isVictory);
    BattleResult result() const;
    int dispatchSpawner();
    bool enter(IRole* role);
    bool spawnDeckTower(SpawnPoint at);

    BattleSetup setup_;
    std::unique_ptr<BattleCamp> camps_[2];
    std::unique_ptr<BattleWaveSystem> waves_;
    std::unique_ptr<System_BattleAI> minds_[2];
    IUI_BattleMapHandler* map_ = nullptr;
    Delegate<void(bool)> beginFightCallback_;
    Random random_;

    int focusPath_ = AnySpawner;
    double gameTime_ = 0;
    double nextMindUpdate_ = 0;
    double nextCannonCheck_ = 0;

    bool isBegun_ = false;
    bool isVictory_ = false;
    bool isDefeat_ = false;
    bool isAutomatic_ = false;
    bool isCannonReady_ = false;
};

// One frame, in steps that are always equally long: a battle comes out the same at every frame rate.
void StepBattle(IPelagorBattleSystemManager& battle, float seconds);

}  // namespace pelagor
