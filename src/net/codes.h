// The numbers that client and servers share. Names are spelled as the servers' makers spelled them.
#pragma once
#include "base/code_names.h"

namespace pelagor {

// Names without a number count on from the one before: Login is 1, so Get_Player_All_Team is 2.
// The written numbers, mostly every fifth one, pin the count. A name put in the middle shifts
// those after it up to the next pin: one more after Start_Fight would make End_Fight 16, the same
// as Get_Player_Supply_Ship, while everything from 16 on stayed put. Two names with one number
// still compile, so nothing would warn. New operations therefore belong at the end, where the next
// free number is 104; the type is one byte, so 255 is the last that fits.
PG_CODES(OperationCode, std::uint8_t,
    Login = 1, Get_Player_All_Team, Get_Player_Single_Team, Get_Player_All_Role, Get_Player_Single_Role,
    Get_Player_All_Skill_Entity = 6, Get_Player_Single_Skill_Entity, Set_Role_Share_Skill, Set_Team_Roles,
    Get_Player_World_Map,
    Set_Player_Default_Team = 11, Set_Player_Default_BattleTower, Init_Check, Start_Fight, End_Fight,
    Get_Player_Supply_Ship = 16, Set_Single_Team_Role, Set_Single_Team_Role_Share_Skill, Get_Player_BackPack_Propertys,
    Get_Player_Temp_BackPack_Propertys = 20,
    Sell_Property_From_BackPack = 21, Init_New_Fight, process_fight_result, On_fight_pause, On_fight_resume,
    upgrade_player_skill = 26, upgrade_soldier_skill, upgrade_soldier_visual, upgrade_soldier_enhance,
    get_player_all_battleTower,
    register_account = 31, register_guest, register_social, link_social_to_guest, link_social_to_account,
    link_social_to_change = 36, login_with_client_id, login_with_guid, login_social_account, update_player_name,
    logout = 41, game_server_logout, get_player_reward_properties, player_use_tool, get_player_ehance_properties,
    get_player_building_properties = 46, upgrade_player_property, exec_harvest, upgrade_soldier_lv,
    Get_player_emergent_msg,
    Get_player_emergent_msg_content = 51, Get_player_non_tool_mail, Get_player_tool_mail, Get_mail_content,
    Remove_common_mail,
    Receive_tool_from_mail = 56, player_receive_area_star_reward, get_player_properties_by_group, apply_atlas_to_cell,
    remove_atlas_from_cell,
    get_player_atlas_section = 61, receive_from_temp_backpack, validate_stage_entry_fight, player_research_atlas,
    player_receive_line_reward,
    player_buy_property_from_shop = 66, get_player_all_buy_type_record, Start_New_Step_Mine_Game,
    Get_Player_Step_Mine_Layout_By_Stair,
    Start_Fight_Step_Mine_Monster_Stage = 70,
    Process_Step_Mine_Cell_Open = 71, Exit_Step_Mine_Game, Get_Player_Receiving_Step_Mine_Point_Reward,
    Receive_Step_Mine_Point_Reward,
    Get_Survival_Rank_List = 75,
    Get_Player_All_Activity_status = 76, On_fight_change_speed, Process_Step_Mine_Down_Stair,
    Get_Player_Activity_Stages, Get_All_Activity_Init_Data,
    player_deposit = 81, Get_Step_Mine_Game_Area_ID, Revival_Step_Mine_Game, Init_Play_Ads, Finish_Play_Ads,
    Buy_backpack_cell = 86, Get_Multi_Mail_Info, Player_Read_mail, Get_Multi_Tool_Mail_Info, Get_player_ads_play_times,
    Get_game_server_list = 91, init_validate, Retrieve_Login_Succ_PlayerInfo, Get_Ads_Provider,
    Speedup_building_upgrade_frozon,
    Add_Game_Server_Session = 96, Validate_iap_receipt, After_Validate_iap_receipt, binding_social_to_change,
    get_player_exchange_properties,
    player_exchange_tools = 101, Open_soldier_transform, Set_default_soldier_transform)

// How an operation ended. 1 and 2 are the client's own: the request ran out of time before or after it was sent.
PG_CODES(ErrorMsgCode, std::int32_t,
    // whatever is asked
    Server_Response_OK = -1, Server_Response_Error = 0, Client_Timeout_Not_Sented_To_Server = 1,
    Client_Timeout_Sented_To_Server = 2, Front_Svr_Validation = 10, Game_Svr_Validation = 11, SYSTEM_ERROR = 101,
    SERVER_WAIT_OPEN = 102, SERVER_CLOSED = 103,

    // purchases for money
    Purchase_Dupliacte_Receipt = 201, Purchase_Validation_Error = 202, Purchase_Pending_Pay = 203,
    Purchase_Cancel_Pay = 204, Purchase_Unknown_Store = 205, Purchase_No_Binding_Account = 206,
    Purchase_Validate_Receipt_APP_Not_Start = 207, Purchase_Validate_Receipt_APP_Not_Connect = 208,

    // the attic
    Activity_NO_STEMP_MINE_GAME_ID = 301, Activity_GAME_NOT_FOUND = 302, Activity_NOT_FOUND_ID = 303,
    Activity_NO_STEMP_MINE_CELL_COORDINATE = 304, Activity_STEMP_MINE_CELL_HAVE_BEEN_OPENED = 305,
    Activity_NO_SET_GAIN_HP_VALUE = 306, Activity_STEMP_MINE_CELL_IMPROPER_PROPERTY = 307,
    Activity_STEMP_MINE_NO_DEFINE_MONSTER_STAGE = 501, Activity_STEMP_MINE_NO_DEFINE_STAIR_LV = 502,
    Activity_STEMP_MINE_NO_DEFINE_ROW_QTY = 503, Activity_STEMP_MINE_NO_DEFINE_COLUMN_QTY = 504,
    Activity_STEMP_MINE_CELL_DUPLICATE_FIGHT = 505, Activity_STEMP_MINE_NOT_FOUND_CURRENT_STAIR_LV = 506,
    Activity_NO_AREA_ID = 313, Activity_STEMP_MINE_CELL_ENTRY_FORBID = 314, Activity_NO_FOUND_AREA_ID = 315,
    Activity_NOT_FOUND_STEMP_MINE_CELL_ID = 316, Activity_INVALID_STAIR_CELL = 317, Activity_NO_RECYCLE_POINT = 308,
    Activity_NO_SET_RECYCLE_POINT_REWARD = 309, Activity_DUPLICATE_RECEIVE_RECYCLE_POINT_REWARD = 310,
    Activity_INVALID_RECYCLE_POINT_TYPE = 311, Activity_RECYCLE_POINT_NOT_ENOUGH = 312,

    // films
    ADS_NO_ADS_ID = 318, ADS_NOT_FOUND_PLAY_RECORD = 319, ADS_STEP_MINE_GAME_HP_NON_ZERO = 320, ADS_NO_ADS_TYPE = 321,
    ADS_INVALID_ADS_TYPE = 322, ADS_OVER_PLAY_TIMES_LIMIT = 323, ADS_OVER_ALL_PLAY_TIMES_LIMIT = 324,
    ADS_NOT_SUFFICIENT_WAIT_TIME_BETWEEN_2_PLAY = 325,

    // the way in, and accounts
    COMMON_NO_PLAYER_ID = 1001, COMMON_INVALID_CLIENT_ID = 1002,
    COMMON_INVALID_CLIENT_PROG_VER_TO_ACCESS_GAME_SVR = 1003, INI_CHECK_INVALID_CLIENT_VERSION = 2001,
    InitCheck_Validate_Fail = 2002, REG_ACCT_DUPLICATE_SOCIAL_ACCOUNT = 3002,
    REG_ACCT_EMPTY_SOCIAL_ACCOUNT_TYPE = 3003, REG_ACCT_INVALID_SOCIAL_ACCOUNT_TYPE = 3004,
    REG_ACCT_EMPTY_SOCIAL_ID = 3005, REG_ACCT_DUPLICATE_PLAYER = 3006, REG_ACCT_EMPTY_ACCT = 3007,
    REG_ACCT_EMPTY_PWD = 3008, REG_ACCT_DUPLICATE_ACCT = 3009, REG_ACCT_DUPLICATE_GUID = 3010,
    REG_LINK_SOCIAL_ACCT_EMPTY_GUID = 3011, REG_LINK_SOCIAL_GUID_NOT_FOUND = 3012,
    REG_LINK_SOCIAL_ACCT_NOT_FOUND = 3013, CLIENT_ID_LOGIN_INVALID_CLIENT_ID = 3014, LOGIN_FAIL = 3015,
    LOGOUT_EMPTY_CLIENT_ID = 3016, UPDATE_PLAYER_NAME_DUPLICATE_PLAYER_NAME = 3017,
    UPDATE_PLAYER_NAME_UPDATED_EARILER = 3018, UPDATE_PLAYER_NAME_TOOL_NOT_ENOUGH = 3019,

    // pictures
    APPLY_ATLAS_TO_SET_PLAYER_NO_ATLAS = 3101, APPLY_ATLAS_TO_SET_PLAYER_NO_ATLAS_SET = 3102,
    APPLY_ATLAS_TO_SET_ATLAS_SECTION_NOT_OPEN = 3103, APPLY_ATLAS_TO_SET_ATLAS_SECTION_NOT_OWN_AYLAS = 3104,
    APPLY_ATLAS_TO_SET_ATLAS_TYPE_NOT_OPEN = 3105, APPLY_ATLAS_TO_SET_INVALID_CELL_ORDER = 3106,
    APPLY_ATLAS_TO_SET_PLAYER_ATLAS_NOT_OPEN = 3107, APPLY_ATLAS_TO_SET_ATLAS_STAR_LV_NOT_ENOUGH = 3108,
    APPLY_ATLAS_TO_SET_CELL_DUPLICATE_APPLY = 3109, APPLY_ATLAS_TO_SET_ATLAS_DUPLICATE_USE = 3110,
    RESEARCH_ATLAS_REACH_MAX_LV = 3111,

    // harvests
    HARVEST_PLAYER_HAVE_NO_RESOURCE_FIELD = 3201, HARVEST_CELLS_OVER_LIMIT = 3202,
    HARVEST_ACCU_TIME_INSUFFICIENT = 3203,

    // goods, and what they are used on
    RECEIVE_FROM_TEMP_BACKPACK_PROPERTY_NOT_FOUND = 3251, RECEIVE_OVER_MAX_RECORED_COUNT = 3252,
    UPGRADE_SOLDIER_NO_TARGET_SOLDIER_ID = 3261, UPGRADE_SOLDIER_WRONG_IN_TOOL_PARAMETER = 3262,
    UPGRADE_SOLDIER_IMPROPER_TOOL_TYPE = 3263, USE_TOOL_NO_APPLY_TARGET_SOLIER = 3264,
    USE_TOOL_IMPROPER_TOOL_TYPE = 3271, USE_TOOL_PLAYER_HAVE_NO_RUBY = 3272, USE_TOOL_NO_APPLY_TARGET_BUILDING = 3281,
    USE_TOOL_PLAYER_HAVE_NO_BUILDING = 3282, USE_TOOL_NO_DEFINE_GAIN_TYPE_ATTR_VAL = 3283,
    USE_TOOL_NO_DEFINE_GAIN_QTY_ATTR_VAL = 3284, USE_TOOL_NO_DEFINE_SOLDIER_VISUAL_LV = 3285,
    USE_TOOL_DUPLICATE_VISUAL_SERIAL_SOLDIER = 3286, USE_TOOL_DUPLICATE_SKILL = 3287,
    USE_TOOL_NO_DEFINE_SPEEDUP_TIME_ATTR_VAL = 3288,

    // fights, and when activities are open
    FIGHT_CHECK_ALLOW_FIGHT_NO_DEFINE_MAP_CATEGORY = 3301, FIGHT_NOT_ALLOW_ENTRY_STAGE = 3302,
    FIGHT_PLAYER_ACTION_POWER_INSUFFICIENT = 3303, FIGHT_OVER_ACTIVITY_MAX_ENTRY_TIMES = 3304,
    ACTIVITY_NOT_OPEN_DATE = 3305, ACTIVITY_EXPIRED_OPEN_DATE = 3306, ACTIVITY_NOT_OPEN_TIME = 3307,
    ACTIVITY_EXPIRED_OPEN_TIME = 3308, ACTIVITY_OPENED_ONLY_SUNDAY = 3309, ACTIVITY_NOT_OPEN_DAY = 3310,
    ACTIVITY_NOT_OPEN_DATE_FOR_SUB_ITEM = 3311, ACTIVITY_EXPIRED_OPEN_DATE_FOR_SUB_ITEM = 3312,
    ACTIVITY_NOT_OPEN_TIME_FOR_SUB_ITEM = 3313, ACTIVITY_EXPIRED_OPEN_TIME_FOR_SUB_ITEM = 3314,
    ACTIVITY_OPENED_ONLY_SUNDAY_FOR_SUB_ITEM = 3315, ACTIVITY_NOT_OPEN_DAY_FOR_SUB_ITEM = 3316,
    ACTIVITY_INSUFFICIENT_PLAYER_LV = 3317, ACTIVITY_INSUFFICIENT_PLAYER_LV_FOR_SUB_ITEM = 3318,
    FIGHT_POWER_NOT_SAME_BETWEEN_CLIENT_AND_SERVER = 3319, FIGHT_No_define_map_category = 3320,
    FIGHT_Not_found_fight_record = 3321, FIGHT_TIME_NOT_SAME_BETWEEN_CLIENT_AND_SERVER = 3322,
    FIGHT_stage_no_define_deduction_action_power = 3323, SURVIVAL_FIGHT_NOT_OPEN_TIME = 3324,

    // upgrades
    Upgrade_not_found_player_property = 3401, Upgrade_reach_max_lv = 3402, Upgrade_insufficient_exprience_point = 3403,
    Upgrade_insufficient_player_lv = 3404, Upgrade_insufficient_sub_group_lv = 3405,
    Upgrade_not_reach_upgrade_time = 3406, Upgrade_not_found_player_skill = 3421,
    Upgrade_insufficient_soldier_visual_lv = 3422, Upgrade_not_define_upgrade_need_property = 3423,
    Upgrade_insufficient_upgrade_need_property = 3424, Upgrade_not_found_player_soldier = 3441,
    Upgrade_insufficient_property_upgrade_guarantee_success = 3442, Upgrade_reach_max_visual_lv = 3461,

    // teams
    Team_not_found_player_team = 3481, Team_over_team_soldier_capacity = 3482, Team_no_any_update_data = 3483,
    Team_not_found_player_share_skill = 3491, Team_not_found_soldier_order = 3492,
    Team_reach_max_team_qty_limit = 3493, Team_reach_max_team_share_skill_qty_limit = 3494,
    Team_not_found_soldier_in_team = 3501,

    // letters
    Mail_not_found_player_mail = 3521, Mail_duplicate_receive = 3522,

    // the backpack
    Player_bag_deduction_qty_less_than_one = 4001, Player_bag_issufficient_qty = 4002, Player_bag_full = 4003,

    // the store
    Shop_buy_qty_less_than_one = 4101, Shop_not_found_commodity = 4102, Shop_not_define_commodity_data_1 = 4103,
    Shop_not_define_commodity_data_2 = 4104, Shop_not_define_commodity_data_3 = 4105,
    Shop_not_define_commodity_data_4 = 4106, Shop_over_max_buy_times = 4107,
    Shop_first_stored_value_not_define_bonus_type = 4108, Shop_first_stored_value_not_define_bonus_qty = 4109,
    Shop_buy_times_over_allow_times = 4110,

    // rewards on the map
    Area_reward_insufficient_star_qty = 4201, Area_reward_duplicate_receive = 4202,
    Line_reward_not_found_reward = 4221,

    // the exchange
    Exchange_type_enable_attr_not_defined = 4251, Exchange_property_not_enable = 4252,
    Exchange_over_limit_times = 4253, Exchange_type_exchange_id_attr_not_defined = 4254,
    Exchange_need_property_insufficient = 4255,

    // soldiers who change their form
    SOLDIER_TRANSFORM_ORIGINAL_NOT_4_VISUAL_LV = 4281, SOLDIER_TRANSFORM_DULPICATE_OPEN = 4282,
    SOLDIER_TRANSFORM_WRONG_TYPE = 4283, SOLDIER_TRANSFORM_DISABLE_TYPE = 4284,
    SOLDIER_TRANSFORM_PLAYER_NOT_OWN_SOLDIER = 4285, SOLDIER_TRANSFORM_NOT_YET_OPENED = 4286,
    SOLDIER_TRANSFORM_NOT_4_VISUAL_LV = 4287, SOLDIER_TRANSFORM_SAME_SOLDIER = 4288,
    SOLDIER_TRANSFORM_INVALID_TRANSFORM_TYPE = 4289)

PG_CODES(ErrorCode, std::int32_t,
    Ok, LoginFail, InvalidOperation, InvalidParameter, onError, InvalidInParameError, InvalidClient)
PG_CODES(GameAccountType, std::int32_t, game = 154, guest, fb, google, ios)
PG_CODES(GamePlatformCode, std::int32_t, Android = 8, iOS, Windows)
PG_CODES(StoreCode, std::int32_t, Google_Play = 285, iOS_APP_Store, FB)
PG_CODES(PurchaseStateCode, std::int32_t, Purchased, Cancel, Pending)
PG_CODES(ToolUseLimit, std::int32_t, Not_Allow_Use, Usable, MissionTool)
PG_CODES(ToolSubGroup, std::int32_t,
    Exp_Potion = 32, Action_Potion, Rice, Mineral, Wood, Points, LuckyBag, SkillStone, Enhance)
PG_CODES(SvrCallSvrOpCode, std::int32_t, Register_game_server = 1, Unregister_game_server)

// Where the parts of a request or a reply stand.
struct MessagePart {
    // These are keys into a message's parts, not codes. They hold for messages with an envelope;
    // the parts of a file event are numbered on their own by FilePart in client_events.cpp and
    // start at 1 as well, so part 1 is the sealed content in one kind of message and the file's
    // name in the other. The event's code has to be looked at before a part is read. They are
    // plain byte constants rather than an enum, so they can be passed as a part number without a
    // cast.
    static constexpr std::uint8_t Content = 1, RequestCode = 2, EntryKey = 3;  // only entry servers want the last one
};

// What a server tells unasked.
struct EventCode {
    // ManagerClientEvent::Dispatch() switches on these, which is why they have to be compile-time
    // constants, and distinct ones, since two equal case labels don't compile. A number added here
    // also needs a case there: without one, an event with code 4 ends in the exception "event 4 is
    // unknown". They are ints and not a PG_CODES list, so they compare directly with the code of
    // an event.
    static constexpr int NEW_PLAYER_ENTER_ROOM = 1, PLAYER_LEAVE_ROOM = 2, RETRIEVE_UPDATED_FILE_CONTENT = 3;
};
// A numbering of its own that overlaps with EventCode: 1 is LOGIN_SUCC here and
// NEW_PLAYER_ENTER_ROOM there, and 2 and 3 clash in the same way. Both sets are plain ints, so the
// compiler won't notice if one is used in place of the other. ManagerClientEvent::Dispatch() knows
// just the EventCode meaning: a 2 that reaches it is taken for a player leaving a room, not for
// LOGIN_OUT. Keep the two apart by where an event comes from, since the number alone doesn't tell.
struct ToGameSvrEventCode {
    static constexpr int LOGIN_SUCC = 1, LOGIN_OUT = 2, REGISTER_MEMBER_ACCOUNT_SUCC = 3;
};

}  // namespace pelagor
