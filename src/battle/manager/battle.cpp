/*
 * Runs a battle from its setup to its result. StepBattle cuts frame time into equal steps, and a
 * step goes to UpdateFighting from the moment the start is accepted until end() sets an outcome,
 * otherwise to UpdateIdle. A fighting step moves both camps, then the Hub and the waves, then lets
 * the minds decide, and asks findWinner, which reads the lost flags and scores that the rosters
 * keep. Roles from cards, waves, summons and skills all pass through enter() into their camp's
 * roster. The map handler has to be set before towers are spawned.
 */
#include "battle/manager/battle.h"

#include "battle/logic/battle_ai.h"
#include "battle/logic/waves.h"
#include "config/all_tables.h"
#include "config/heroes/roles.h"

namespace pelagor {

constexpr double playerFightSeconds = 360;  // then the scores decide

IPelagorBattleSystemManager::IPelagorBattleSystemManager(BattleContext& context, BattleSetup setup)
    : Context(context),
      Hub(context),
      Spawner(context, &Hub, setup.PlayerSkills),
      setup_(std::move(setup)),
      random_(context.Chance.fork()) {
    // Only setup_ may be read from here on: setup has been moved from, and its shared pointers are
    // empty.
    camps_[PlayerCamp] = std::make_unique<BattleCamp>(*this, PlayerCamp, setup_.Teammates.get());
    camps_[EnemyCamp] = std::make_unique<BattleCamp>(*this, EnemyCamp, setup_.Enemies.get());
    if (setup_.Stage) waves_ = std::make_unique<BattleWaveSystem>(*this, *setup_.Stage);
    minds_[PlayerCamp] = std::make_unique<System_BattleAI>(*this, PlayerCamp, setup_.TeammateMind);
    minds_[EnemyCamp] = std::make_unique<System_BattleAI>(*this, EnemyCamp, setup_.EnemyMind);
    Hub.Shots.SetRoles(camps_[PlayerCamp]->Roster.LiveRoles(), camps_[EnemyCamp]->Roster.LiveRoles());
}

IPelagorBattleSystemManager::~IPelagorBattleSystemManager() {
    for (auto& camp : camps_) camp->Roster.Release();
    Hub.Release();
}

// ---- the fight ----

void IPelagorBattleSystemManager::BeginFight(int power, Delegate<void(bool)> done) {
    // Stored before anybody is asked, since the answer can come within this very call: without a
    // server, onBegun runs at once.
    beginFightCallback_ = std::move(done);
    if (setup_.Server) setup_.Server->StartFight(power, bind(this, &IPelagorBattleSystemManager::onBegun));
    else onBegun(true);
}

// A refusal leaves isBegun_ false, so the battle stays idle and BeginFight can be called again.
// The callback comes last, so that whoever it tells finds the new state in place.
void IPelagorBattleSystemManager::onBegun(bool isAccepted) {
    if (isAccepted) {
        isBegun_ = true;
        gameTime_ = 0;
        for (auto& camp : camps_) camp->Deck.MakeOneReady();
    }
    beginFightCallback_(isAccepted);
}

void IPelagorBattleSystemManager::UpdateIdle() {
    for (auto& camp : camps_) camp->Roster.Update();
    Hub.Effects.Update();
    Hub.Sounds.Update();
}

void IPelagorBattleSystemManager::UpdateFighting() {
    gameTime_ += Context.Clock.Frame;
    processLeadUpdate();
    updateMinds();
    checkBattletowerCannon();
    if (auto isVictory = findWinner()) end(*isVictory);
    moveEntrances();
}

void IPelagorBattleSystemManager::processLeadUpdate() {
    camps_[PlayerCamp]->LeadUpdate(camps_[EnemyCamp]->Roster);
    camps_[EnemyCamp]->LeadUpdate(camps_[PlayerCamp]->Roster);
    Hub.Update();
    if (waves_) waves_->Update();
}

// Soldiers enter further ahead where others have pushed the fight on. Monsters can't, so between players nobody does.
void IPelagorBattleSystemManager::moveEntrances() {
    if (!map_ || setup_.Type == ENUM_BattleType::PlayerFight) return;
    map_->ResetSoldierPushPercent();
    for (auto& camp : camps_) camp->UpdatePushRate();
    map_->CalcSoldierSpawnerPoint();
}

void IPelagorBattleSystemManager::updateMinds() {
    // Both minds share one timer of half a second, so a player who switches to automatic waits at
    // most that long for the first update.
    if (!Context.Clock.Passed(nextMindUpdate_)) return;
    nextMindUpdate_ = Context.Clock.After(0.5f);
    minds_[EnemyCamp]->Update();
    if (isAutomatic_) minds_[PlayerCamp]->Update();
}

void IPelagorBattleSystemManager::checkBattletowerCannon() {
    if (!Context.Clock.Passed(nextCannonCheck_)) return;
    nextCannonCheck_ = Context.Clock.After(1);
    // exchange stores the new state and returns the old one, so listeners hear of changes only.
    // Four checks that find not ready, ready, ready and not ready make two events; a change undone
    // between two checks makes none.
    bool wasReady = std::exchange(isCannonReady_, camps_[PlayerCamp]->IsCannonReady());
    if (isCannonReady_ != wasReady) OnBattletowerCannonStatusChanged(isCannonReady_);
}

std::optional<bool> IPelagorBattleSystemManager::findWinner() const {
    bool isTimeOver = setup_.Type == ENUM_BattleType::PlayerFight && gameTime_ >= playerFightSeconds;
    // Time goes before fallen towers. A draw counts as defeat: 500 against 500 gives false.
    if (isTimeOver) return TeammateScore() > EnemyScore();
    // If both towers are lost in the same step, the player wins, as the enemy's is asked about
    // first.
    if (camps_[EnemyCamp]->Roster.IsLost()) return true;
    if (camps_[PlayerCamp]->Roster.IsLost()) return false;
    return {};
}

void IPelagorBattleSystemManager::end(bool isVictory) {
    if (isVictory_ || isDefeat_) return;  // who has given up can't win any more
    // Set before the calls below, since result() reads isVictory_ and listeners may ask
    // IsFighting().
    isVictory_ = isVictory;
    isDefeat_ = !isVictory;

    Hub.Skills.Release();  // whoever is held is free to cheer
    Hub.Shots.Release();   // or they would hang in the air
    camps_[isVictory ? EnemyCamp : PlayerCamp]->Roster.EnterLosingState();
    camps_[isVictory ? PlayerCamp : EnemyCamp]->Roster.EnterWinningState();
    Context.Clock.Scale = 1;

    if (setup_.Server) setup_.Server->EndFight(result());
    OnEnded(isVictory);
}

// Counts the player's side alone, and no towers. Summoned roles count as dispatched too, so the
// number can exceed the cards played. Seconds are cut, not rounded: 83.9 becomes 83.
BattleResult IPelagorBattleSystemManager::result() const {
    auto& soldiers = camps_[PlayerCamp]->Roster;
    return {.Victory = isVictory_,
            .Seconds = int(gameTime_),
            .DeathsCount = soldiers.DeathsCount(),
            .DispatchedCount = soldiers.DispatchedCount()};
}

// Goes through end(), so the server hears of it as of any other defeat, and nothing happens once
// the battle is decided.
void IPelagorBattleSystemManager::InformServerGameOver() { end(false); }

// ---- who enters ----

bool IPelagorBattleSystemManager::enter(IRole* role) {
    // CampId must already be set by the Spawner, as it chooses the roster. A null role, from a
    // spawn that failed, gives false.
    if (role) camps_[role->CampId]->Roster.AddRole(*role);
    return role;
}

bool IPelagorBattleSystemManager::spawnDeckTower(SpawnPoint at) {
    auto* card = camps_[at.Camp]->Deck.BattletowerCard();
    return card && enter(Spawner.SpawnCardRole(*card, std::move(at)));
}

bool IPelagorBattleSystemManager::SpawnSoldierBattletower() {
    if (!map_) return false;
    return spawnDeckTower({map_->SoldierBattletowerNodePosition(), map_->SoldierBattletowerNodeForwardPosition()});
}

bool IPelagorBattleSystemManager::SpawnMonsterBattletower() {
    if (!map_) return false;
    SpawnPoint at{map_->MonsterBattletowerNodePosition(), map_->MonsterBattletowerNodeForwardPosition(), EnemyCamp};
    if (!waves_) return spawnDeckTower(std::move(at));

    auto& [code, phase, level, skills] = waves_->Warship();
    auto tower = Context.Tables.BasicBattletowers.GetRole(code);
    return enter(Spawner.SpawnRoleWithLevels(tower, level, phase, skills, std::move(at)));
}

// The last path of several is only taken when the player chooses it.
int IPelagorBattleSystemManager::dispatchSpawner() {
    if (focusPath_ != AnySpawner || !map_) return focusPath_;
    auto numbers = map_->SoldierSpawerNumbers();
    if (numbers.empty()) return AnySpawner;

    // The draw stops short of the last index: with three numbers the bound is 2, which leaves
    // index 0 or 1. What is returned is the spawner's number at that index, not the index itself.
    int drawn = random_.below(0, int(numbers.size()) - 1);
    return numbers[std::size_t(drawn)];
}

static SpawnPoint beginOf(std::unique_ptr<ICharacter_PathHandler> path, int camp) {
    // Both are read before the path moves into the result, as path is null afterwards.
    Vec3 position = path->SpawnerPos();
    Vec3 facing = path->SpawnerForwardPos();
    return {position, facing, camp, std::move(path)};
}

// The spawner's number always means one of the player's, and chooses a line. The enemy enters that line by a spawner of
// its own.
bool IPelagorBattleSystemManager::DispatchFightCard(IFightCard& card, int spawnerIndex, int camp) {
    if (!map_ || !card.AppliedRole() || !card.CanAfford()) return false;

    // Needed only to translate: the player's line tells which spawner of the given camp belongs to
    // it. The role gets the second handler, which starts at that spawner.
    auto chosen = map_->CreateMiddlePathHandler(spawnerIndex, PlayerCamp);
    auto path = chosen ? map_->CreatePathHandler(chosen->SpawnerIndexOf(camp), camp) : nullptr;
    if (!path) return false;

    IRole* role = Spawner.SpawnCardRole(card, beginOf(std::move(path), camp));
    if (!enter(role)) return false;
    // The role keeps a pointer to its card, so the card must stay where it is while the role
    // lives.
    role->FightCard = &card;
    // Paid only once the role has entered, so that a dispatch which fails on the way costs
    // nothing.
    camps_[camp]->SupplyShip.TrySpend(card.DispatchCost());
    return true;
}

bool IPelagorBattleSystemManager::SpawnWaveMonster(int code, int level, int phase, const Data_CodeLevelList& skills,
                                                   int spawnerIndex) {
    auto path = map_ ? map_->CreatePathHandler(spawnerIndex, EnemyCamp) : nullptr;
    if (!path) return false;

    auto monster = Context.Tables.BasicMonsters.GetRole(code);
    return enter(Spawner.SpawnRoleWithLevels(monster, level, phase, skills, beginOf(std::move(path), EnemyCamp)));
}

bool IPelagorBattleSystemManager::SpawnRoleOnMiddlePath(int code, int level, int phase, Vec3 position,
                                                        int spawnerIndex, int camp) {
    // Soldiers are looked up first, so a code that both tables know means the soldier.
    auto role = Context.Tables.BasicSoldiers.GetRole(code);
    if (!role) role = Context.Tables.BasicMonsters.GetRole(code);
    // The role begins at the given position somewhere along the line, hence a middle path handler
    // and not beginOf.
    auto path = map_ ? map_->CreateMiddlePathHandler(spawnerIndex, camp) : nullptr;
    return path && enter(Spawner.SpawnRole(role, level, phase, {position, position, camp, std::move(path)}));
}

IRole* IPelagorBattleSystemManager::GenerateSoulStone(int skillID, Vec3 position, Vec3 facing) {
    auto skill = setup_.PlayerSkills ? setup_.PlayerSkills->GetSkill(skillID) : nullptr;
    if (!skill) return nullptr;

    auto stone = Context.Tables.BasicSoulStones.GetRole(skill->SoulStonRoleCode());
    IRole* role = Spawner.SpawnRoleWithSkill(stone, skill, {position, facing});
    enter(role);
    return role;
}

bool IPelagorBattleSystemManager::UpgradeSupplyShip(int camp) {
    if (!camps_[camp]->SupplyShip.TryUpgrade()) return false;
    if (camp == PlayerCamp) OnSupplyShipUpgraded();
    return true;
}

void IPelagorBattleSystemManager::SetMonsterPortal(int spawnerIndex, bool isOpen) {
    if (!map_) return;
    if (isOpen) map_->OpenMonsterPortal(spawnerIndex);
    else map_->CloseMonsterPortal(spawnerIndex);
}

// ---- what others ask ----

float IPelagorBattleSystemManager::DisplayGameTime() const {
    if (setup_.Type != ENUM_BattleType::PlayerFight) return GameTime();
    return std::max(float(playerFightSeconds) - GameTime(), 0.0f);  // the server may have counted on
}

int IPelagorBattleSystemManager::StageWaveCycleCount() const { return waves_ ? waves_->WaveCycleCount() : 0; }

int IPelagorBattleSystemManager::GetGameStar() const {
    bool hasStars = setup_.Type == ENUM_BattleType::General || setup_.Type == ENUM_BattleType::Activity;
    return waves_ && hasStars ? waves_->Stars(int(gameTime_)) : 0;
}

int IPelagorBattleSystemManager::GetBattletowerCurrentHP(int camp) const {
    auto* tower = camps_[camp]->Roster.Battletower();
    return tower ? tower->Life.CurrentHP : 0;
}

float IPelagorBattleSystemManager::GetBattletowerHPPercent(int camp) const {
    auto* tower = camps_[camp]->Roster.Battletower();
    return tower ? tower->Life.HPRatio() * 100 : 0;
}

static void stepOnce(IPelagorBattleSystemManager& battle) {
    battle.Context.BeginFrame(BattleClock::Step);
    // Asked anew for each step, so when a fight ends midway through a long frame, the remaining
    // steps are idle ones.
    if (battle.IsFighting()) battle.UpdateFighting();
    else battle.UpdateIdle();
    battle.Context.EndFrame();
}

// Rounds to whole steps, so that a frame about as long as a step gets exactly one.
void StepBattle(IPelagorBattleSystemManager& battle, float seconds) {
    constexpr float longest = 1;  // what takes longer than that counts as a pause
    auto& ahead = battle.Context.Clock.Ahead;
    ahead += std::min(seconds, longest);
    // Ahead may fall to half a step below zero and is carried over to the next frame. Frames of
    // 0.9 steps leave -0.1, -0.2 and so on to -0.5, with one step each; the sixth reaches only 0.4
    // and gets none. Ten such frames make nine steps, so the sum stays right.
    while (ahead >= BattleClock::Step / 2) {
        stepOnce(battle);
        ahead -= BattleClock::Step;
    }
}

}  // namespace pelagor
