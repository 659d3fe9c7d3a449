// The records that client and servers exchange. Names and order are the protocol's.
#pragma once
#include "base/fields.h"

namespace pelagor {

enum class ErrorMsgCode : std::int32_t { Success = -1, Server_Response_Error = 0, Client_Timeout_Not_Sented_To_Server = 1 };
enum class GameAccountType : std::int32_t { Guest = 1 };
template <> inline constexpr std::string_view wireName<ErrorMsgCode> = "ViDovuvuzo.ErrorMsgCode";
template <> inline constexpr std::string_view wireName<GameAccountType> = "ViDovuvuzo.GameAccountType";

struct ErrMsgVo {
    ErrorMsgCode Code = ErrorMsgCode::Success;
    std::string Msg;
    static const Fields fields;
};

struct PlayerInfo {
    int ID = 0;
    std::string playerName;
    int lv = 0;
    int GameAccountType = 0;
    std::optional<Array<pelagor::GameAccountType>> GameAccountType2;
    std::string NameUpdated;
    std::string UID;
    int Member_ID = 0;
    static const Fields fields;
};

struct GameServerVo {
    int ID = 0;
    std::string Code;
    std::string IP;
    int Port = 0;
    std::string Server_name;
    std::string App_name;
    bool Active = false;
    std::string Busy_Status;
    int Busy_Status_code = 0;
    int IsNew = 0;
    static const Fields fields;
};

struct AttrValVo {
    std::string Extra_key;
    std::string value;
    static const Fields fields;
};

struct AttrVo {
    std::string Code;
    std::string Value;
    std::vector<AttrValVo> Vals;
    static const Fields fields;
};

struct EntityVo {
    int ID = 0;
    std::string TypeCode;
    std::vector<AttrVo> Attrs;
    std::vector<EntityVo> Skills;
    static const Fields fields;
};

struct BagEntityVo : EntityVo {
    std::string is_new;
    static const Fields fields;
};

struct TempBagEntityVo : EntityVo {
    DateTime expire_date;
    std::string is_new;
    static const Fields fields;
};

struct PropertyQtyVo {
    int ID = 0;
    std::string Type_code;
    int qty = 0;
    static const Fields fields;
};

struct PropertyTypeQtyVo {
    std::string Type_Code;
    int Qty = 0;
    static const Fields fields;
};

struct GainPropertyVo {
    std::string Code;
    int Qty = 0;
    static const Fields fields;
};

struct GainPlayerPointVo {
    int player_id = 0;
    int add_point = 0;
    int curr_point = 0;
    int upgrade_need_point = 0;
    int curr_lv = 0;
    static const Fields fields;
};

struct MailInfoVo {
    int ID = 0;
    std::string Category;
    std::string Subjet;
    std::string Sender_Name;
    std::string Active_Time;
    std::string Expired_Time;
    std::string Content;
    static const Fields fields;
};

struct ToolMailInfoVo : MailInfoVo {
    std::vector<PropertyTypeQtyVo> ToolInfo;
    static const Fields fields;
};

struct PlayerConfigTeam {
    int Assemblys_visible_limit = 0;
    int Sets_limit = 0;
    int BattleTower = 0;
    int DefaultTeamOrder = 0;
    int Fight_Power = 0;
    static const Fields fields;
};

struct FightCardSet {
    int Order = 0;
    int RoleID = 0;
    int SkillID = 0;
    static const Fields fields;
};

struct FightCardAssemblly {
    int Id = 0;
    std::string Desc;
    int Order = 0;
    int Fight_Power = 0;
    std::vector<FightCardSet> Sets;
    static const Fields fields;
};

struct PlayerFightCardVO {
    std::optional<PlayerConfigTeam> PlayerConfig_Team;
    std::vector<FightCardAssemblly> Assembllys;
    static const Fields fields;
};

struct EnhanceAttrVO {
    std::string Code;
    std::string Val_type;
    double Enhance_Value = 0;
    std::string Get_Type;
    static const Fields fields;
};

struct PlayerStepMineStairLayoutVo {
    int Stair = 0;
    Array<int> Cell_Coordinates;
    static const Fields fields;
};

}  // namespace pelagor
