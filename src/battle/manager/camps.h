// One side of a battle: its cards, its supply ship and its roles.
#pragma once
#include "battle/manager/cards.h"
#include "battle/manager/supply_ship.h"
#include "battle/role.h"
#include "battle/subsystem.h"

namespace pelagor {

enum class StateKind;

class BattleRoleRoster : public BattleSubsystemBase, public Living {
public:
    // Without a battle nobody can be summoned.
    BattleRoleRoster(BattleContext& context, IPelagorBattleSystemManager* battle, int camp);

    void AddRole(IRole& role);
    virtual void UpdateAgainst(const RoleList& opponents);
    void Update() override;                            // while nobody fights
    void Release() override;
    void EnterWinningState();
    void EnterLosingState();

    const RoleList& AllRoles() const { return all_; }  // fallen ones too, until they are gone
    const RoleList& LiveRoles() const { return live_; }
    IRole* Battletower() const { return tower_; }
    bool HasTroops() const { return live_.size() > (tower_ ? 1u : 0u); }  // anybody besides the tower
    bool IsLost() const { return isLost_; }
    int DispatchedCount() const { return dispatched_; }
    int DeathsCount() const { return deaths_; }
    int Score() const { return score_; }               // the power that this side has lost
    float PushRate() const { return pushRate_; }       // of its foremost role: 0 at the player's tower, 1 at the other
    int GetDispatchedCountByCode(int code) const;
    int GetLiveCountByCode(int code) const;
    int GetDeathsCountByCode(int code) const;

private:
    void addLiveRole(IRole& role);
    void strikePose(StateKind pose);
    void onDeath(IRole& role);
    void onDestroy(IRole& role);
    void summon(IRole& by, int code, int level, Vec3 position, int camp);
    void summonAround(IRole& role, int code, int level, int count);
    void replace(IRole& role, int code, int level, int camp);
    void gainSupplies(IRole& role, float rate, int times);

    IPelagorBattleSystemManager* battle_;
    int camp_;
    RoleList all_;
    RoleList live_;
    std::map<int, int> dispatchedByCode_, deathsByCode_;
    IRole* tower_ = nullptr;
    bool isLost_ = false;
    int dispatched_ = 0;
    int deaths_ = 0;
    int score_ = 0;
    float pushRate_ = 0;
};

// Shows what roles can do, without a battle.
class PreviewRoleRoster : public BattleRoleRoster {
public:
    explicit PreviewRoleRoster(BattleContext& context, int camp = PlayerCamp)
        : BattleRoleRoster(context, nullptr, camp) {}
    void UpdateAgainst(const RoleList& opponents) override;
};

class BattleCamp {
public:
    BattleCamp(IPelagorBattleSystemManager& battle, int camp, const Data_FightCardAssembly* team);

    BattleFightCardDeck Deck;
    SupplyShipBattleState SupplyShip;
    BattleRoleRoster Roster;

    void LeadUpdate(const BattleRoleRoster& opponents);
    void UpdatePushRate();
    bool IsCannonReady() const;
    void LaunchCannon();

private:
    bool isCannonLoaded() const;

    BattleContext& context_;
    double nextCannon_ = 0;
    bool hasMetSomebody_ = false;                      // besides the tower, which isn't worth the first shot
};

}  // namespace pelagor
