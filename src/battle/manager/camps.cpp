/*
 * Keeps the books of one side of a battle and moves it. Roles report death, return, destruction
 * and skills through events that AddRole subscribes to. The handlers keep two lists, all_ until a
 * role is destroyed and live_ until it dies, and from the same events come the score, the counts
 * and the lost flag that decide the battle. LeadUpdate runs supply ship, roles and cards in turn.
 */
#include "battle/manager/camps.h"

#include "battle/behaviour/controller.h"
#include "battle/manager/battle.h"
#include "battle/skill/events.h"
#include "battle/skill/skill_set.h"
#include "config/heroes/power_calculation.h"

namespace pelagor {

static int countOf(const std::map<int, int>& counts, int code) {
    auto count = counts.find(code);
    return count == counts.end() ? 0 : count->second;
}

BattleRoleRoster::BattleRoleRoster(BattleContext& context, IPelagorBattleSystemManager* battle, int camp)
    : BattleSubsystemBase(context), battle_(battle), camp_(camp) {}

int BattleRoleRoster::GetDispatchedCountByCode(int code) const { return countOf(dispatchedByCode_, code); }
int BattleRoleRoster::GetDeathsCountByCode(int code) const { return countOf(deathsByCode_, code); }

// A fallen role that will rise again still counts, so that its card can't send another one in its place.
int BattleRoleRoster::GetLiveCountByCode(int code) const {
    auto counts = [&](const IRole* role) {
        if (!role || role->RoleCode() != code) return false;
        return !role->Life.IsDead || role->Life.InSpecialState();
    };
    return int(std::ranges::count_if(all_.items(), counts));
}

// To be called once for a role: a second call would subscribe the handlers again and count it
// twice.
void BattleRoleRoster::AddRole(IRole& role) {
    role.CampId = camp_;
    role.OnDeath += bind(this, &BattleRoleRoster::onDeath);
    role.OnSpecialStateEnd += bind(this, &BattleRoleRoster::addLiveRole);
    role.OnDestroy += bind(this, &BattleRoleRoster::onDestroy);
    role.OnSkillNotify += bind(this, &BattleRoleRoster::summonAround);
    role.OnDestroyedByEffect += bind(this, &BattleRoleRoster::replace);
    role.OnDamageThreshold += bind(this, &BattleRoleRoster::gainSupplies);

    if (role.IsTowerKind) {
        tower_ = &role;
    } else {
        ++dispatched_;
        ++dispatchedByCode_[role.RoleCode()];
    }

    all_.add(role);
    addLiveRole(role);
}

void BattleRoleRoster::addLiveRole(IRole& role) {
    // A role leaves live_ when it dies and comes back here when its special state ends; the check
    // keeps it from being listed twice.
    if (!live_.has(role)) live_.add(role);
}

void BattleRoleRoster::onDeath(IRole& role) {
    // A role that will rise again gives no score yet. Otherwise its power counts for the other
    // side: one that falls here with a power of 120 adds 120 to the opponents' score.
    if (role.IsTowerKind) isLost_ = true;
    else if (!role.Life.InSpecialState()) score_ += PGPowerCalculation::Calculate(role);
    live_.remove(role);
}

void BattleRoleRoster::onDestroy(IRole& role) {
    live_.remove(role);
    // False when Release has already emptied the list, so nothing is counted then. Deaths are
    // counted here and not in onDeath, so that a role which rises again isn't one.
    if (!all_.remove(role)) return;
    if (&role == tower_) isLost_ = true;  // it has fallen, or become a role that is no tower
    if (role.IsTowerKind) return;

    ++deaths_;
    ++deathsByCode_[role.RoleCode()];
}

// Without a battle, as in previews, nobody can be summoned.
void BattleRoleRoster::summon(IRole& by, int code, int level, Vec3 position, int camp) {
    if (!battle_) return;
    // A spawner belongs to one camp, so it is translated for the camp that gets the newcomer,
    // which may be the other one when replace calls.
    int spawner = by.PathHandler ? by.PathHandler->SpawnerIndexOf(camp) : AnySpawner;
    battle_->SpawnRoleOnMiddlePath(code, level, SamePhase, position, spawner, camp);
}

void BattleRoleRoster::summonAround(IRole& role, int code, int level, int count) {
    if (!role.BodyProxy) return;
    constexpr std::size_t crowd = 500;  // those who are summoned may summon others
    // The size is asked again in each turn, since a role that enters makes all_ longer: at 498, a
    // call for five adds two.
    for (int i = 0; i < count && all_.size() < crowd; ++i) {
        Vec3 place = role.BodyProxy->RingPoint(i, 1.5f);
        summon(role, code, level, {place.x, 0, place.z}, camp_);
    }
}

void BattleRoleRoster::replace(IRole& role, int code, int level, int camp) {
    summon(role, code, level, role.Position(), camp);
}

void BattleRoleRoster::gainSupplies(IRole&, float rate, int times) {
    if (battle_) battle_->Camp(camp_).SupplyShip.AddResourceByRate(rate, times);
}

void BattleRoleRoster::UpdateAgainst(const RoleList& opponents) {
    bool isPlayers = camp_ == PlayerCamp;
    // Starts at the side's own tower and stays there if nobody is on a path. The player's roles at
    // 0.3 and 0.7 give 0.7; the enemy's at 0.8 and 0.4 give 0.4.
    pushRate_ = isPlayers ? 0 : 1;
    opponents.NotePlaces();
    all_.each([&](IRole& role) {
        role.UpdateFrame(opponents, all_);
        // Asked after the update, in which the role may have died.
        if (role.Life.IsDead || !role.PathHandler) return;

        float rate = role.PathHandler->CurrentRateOnPath();
        pushRate_ = isPlayers ? std::max(pushRate_, rate) : std::min(pushRate_, rate);
    });
}

void BattleRoleRoster::Update() {
    all_.each([](IRole& role) { role.UpdateAI(); });
}

void BattleRoleRoster::Release() {
    auto roles = all_.items();
    all_.clear();  // first, so that roles which end with the battle don't count as fallen
    live_.clear();
    for (auto* role : roles) role->DestroyMe();
}

void BattleRoleRoster::strikePose(StateKind pose) {
    all_.each([&](IRole& role) {
        if (role.Controller) role.Controller->EndFight(pose);
    });
}
void BattleRoleRoster::EnterWinningState() { strikePose(StateKind::Victory); }
void BattleRoleRoster::EnterLosingState() { strikePose(StateKind::Defeat); }

// ---- without a battle ----

// When there are opponents, a role that only stands looks once whether it can act. None walks away.
static void keepInPlace(IRole& role, bool hasOpponents) {
    auto* state = role.Controller && !role.Life.IsDead ? role.Controller->CurrentState() : nullptr;
    if (!state) return;

    using enum StateKind;
    // Acts are left to finish. Pose is among them, so it stays without opponents and turns Idle
    // with them; whatever isn't listed becomes standing in both cases.
    constexpr StateKind acts[] = {Pose, Attack, Cast, CastAt, Spawn};
    bool isActing = std::ranges::find(acts, state->Kind) != std::end(acts);
    if (hasOpponents && state->Kind == Pose) role.Controller->SetState(Idle);
    else if (!isActing) role.Controller->StandIdle();
}

void PreviewRoleRoster::UpdateAgainst(const RoleList& opponents) {
    AllRoles().each([&](IRole& role) {
        keepInPlace(role, !opponents.empty());
        role.UpdateFrame(opponents, AllRoles());
    });
}

// ---- the whole camp ----

BattleCamp::BattleCamp(IPelagorBattleSystemManager& battle, int camp, const Data_FightCardAssembly* team)
    : Deck(battle, camp, team),
      SupplyShip(battle.Context.Clock),
      Roster(battle.Context, &battle, camp),
      context_(battle.Context) {
    SupplyShip.SetShip(team ? team->SupplyShip.get() : nullptr);
}

void BattleCamp::LeadUpdate(const BattleRoleRoster& opponents) {
    SupplyShip.Update();
    // Once set it stays set, even when those troops have fallen.
    hasMetSomebody_ |= opponents.HasTroops();
    Roster.UpdateAgainst(opponents.LiveRoles());
    Deck.Update();
}

void BattleCamp::UpdatePushRate() {
    Roster.LiveRoles().each([](IRole& role) { role.UpdatePushRate(); });
}

bool BattleCamp::isCannonLoaded() const {
    auto* tower = Roster.Battletower();
    // Past this line there is a tower with a skill set, so callers that get true use Battletower()
    // without a null check.
    if (!hasMetSomebody_ || !tower || !tower->SkillSet) return false;
    return tower->SkillSet->NextCoolDownTime() <= context_.Clock.Now;
}

bool BattleCamp::IsCannonReady() const {
    return isCannonLoaded() && Roster.Battletower()->Controller->HasSkillTarget(SkillEvent::Button);
}

void BattleCamp::LaunchCannon() {
    // Unlike IsCannonReady, this doesn't ask for a target. The wait starts whether or not the
    // skill was triggered, so repeated presses try once a second at most.
    if (!isCannonLoaded() || !context_.Clock.Passed(nextCannon_)) return;
    Roster.Battletower()->Controller->TrySkillTrigger(SkillEvent::Button);
    nextCannon_ = context_.Clock.After(1);
}

}  // namespace pelagor
