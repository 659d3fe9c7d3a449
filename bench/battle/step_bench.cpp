// One frame of a battle in which so many fight: half on each side, all along three paths.
#include "battle/manager/battle.h"
#include "tests/battle/battle_fixture.h"

#include <benchmark/benchmark.h>

using namespace pelagor;

static void StepBattle(benchmark::State& state) {
    TimedViews views;
    BattleContext context(tables(), views, 1);
    BattleMap map(context, *mapPlans().GetMap("Reef"));
    IPelagorBattleSystemManager battle(context, {});
    battle.SetBattleMapHandler(&map);
    battle.BeginFight(0, 0, {});

    auto soldiers = tables().BasicSoldiers.GetFirstPhaseRoles(), monsters = tables().BasicMonsters.GetAllRoles();
    auto enter = [&](const auto& roles, int index, int camp) {
        int spawner = index % 3;
        battle.SpawnRoleOnMiddlePath(roles[std::size_t(index) % roles.size()]->Code(), 40, 1, {float(camp ? 1 : -1) * float(2 + index * 7 % 20), 0, 0}, spawner, camp);
    };
    int count = int(state.range(0));
    auto fill = [&] {  // who has fallen is replaced
        for (int camp : {0, 1})
            for (int i = int(battle.Camp(camp).Roster.LiveRoles().size()); i < count / 2; ++i) enter(camp ? monsters : soldiers, i, camp);
    };
    fill();
    for (int i = 0; i < 120; ++i) stepBattle(battle, 1 / 60.0f);
    for (auto _ : state) {
        stepBattle(battle, 1 / 60.0f);
        state.PauseTiming();
        fill();
        state.ResumeTiming();
    }
    state.counters["live"] = double(battle.Camp(0).Roster.LiveRoles().size() + battle.Camp(1).Roster.LiveRoles().size());
}
BENCHMARK(StepBattle)->Arg(50)->Arg(400)->Arg(2000)->Unit(benchmark::kMillisecond);
