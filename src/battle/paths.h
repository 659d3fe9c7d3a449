// The map of a battle as the simulation knows it: lines of paths from the player's tower to the other one, and the
// spawners from which roles enter them.
//
//     BattleMap map(context, *plans.GetMap("Banks"));
//     battle.SetBattleMapHandler(&map);
#pragma once
#include "battle/context.h"
#include "battle/map.h"
#include "battle/map_plan.h"
#include "engine/motion/way.h"

#include <deque>
#include <limits>

namespace pelagor {

enum class PathNodeDirection { Forward, Reverse };  // as soldiers walk, and as monsters do

// How much of a line the soldiers hold. They tell how far they have come.
// The monster that is furthest ahead pushes them back.
class BattlePushLineCalculator {
public:
    float PushRate() const { return forward_ == none ? 0 : std::min(forward_, reverse_); }
    void ResetReversePushRate() { reverse_ = -none; }  // in every frame
    void ResetSoldierPushRate() { forward_ = none; }
    void UpdateForwardPushRate(float rate) { forward_ = std::max(forward_, rate); }
    void UpdateReversePushRate(float rate) {
        reverse_ = std::min(reverse_, rate);
        forward_ = std::min(forward_, rate);
    }

private:
    static constexpr float none = std::numeric_limits<float>::lowest();
    float forward_ = none, reverse_ = -none;
};

// Paths side by side.
class BattlePushLine {
public:
    std::vector<Way> PathList;
    BattlePushLineCalculator Rate;

    const Way* GeneratePathInRandom(Random& random) const;
    const Way* GeneratePathInSerial();                 // each in its turn
    const Way* GeneratePathInMiddle() const { return PathList.empty() ? nullptr : &PathList[PathList.size() / 2]; }

private:
    std::size_t serial_ = 0;
};

struct BattleSpawnPlace {
    Vec3 Position;
    Vec3 Forward;                                      // a point ahead
};

// A gate beside the line, from which soldiers come once the fight has come far enough.
struct PushSpawnerPoint : BattleSpawnPlace {
    float PushRate = 0;
};

class BattleSpawnerNode {
public:
    int SpawnerIndex = -1;
    BattlePushLine* PushLine = nullptr;                // none: nobody can enter here
    BattleSpawnPlace Self;
    std::vector<PushSpawnerPoint> PushOnSpawnerPoints;
    bool IsPortalOpen = false;

    const PushSpawnerPoint* ActivePushSpawnerPoint() const;
    const BattleSpawnPlace& SpawnPlace() const;
    void ResetPushPercent() { if (PushLine) PushLine->Rate.ResetReversePushRate(); }
    void UpdatePushRate(PathNodeDirection direction, float rate);
    void CalcSpawnerPoint();

private:
    int active_ = -1;
};

class BattleMap : public IUI_BattleMapHandler {
public:
    explicit BattleMap(BattleContext& context) : Context(context), random_(context.Chance.fork()) {}
    BattleMap(BattleContext& context, const BattleMapPlan& plan);

    BattleContext& Context;
    BattleSpawnPlace SoldierTower, MonsterTower;
    std::deque<BattlePushLine> Lines;                  // spawners point to them
    std::deque<BattleSpawnerNode> SoldierSpawners, MonsterSpawners;
    std::vector<BattleBarrier> Barriers;
    std::vector<Vec3> SoulStones;

    std::vector<int> SoldierSpawerNumbers() const override;
    Vec3 SoldierBattletowerNodePosition() const override { return SoldierTower.Position; }
    Vec3 SoldierBattletowerNodeForwardPosition() const override { return SoldierTower.Forward; }
    Vec3 MonsterBattletowerNodePosition() const override { return MonsterTower.Position; }
    Vec3 MonsterBattletowerNodeForwardPosition() const override { return MonsterTower.Forward; }
    std::unique_ptr<ICharacter_PathHandler> CreatePathHandler(int spawnerIndex, int camp) override {
        return makeHandler(spawnerIndex, camp, false);
    }
    std::unique_ptr<ICharacter_PathHandler> CreateMiddlePathHandler(int spawnerIndex, int camp) override {
        return makeHandler(spawnerIndex, camp, true);
    }
    void ResetSoldierPushPercent() override;
    void CalcSoldierSpawnerPoint() override;
    void OpenMonsterPortal(int spawnerIndex) override { setPortal(spawnerIndex, true); }
    void CloseMonsterPortal(int spawnerIndex) override { setPortal(spawnerIndex, false); }

private:
    void addLine(const BattleLinePlan& plan, const std::vector<float>& beside);
    void addMonsterSpawner(const BattleSpawnerPlan& plan);
    BattleSpawnerNode* getSpawnerNode(std::deque<BattleSpawnerNode>& nodes, int index);  // below 0: any one
    std::unique_ptr<ICharacter_PathHandler> makeHandler(int spawnerIndex, int camp, bool isMiddle);
    void setPortal(int spawnerIndex, bool isOpen);

    Random random_;
};

}  // namespace pelagor
