// All configuration tables of the game, with the file and the place in the queue of each.
#pragma once
#include "config/activities.h"
#include "config/ads.h"
#include "config/battle_ai.h"
#include "config/code_names.h"
#include "config/coefficients.h"
#include "config/commodities.h"
#include "config/exchanges.h"
#include "config/fight_cards.h"
#include "config/global_params.h"
#include "config/illustrations.h"
#include "config/lucky_bags.h"
#include "config/mails.h"
#include "config/scene_music.h"
#include "config/soldier_enhance.h"
#include "config/table_loader.h"
#include "config/tables.h"
#include "config/upgrade_needs.h"
#include "config/waves.h"
#include "config/world_map_tables.h"

namespace pelagor {

// Several tables receive others through their default initialisers, so the order of declaration
// matters: members are constructed from top to bottom, and a table that is handed on must stand
// above the one that takes it. Adding a table is free of this rule only if it takes none and is
// given to none.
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
    // Declarators on one line are constructed from left to right, so BasicWorldMapExtra exists
    // before BasicWorldMap gets its address. Changing their places would hand over a pointer to a
    // table that isn't constructed yet.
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
    // All four arguments are declared further up; this line can't move above any of them.
    SpecifiedTroopTable BasicSpecifiedTroops{BasicSoldiers, BasicBattletowers, BasicSkills, BasicModels};

    WaveConditionTable BasicWaveConditions;
    WaveMonsterTable BasicWaveMonsters;
    // Depends on BasicWaveConditions alone, which must stay above it.
    WaveTable BasicWaves{BasicWaveConditions};

    std::vector<TableLoadClosure> Queue();  // from the game's packs, as they are now
    // Lets the caller choose the sources. They come as shared pointers to const, so closures can
    // hold on to them after the call but can't change them through these pointers.
    std::vector<TableLoadClosure> Queue(std::shared_ptr<const TableSource> config, std::shared_ptr<const TableSource> waves);
};

}  // namespace pelagor
