/*
 * Builds the one object that owns the configured tables and the managers of the player's things,
 * loads both, and answers other code's questions from them. LoadEntity waits for the tables, has
 * the managers ask the server, and ends in finishEntityLoad, which builds the teams, the world map
 * and the activities. Later answers come in through UpdateEntities, which sorts them by group; new
 * soldiers, towers or buildings lead back to RefreshEnhancements. The getters mostly pass a
 * question on to a table or a manager.
 */
#include "data/data_center.h"

#include "base/main_thread.h"
#include "config/all_tables.h"
#include "config/battle/stage_waves.h"
#include "config/battle/waves.h"
#include "config/group_names.h"
#include "config/heroes/enhance.h"
#include "config/heroes/fight_cards.h"
#include "config/heroes/models.h"
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "config/heroes/soldier_enhance.h"
#include "config/reading/table_loader.h"
#include "config/trade/ads.h"
#include "config/trade/commodities.h"
#include "config/trade/exchanges.h"
#include "config/trade/mails.h"
#include "config/trade/property_tables.h"
#include "config/trade/upgrade_needs.h"
#include "config/ui_limits.h"
#include "config/world/activities.h"
#include "config/world/area_table.h"
#include "config/world/illustrations.h"
#include "core/codes.h"
#include "core/global_state.h"
#include "data/emergent_messages.h"
#include "data/player_activities.h"
#include "data/player_ads.h"
#include "data/player_buildings.h"
#include "data/player_goods.h"
#include "data/player_illustrations.h"
#include "data/player_mails.h"
#include "data/player_offers.h"
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "data/player_stuff.h"
#include "data/player_supply_ship.h"
#include "data/player_teams.h"
#include "data/player_techs.h"
#include "data/player_world_map.h"
#include "net/game_servers.h"

namespace pelagor {

static std::unique_ptr<PGDataCenter> instance;

// The pointer is set only after the constructor has returned, so neither the constructor nor a
// manager made in it may call Data(): it would find no instance and begin another.
PGDataCenter& PGDataCenter::Instance() {
    if (!instance) instance = std::make_unique<PGDataCenter>();
    return *instance;
}

void PGDataCenter::Release() { instance.reset(); }

// The vector holds the manager through its base class, while the caller keeps the full type by
// reference. That reference stays good when the vector grows, because only the pointers move. The
// order of these calls is also the order in which managers load and forget.
template <class Manager, class... Needs> Manager& PGDataCenter::own(Needs&&... needs) {
    auto manager = std::make_unique<Manager>(std::forward<Needs>(needs)...);
    Manager& owned = *manager;
    managers_.push_back(std::move(manager));
    return owned;
}

// Members are set up in the order of the header, not of this list: managers_ has to stand above
// the references, because own() pushes into it, and PlayerTeams below the soldiers, towers, skills
// and supply ship that it is given.
PGDataCenter::PGDataCenter()
    : tables_(std::make_unique<ConfigTables>()),
      Tables(*tables_),
      PlayerTechs(own<PlayerTechManager>(Tables.BasicTechs, Tables.BasicTechEnhanceSets)),
      PlayerSkills(own<PlayerSkillManager>(Tables.BasicSkills)),
      PlayerSoldiers(own<PlayerSoldierManager>(Tables.BasicSoldiers, Tables.BasicSoldierEnhances,
                                               Tables.BasicRoleVisualUpgradeNeeds)),
      PlayerBattletowers(own<PlayerBattleTowerManager>(Tables.BasicBattletowers)),
      PlayerBackpack(own<PlayerGoodsManager>(Tables.BasicGoods)),
      PlayerTemporaryBag(own<PlayerTemporaryBagManager>(Tables.BasicGoods)),
      PlayerStuff(own<PlayerStuffCollection>(Tables.BasicStuff)),
      PlayerBuildings(own<BuildingCollection>(Tables.BasicBuildings)),
      PlayerCommodities(own<PlayerCommodityManager>(Tables.BasicCommodities)),
      PlayerExchanges(own<PlayerExchangeCollection>(Tables.BasicExchanges)),
      PlayerSupplyShip(own<PlayerSupplyShipManager>()),
      PlayerWorldMap(own<PlayerWorldMapManager>(Tables.BasicWorldMap)),
      PlayerIllus(own<PlayerIlluManager>(Tables.BasicIlluChapters, Tables.BasicIlluEnhanceSets,
                                         Tables.BasicIlluAsmEnhanceSets)),
      PlayerActivities(own<PlayerActivityManager>(Tables.BasicActivities)),
      PlayerMails(own<PlayerMailCollection>(tables_->BasicMails)),
      PlayerEmergentMessages(own<EmergentMessageCollection>()),
      PlayerAds(own<PlayerAdsManager>(Tables.BasicAds)),
      PlayerTeams(own<PlayerTroopManager>(
          TeamSources{PlayerSoldiers, PlayerBattletowers, PlayerSkills, Tables.BasicModels}, PlayerSupplyShip)),
      loader_(std::make_unique<BasicDataLoader>()) {
    PlayerSoldiers.OnGained = bind(this, [this] { RefreshEnhancements(ENUM_PGGroupType::Soldier); });
    PlayerBattletowers.OnGained = bind(this, [this] { RefreshEnhancements(ENUM_PGGroupType::Battletower); });
    PlayerBuildings.OnGained = bind(this, [this] { RefreshEnhancements(ENUM_PGGroupType::Building); });
}

PGDataCenter::~PGDataCenter() = default;

// ---- Loading ----

void PGDataCenter::LoadBasicXML() {
    if (loader_->IsLoading()) return;

    auto loaded = [this](bool ok) {
        if (ok) OnBasicDataLoadComplete();
        else OnBasicDataLoadError();
    };
    loader_->BeginLoad(tables_->Queue(), bind(this, loaded));
}

void PGDataCenter::LoadEntity() {
    std::pair account{PGGlobal.PlayerID, PGGlobal.GameServerID};
    // A load for the same account that still runs is left alone. Once it has ended, player_ is
    // empty, and the same call fetches everything again without forgetting first.
    if (player_ && account == account_) return;

    // Player 7 moving from server 1 to server 2 turns (7, 1) into (7, 2), which counts as another
    // account. At the first sign-in account_ is empty, so there is nothing to forget and the
    // tables stay as they are.
    if (account_ && account != account_) {
        for (auto& manager : managers_) manager->Forget();
        LoadBasicXML();  // the world map and the activities hold what the other player did there
    }
    account_ = account;

    // The tables are awaited a second time here, because a reload may have begun while the answers
    // were on their way, and finishing builds on them.
    auto answered = [this](DMServerResultStatus status) {
        onceTablesAreReady([this, ok = status.Success] { finishEntityLoad(ok); });
    };
    // A new round replaces one that still runs for another account; steps bound to the old one are
    // then given up. It must be in place before the next line, which binds to it.
    player_ = std::make_unique<Round>(bind(this, answered));
    onceTablesAreReady([this] { askServer(); });
}

template <class F> void PGDataCenter::onceTablesAreReady(F then) {
    auto areReady = [this] { return loader_->TablesReady(); };
    pollUntil(0, bind(this, areReady), bind(player_.get(), std::move(then)));
}

// All endings are expected before the first manager loads, so that the round knows how many are
// due even if one manager ends at once. With a single loop it could seem complete after the first.
void PGDataCenter::askServer() {
    std::vector<Round::Ended> ends;
    for (std::size_t i = 0; i < managers_.size(); ++i) ends.push_back(player_->Expect());
    for (std::size_t i = 0; i < managers_.size(); ++i) managers_[i]->Load(ends[i]);
}

void PGDataCenter::finishEntityLoad(bool ok) {
    // Emptied before either event, so that a listener may call LoadEntity again at once, for
    // instance to retry, without being turned away as if a load still ran.
    player_.reset();
    if (!ok) return OnEntityDataLoadError();

    // Comes after all managers have answered, since the teams are put together from soldiers,
    // towers and skills, each of which arrives in an answer of its own.
    PlayerTeams.Build();
    PlayerWorldMap.Build();
    PlayerActivities.Build();
    OnEntityDataLoadComplete();
    RefreshEnhancements();
}

float PGDataCenter::BasicDataLoadingProgress() const { return loader_->LoadingProgress(); }
float PGDataCenter::EntityDataLoadingProgress() const { return player_ ? player_->Progress() : 0; }

// ---- What servers answer ----

void PGDataCenter::UpdateEntities(const std::vector<EntityVo>& entities) {
    using enum ENUM_PGGroupType;
    std::map<ENUM_PGGroupType, std::vector<EntityVo>> groups;
    // A std::map keeps its elements in place when others are added, so this reference holds
    // through the loop.
    auto& skills = groups[Skill];
    for (auto& entity : entities) {
        int group = ToGroupTypeCode(CodeDataToInt(entity.TypeCode));
        groups[ENUM_PGGroupType(group)].push_back(entity);
        skills.insert(skills.end(), entity.Skills.begin(), entity.Skills.end());
    }

    PlayerBackpack.Update(groups[Goods]);
    PlayerStuff.Update(groups[Stuff]);
    // Ahead of the towers, whose lists of skill ids are looked up in PlayerSkills, so that whoever
    // hears of a new tower finds its skills there.
    PlayerSkills.Update(skills);
    PlayerSoldiers.Update(groups[Soldier]);
    PlayerBattletowers.Update(groups[Battletower]);
    PlayerBuildings.Update(groups[Building]);
}

void PGDataCenter::UpdatePropertyQuantities(const std::vector<PropertyQtyVo>& quantities) {
    for (auto& quantity : quantities) {
        if (IsGoodsType(CodeDataToInt(quantity.Type_code))) PlayerBackpack.ApplyQuantity(quantity);
        else PlayerStuff.ApplyQuantity(quantity);
    }
}

void PGDataCenter::RefreshEnhancements(ENUM_PGGroupType group) {
    using enum ENUM_PGGroupType;
    const std::pair<ENUM_PGGroupType, IEnhanceReceiver&> receivers[] = {{Soldier, PlayerSoldiers},
                                                                        {Battletower, PlayerBattletowers},
                                                                        {Building, PlayerBuildings},
                                                                        {SupplyShip, PlayerSupplyShip},
                                                                        {Ads, PlayerAds}};

    for (auto& [its, receiver] : receivers) {
        // Undefined_ stands for all receivers. The header can't see the enum's names and writes
        // its default as -1, so the two must stay equal.
        if (group != its && group != Undefined_) continue;

        // Technologies and illustrations both add to the same values, so these are emptied first;
        // otherwise each refresh would count every bonus once more.
        receiver.ClearEnhance();
        PlayerTechs.ApplyTo(receiver, its);
        PlayerIllus.ApplyTo(receiver, its);
    }
}

// ---- What the tables say ----

auto PGDataCenter::GetBasicGoodsByCode(int code) const -> One<Data_Goods> { return Tables.BasicGoods.GetGoods(code); }
auto PGDataCenter::GetBasicStuffByCode(int code) const -> One<Data_Stuff> { return Tables.BasicStuff.GetStuff(code); }
auto PGDataCenter::GetUILimitPlayerLevel(int screen) const -> One<Data_UILimit> {
    return Tables.BasicUILimits.GetUILimit(screen);
}
auto PGDataCenter::GetBasicTechListByResearchType(ENUM_TechnologyResearchType type) const -> List<Data_Tech> {
    return Tables.BasicTechs.GetTechsByResearchType(type);
}
auto PGDataCenter::GetBasicBuildingUpgradeNeedAttr(int code, int level) const -> One<const Data_UpgradeNeedAttr> {
    return Tables.BasicBuildingUpgradeNeeds.GetNeedAttr(code, level);
}
auto PGDataCenter::GetBasicTechUpgradeNeedAttr(int code, int level) const -> One<const Data_UpgradeNeedAttr> {
    return Tables.BasicTechUpgradeNeeds.GetNeedAttr(code, level);
}
auto PGDataCenter::GetBasicDataCommodityListWithCurrencyStuffCode(int code) const -> List<Data_Commodity> {
    return Tables.BasicCommodities.GetCommodityListWithCurrencyStuffCode(code);
}
auto PGDataCenter::GetDataExchangeListWithOpened(int kind) const -> List<Data_ADSExchange> {
    return Tables.BasicAdsExchanges.GetOpenedExchanges(kind);
}
std::string PGDataCenter::GetEnhanceTargetName(const Data_EnhanceSets& sets) const {
    auto group = Tables.BasicSvrCodeGroups.GetGroup(sets.TargetGroup);
    return group ? group->TargetName(sets.TargetType(), sets.TargetCode) : "";
}
std::string PGDataCenter::GetOpenedStageName(const StageNumbers& numbers) const {
    auto stage = Tables.BasicWorldMap.GetStage(numbers.Area, numbers.Line, numbers.Stage);
    return stage ? stage->Name : "";
}
std::vector<WaveMonsterRecord> PGDataCenter::GetStageWaveMonsters(const Data_WorldMap_Stage& stage) const {
    StageWaves waves(Tables.BasicWaves, Tables.BasicWaveMonsters);
    waves.LoadNow(*GameMessageStatics::CreateWavePackSource(), StageWaves::FileName(stage.AssemblyCode));
    return waves.MonsterInfos();
}
auto PGDataCenter::GetGameServerWithID(int id) const -> One<const Data_GameServer> { return GameServers.GetServer(id); }
auto PGDataCenter::GetAllGameServerList() const -> List<const Data_GameServer> { return GameServers.GetAllServers(); }

// ---- What the player has ----

int PGDataCenter::PlayerAction() const { return PlayerStuff.GetPointValue(ENUM_UIResourcesType::Action); }
int PGDataCenter::PlayerFood() const { return PlayerStuff.GetPointValue(ENUM_UIResourcesType::Food); }
int PGDataCenter::PlayerMine() const { return PlayerStuff.GetPointValue(ENUM_UIResourcesType::Mine); }
int PGDataCenter::PlayerWood() const { return PlayerStuff.GetPointValue(ENUM_UIResourcesType::Wood); }
// Gems are kept under Mall, and shell coins under Currency.
int PGDataCenter::PlayerGem() const { return PlayerStuff.GetPointValue(ENUM_UIResourcesType::Mall); }
int PGDataCenter::PlayerExperience() const { return PlayerStuff.GetPointValue(ENUM_UIResourcesType::Experience); }
int PGDataCenter::PlayerShellCoin() const { return PlayerStuff.GetPointValue(ENUM_UIResourcesType::Currency); }
int PGDataCenter::PlayerLevelMaxExp() const { return Tables.BasicPlayerLevelNeeds.GetNeedExp(PGGlobal.PlayerLevel); }

auto PGDataCenter::GetPlayerStuffByCode(int code) const -> One<Data_Stuff> { return PlayerStuff.GetByCode(code); }
auto PGDataCenter::GetPlayerBuildingByCodeType(ENUM_BuildingCodeType type) const -> One<Data_Building> {
    return PlayerBuildings.GetByCode(int(type));
}
auto PGDataCenter::GetPlayerTechByCode(int code) const -> One<Data_Tech> { return PlayerTechs.GetByCode(code); }

auto PGDataCenter::GetPlayerBackbagGoodsList() const -> List<Data_Goods> {
    return PlayerBackpack.GetGoodsSortedByType();
}
int PGDataCenter::GetMaxBackpackCapacity() const { return PlayerBackpack.Capacity(); }
bool PGDataCenter::CheckBackbagGoodsHasNew() const { return PlayerBackpack.HasNew(); }
bool PGDataCenter::CheckTemporaryGoodsHasNew() const { return PlayerTemporaryBag.HasNew(); }
bool PGDataCenter::HasNewPlayerMail() const { return PlayerMails.HasNew(); }
auto PGDataCenter::GetPlayerEmergentMessageList() const -> List<EmergentMessage> {
    return PlayerEmergentMessages.GetMessageList();
}

auto PGDataCenter::GetActiveTeamAssemblyBattletower() const -> One<Data_Role> {
    auto team = PlayerTeams.ActiveAssembly();
    return team ? team->AppliedBattletower() : nullptr;
}
std::vector<Data_FightCard> PGDataCenter::GetPlayerActiveTeamAssemblyFightCardList() const {
    auto team = PlayerTeams.ActiveAssembly();
    return team ? team->GetFightCardList() : std::vector<Data_FightCard>();
}
int PGDataCenter::GetTeamSoliderCount() const {
    return int(std::ranges::count_if(GetPlayerActiveTeamAssemblyFightCardList(), &Data_FightCard::IsValidRoleCard));
}

auto PGDataCenter::towerSkills(const Data_Role& tower, SkillKind kind) const -> TowerSkills {
    // A tower with an id of 0 or more is the player's, and is looked up afresh by that id; any
    // other is taken from the tables by its code, as it would be at level 1.
    bool isOwned = tower.ID >= 0;
    auto role = isOwned ? PlayerBattletowers.GetRole(tower.ID) : Tables.BasicBattletowers.GetRole(tower.Code());
    if (!role) return {};

    int level = isOwned ? role->RecordCurrentLevel() : 1;
    // The keys mean different things: ids from the server for an owned tower, codes from the
    // tables otherwise. The look-up below has to follow the same choice.
    auto& keys = isOwned ? role->BindedSkillIDList : role->CodeList;
    TowerSkills skills;
    for (int key : keys) {
        auto skill = isOwned ? PlayerSkills.GetSkill(key) : Tables.BasicSkills.GetSkill(key);
        // Locked skills stay in the list. One that unlocks at level 10 comes with false at tower
        // level 9 and with true at 10.
        if (skill && skill->Kind() == kind) skills.emplace_back(skill, level >= skill->SkillUnlockWithTowerLevel());
    }

    // With a CodeList of 31, 32, 33 and skills that came as 33, 90, 31, the order becomes 31, 33,
    // 90. A code that isn't found yields the end position, which is greater than any other, and
    // the stable sort keeps several such in the order they came.
    auto placeInTables = [&](auto& skill) { return std::ranges::find(role->CodeList, skill.first->Code()); };
    std::ranges::stable_sort(skills, {}, placeInTables);  // those that the tables don't list come last
    return skills;
}
auto PGDataCenter::GetBattletowerSoulSkills(const Data_Role& tower) const -> TowerSkills {
    return towerSkills(tower, SkillKind::Soul);
}
auto PGDataCenter::GetBattletowerCannonSkills(const Data_Role& tower) const -> TowerSkills {
    return towerSkills(tower, SkillKind::Cannon);
}

// Unlike GetBattletowerSoulSkills, it drops locked skills and keeps the order of the tower's bound
// ids.
auto PGDataCenter::GetActiveBattletowerSoulSkills() const -> List<Data_Skill> {
    List<Data_Skill> active;
    auto tower = GetActiveTeamAssemblyBattletower();
    if (!tower) return active;

    int level = tower->RecordCurrentLevel();
    for (int id : tower->BindedSkillIDList) {
        auto skill = PlayerSkills.GetSkill(id);
        bool isSoul = skill && skill->Kind() == SkillKind::Soul;
        if (isSoul && level >= skill->SkillUnlockWithTowerLevel()) active.push_back(skill);
    }
    return active;
}

std::string PGDataCenter::GetWorldMapAreaName(int areaNo) const {
    auto area = PlayerWorldMap.GetArea(areaNo);
    return area ? area->Name : "";
}
auto PGDataCenter::GetWorldMapStage(int area, int line, int stage) const -> One<Data_WorldMap_Stage> {
    return PlayerWorldMap.GetStage(area, line, stage);
}
ENUM_WorldMap_StageStatus PGDataCenter::GetWorldMapStageStatus(int areaNo, int lineNo, int stageNo) const {
    auto stage = GetWorldMapStage(areaNo, lineNo, stageNo);
    // A stage that isn't found counts as locked, so callers need no check of their own.
    return stage ? stage->Status() : ENUM_WorldMap_StageStatus::Locked;
}
auto PGDataCenter::GetSpecifiedStage(int troop) const -> One<Data_WorldMap_Stage> {
    auto team = Tables.BasicSpecifiedTroops.GetSpecifiedTroop(troop);
    // An unknown troop leaves default numbers, and the look-up goes on with those. The three names
    // take StageNumbers' members by position, so their order there matters.
    auto [area, line, stage] = team ? StageNumbers::SplitStageCode(team->StageCode) : StageNumbers();
    return GetWorldMapStage(area, line, stage);
}

}  // namespace pelagor
