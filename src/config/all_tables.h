// All configuration tables of the game, with the file and the place in the queue of each.
#pragma once
#include "config/battle/battle_ai.h"
#include "config/battle/waves.h"
#include "config/code_names.h"
#include "config/global_params.h"
#include "config/heroes/coefficients.h"
#include "config/heroes/fight_cards.h"
#include "config/heroes/soldier_enhance.h"
#include "config/reading/table_loader.h"
#include "config/scene_music.h"
#include "config/trade/ads.h"
#include "config/trade/commodities.h"
#include "config/trade/exchanges.h"
#include "config/trade/lucky_bags.h"
#include "config/trade/mails.h"
#include "config/trade/property_tables.h"
#include "config/trade/upgrade_needs.h"
#include "config/world/activities.h"
#include "config/world/area_table.h"
#include "config/world/illustrations.h"

namespace pelagor {

struct ConfigTables {
    GameMessageTable Messages;
    GlobalParamTable BasicGlobalParams;
    SvrCodeGroupTable BasicSvrCodeGroups;
    RoleAttrCoefficientTable BasicRoleAttrCoefficients;
    UpgradeEnhanceTable BasicTechEnhanceSets, BasicIlluEnhanceSets;
    IlluAsmEnhanceTable BasicIlluAsmEnhanceSets;
    SoldierEnhanceTable BasicSoldierEnhances;
    SkillTable BasicSkills;
    RoleDataCollection BasicSoldiers, BasicMonsters, BasicSoulStones;
    RoleTableSub BasicBattletowers;
    ModelTable BasicModels;

    IllustrationCollection BasicIllus;
    IlluAsmTable BasicIlluAsms;
    IlluChapterTable BasicIlluChapters{BasicIllus, BasicIlluAsms};
    WorldMapTable BasicWorldMapExtra, BasicWorldMap{&BasicWorldMapExtra};
    TechTable BasicTechs;
    AdsTable BasicAds;
    GoodsTable BasicGoods;
    StuffTable BasicStuff;
    BuildingTable BasicBuildings;
    Data_BasicCommodityCollection BasicCommodities;
    Data_BasicExchangeCollection BasicExchanges;
    AdsExchangeTable BasicAdsExchanges;
    LuckyBagTable BasicLuckyBags;

    UpgradeNeedLevelTable BasicPlayerLevelNeeds;
    UpgradeNeedTable BasicSoldierUpgradeNeeds, BasicBattletowerUpgradeNeeds, BasicSkillUpgradeNeeds, BasicBuildingUpgradeNeeds;
    UpgradeNeedTable BasicTechUpgradeNeeds, BasicIlluUpgradeNeeds, BasicIlluAsmUpgradeNeeds;
    VisualUpgradeNeedTable BasicRoleVisualUpgradeNeeds;

    UILimitTable BasicUILimits;
    StepMineTable BasicStepMines;
    ActivityTable BasicActivities;
    Data_BasicMailCollection BasicMails;
    SceneMusicTable BasicSceneMusic;
    BattleAITroopTable BasicBattleAITroops;
    SpecifiedTroopTable BasicSpecifiedTroops{BasicSoldiers, BasicBattletowers, BasicSkills, BasicModels};

    WaveConditionTable BasicWaveConditions;
    WaveMonsterTable BasicWaveMonsters;
    WaveTable BasicWaves{BasicWaveConditions};

    std::vector<TableLoadClosure> Queue();  // from the game's packs, as they are now
    std::vector<TableLoadClosure> Queue(std::shared_ptr<const TableSource> config, std::shared_ptr<const TableSource> waves);
};

}  // namespace pelagor
