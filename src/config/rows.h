// Rows of the configuration tables as their JSON files hold them.
// The comments of fields.cpp's tables apply: the keys of the files stand there, not here.
#pragma once
#include "base/fields.h"

namespace pelagor {

struct AttrUpgarde_XML {
    int BeginLevel = 0;
    int EndLevel = 0;
    int LevelInterval = 0;
    float UpgardVal = 0;
    // Ties the members to the keys of the file, so a member added to a row needs its entry there
    // as well.
    static const Fields fields;
};

struct AttrValue_XML {
    std::string Value;
    std::string Desc;
    std::string DataFlag;
    std::string Data;
    std::vector<AttrUpgarde_XML> UpgradeItems;
    static const Fields fields;
};

// An attribute carries a single Value or a list in Vals, and the reader must know which one its
// code uses. Skills, for example, split the Value of 20050 at its bars but go through the Vals of
// 20015.
struct Attribute_XML {
    std::string Code;
    std::string Name;
    std::string Value;
    std::string Desc;
    std::vector<AttrValue_XML> Vals;
    std::vector<AttrUpgarde_XML> UpgradeItems;
    static const Fields fields;
};

// The common row of roles, skills, goods, technologies and stuff. What sets them apart lies in
// Attrs, from which each kind picks its own codes.
struct Family_XML {
    // Codes stay text in the rows; the types that are set up from them turn them into numbers.
    std::string Code;
    int ID = 0;
    std::string Type;
    int MasterID = 0;
    std::string Name;
    std::string Desc;
    std::string Attr_Strength;
    std::string Attr_Switch;
    std::vector<Attribute_XML> Attrs;
    static const Fields fields;
};

struct FamilyContainer_XML {
    std::string Code;
    std::string Name;
    // Optional, so that a file without the list can be told from one whose list is empty. The
    // other containers below do the same.
    std::optional<std::vector<Family_XML>> Items;
    static const Fields fields;
};

// Data_LuckyBag keeps these rows as they are, so this type is used after reading too, with Code
// still as text.
struct GainProperty_XML {
    std::string Code;
    int Qty = 0;
    int MinQty = 0;
    int MaxQty = 0;
    int Probability = 0;
    int Order = 0;
    static const Fields fields;
};

struct Bag_XML {
    std::string Code;
    std::string Name;
    int Category = 0;
    std::vector<GainProperty_XML> GainProps;
    static const Fields fields;
};

struct LuckyBagContainer_XML {
    std::optional<std::vector<Bag_XML>> Bags;
    static const Fields fields;
};

struct GameMessage_XML {
    std::string Code;
    std::string Content;
    static const Fields fields;
};

struct GameMessageCollection_XML {
    std::optional<std::vector<GameMessage_XML>> Items;
    static const Fields fields;
};

struct UpgradeNeedProperty_XML {
    std::string Code;
    int Quantity = 0;
    static const Fields fields;
};

// Data_VisualUpgradeNeed takes over the code, the phase and the first and next codes; the name,
// the exchange source and the properties stay behind in the row.
struct VisualUpgradeNeedType_XML {
    std::string Code;
    std::string Name;
    int Phase = 0;
    std::string FirstVisualCode;
    std::string NextVisualCode;
    std::string ExchangeSourceCode;
    std::vector<UpgradeNeedProperty_XML> Properties;
    static const Fields fields;
};

struct VisualUpgradeNeedGroup_XML {
    std::optional<std::vector<VisualUpgradeNeedType_XML>> Types;
    static const Fields fields;
};

}  // namespace pelagor
