/*
 * Open sets up one battle: the stage with its views, then the context, map and manager that build
 * on them, then the towers and opening monsters. It ends by noting the levels of the player and
 * the team. After a victory SetGainParams stores the gains and reads the levels again, so that
 * each Growth holds a before and an after. The remaining methods answer from the entry and the
 * stored gains.
 */
#include "battle_scene/battle_info.h"

#include "base/random.h"
#include "battle/manager/player_battle.h"
#include "battle_scene/preload.h"
#include "config/all_tables.h"
#include "config/trade/upgrade_needs.h"
#include "core/code_text.h"
#include "core/codes.h"
#include "core/global_state.h"
#include "data/data_center.h"
#include "data/player_roles.h"

namespace pelagor {

// Some lines of stages have light and weather of their own. By night it is dark on every island.
static void setMood(Object& map, const StageNumbers& at) {
    auto line = std::to_string(at.Area) + '-' + std::to_string(at.Line);
    auto mood = "FightMood_" + (at.Area > NightArea ? "Night" : line);
    if (stage().assets.load<Object>(mood)) stage().instantiate(mood, &map);
}

// False can come after Views, Context and Map are already filled, so only true promises a Battle.
bool BattleGameInfo::Open(IBattleServer* server) {
    if (!Entry->Stage) return false;

    auto& name = Entry->Stage->SceneCode;
    auto plans = stage().assets.load<BattleMapPlans>("BattleMaps");
    auto plan = plans ? plans->GetMap(name) : nullptr;
    Views = std::make_unique<BattleSceneViews>(BattleStage::Open(name));
    if (!plan || !Views->Ground.Map) return false;

    setMood(*Views->Ground.Map, Entry->Numbers());
    // The context refers to the views, and the map and the battle to the context, so they are made
    // in this order.
    Context = std::make_unique<BattleContext>(Data().Tables, *Views, chance().below(0, 1 << 30));
    Map = std::make_unique<BattleMap>(*Context, *plan);
    Battle = CreateBattleSystemManager(*Context, server, Entry->Stage->AssemblyCode, Entry->Params);
    if (!Battle) return false;

    Battle->SetBattleMapHandler(Map.get());
    Battle->SpawnSoldierBattletower();
    Battle->SpawnMonsterBattletower();

    InitialActiveStageMonsterObjects(*this);
    rememberLevels();
    return true;
}

// The stage after this one, or else the next line's first.
BattleStageLauncher::Stage BattleGameInfo::GetNextStage() const {
    auto [area, line, number] = Entry->Numbers();
    auto afterThis = Data().GetWorldMapStage(area, line, number + 1);
    auto nextFirst = Data().GetWorldMapStage(area, line + 1, 1);
    for (auto& stage : {afterThis, nextFirst})
        if (stage && stage->Status() != ENUM_WorldMap_StageStatus::Locked) return stage;
    return nullptr;
}

bool BattleGameInfo::CanAutoBattle() const {
    return IsStorm() || (GetStage() && GetStage()->Status() == ENUM_WorldMap_StageStatus::Pass);
}

// ---- what the battle has brought ----

static BattleGameInfo::Growth::Level levelOfPlayer() {
    return {PGGlobal.PlayerLevel, Data().PlayerExperience(), Data().PlayerLevelMaxExp()};
}

static BattleGameInfo::Growth::Level levelOf(const Data_Role& soldier) {
    int level = soldier.RecordCurrentLevel();
    int needed = Data().Tables.BasicSoldierUpgradeNeeds.GetNeedExp(soldier.Code(), level);
    return {level, soldier.CurrentLevelExperience(), needed};
}

void BattleGameInfo::rememberLevels() {
    Player.Before = levelOfPlayer();
    // Only soldiers noted here can show growth later, since SetGainParams skips ids it doesn't
    // find.
    for (auto& card : Battle->Camp(PlayerCamp).Deck.FightCards())
        if (auto soldier = card->AppliedRole()) Soldiers[soldier->ID].Before = levelOf(*soldier);
}

void BattleGameInfo::SetGainParams(const DMServerHandler::FightGains& gains) {
    Gains = gains;
    std::erase_if(Gains.Things, [](auto& thing) { return thing.Qty <= 0; });

    if (gains.Player) {
        // This reads the player's current data, which must already include the reward, or After
        // would equal Before.
        Player.After = levelOfPlayer();
        Player.AddExp = gains.Player->add_point;
    }

    for (auto& gain : gains.Soldiers) {
        auto known = Soldiers.find(gain.ID);
        auto soldier = Data().PlayerSoldiers.GetRole(gain.ID);
        if (known == Soldiers.end() || !soldier) continue;

        known->second.After = levelOf(*soldier);
        known->second.AddExp = gain.add_point;
    }
}

int BattleGameInfo::GetGainValue(int code) const {
    // Things with no positive quantity were dropped on arrival, so 0 means that nothing of this
    // code was gained.
    for (auto& thing : Gains.Things)
        if (CodeDataToInt(thing.Code) == code) return thing.Qty;
    return 0;
}

GainedThings BattleGameInfo::GainItems() const {
    using enum ENUM_UIResourcesType;
    constexpr int ownExperience = 14010000;
    constexpr int shownElsewhere[] = {ownExperience, int(Action), int(Experience), int(Currency)};

    // Only the copy is thinned out, so GetGainValue still finds the coins and points.
    auto items = Gains.Things;
    std::erase_if(items, [&](auto& thing) { return std::ranges::count(shownElsewhere, CodeDataToInt(thing.Code)); });
    return items;
}

}  // namespace pelagor
