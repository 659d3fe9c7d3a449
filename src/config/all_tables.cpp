/*
 * Creates the tables behind the references of ConfigTables and notes the pack and file of each.
 * The constructor calls hold once for each table; hold keeps the table in held_ and returns the
 * reference that becomes the member. Nothing is read from a pack at that point: Queue turns held_
 * into a list of load jobs, which whoever asked for it has to carry out. The tables stay owned by
 * held_ throughout.
 */
#include "config/all_tables.h"

#include "config/battle/battle_ai.h"
#include "config/battle/waves.h"
#include "config/global_params.h"
#include "config/group_names.h"
#include "config/heroes/coefficients.h"
#include "config/heroes/enhance.h"
#include "config/heroes/fight_cards.h"
#include "config/heroes/models.h"
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "config/heroes/soldier_enhance.h"
#include "config/message_table.h"
#include "config/reading/table_loader.h"
#include "config/scene_music.h"
#include "config/stories.h"
#include "config/trade/ads.h"
#include "config/trade/commodities.h"
#include "config/trade/exchanges.h"
#include "config/trade/lucky_bags.h"
#include "config/trade/mails.h"
#include "config/trade/property_tables.h"
#include "config/trade/upgrade_needs.h"
#include "config/ui_limits.h"
#include "config/world/activities.h"
#include "config/world/area_table.h"
#include "config/world/illustrations.h"
#include "core/fixed_texts.h"

namespace pelagor {

// One table with the place it is loaded from. Pack and file are only views, so the text passed to
// hold must live as long as the ConfigTables; the literals and constants of the constructor do.
struct ConfigTables::Held {
    std::string_view pack, file;
    std::unique_ptr<ConfigTableBase> table;
};

// Makes a table. All others are loaded after the first one, because it holds the messages that their texts may show.
template <class Table, class... Needed>
Table& ConfigTables::hold(std::string_view pack, std::string_view file, Needed&&... needed) {
    // The needed tables are passed on without std::forward, so they arrive as lvalues and no
    // constructor can take one for a temporary to be moved from.
    auto table = std::make_unique<Table>(needed...);
    // For Messages held_ is still empty, so that table waits for nothing. At the next call, for
    // GlobalParams, held_.front() is the message table, and so it remains for all that follow.
    if (!held_.empty()) table->AddDependency(*held_.front().table);

    // Taken before the push, because the move leaves `table` empty. The reference stays valid when
    // held_ grows: that moves the pointers, while the tables stay where they are.
    Table& held = *table;
    held_.push_back({pack, file, std::move(table)});
    return held;
}

// Members are initialised in the order of their declaration in the header, whatever the order
// here, so both lists should be changed together. A table that is passed to another one's
// constructor must be declared before it: BasicWaves takes BasicWaveConditions, and
// BasicSpecifiedTroops takes four tables. Otherwise a reference would be used before it is bound.
// A new table needs a reference in the header and a line here; Queue then includes it by itself.
ConfigTables::ConfigTables()
    : Messages(hold<GameMessageTable>(ConfigPack, MessageTableName)),
      BasicGlobalParams(hold<GlobalParamTable>(ConfigPack, "GlobalParams")),
      BasicSvrCodeGroups(hold<SvrCodeGroupTable>(ConfigPack, "SvrCodeGroups")),

      BasicRoleAttrCoefficients(hold<RoleAttrCoefficientTable>(ConfigPack, "RoleAttrCoefficients")),
      BasicSoldierEnhances(hold<SoldierEnhanceTable>(ConfigPack, "SoldierEnhances")),
      BasicSkills(hold<SkillTable>(ConfigPack, "Skills")),
      BasicSoldiers(hold<RoleDataCollection>(ConfigPack, "Soldiers")),
      BasicMonsters(hold<RoleDataCollection>(ConfigPack, "Monsters")),
      BasicSoulStones(hold<RoleDataCollection>(ConfigPack, "SoulStones")),
      BasicBattletowers(hold<RoleTableSub>(ConfigPack, "Battletowers")),
      BasicModels(hold<ModelTable>(ConfigPack, "Models")),
      BasicSpecifiedTroops(hold<SpecifiedTroopTable>(ConfigPack, "SpecifiedTroops", BasicSoldiers, BasicBattletowers,
                                                     BasicSkills, BasicModels)),
      BasicBattleAITroops(hold<BattleAITroopTable>(ConfigPack, "BattleAITroops")),

      BasicIllus(hold<IllustrationCollection>(ConfigPack, "Illus")),
      BasicIlluAsms(hold<IlluAsmTable>(ConfigPack, "IlluAsms")),
      BasicIlluChapters(hold<IlluChapterTable>(ConfigPack, "IlluChapters", BasicIllus, BasicIlluAsms)),
      BasicIlluEnhanceSets(hold<UpgradeEnhanceTable>(ConfigPack, "IlluEnhanceSets")),
      BasicIlluAsmEnhanceSets(hold<IlluAsmEnhanceTable>(ConfigPack, "IlluAsmEnhanceSets")),
      BasicWorldMapExtra(hold<WorldMapTable>(ConfigPack, "WorldMapExtra")),
      BasicWorldMap(hold<WorldMapTable>(ConfigPack, "WorldMap", &BasicWorldMapExtra)),
      BasicActivities(hold<ActivityTable>(ConfigPack, "Activities")),
      BasicStepMines(hold<StepMineTable>(ConfigPack, "StepMines")),

      BasicTechs(hold<TechTable>(ConfigPack, "Techs")),
      BasicTechEnhanceSets(hold<UpgradeEnhanceTable>(ConfigPack, "TechEnhanceSets")),
      BasicBuildings(hold<BuildingTable>(ConfigPack, "Buildings")),
      BasicGoods(hold<GoodsTable>(ConfigPack, "Goods")),
      BasicStuff(hold<StuffTable>(ConfigPack, "Stuff")),
      BasicCommodities(hold<Data_BasicCommodityCollection>(ConfigPack, "Commodities")),
      BasicExchanges(hold<Data_BasicExchangeCollection>(ConfigPack, "Exchanges")),
      BasicLuckyBags(hold<LuckyBagTable>(ConfigPack, "LuckyBags")),
      BasicAds(hold<AdsTable>(ConfigPack, "Ads")),
      BasicAdsExchanges(hold<AdsExchangeTable>(ConfigPack, "AdsExchanges")),
      BasicMails(hold<Data_BasicMailCollection>(ConfigPack, "Mails")),

      BasicPlayerLevelNeeds(hold<UpgradeNeedLevelTable>(ConfigPack, "PlayerLevelNeeds")),
      BasicSoldierUpgradeNeeds(hold<UpgradeNeedTable>(ConfigPack, "SoldierUpgradeNeeds")),
      BasicBattletowerUpgradeNeeds(hold<UpgradeNeedTable>(ConfigPack, "BattletowerUpgradeNeeds")),
      BasicSkillUpgradeNeeds(hold<UpgradeNeedTable>(ConfigPack, "SkillUpgradeNeeds")),
      BasicBuildingUpgradeNeeds(hold<UpgradeNeedTable>(ConfigPack, "BuildingUpgradeNeeds")),
      BasicTechUpgradeNeeds(hold<UpgradeNeedTable>(ConfigPack, "TechUpgradeNeeds")),
      BasicIlluUpgradeNeeds(hold<UpgradeNeedTable>(ConfigPack, "IlluUpgradeNeeds")),
      BasicIlluAsmUpgradeNeeds(hold<UpgradeNeedTable>(ConfigPack, "IlluAsmUpgradeNeeds")),
      BasicRoleVisualUpgradeNeeds(hold<VisualUpgradeNeedTable>(ConfigPack, "RoleVisualUpgradeNeeds")),

      BasicUILimits(hold<UILimitTable>(ConfigPack, "UILimits")),
      BasicSceneMusic(hold<SceneMusicTable>(ConfigPack, "SceneMusic")),
      BasicStories(hold<StoryTable>(ConfigPack, "Stories")),

      BasicWaveConditions(hold<WaveConditionTable>(WavePack, "WaveConditions")),
      BasicWaveMonsters(hold<WaveMonsterTable>(WavePack, "WaveMonsters")),
      BasicWaves(hold<WaveTable>(WavePack, "Waves", BasicWaveConditions)) {}

// Stands here because deleting a table through its unique_ptr needs the whole ConfigTableBase.
ConfigTables::~ConfigTables() = default;

// Creates both pack sources anew at each call and leaves the choice between them to the other
// Queue.
std::vector<TableLoadClosure> ConfigTables::Queue() const {
    return Queue(GameMessageStatics::CreateConfigPackSource(), GameMessageStatics::CreateWavePackSource());
}

std::vector<TableLoadClosure> ConfigTables::Queue(const std::shared_ptr<const TableSource>& config,
                                                  const std::shared_ptr<const TableSource>& waves) const {
    std::vector<TableLoadClosure> queue;
    // The jobs keep the order in which the tables were made, with the messages first. held_ isn't
    // changed, so a queue can be asked for again, for instance to load from other sources.
    for (auto& [pack, file, table] : held_) {
        // Compares the text of the pack's name. "Waves" was held with WavePack and gets `waves`;
        // "Skills" was held with ConfigPack and gets `config`, as would a table of any further
        // pack.
        auto& source = pack == WavePack ? waves : config;
        // The file name is copied, so the job has its own text and not a view.
        queue.push_back({source, *table, std::string(file)});
    }
    return queue;
}

}  // namespace pelagor
