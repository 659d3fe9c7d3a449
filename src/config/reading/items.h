// What most things of the game have in common: the tables configure them, the player may own some,
// and all that they are stands in numbered attributes. A family names its schema and what its numbers mean:
//
//     class Data_Stuff : public Item<StuffAttrs, -2> {
//     public:
//         int Amount() const { return Attrs.Whole(StuffAttr::Amount); }
//     };
#pragma once
#include "config/reading/attr_store.h"
#include "core/level_growth.h"

#include <algorithm>
#include <atomic>

namespace pelagor {

// The attributes that nearly all families have, with the same numbers. Each family adds its own.
struct ItemAttr {
    enum : int { Code = 20000, Name = 20030, Info, UIDesc };
};

// How the numbers of a thing grow with its level, by attribute. None when its row says nothing of it.
using UpgradeItems = std::shared_ptr<const std::vector<std::pair<int, LevelUpgradeItems>>>;
UpgradeItems ReadUpgradeItems(const std::vector<Attribute_XML>& rows);

template <const AttrSchema& Schema, int FirstId = -1>
class Item {
public:
    int ID = -1;  // owned things have the server's, configured ones count down from the first
    AttrStore Attrs{Schema};

    static constexpr int CodeAttr = ItemAttr::Code;
    int Code() const { return Attrs.Whole(CodeAttr); }
    std::string Name() const { return Attrs.Text(ItemAttr::Name); }
    std::string UIDesc() const { return Attrs.Text(ItemAttr::UIDesc); }

    void SetupData(const Family_XML& row) {
        Attrs.Read(row.Attrs);
        ID = nextId_--;
    }
    void SetupData(const EntityVo& entity) {
        Attrs.Read(entity.Attrs);
        ID = entity.ID;
    }

    // Makes this the player's version of a configured thing, before the server's entity is read.
    void AssignAttr(const Item& other) {
        Attrs.Share(other.Attrs);
        Attrs.CopyState(other.Attrs);
    }

private:
    static inline std::atomic<int> nextId_ = FirstId;  // tables load side by side
};

template <class Thing> std::vector<std::shared_ptr<Thing>> SortedByCode(std::vector<std::shared_ptr<Thing>> things) {
    std::ranges::sort(things, {}, [](auto& thing) { return thing->Code(); });
    return things;
}

}  // namespace pelagor
