#include "tests/battle/fighters.h"

#include "battle/manager/player_battle.h"
#include "config/heroes/skills.h"
#include "config/world/area_table.h"
#include "data/data_center.h"
#include "tests/battle/battle_fixture.h"

namespace pelagor {

using Battle = IPelagorBattleSystemManager;
using Choices = std::vector<std::function<void()>>;

static void pressOne(const Choices& choices, Random& chance) {
    if (!choices.empty()) choices[std::size_t(chance.below(0, int(choices.size())))]();
}

// Whatever shines.
static Choices whatEagerOnesSee(Battle& battle, const BattleMap&) {
    Choices shining;
    for (auto& card : battle.Camp(0).Deck.FightCards())
        if (card->CanDispatch()) shining.push_back([&] { battle.DispatchSoldier(*card); });
    auto& ship = battle.Camp(0).SupplyShip;
    if (battle.Camp(0).IsCannonReady()) shining.push_back([&] { battle.LaunchBattletowerCannon(0); });
    if (ship.CanAfford(ship.UpgradeCost())) shining.push_back([&] { battle.UpgradeSupplyShip(0); });
    return shining;
}

static int pathOf(const IRole& monster, const BattleMap& map) {
    auto* line = map.MonsterSpawners[std::size_t(monster.PathHandler->SpawnerIndex())].PushLine;
    auto ourEnd = std::ranges::find(map.SoldierSpawners, line, &BattleSpawnerNode::PushLine);
    return int(ourEnd - map.SoldierSpawners.begin());
}

// Lets the ship grow while there is time, keeps the team mixed, and meets whoever has come farthest.
static Choices whatCleverOnesSee(Battle& battle, const BattleMap& map) {
    auto& camp = battle.Camp(0);
    float ours = 0, theirs = 0, nearest = FLT_MAX;
    for (auto* role : camp.Roster.LiveRoles().items())
        if (role->IsUnitKind) ours += float(role->Life.CurrentHP);
    for (auto* role : battle.Camp(1).Roster.LiveRoles().items()) {
        if (!role->IsUnitKind) continue;
        theirs += float(role->Life.CurrentHP);
        if (role->Position().x >= nearest) continue;
        nearest = role->Position().x;
        battle.SetFocusPathIndex(pathOf(*role, map));
    }

    if (theirs > 0 && camp.IsCannonReady()) battle.LaunchBattletowerCannon(0);
    bool isCalm = ours > 0 && (nearest > 0 || ours > 1.2f * theirs);
    if (isCalm && camp.SupplyShip.CurrentLevel() < 3) return {[&] { battle.UpgradeSupplyShip(0); }};

    IFightCard* rarest = nullptr;
    for (auto& card : camp.Deck.FightCards()) {
        bool isRarer = !rarest || card->CurrentLiveCount() < rarest->CurrentLiveCount();
        if (isRarer && card->CanDispatch()) rarest = card.get();
    }
    if (!rarest) return {};
    return {[&battle, rarest] { battle.DispatchSoldier(*rarest); }};
}

// Whoever was beaten by the old boiler has been told to go round it.
static void goRound(Battle& battle, const BattleMap& map) {
    constexpr int oldBoiler = 4010009;
    for (auto* role : battle.Camp(1).Roster.LiveRoles().items())
        if (role->RoleCode() == oldBoiler) battle.SetFocusPathIndex(1 - pathOf(*role, map));
}

const Fighter letsItRun{1, nullptr}, pressesWhatShines{0.8f, whatEagerOnesSee}, thinks{1, whatCleverOnesSee};

Outcome fight(const Data_WorldMap_Stage& stage, const Fighter& fighter, int seed, bool usesStones, bool hasLearnt) {
    TimedViews views;
    BattleContext context(Data().Tables, views, std::uint64_t(seed));
    auto& plan = *mapPlans().GetMap(stage.SceneCode);
    BattleMap map(context, plan);

    auto battle = CreateBattleSystemManager(context, nullptr, stage.AssemblyCode, {});
    battle->SetBattleMapHandler(&map);
    battle->SpawnSoldierBattletower();
    battle->SpawnMonsterBattletower();
    battle->SetBattleAutomatically(!fighter.sees);
    battle->SetFocusPathIndex(0);  // as the screen has it at first
    battle->BeginFight(0, {});
    auto stones = Data().GetActiveBattletowerSoulSkills();
    for (std::size_t i = 0; usesStones && i < std::min(stones.size(), plan.SoulStones.size()); ++i)
        battle->GenerateSoulStone(stones[i]->ID, plan.SoulStones[i], plan.SoulStones[i] + Vec3(1, 0, 0));

    Random chance{std::uint64_t(seed)};
    Outcome outcome;
    for (float next = 1; battle->IsFighting() && battle->GameTime() < 1200;) {
        StepBattle(*battle, 1 / 30.0f);
        if (battle->GameTime() < next) continue;
        next += fighter.pause;
        outcome.stars = battle->GetGameStar();
        if (!fighter.sees) continue;

        auto choices = fighter.sees(*battle, map);
        if (hasLearnt) goRound(*battle, map);
        pressOne(choices, chance);
    }

    outcome.isWon = battle->IsVictory();
    outcome.seconds = battle->GameTime();
    return outcome;
}

}  // namespace pelagor
