// What a battle asks of the map that it is fought on. Camps are the PlayerCamp and the EnemyCamp.
#pragma once
#include "engine/objects/geometry.h"

#include <memory>
#include <vector>

namespace pelagor {

inline constexpr int AnySpawner = -1;

// One path, walked by one role from one of the spawners.
class ICharacter_PathHandler {
public:
    virtual ~ICharacter_PathHandler() = default;
    virtual int SpawnerIndex() const = 0;
    virtual int SpawnerIndexOf(int camp) const = 0;           // where that camp enters the same line, or AnySpawner
    virtual Vec3 SpawnerPos() const = 0;
    virtual Vec3 SpawnerForwardPos() const = 0;               // what a new role faces
    virtual float CurrentRateOnPath() const = 0;              // 0 at the player's tower, 1 at the other one
    virtual bool CheckBarrier(Vec3 from, Vec3 to) const = 0;  // whether something stands between them
    // Where to walk next.
    virtual Vec3 GetCurrentBatterWaypointPosition(Vec3 position, float speedRate, bool& isOutEndWaypoint) = 0;
    virtual Vec3 GetClosestShiftPositionWaypoint(Vec3 position, int shiftStep) const = 0;
    virtual void LocateClosestWaypoint(Vec3 position) = 0;
    virtual void LocateNextClosestWaypoint(Vec3 position) = 0;
    virtual void UpdatePushRateToSpawnerNode() = 0;
};

class IUI_BattleMapHandler {
public:
    virtual ~IUI_BattleMapHandler() = default;
    virtual std::vector<int> SoldierSpawerNumbers() const = 0;
    virtual Vec3 SoldierBattletowerNodePosition() const = 0;
    virtual Vec3 SoldierBattletowerNodeForwardPosition() const = 0;
    virtual Vec3 MonsterBattletowerNodePosition() const = 0;
    virtual Vec3 MonsterBattletowerNodeForwardPosition() const = 0;
    // Makes the path of a role that enters from the spawner, or none when there is no such spawner.
    // The second function always takes the middle one of the line's paths.
    virtual std::unique_ptr<ICharacter_PathHandler> CreatePathHandler(int spawnerIndex, int camp) = 0;
    virtual std::unique_ptr<ICharacter_PathHandler> CreateMiddlePathHandler(int spawnerIndex, int camp) = 0;
    virtual void ResetSoldierPushPercent() = 0;
    virtual void CalcSoldierSpawnerPoint() = 0;
    virtual void OpenMonsterPortal(int spawnerIndex) = 0;
    virtual void CloseMonsterPortal(int spawnerIndex) = 0;
};

}  // namespace pelagor
