// All configuration tables of the game. To read one, include the header of that table, too: if this one included them
// all, each file would take seconds longer to compile.
#pragma once
#include <memory>
#include <string_view>
#include <vector>

namespace pelagor {

class ActivityTable;
class AdsExchangeTable;
class AdsTable;
class BattleAITroopTable;
class BuildingTable;
class Data_BasicCommodityCollection;
class Data_BasicExchangeCollection;
class Data_BasicMailCollection;
class GameMessageTable;
class GlobalParamTable;
class GoodsTable;
class IlluAsmEnhanceTable;
class IlluAsmTable;
class IlluChapterTable;
class IllustrationCollection;
class LuckyBagTable;
class ModelTable;
class RoleAttrCoefficientTable;
class RoleDataCollection;
class RoleTableSub;
class SceneMusicTable;
class SkillTable;
class SoldierEnhanceTable;
class SpecifiedTroopTable;
class StepMineTable;
class StoryTable;
class StuffTable;
class SvrCodeGroupTable;
class TechTable;
class UILimitTable;
class UpgradeEnhanceTable;
class UpgradeNeedLevelTable;
class UpgradeNeedTable;
class VisualUpgradeNeedTable;
class WaveConditionTable;
class WaveMonsterTable;
class WaveTable;
class WorldMapTable;
class ConfigTableBase;
class TableSource;
// The declaration is enough to name Queue's result. Whoever calls Queue needs the whole struct,
// since the vector stores and destroys its elements.
struct TableLoadClosure;

// Owns the tables and offers them as references, mostly const, so that readers can't change them.
// The references point into objects owned by held_, so they must not be used after the
// ConfigTables has ended. It can't be copied, because each table has a single owner.
class ConfigTables {
    struct Held;
    // Must stay above the references: their initialisers already push into it.
    std::vector<Held> held_;

public:
    // Makes the tables without loading them; their contents come with the jobs from Queue.
    ConfigTables();
    // Declared because Held is incomplete in this header, and destroying held_ needs its
    // definition.
    ~ConfigTables();

    // Must stay the first table: hold makes each later one depend on the one that was made first.
    const GameMessageTable& Messages;
    const GlobalParamTable& BasicGlobalParams;
    const SvrCodeGroupTable& BasicSvrCodeGroups;

    const RoleAttrCoefficientTable& BasicRoleAttrCoefficients;
    const SoldierEnhanceTable& BasicSoldierEnhances;
    const SkillTable& BasicSkills;
    // Soldiers, monsters and soul stones have the same type but are searched apart, so a role code
    // needs its table. The skill preview looks for a caster here and then in BasicSoulStones, and
    // for a target in BasicMonsters.
    const RoleDataCollection& BasicSoldiers;
    const RoleDataCollection& BasicMonsters;
    const RoleDataCollection& BasicSoulStones;
    const RoleTableSub& BasicBattletowers;
    const ModelTable& BasicModels;
    // Built with the soldiers, battle towers, skills and models, so it must come after these four.
    const SpecifiedTroopTable& BasicSpecifiedTroops;
    const BattleAITroopTable& BasicBattleAITroops;

    const IllustrationCollection& BasicIllus;
    const IlluAsmTable& BasicIlluAsms;
    // Built with the two tables above it.
    const IlluChapterTable& BasicIlluChapters;
    const UpgradeEnhanceTable& BasicIlluEnhanceSets;
    const IlluAsmEnhanceTable& BasicIlluAsmEnhanceSets;
    // Not const, because BasicWorldMap is built with a plain pointer to it. It must be declared
    // before that one.
    WorldMapTable& BasicWorldMapExtra;
    const WorldMapTable& BasicWorldMap;
    const ActivityTable& BasicActivities;
    const StepMineTable& BasicStepMines;

    const TechTable& BasicTechs;
    const UpgradeEnhanceTable& BasicTechEnhanceSets;
    const BuildingTable& BasicBuildings;
    const GoodsTable& BasicGoods;
    const StuffTable& BasicStuff;
    const Data_BasicCommodityCollection& BasicCommodities;
    const Data_BasicExchangeCollection& BasicExchanges;
    const LuckyBagTable& BasicLuckyBags;
    const AdsTable& BasicAds;
    const AdsExchangeTable& BasicAdsExchanges;
    Data_BasicMailCollection& BasicMails;  // those that the server describes are added

    const UpgradeNeedLevelTable& BasicPlayerLevelNeeds;
    const UpgradeNeedTable& BasicSoldierUpgradeNeeds;
    const UpgradeNeedTable& BasicBattletowerUpgradeNeeds;
    const UpgradeNeedTable& BasicSkillUpgradeNeeds;
    const UpgradeNeedTable& BasicBuildingUpgradeNeeds;
    const UpgradeNeedTable& BasicTechUpgradeNeeds;
    const UpgradeNeedTable& BasicIlluUpgradeNeeds;
    const UpgradeNeedTable& BasicIlluAsmUpgradeNeeds;
    const VisualUpgradeNeedTable& BasicRoleVisualUpgradeNeeds;

    const UILimitTable& BasicUILimits;
    const SceneMusicTable& BasicSceneMusic;
    const StoryTable& BasicStories;

    // These three are held for the wave pack, all tables above for the config pack. The conditions
    // must precede BasicWaves, which is built with them.
    const WaveConditionTable& BasicWaveConditions;
    const WaveMonsterTable& BasicWaveMonsters;
    const WaveTable& BasicWaves;

    std::vector<TableLoadClosure> Queue() const;  // all tables, to be loaded from the game's packs
    // The same jobs, with sources that the caller chooses.
    std::vector<TableLoadClosure> Queue(const std::shared_ptr<const TableSource>& config,
                                        const std::shared_ptr<const TableSource>& waves) const;

private:
    // The body is in the source file, which is enough because only the constructor there calls it.
    // `needed` goes to the table's own constructor.
    template <class Table, class... Needed>
    Table& hold(std::string_view pack, std::string_view file, Needed&&... needed);
};

}  // namespace pelagor
