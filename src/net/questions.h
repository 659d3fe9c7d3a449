// All that can be asked of the servers, and what they answer. Client and servers both go by this list.
//
//     inline constexpr auto Harvest = Question<Crop(int building, int units)>{exec_harvest};
//
// says: "Harvest" carries the player's number, a building's and how many units are wanted, and a Crop comes back. Codes
// and some numbers travel as texts. Each chapter begins with the records that answer its questions. In all of them
//
//     Things      are what was gained,
//     Entities    are the player's things that changed, as they are now,
//     Left        is how much there still is of what the player paid with.
//
// Whatever ends with Vo stands in net/records_*.h, field by field.
// Where two questions share an operation, the servers know only one of them, which fits both. What else a question may
// say of itself, such as WithoutPlayer, stands in net/question.h.
#pragma once
#include "net/question.h"

namespace pelagor {

// ---- What many of them bring

struct Done {};  // there is no more to say
struct Received {
    GainedThings Things;
    std::vector<EntityVo> Entities;
};
struct Gains {
    GainedThings Things;
    std::vector<EntityVo> Entities;
    std::vector<TempBagEntityVo> TemporaryBag;  // what found no room
};

namespace ask {
using enum OperationCode;
using Text = std::string;
using Ids = std::vector<int>;
using Entities = std::vector<EntityVo>;
}  // namespace ask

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

namespace ask {

inline constexpr auto CheckVersion =
    Question<CheckedVersion(Text key, bool no, Text version, int platform)>{Init_Check, WithoutPlayer()};
inline constexpr auto GetGameServers =
    Question<std::vector<GameServerVo>(Text version)>{Get_game_server_list, WithoutPlayer()};
inline constexpr auto SignIn = Question<LetIn(Text clientID)>{login_with_client_id, WithoutPlayer()};
inline constexpr auto SignInWithAccount =
    Question<LetIn(GameAccountType type, Text id)>{login_social_account, WithoutPlayer()};
inline constexpr auto GoToGameServer = Question<Done(Text host, int port)>{Add_Game_Server_Session, WithoutPlayer()};
inline constexpr auto Enter =
    Question<std::optional<PlayerInfo>(Bytes ticket, Text version)>{Retrieve_Login_Succ_PlayerInfo, WithoutPlayer()};
inline constexpr auto SignOut = Question<Bytes(Text clientID)>{logout, WithoutPlayer()};  // the ticket
inline constexpr auto Leave = Question<Done(Bytes ticket)>{game_server_logout, WithoutPlayer()};

// Brings what was paid for the new name. If the answer lacks that item, the new name counts all the same, but the
// caller hears that the request has failed.
inline constexpr auto Rename =
    Question<std::optional<std::optional<PropertyQtyVo>>(Text name)>{update_player_name, AtLeast(0)};
inline constexpr auto BindAccount =
    Question<std::optional<Array<GameAccountType>>(int type, Text id, Text password)>{binding_social_to_change};

}  // namespace ask

// ---- What the player has

struct BackpackContent {
    std::vector<BagEntityVo> Goods;
    int Cells = 0;
};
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

namespace ask {

inline constexpr auto GetPlayerPropertiesByGroup = Question<Entities(Text group)>{get_player_properties_by_group};
inline constexpr auto GetPlayerAllBattleTower = Question<Entities()>{get_player_all_battleTower};
inline constexpr auto GetPlayerAllSkillEntity = Question<Entities()>{Get_Player_All_Skill_Entity};
inline constexpr auto GetPlayerBuildingProperties = Question<Entities()>{get_player_building_properties};
inline constexpr auto GetPlayerAllBuyTypeRecord = Question<Entities()>{get_player_all_buy_type_record};
inline constexpr auto GetPlayerExchangeProperties = Question<Entities()>{get_player_exchange_properties};
inline constexpr auto GetPlayerRewardProperties = Question<std::vector<BagEntityVo>()>{get_player_reward_properties};
inline constexpr auto GetPlayerBackPackProperties = Question<BackpackContent()>{Get_Player_BackPack_Propertys};
inline constexpr auto GetPlayerTempBackPackProperties =
    Question<std::vector<TempBagEntityVo>()>{Get_Player_Temp_BackPack_Propertys};
inline constexpr auto GetPlayerAllTeam = Question<PlayerFightCardVO()>{Get_Player_All_Team};
inline constexpr auto GetPlayerSupplyShip = Question<std::optional<FightCardSupplyShip>()>{Get_Player_Supply_Ship};
inline constexpr auto GetPlayerAtlasSection = Question<std::vector<PlayerAtlasSectionVo>()>{get_player_atlas_section};
inline constexpr auto GetPlayerWorldMap = Question<MapProgress()>{Get_Player_World_Map, AtLeast(0)};
inline constexpr auto GetAllActivityInitData = Question<ActivityProgress()>{Get_All_Activity_Init_Data, AtLeast(2)};
inline constexpr auto GetPlayerAdsPlayTimes = Question<std::vector<PlayerAdsPlayTimesVo>()>{Get_player_ads_play_times};
inline constexpr auto GetAdsProvider = Question<Ids()>{Get_Ads_Provider, WithoutPlayer()};

}  // namespace ask

// ---- Letters

namespace ask {

inline constexpr auto GetPlayerEmergentMessages =
    Question<std::vector<EmergentMsgVo>()>{Get_player_emergent_msg, WithoutPlayer()};
inline constexpr auto GetPlayerEmergentMessagesSince =
    Question<std::vector<EmergentMsgVo>(DateTime since)>{Get_player_emergent_msg, WithoutPlayer()};
inline constexpr auto GetPlayerNonToolMail =
    Question<std::vector<CommonMailInfoVo>(int last)>{Get_player_non_tool_mail};
inline constexpr auto GetPlayerToolMail =
    Question<std::vector<ToolMailReceivingVo>(int last, int lowest)>{Get_player_tool_mail};
inline constexpr auto GetMultiMailInfo =
    Question<std::vector<MailInfoVo>(Ids mails)>{Get_Multi_Mail_Info, WithoutPlayer()};
inline constexpr auto GetMultiToolMailInfo =
    Question<std::vector<ToolMailInfoVo>(Ids mails)>{Get_Multi_Tool_Mail_Info, WithoutPlayer()};
inline constexpr auto ReadMail = Question<Done(int mail)>{Player_Read_mail};
inline constexpr auto RemoveMail = Question<Done(int mail)>{Remove_common_mail};
inline constexpr auto TakeFromMails = Question<Received(Ids mails)>{Receive_tool_from_mail};

}  // namespace ask

// ---- Trade, goods and films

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

namespace ask {

inline constexpr auto Buy = Question<Bought(Text commodity, int amount)>{player_buy_property_from_shop};
inline constexpr auto BuyForMoney = Question<Bought(Text commodity)>{player_deposit};
inline constexpr auto Deliver = Question<Delivered(int store, Text receipt)>{Validate_iap_receipt};
inline constexpr auto Exchange = Question<Bought(Text exchange, int amount)>{player_exchange_tools};
inline constexpr auto Sell =
    Question<Sold(std::vector<SellPropertyQtyVo> goods)>{Sell_Property_From_BackPack, AtLeast(2)};
inline constexpr auto BuyCells = Question<BoughtCells(int cells)>{Buy_backpack_cell};
inline constexpr auto UseGoods =
    Question<UsedGoods(int goods, int amount, int nothing, Text chosen, int building)>{player_use_tool, AtLeast(0)};
inline constexpr auto TakeFromTemporaryBag = Question<Received(Text ids)>{receive_from_temp_backpack};
inline constexpr auto BeginFilm = Question<Text(Text film, int stepMineGame)>{Init_Play_Ads};  // the key to its reward
inline constexpr auto FinishFilm = Question<SeenFilm(Text key, int stepMineGame)>{Finish_Play_Ads};

}  // namespace ask

// ---- The island: its buildings, ideas and pictures

struct Crop {
    std::string Since;  // when the building began on what lies in it now
    int Amount = 0;
    std::optional<EntityVo> Stuff;  // all that the player has of it
};
struct HurriedWork {
    std::optional<EntityVo> Gems, Building;
};
struct Upgraded {
    std::vector<PropertyQtyVo> Left;
    std::optional<EntityVo> Thing;  // on its new level already: a building's work only delays the next one
    std::nullptr_t Nothing;
    std::vector<EntityVo> Techs;  // new ones, which a building brings
};
struct StudiedPicture {
    std::vector<PropertyQtyVo> Left;
    std::optional<int> Points;  // on the way to the next level
    int Level = -1;
};

namespace ask {

inline constexpr auto Harvest = Question<Crop(int building, int units)>{exec_harvest};
inline constexpr auto HurryWork = Question<HurriedWork(int building)>{Speedup_building_upgrade_frozon};
inline constexpr auto UpgradeBuilding = Question<Upgraded(int building)>{upgrade_player_property};
inline constexpr auto Upgrade = Question<Upgraded(int techOrTower)>{upgrade_player_property, AtLeast(3)};

// Cells count from 1.
inline constexpr auto BindPicture = Question<Done(int group, int cell, int picture)>{apply_atlas_to_cell};
inline constexpr auto RemovePicture =
    Question<std::vector<PropertyQtyVo>(int group, int cell, int picture)>{remove_atlas_from_cell};
inline constexpr auto StudyPicture = Question<StudiedPicture(int picture)>{player_research_atlas};

}  // namespace ask

// ---- Heroes, and who goes along

struct TaughtSoldier {
    std::vector<PropertyQtyVo> Left;
    std::optional<EntityVo> Soldier;
};
struct UpgradedSkill {
    std::nullptr_t Nothing;
    std::optional<EntityVo> Skill;
    std::vector<PropertyQtyVo> Left;
};
struct RisenSoldier {
    int OldID = 0;
    std::nullptr_t Nothing;
    std::optional<EntityVo> Soldier;
    std::vector<PropertyQtyVo> Left;
    std::vector<EntityVo> Skills;
};

namespace ask {

inline constexpr auto TeachSoldier =
    Question<TaughtSoldier(std::vector<UsePropertyQtyVo> goods, int soldier)>{upgrade_soldier_lv};
inline constexpr auto UpgradeSkill = Question<UpgradedSkill(int skill)>{upgrade_player_skill};
inline constexpr auto RaiseSoldier = Question<RisenSoldier(int soldier)>{upgrade_soldier_visual};
inline constexpr auto SetTeams =
    Question<Array<int>(std::vector<FightCardAssemblly> teams)>{Set_Team_Roles, AtLeast(0)};  // their ids
inline constexpr auto SetActiveTeam = Question<Done(int order)>{Set_Player_Default_Team};
inline constexpr auto SetBattleTower = Question<Done(int tower)>{Set_Player_Default_BattleTower};

}  // namespace ask

// ---- Fights, and what is won on the map

struct StartedFight {
    std::string Key;      // with which the fight is ended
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

namespace ask {

inline constexpr auto EnterStage = Question<Done(int stage)>{validate_stage_entry_fight};
inline constexpr auto EnterStepMineStage =
    Question<Done(int stage, int stepMineGame, int place)>{validate_stage_entry_fight};
inline constexpr auto StartFight = Question<StartedFight(int stage, int power)>{Start_Fight, AtLeast(1)};
inline constexpr auto StartStepMineFight =
    Question<Text(int stepMineGame, int place, int power)>{Start_Fight_Step_Mine_Monster_Stage};  // the fight's key
inline constexpr auto ChangeFightSpeed =
    Question<int(Text key, float speed)>{On_fight_change_speed, AtLeast(0)};  // the fight's seconds; 0: not known
inline constexpr auto EndFight =
    Question<EndedFight(Text key, bool victory, int seconds, int deaths, int dispatched)>{End_Fight, AtLeast(11)};
inline constexpr auto GetSurvivalRanks = Question<SurvivalRanks(Text activity)>{Get_Survival_Rank_List};
inline constexpr auto TakeLineReward = Question<Received(Text line)>{player_receive_line_reward};
inline constexpr auto TakeStarReward = Question<Received(Text area, int stars)>{player_receive_area_star_reward};

}  // namespace ask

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
struct StepMineStair {
    int HP = -1;
    PlayerStepMineStairLayoutVo Layout;
};

namespace ask {

inline constexpr auto GetStepMineArea =
    Question<Text(int activity)>{Get_Step_Mine_Game_Area_ID};  // where a go waits; "0": none does
inline constexpr auto StartStepMine = Question<StartedStepMine(Text area)>{Start_New_Step_Mine_Game, AtLeast(5)};
inline constexpr auto OpenCell = Question<OpenedStepMineCell(int game, int cell)>{Process_Step_Mine_Cell_Open};
inline constexpr auto GoDown = Question<StepMineStair(int game, int ladder)>{Process_Step_Mine_Down_Stair};
inline constexpr auto ReviveStepMine = Question<Done(int game)>{Revival_Step_Mine_Game};
inline constexpr auto ExitStepMine = Question<Done(int game)>{Exit_Step_Mine_Game};
inline constexpr auto TakePointReward = Question<Gains(Text activity, int points)>{Receive_Step_Mine_Point_Reward};

}  // namespace ask
}  // namespace pelagor
