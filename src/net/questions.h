// All that can be asked of the servers. Client and servers both go by this list: what each question carries behind the player's
// number, and what its answer holds behind the result.
#pragma once
#include "net/question.h"

namespace pelagor {

struct Done {};  // the result says it all

// ---- The way in, and the account

struct CheckedVersion {
    std::optional<bool> MayPlay;
    std::optional<std::string> BundleAddress;
    std::optional<std::int64_t> Time;  // in ticks
    std::nullptr_t Nothing;
    std::optional<std::string> SessionKey;
    std::nullptr_t Nothing2;
    std::optional<std::string> NewVersion;  // where to get it. Only a refusal says so
};
struct LetIn {
    std::string ClientID;  // to sign in with next time
    Bytes Ticket;          // which the game server wants to see
};

// ---- What the player has

struct BackpackContent { std::vector<BagEntityVo> Goods; int Cells = 0; };
struct MapProgress {
    std::vector<PlayerMapArea> Areas;
    std::vector<PlayerStageVo> Stages;
    std::vector<PlayerLineRewardReceiveVO> LineRewards;
};
struct ActivityProgress {
    std::vector<PlayerActivityStatusVo> Activities;
    std::vector<StepMinePointRewardReceiveStatusVo> PointRewards;
    std::vector<PlayerActivityStagesVo> Stages;
};

// ---- What it gains and pays. Entities are the player's things that changed, as they are now; Left is what is left of the price

struct Received { GainedThings Things; std::vector<EntityVo> Entities; };
struct Gains {
    GainedThings Things;
    std::vector<EntityVo> Entities;
    std::vector<TempBagEntityVo> TemporaryBag;  // what found no room
};
struct Bought {
    GainedThings Things;
    std::vector<EntityVo> Entities;
    std::optional<EntityVo> Offer;  // how often it was taken, and when
    std::vector<PropertyQtyVo> Left;
};
struct Delivered {
    GainedThings Things;
    std::vector<EntityVo> Entities;
    std::optional<EntityVo> Offer;
    std::vector<TempBagEntityVo> TemporaryBag;
};
struct Sold {
    int Earned = 0;
    std::vector<PropertyQtyVo> Left;
    std::optional<EntityVo> ShellsBefore;  // to which the game adds the earnings
};
struct BoughtCells {
    std::optional<int> Cells;  // all that there are now
    std::nullptr_t Nothing;
    std::optional<int> GemsLeft;
};
struct UsedGoods {
    GainedThings Things;
    std::vector<EntityVo> Entities;
    std::optional<PropertyQtyVo> Left;
    std::optional<EntityVo> Skill, Soldier;
    std::nullptr_t Nothing;
    std::optional<int> PlayerLevel;
    std::optional<EntityVo> Building;
    std::vector<TempBagEntityVo> TemporaryBag;
};
struct SeenFilm {
    std::string Code;
    int TimesToday = 0;
    GainedThings Things;
    std::vector<EntityVo> Entities;
    int AllTimesToday = 0;  // of all films
    DateTime LastTime;
    std::vector<TempBagEntityVo> TemporaryBag;
};

// ---- The island

struct Harvest {
    std::string Since;  // when the building began on what lies in it now
    int Amount = 0;
    std::optional<EntityVo> Stuff;  // all that the player has of it
};
struct HurriedWork { std::optional<EntityVo> Gems, Building; };
struct Upgraded {
    std::vector<PropertyQtyVo> Left;
    std::optional<EntityVo> Thing;
    std::nullptr_t Nothing;
    std::vector<EntityVo> Techs;  // new ones, which a building brings
};
struct StudiedPicture {
    std::vector<PropertyQtyVo> Left;
    std::optional<int> Points;  // on the way to the next level
    int Level = -1;
};

// ---- Heroes

struct TaughtSoldier { std::vector<PropertyQtyVo> Left; std::optional<EntityVo> Soldier; };
struct UpgradedSkill { std::nullptr_t Nothing; std::optional<EntityVo> Skill; std::vector<PropertyQtyVo> Left; };
struct RisenSoldier {
    int OldID = 0;
    std::nullptr_t Nothing;
    std::optional<EntityVo> Soldier;
    std::vector<PropertyQtyVo> Left;
    std::vector<EntityVo> Skills;
};

// ---- Fights

struct StartedFight {
    std::string Key;      // of who may end it
    int EntryCount = -1;  // of the activity today; -1: it lies on the map
    std::vector<PropertyQtyVo> Left;
};
struct EndedFight {
    GainedThings Things;
    std::vector<EntityVo> Entities;
    std::vector<TempBagEntityVo> TemporaryBag;
    std::optional<GainPlayerPointVo> Player;
    std::vector<GainSoldierPointVo> Soldiers;
    int Stars = 0;
    std::vector<PlayerMapArea> Areas;  // here and below: what has changed or is new
    std::vector<PlayerStageVo> Stages;
    std::nullptr_t Nothing;
    std::optional<PlayerLineRewardReceiveVO> LineReward;
    std::vector<PlayerAtlasSectionVo> Chapters;
    std::optional<int> StepMineHP;  // this, and whether the go is over, only of a fight in the attic
    std::optional<std::vector<PropertyQtyVo>> Quantities;
    std::optional<bool> LastLayerEnd;
};
struct SurvivalRanks {
    std::vector<PlayerSurvivalRankVo> List;
    int PlayerRank = 0;          // -1: none so far
    int PlayerSurvivalTime = 0;  // seconds
};

// ---- The attic

struct StartedStepMine {
    int GameID = -1, EntryCount = -1;
    PlayerStepMineStairLayoutVo Layout;
    std::vector<PropertyQtyVo> Left;  // of tickets; or the points, if the go has waited
    int HP = -1;
    GainedThings Finds;  // of a go that has waited
};
struct OpenedStepMineCell {
    int HP = 0;
    GainedThings Gains;
    std::vector<EntityVo> Entities;
    std::string Found;  // its code
    bool LastLayerEnd = false;
    std::vector<TempBagEntityVo> TemporaryBag;
};
struct StepMineStair { int HP = -1; PlayerStepMineStairLayoutVo Layout; };

// ---- The questions. Codes and some numbers travel as texts. Where two ask for the same operation, the servers know only one
// of them, which fits both

namespace ask {

using enum OperationCode;
using Text = std::string;
using Ids = std::vector<int>;

inline constexpr Question<CheckedVersion(Text key, bool no, Text version, int platform)> CheckVersion{Init_Check, WithoutPlayer()};
inline constexpr Question<std::vector<GameServerVo>(Text version)> GameServers{Get_game_server_list, WithoutPlayer()};
inline constexpr Question<LetIn(Text clientID)> SignIn{login_with_client_id, WithoutPlayer()};
inline constexpr Question<LetIn(GameAccountType type, Text id)> SignInWithAccount{login_social_account, WithoutPlayer()};
inline constexpr Question<Done(Text host, int port)> GoToGameServer{Add_Game_Server_Session, WithoutPlayer()};
inline constexpr Question<std::optional<PlayerInfo>(Bytes ticket, Text version)> Enter{Retrieve_Login_Succ_PlayerInfo, WithoutPlayer()};
inline constexpr Question<Bytes(Text clientID)> SignOut{logout, WithoutPlayer()};  // the ticket
inline constexpr Question<Done(Bytes ticket)> Leave{game_server_logout, WithoutPlayer()};

// What was paid for the new name. The name counts even if the answer lacks that item; then the request has failed nevertheless.
inline constexpr Question<std::optional<std::optional<PropertyQtyVo>>(Text name)> Rename{update_player_name, AtLeast(0)};
inline constexpr Question<std::optional<Array<GameAccountType>>(int type, Text id, Text password)> BindAccount{binding_social_to_change};

inline constexpr Question<std::vector<EntityVo>(Text group)> GetPlayerPropertiesByGroup{get_player_properties_by_group};
inline constexpr Question<std::vector<EntityVo>()> GetPlayerAllBattleTower{get_player_all_battleTower};
inline constexpr Question<std::vector<EntityVo>()> GetPlayerAllSkillEntity{Get_Player_All_Skill_Entity};
inline constexpr Question<std::vector<EntityVo>()> GetPlayerBuildingProperties{get_player_building_properties};
inline constexpr Question<std::vector<EntityVo>()> GetPlayerAllBuyTypeRecord{get_player_all_buy_type_record};
inline constexpr Question<std::vector<EntityVo>()> GetPlayerExchangeProperties{get_player_exchange_properties};
inline constexpr Question<std::vector<BagEntityVo>()> GetPlayerRewardProperties{get_player_reward_properties};
inline constexpr Question<BackpackContent()> GetPlayerBackPackProperties{Get_Player_BackPack_Propertys};
inline constexpr Question<std::vector<TempBagEntityVo>()> GetPlayerTempBackPackProperties{Get_Player_Temp_BackPack_Propertys};
inline constexpr Question<PlayerFightCardVO()> GetPlayerAllTeam{Get_Player_All_Team};
inline constexpr Question<std::optional<FightCardSupplyShip>()> GetPlayerSupplyShip{Get_Player_Supply_Ship};
inline constexpr Question<std::vector<PlayerAtlasSectionVo>()> GetPlayerAtlasSection{get_player_atlas_section};
inline constexpr Question<MapProgress()> GetPlayerWorldMap{Get_Player_World_Map, AtLeast(0)};
inline constexpr Question<ActivityProgress()> GetAllActivityInitData{Get_All_Activity_Init_Data, AtLeast(2)};
inline constexpr Question<std::vector<PlayerAdsPlayTimesVo>()> GetPlayerAdsPlayTimes{Get_player_ads_play_times};
inline constexpr Question<Ids()> GetAdsProvider{Get_Ads_Provider, WithoutPlayer()};

inline constexpr Question<std::vector<EmergentMsgVo>()> GetPlayerEmergentMessages{Get_player_emergent_msg, WithoutPlayer()};
inline constexpr Question<std::vector<EmergentMsgVo>(DateTime since)>
    GetPlayerEmergentMessagesSince{Get_player_emergent_msg, WithoutPlayer()};
inline constexpr Question<std::vector<CommonMailInfoVo>(int last)> GetPlayerNonToolMail{Get_player_non_tool_mail};
inline constexpr Question<std::vector<ToolMailReceivingVo>(int last, int lowest)> GetPlayerToolMail{Get_player_tool_mail};
inline constexpr Question<std::vector<MailInfoVo>(Ids mails)> GetMultiMailInfo{Get_Multi_Mail_Info, WithoutPlayer()};
inline constexpr Question<std::vector<ToolMailInfoVo>(Ids mails)> GetMultiToolMailInfo{Get_Multi_Tool_Mail_Info, WithoutPlayer()};
inline constexpr Question<Done(int mail)> ReadMail{Player_Read_mail};
inline constexpr Question<Done(int mail)> RemoveMail{Remove_common_mail};
inline constexpr Question<Received(Ids mails)> TakeFromMails{Receive_tool_from_mail};

inline constexpr Question<Bought(Text commodity, int amount)> Buy{player_buy_property_from_shop};
inline constexpr Question<Bought(Text commodity)> BuyForMoney{player_deposit};
inline constexpr Question<Delivered(int store, Text receipt)> Deliver{Validate_iap_receipt};
inline constexpr Question<Bought(Text exchange, int amount)> Exchange{player_exchange_tools};
inline constexpr Question<Sold(std::vector<SellPropertyQtyVo> goods)> Sell{Sell_Property_From_BackPack, AtLeast(2)};
inline constexpr Question<BoughtCells(int cells)> BuyCells{Buy_backpack_cell};
inline constexpr Question<UsedGoods(int goods, int amount, int nothing, Text chosen, int building)> UseGoods{player_use_tool, AtLeast(0)};
inline constexpr Question<Received(Text ids)> TakeFromTemporaryBag{receive_from_temp_backpack};
inline constexpr Question<Text(Text film, int stepMineGame)> BeginFilm{Init_Play_Ads};  // the key to its reward
inline constexpr Question<SeenFilm(Text key, int stepMineGame)> FinishFilm{Finish_Play_Ads};

inline constexpr Question<Harvest(int building, int units)> Harvest{exec_harvest};
inline constexpr Question<HurriedWork(int building)> HurryWork{Speedup_building_upgrade_frozon};
inline constexpr Question<Upgraded(int id)> UpgradeBuilding{upgrade_player_property};
inline constexpr Question<Upgraded(int id)> Upgrade{upgrade_player_property, AtLeast(3)};  // a technology or battle tower
inline constexpr Question<Done(int group, int cell, int picture)> BindPicture{apply_atlas_to_cell};  // cells count from 1
inline constexpr Question<std::vector<PropertyQtyVo>(int group, int cell, int picture)> RemovePicture{remove_atlas_from_cell};
inline constexpr Question<StudiedPicture(int picture)> StudyPicture{player_research_atlas};

inline constexpr Question<Array<int>(std::vector<FightCardAssemblly> teams)> SetTeams{Set_Team_Roles, AtLeast(0)};  // their ids
inline constexpr Question<Done(int order)> SetActiveTeam{Set_Player_Default_Team};
inline constexpr Question<Done(int tower)> SetBattleTower{Set_Player_Default_BattleTower};
inline constexpr Question<TaughtSoldier(std::vector<UsePropertyQtyVo> goods, int soldier)> TeachSoldier{upgrade_soldier_lv};
inline constexpr Question<UpgradedSkill(int skill)> UpgradeSkill{upgrade_player_skill};
inline constexpr Question<RisenSoldier(int soldier)> RaiseSoldier{upgrade_soldier_visual};

inline constexpr Question<Received(Text line)> TakeLineReward{player_receive_line_reward};
inline constexpr Question<Received(Text area, int stars)> TakeStarReward{player_receive_area_star_reward};
inline constexpr Question<Done(int stage)> EnterStage{validate_stage_entry_fight};
inline constexpr Question<Done(int stage, int stepMineGame, int place)> EnterStepMineStage{validate_stage_entry_fight};
inline constexpr Question<StartedFight(int stage, int power)> StartFight{Start_Fight, AtLeast(1)};
inline constexpr Question<Text(int stepMineGame, int place, int power)> StartStepMineFight{Start_Fight_Step_Mine_Monster_Stage};  // its key
inline constexpr Question<int(Text key, float speed)>
    ChangeFightSpeed{On_fight_change_speed, AtLeast(0)};  // its seconds; 0: it doesn't say
inline constexpr Question<EndedFight(Text key, bool victory, int seconds, int deaths, int dispatched)> EndFight{End_Fight, AtLeast(11)};
inline constexpr Question<SurvivalRanks(Text activity)> SurvivalRanks{Get_Survival_Rank_List};

inline constexpr Question<StartedStepMine(Text area)> StartStepMine{Start_New_Step_Mine_Game, AtLeast(5)};
inline constexpr Question<Text(int activity)> StepMineArea{Get_Step_Mine_Game_Area_ID};  // where a go waits; "0": none does
inline constexpr Question<OpenedStepMineCell(int game, int cell)> OpenCell{Process_Step_Mine_Cell_Open};
inline constexpr Question<StepMineStair(int game, int ladder)> GoDown{Process_Step_Mine_Down_Stair};
inline constexpr Question<Done(int game)> ExitStepMine{Exit_Step_Mine_Game};
inline constexpr Question<Done(int game)> ReviveStepMine{Revival_Step_Mine_Game};
inline constexpr Question<Gains(Text activity, int points)> TakePointReward{Receive_Step_Mine_Point_Reward};

}  // namespace ask
}  // namespace pelagor
