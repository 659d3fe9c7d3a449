// The player's account, the servers and what belongs to a connection.
#pragma once
#include "base/fields.h"
#include "net/codes.h"

namespace pelagor {

template <> inline constexpr std::string_view wireName<ErrorMsgCode> = "ViDovuvuzo.ErrorMsgCode";
template <> inline constexpr std::string_view wireName<GameAccountType> = "ViDovuvuzo.GameAccountType";

// The result that stands first in every reply.
struct ErrMsgVo {
    ErrorMsgCode Code = ErrorMsgCode::Server_Response_Error;
    std::string Msg;
    std::string ToString() const;
    static const Fields fields;
};

struct PlayerInfo {
    int ID = 0;
    std::string playerName;  // may come in Base64 form
    int lv = 0;
    int GameAccountType = 0;                         // signed in with
    Array<pelagor::GameAccountType> GameAccountType2;  // all that are bound
    std::string NameUpdated;                         // SetMark when the name was changed once already
    std::string UID;
    int Member_ID = 0;
    static const Fields fields;
};

struct UserInfo {
    int ID = 0;
    std::string NickName;
    int roleType = 0, speed = 0, targetX = 0, targetY = 0;
    static const Fields fields;
};

struct PlayerAdsPlayTimesVo {
    std::string Code;
    int Played_times = 0;
    int Played_times_all = 0;  // of all advertisements
    DateTime Last_play_time;
    static const Fields fields;
};

struct PlayerBuyTypeVo {
    std::string Product_Type;
    int Count = 0;
    DateTime Last_Buy_Dt;
    std::string First_Stored;
    static const Fields fields;
};

struct MsgVo {
    int srcPlayerId = 0;
    std::string srcPlayerName, msg, sendDt;
    static const Fields fields;
};

struct GameServerVo {
    int ID = 0;  // within its entry server
    std::string Code, IP;
    int Port = 0;
    std::string Server_name, App_name;
    bool Active = false;
    std::string Busy_Status;
    int Busy_Status_code = 0;
    int IsNew = 0;
    static const Fields fields;
};

// The settings of one connection. They never travel.
struct AppConfigVo {
    std::string ServerIP;
    int Port = 0;
    std::string App_name, EncryptPublicKey, InitCheckKey;
    static const Fields fields;
};

// Which request a result belongs to. It never travels.
struct RequestServerVo {
    int OperationCode = 0;
    int RequestCode = 0;
    static const Fields fields;
};

struct FileContentVo {
    std::string fileName;
    Bytes fileContent;
    static const Fields fields;
};

struct EntityFightPowerVo {
    int ID = 0, FightPower = 0;
    static const Fields fields;
};

struct UpdatedFightPowerVo {
    int PlayerFP = 0;
    std::vector<EntityFightPowerVo> TeamFP, EntityFP;
    static const Fields fields;
};

// Only the servers use this. It never travels.
struct AttrValue {
    std::string value;
    int remark_1 = 0, remark_2 = 0, remark_3 = 0, remark_4 = 0;
    static const Fields fields;
};

struct EnhanceAttrVO {
    std::string Code, Val_type;
    double Enhance_Value = 0;
    std::string Get_Type;
    static const Fields fields;
};

struct EnhancePropertyTargetVO {
    std::string TargetType, Target;
    std::vector<EnhanceAttrVO> EnhanceAttr;
    static const Fields fields;
};

struct EnhancePropertyVO {
    int ID = 0;
    std::string Original;
    std::vector<EnhancePropertyTargetVO> EnhanceTarget;
    static const Fields fields;
};

}  // namespace pelagor
