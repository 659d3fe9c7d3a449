// All that the game knows: its tables, and what the player owns. Other code asks here, and keeps no copy:
//
//     txt_Gems->text = std::to_string(Data().PlayerGem());
//     Data().PlayerBuildings.Update(upgraded.Thing);  // with data/player_buildings.h
//
// Every screen reads this header, so it only names what others define.
#pragma once
#include "base/delegate.h"

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace pelagor {

class ConfigTables;
class BasicDataLoader;
class Round;

class PlayerDataManagerBase;
class BuildingCollection;
class EmergentMessageCollection;
class PlayerActivityManager;
class PlayerAdsManager;
class PlayerBattleTowerManager;
class PlayerCommodityManager;
class PlayerExchangeCollection;
class PlayerGoodsManager;
class PlayerIlluManager;
class PlayerMailCollection;
class PlayerSkillManager;
class PlayerSoldierManager;
class PlayerStuffCollection;
class PlayerSupplyShipManager;
class PlayerTechManager;
class PlayerTemporaryBagManager;
class PlayerTroopManager;
class PlayerWorldMapManager;

class Data_ADSExchange;
class Data_Building;
class Data_Commodity;
class Data_Goods;
class Data_EnhanceSets;
class Data_Role;
class Data_Skill;
class Data_Stuff;
class Data_Tech;
class Data_WorldMap_Stage;
struct Data_FightCard;
struct Data_GameServer;
struct Data_UILimit;
struct Data_UpgradeNeedAttr;
struct EmergentMessage;
struct EntityVo;
struct PropertyQtyVo;
struct StageNumbers;
struct WaveMonsterRecord;
enum class ENUM_BuildingCodeType;
enum class ENUM_PGGroupType;
enum class ENUM_TechnologyResearchType;
enum class ENUM_WorldMap_StageStatus;
enum class SkillKind;

class PGDataCenter : public Living {
    template <class T> using One = std::shared_ptr<T>;  // or none
    template <class T> using List = std::vector<std::shared_ptr<T>>;

    std::unique_ptr<ConfigTables> tables_;
    std::vector<std::unique_ptr<PlayerDataManagerBase>> managers_;

public:
    static PGDataCenter& Instance();  // made when it is first asked for
    static void Release();

    PGDataCenter();
    ~PGDataCenter() override;

    const ConfigTables& Tables;
    PlayerTechManager& PlayerTechs;
    PlayerSkillManager& PlayerSkills;
    PlayerSoldierManager& PlayerSoldiers;
    PlayerBattleTowerManager& PlayerBattletowers;
    PlayerGoodsManager& PlayerBackpack;
    PlayerTemporaryBagManager& PlayerTemporaryBag;
    PlayerStuffCollection& PlayerStuff;
    BuildingCollection& PlayerBuildings;
    PlayerCommodityManager& PlayerCommodities;
    PlayerExchangeCollection& PlayerExchanges;
    PlayerSupplyShipManager& PlayerSupplyShip;
    PlayerWorldMapManager& PlayerWorldMap;
    PlayerIlluManager& PlayerIllus;
    PlayerActivityManager& PlayerActivities;
    PlayerMailCollection& PlayerMails;
    EmergentMessageCollection& PlayerEmergentMessages;
    PlayerAdsManager& PlayerAds;
    PlayerTroopManager& PlayerTeams;

    // Asking for a load that runs already doesn't begin it again. All who listen when it ends hear of that.
    Event<> OnBasicDataLoadComplete, OnBasicDataLoadError;
    Event<> OnEntityDataLoadComplete, OnEntityDataLoadError;
    void LoadBasicXML();
    void LoadEntity();  // of the player who is signed in, once the tables are there
    float BasicDataLoadingProgress() const;
    float EntityDataLoadingProgress() const;

    // What servers answer.
    void UpdateEntities(const std::vector<EntityVo>& entities);
    void UpdatePropertyQuantities(const std::vector<PropertyQtyVo>& quantities);
    void RefreshEnhancements(ENUM_PGGroupType group = ENUM_PGGroupType(-1));  // by default of all that can be enhanced

    // What the tables say.
    One<Data_Goods> GetBasicGoodsByCode(int code) const;
    One<Data_Stuff> GetBasicStuffByCode(int code) const;
    One<Data_UILimit> GetUILimitPlayerLevel(int screen) const;
    One<const Data_UpgradeNeedAttr> GetBasicBuildingUpgradeNeedAttr(int code, int level) const;
    One<const Data_UpgradeNeedAttr> GetBasicTechUpgradeNeedAttr(int code, int level) const;
    List<Data_Tech> GetBasicTechListByResearchType(ENUM_TechnologyResearchType type) const;
    List<Data_Commodity> GetBasicDataCommodityListWithCurrencyStuffCode(int code) const;
    List<Data_ADSExchange> GetDataExchangeListWithOpened(int kind) const;
    std::string GetEnhanceTargetName(const Data_EnhanceSets& sets) const;
    std::string GetOpenedStageName(const StageNumbers& stage) const;  // that opens a chapter; empty for an unknown one
    std::vector<WaveMonsterRecord> GetStageWaveMonsters(const Data_WorldMap_Stage& stage) const;  // each kind once
    One<const Data_GameServer> GetGameServerWithID(int id) const;
    List<const Data_GameServer> GetAllGameServerList() const;

    // What the player has.
    int PlayerAction() const;
    int PlayerFood() const;
    int PlayerMine() const;
    int PlayerWood() const;
    int PlayerGem() const;
    int PlayerShellCoin() const;
    int PlayerExperience() const;
    int PlayerLevelMaxExp() const;
    One<Data_Stuff> GetPlayerStuffByCode(int code) const;
    One<Data_Building> GetPlayerBuildingByCodeType(ENUM_BuildingCodeType type) const;
    One<Data_Tech> GetPlayerTechByCode(int code) const;

    List<Data_Goods> GetPlayerBackbagGoodsList() const;
    int GetMaxBackpackCapacity() const;
    bool CheckBackbagGoodsHasNew() const;
    bool CheckTemporaryGoodsHasNew() const;
    bool HasNewPlayerMail() const;
    List<EmergentMessage> GetPlayerEmergentMessageList() const;

    One<Data_Role> GetActiveTeamAssemblyBattletower() const;
    std::vector<Data_FightCard> GetPlayerActiveTeamAssemblyFightCardList() const;
    int GetTeamSoliderCount() const;  // of the active team

    // The skills of a battle tower, owned or not, and whether its level unlocks them.
    using TowerSkills = std::vector<std::pair<One<Data_Skill>, bool>>;
    TowerSkills GetBattletowerSoulSkills(const Data_Role& tower) const;
    TowerSkills GetBattletowerCannonSkills(const Data_Role& tower) const;
    List<Data_Skill> GetActiveBattletowerSoulSkills() const;  // that go into battle

    std::string GetWorldMapAreaName(int area) const;  // empty without one
    One<Data_WorldMap_Stage> GetWorldMapStage(int area, int line, int stage) const;
    ENUM_WorldMap_StageStatus GetWorldMapStageStatus(int area, int line, int stage) const;
    One<Data_WorldMap_Stage> GetSpecifiedStage(int troop) const;  // that a prepared team is for

private:
    TowerSkills towerSkills(const Data_Role& tower, SkillKind kind) const;
    template <class Manager, class... Needs> Manager& own(Needs&&... needs);
    template <class F> void onceTablesAreReady(F then);  // unless the player's load is given up
    void askServer();
    void finishEntityLoad(bool ok);

    std::optional<std::pair<int, int>> account_;  // whose things these are: the player, on a server
    std::unique_ptr<Round> player_;               // while they load
    std::unique_ptr<BasicDataLoader> loader_;     // its destructor waits for the tables' threads, so it goes first
};

inline PGDataCenter& Data() { return PGDataCenter::Instance(); }

}  // namespace pelagor
