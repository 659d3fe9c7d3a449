// What a player owns, gains and gets by mail.
#pragma once
#include "net/records_player.h"

namespace pelagor {

struct AttrValVo {
    std::string Extra_key;  // its third part, between "-", names the sub-attribute
    std::string value;
    static const Fields fields;
};

struct AttrVo {
    std::string Code;  // ten characters: "05-02-0000"; readers skip anything shorter
    std::string Value;
    std::vector<AttrValVo> Vals;  // in place of the value, for attributes that are lists
    static const Fields fields;
};

// Any one thing that the player owns: a soldier, a skill, a building, goods …
struct EntityVo {
    int ID = 0;
    std::string TypeCode;
    std::vector<AttrVo> Attrs;
    std::vector<EntityVo> Skills;
    static const Fields fields;
};

struct BagEntityVo : EntityVo {
    std::string is_new;  // SetMark when it is new in the backpack
    static const Fields fields;
};

struct TempBagEntityVo : EntityVo {
    DateTime expire_date;
    std::string is_new;
    static const Fields fields;
};

// The quantity that is left or owned after an operation.
struct PropertyQtyVo {
    int ID = 0;
    std::string Type_code;
    int qty = 0;
    static const Fields fields;
};

// A quantity of one kind: goods in a mail, the cost of an exchange.
struct PropertyTypeQtyVo {
    std::string Type_Code;
    int Qty = 0;
    static const Fields fields;
};

struct SellPropertyQtyVo {
    int ID = 0, qty = 0;
    static const Fields fields;
};

struct UsePropertyQtyVo {
    int ID = 0, qty = 0;
    static const Fields fields;
};

struct GainPropertyVo {
    std::string Code;
    int Qty = 0;
    static const Fields fields;
};
using GainedThings = std::vector<GainPropertyVo>;

struct GainPlayerPointVo {
    int player_id = 0, add_point = 0, curr_point = 0, upgrade_need_point = 0, curr_lv = 0;
    static const Fields fields;
};

struct GainSoldierPointVo {
    int ID = 0, add_point = 0, curr_point = 0, upgrade_need_point = 0, curr_lv = 0;
    static const Fields fields;
};

struct MailInfoVo {
    int ID = 0;
    std::string Category, Subjet, Sender_Name, Active_Time, Expired_Time, Content;
    static const Fields fields;
};

struct ToolMailInfoVo : MailInfoVo {
    std::vector<PropertyTypeQtyVo> ToolInfo;  // attached goods
    static const Fields fields;
};

// Attached goods that wait to be received.
struct ToolMailReceivingVo {
    int Receiving_ID = 0, Mail_ID = 0;
    std::string Active_Time, Expired_Time;
    static const Fields fields;
};

struct CommonMailInfoVo {
    int ID = 0;
    DateTime Read_Time;  // unread without one
    std::string Active_Time, Expired_Time;
    static const Fields fields;
};

struct EmergentMsgVo {
    int ID = 0;
    std::string Msg, Active_Time, Expired_Time;
    DateTime Create_Time;
    static const Fields fields;
};

// ---- Older records, which only the servers read

struct ExchangePropertyVo {
    std::string Exchange_Type;
    bool Allow_Exchange = false;
    std::vector<PropertyTypeQtyVo> Need_properties;
    static const Fields fields;
};

struct PropertyTypeVo {
    int propertyType = 0;
    std::string typeName, desc;
    static const Fields fields;
};

struct NeedPropertyVo : PropertyTypeVo {
    int qty = 0;
    static const Fields fields;
};

struct StageGainPropertyVo {
    int ID = 0;
    std::string Code, Name, IconFile;
    static const Fields fields;
};

struct ToolAttrVo {
    int ID = 0;
    std::string Code, Name, Description, Value;
    static const Fields fields;
};

struct PlayerPropertyVo {
    int ID = 0;
    std::string TypeCode, TypeName, TypeDesc;
    std::vector<ToolAttrVo> Attrs;
    static const Fields fields;
};

struct ToolPropertyVo {
    int ToolID = 0;
    std::string TypeCode, TypeName, TypeDesc, NewGotten;
    int Qty = 0;
    std::vector<ToolAttrVo> Attrs;
    static const Fields fields;
};

struct TempToolPropertyVo : ToolPropertyVo {
    DateTime ExpireDate;
    static const Fields fields;
};

struct SoldierAttrVo {
    int ID = 0;
    std::string Code, Name, Description, Value;
    static const Fields fields;
};

struct SoldierVo {
    int RoleID = 0, RoleType = 0;
    std::string RoleCode, RoleName, RoleFile, ModelType, ResourceModel;
    std::vector<SoldierAttrVo> RoleAttr;
    std::vector<int> RoleSkill;
    static const Fields fields;
};

// One entry of a map from attribute codes to values. Its values never travel, so the maps travel only empty.
struct AttrValues {
    int code = 0;
    std::vector<AttrValue> values;
    static const Fields fields;
};

struct PlayerOwnSubPropertyVo {
    int group_code = 0, type_code = 0;
    std::vector<AttrValues> attr_val_list;
    static const Fields fields;
};

struct PlayerOwnPropertyVo {
    int property_id = 0, group_code = 0, type_code = 0;
    std::string property_name;
    int status = 0, lv = 0, visual_lv = 0, qty = 0;
    std::vector<AttrValues> attr_val_list;
    std::vector<PlayerOwnSubPropertyVo> sub_property_list;
    static const Fields fields;
};

}  // namespace pelagor
