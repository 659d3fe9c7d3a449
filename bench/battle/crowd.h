// A battle without end between `count` roles: half on each side, all along the paths.
#pragma once
#include "battle/manager/battle.h"
#include "config/heroes/roles.h"
#include "tests/battle/battle_fixture.h"

namespace pelagor {

struct Crowd {
    BattleContext context;
    BattleMap map;
    // Its initialiser takes context, so it has to be declared below it.
    IPelagorBattleSystemManager battle{context, {}};
    const int count;

    // The map has to be set before the fight begins, and the first roles are spawned only after
    // that.
    Crowd(IBattleViews& views, const char* plan, int count)
        : context(tables(), views, 1), map(context, *mapPlans().GetMap(plan)), count(count) {
        battle.SetBattleMapHandler(&map);
        battle.BeginFight(0, {});
        fill();
    }
    void fill() {  // replaces those who have fallen
        auto paths = int(map.SoldierSpawerNumbers().size());
        for (int camp : {0, 1}) {
            auto roles = camp ? tables().BasicMonsters.GetAllRoles() : tables().BasicSoldiers.GetFirstPhaseRoles();
            // Starts at the number still alive: with a count of 50 and 23 alive in this camp, i is
            // 23 and 24, and two roles are added.
            for (int i = int(battle.Camp(camp).Roster.LiveRoles().size()); i < count / 2; ++i) {
                // As 7 and 20 share no factor, twenty roles in a row get twenty different
                // distances, from 2 to 21.
                Vec3 place{float(camp ? 1 : -1) * float(2 + i * 7 % 20), 0, 0};
                int code = roles[std::size_t(i) % roles.size()]->Code();
                battle.SpawnRoleOnMiddlePath(code, 40, 1, place, i % paths, camp);
            }
        }
    }
    int live() { return int(battle.Camp(0).Roster.LiveRoles().size() + battle.Camp(1).Roster.LiveRoles().size()); }
};

}  // namespace pelagor
