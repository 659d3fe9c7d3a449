/*
 * Walks from the battle's roles and skills to their models, from there to their actions, and from
 * these to the assets and sounds that they name. Objects to be shown go through the pools, so one
 * of each waits there, while motions, sounds and small assets are merely loaded. Names that turn
 * up repeatedly need no bookkeeping, as the pool hands out the idle object again.
 */
#include "battle_scene/preload.h"

#include "battle_scene/battle_info.h"
#include "config/all_tables.h"
#include "config/battle/waves.h"
#include "config/heroes/models.h"
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "core/audio_manager.h"
#include "data/data_center.h"
#include "engine/motion/clip_player.h"

namespace pelagor {

namespace {

// A chain is followed by Next in the loop, and only children recurse, so long chains don't deepen
// the stack. A null node ends it at once, which also covers an empty chain. A node without a name
// is passed over, but its children are still visited.
template <class F> void eachNode(const SkillActionNode* node, const F& use) {
    for (; node; node = node->Next) {
        if (!node->NodeName.empty()) use(node->NodeName);
        for (auto& child : node->Children) eachNode(&child, use);
    }
}

void preloadAction(BattlePoolManager& pools, const SkillActionNodeTable& table) {
    auto show = [&](const std::string& name) {
        auto asset = stage().assets.load<Object>(name);
        // What has a ClipPlayer is a motion, not a thing to be shown: loading it is enough, and no
        // object is made for the pool.
        bool isMotion = bool(asset->get<ClipPlayer>());
        if (!isMotion) pools.Preload(name);
    };
    auto sound = [](const std::string& name) { AudioManager::Instance()->LoadClip(name); };

    using enum ActionSection;
    for (auto section : {Motion, Effect, HitEffect}) eachNode(table.GetChain(section), show);
    for (auto section : {Sound, HitSound}) eachNode(table.GetChain(section), sound);
}

void preloadActions(BattlePoolManager& pools, const Data_Model& model) {
    // Counts through the action numbers, so those from Spawn to LaunchSkill must stay in a row. A
    // model without tables for one of them is passed over.
    for (int action = Action::Spawn; action <= Action::LaunchSkill; ++action)
        if (auto* tables = model.GetAction(action))
            for (auto& table : *tables) preloadAction(pools, table);
}

void preloadRole(BattlePoolManager& pools, const std::shared_ptr<const Data_Role>& role) {
    // A role may be null, as in a free place of a deck, and then counts like one without a model:
    // nothing is loaded.
    auto model = role ? Data().Tables.BasicModels.GetModel(role->ModelCode()) : nullptr;
    if (!model) return;

    pools.Preload(model->GetSkinName());
    preloadActions(pools, *model);
}

constexpr const char* glows[] = {"battle_hit", "battle_burst", "battle_heal"};
constexpr const char* smallAssets[] = {
    "battle_hurt", "tower_shakes", "battle_bar_1", "battle_bar_2", "battle_bar_3", "battle_number_0", "battle_number_1",
    "battle_number_2", "battle_number_3", "battle_number_4", "battle_number_5", "battle_status", "battle_life"};

}  // namespace

void InitialActiveStageMonsterObjects(const BattleGameInfo& info) {
    auto& tables = Data().Tables;
    auto& pools = *info.Views->Ground.Pools;

    // Monsters of the waves are in no deck, so they are looked up by their role codes. A battle
    // without a stage has only the decks of both camps.
    if (auto stage = info.GetStage())
        for (auto& monster : Data().GetStageWaveMonsters(*stage))
            preloadRole(pools, tables.BasicMonsters.GetRole(monster.RoleCode));
    for (int camp : {0, 1})
        for (auto& card : info.Battle->Camp(camp).Deck.FightCards()) preloadRole(pools, card->AppliedRole());

    // Covers all skills of the tables, not just those of the roles above.
    for (auto& skill : tables.BasicSkills.GetAllSkills())  // they share a few glows and shots
        if (auto model = tables.BasicModels.GetModel(skill->ModelCode())) preloadActions(pools, *model);

    // Glows get a finished object in the pool. The small assets are only loaded, and their objects
    // are made when first taken.
    for (auto glow : glows) pools.Preload(glow);
    for (auto asset : smallAssets) stage().assets.load<Object>(asset);
}

}  // namespace pelagor
