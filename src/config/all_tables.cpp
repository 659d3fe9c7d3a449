#include "config/all_tables.h"

#include "core/fixed_texts.h"

namespace pelagor {

std::vector<TableLoadClosure> ConfigTables::Queue() { return Queue(GameMessageStatics::CreateConfigPackSource(), GameMessageStatics::CreateWavePackSource()); }

// Five load side by side. What stands in later fives may ask those before for messages and models.
std::vector<TableLoadClosure> ConfigTables::Queue(std::shared_ptr<const TableSource> config, std::shared_ptr<const TableSource> waves) {
    return {
        {config, Messages, std::string(MessageTableName)},
        {config, BasicGlobalParams, "GlobalParams"},
        {config, BasicSvrCodeGroups, "SvrCodeGroups"},
        {config, BasicRoleAttrCoefficients, "RoleAttrCoefficients"},
        {config, BasicTechEnhanceSets, "TechEnhanceSets"},

        {config, BasicIlluEnhanceSets, "IlluEnhanceSets"},
        {config, BasicIlluAsmEnhanceSets, "IlluAsmEnhanceSets"},
        {config, BasicSoldierEnhances, "SoldierEnhances"},
        {config, BasicSkills, "Skills"},
        {config, BasicSoldiers, "Soldiers"},

        {config, BasicMonsters, "Monsters"},
        {config, BasicBattletowers, "Battletowers"},
        {config, BasicSoulStones, "SoulStones"},
        {config, BasicModels, "Models"},
        {config, BasicIllus, "Illus"},

        {config, BasicIlluAsms, "IlluAsms"},
        {config, BasicIlluChapters, "IlluChapters"},
        {config, BasicWorldMapExtra, "WorldMapExtra"},
        {config, BasicWorldMap, "WorldMap"},
        {config, BasicTechs, "Techs"},

        {config, BasicAds, "Ads"},
        {config, BasicGoods, "Goods"},
        {config, BasicStuff, "Stuff"},
        {config, BasicBuildings, "Buildings"},
        {config, BasicCommodities, "Commodities"},

        {config, BasicExchanges, "Exchanges"},
        {config, BasicAdsExchanges, "AdsExchanges"},
        {config, BasicLuckyBags, "LuckyBags"},
        {config, BasicPlayerLevelNeeds, "PlayerLevelNeeds"},
        {config, BasicSoldierUpgradeNeeds, "SoldierUpgradeNeeds"},

        {config, BasicBattletowerUpgradeNeeds, "BattletowerUpgradeNeeds"},
        {config, BasicSkillUpgradeNeeds, "SkillUpgradeNeeds"},
        {config, BasicRoleVisualUpgradeNeeds, "RoleVisualUpgradeNeeds"},
        {config, BasicBuildingUpgradeNeeds, "BuildingUpgradeNeeds"},
        {config, BasicTechUpgradeNeeds, "TechUpgradeNeeds"},

        {config, BasicIlluUpgradeNeeds, "IlluUpgradeNeeds"},
        {config, BasicIlluAsmUpgradeNeeds, "IlluAsmUpgradeNeeds"},
        {config, BasicUILimits, "UILimits"},
        {config, BasicStepMines, "StepMines"},
        {config, BasicActivities, "Activities"},

        {config, BasicMails, "Mails"},
        {config, BasicSceneMusic, "SceneMusic"},
        {config, BasicBattleAITroops, "BattleAITroops"},
        {config, BasicSpecifiedTroops, "SpecifiedTroops"},
        {waves, BasicWaveConditions, "WaveConditions"},

        {waves, BasicWaveMonsters, "WaveMonsters"},
        {waves, BasicWaves, "Waves"},
    };
}

}  // namespace pelagor
