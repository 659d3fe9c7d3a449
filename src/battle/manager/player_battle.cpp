/*
 * Gathers from the data center what a new battle needs and hands it over as one setup. The type of
 * the battle decides who fights on the player's side, which sides get a mind, and whether the
 * enemies are a second team or the waves of a stage. When a stage can't be read, the result is
 * null and no battle is made.
 */
#include "battle/manager/player_battle.h"

#include "config/all_tables.h"
#include "config/battle/battle_ai.h"
#include "config/battle/stage_waves.h"
#include "config/battle/waves.h"
#include "config/heroes/fight_cards.h"
#include "data/data_center.h"
#include "data/player_skills.h"
#include "data/player_teams.h"

namespace pelagor {

static std::shared_ptr<const StageWaves> readStage(const ConfigTables& tables, const std::string& waves) {
    auto stage = std::make_shared<StageWaves>(tables.BasicWaves, tables.BasicWaveMonsters);
    auto source = GameMessageStatics::CreateWavePackSource();
    bool isRead = stage->LoadNow(*source, StageWaves::FileName(waves));
    return isRead ? stage : nullptr;
}

std::unique_ptr<IPelagorBattleSystemManager> CreateBattleSystemManager(BattleContext& context, IBattleServer* server,
                                                                       const std::string& waves,
                                                                       const Struct_BattleParams& params) {
    auto [type, troop] = params;
    auto& tables = Data().Tables;
    auto& minds = tables.BasicBattleAITroops;
    constexpr int teammates = 0, enemies = 1;  // the keys of their minds

    auto team = Data().PlayerTeams.ActiveAssembly();
    BattleSetup setup{.Type = type, .Teammates = team, .PlayerSkills = &Data().PlayerSkills, .Server = server};
    // A Specified battle swaps the active team for a prepared one and leaves TeammateMind at its
    // default. The other types, PlayerFight among them, keep the team and get a mind.
    if (type == ENUM_BattleType::Specified) setup.Teammates = tables.BasicSpecifiedTroops.GetSpecifiedTroop(troop);
    else setup.TeammateMind = minds.GetTroop(teammates);

    if (type == ENUM_BattleType::PlayerFight) {
        constexpr int secondTeam = 1;
        setup.Enemies = Data().PlayerTeams.GetAssembly(secondTeam);
        setup.EnemyMind = minds.GetTroop(enemies);
    } else {
        // Specified battles come here too.
        setup.Stage = readStage(tables, waves);
        if (!setup.Stage) return nullptr;
    }
    return std::make_unique<IPelagorBattleSystemManager>(context, std::move(setup));
}

}  // namespace pelagor
