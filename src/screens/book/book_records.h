// What the picture book shows, worked out anew from the player's data each time that it is drawn.
#pragma once
#include "config/world/illustrations.h"
#include "data/growth.h"
#include "ui/items/goods_amount.h"

namespace pelagor {

struct DataUI_Picture {
    std::shared_ptr<Data_Illu> Illu;                    // the player's, or else as the tables have it
    bool IsUsed = false;                                // it lies in a group
    std::string EffectDescription, CurrentEffect, NextEffect;
    std::optional<DataUI_GoodsItemAmount> UpgradeItem;  // that the next study takes

    bool IsOwn() const { return Illu->ID > 0; }
    bool IsMaxLevel() const { return Illu->CurrentLevel() >= Illu->MaxLevel(); }
    bool IsPale() const;                                // hardly known yet: it can't go into a group
    bool CanDrag() const { return IsOwn() && !IsPale() && !IsUsed; }
};
using PictureRef = std::shared_ptr<DataUI_Picture>;

// A group of pictures that get along. Its effects begin once all places are taken.
struct DataUI_Picture_Combination {
    struct Combination {
        int Index = 0, Star = 0;  // the place, and how many stars it asks for
        PictureRef Data;          // that lies there
    };
    int ID = 0;  // 0: the player doesn't have it
    std::vector<Combination> CombinationList;
    std::string Effects;          // a line for each
    bool IsFillCombination = false;
    Things RemoveNeedList;        // that it takes to get a picture out

    bool IsEnoughRemove() const { return !RemoveNeedList.empty() && MissingOf(RemoveNeedList).empty(); }
};

struct DataUI_Picture_Chapter {
    std::string Name, LockString;  // why it is closed; empty once it is open
    std::vector<PictureRef> Pictures;
    std::vector<DataUI_Picture_Combination> CombinationGroups;

    bool IsLock() const { return !LockString.empty(); }
    bool CanUpgrade() const;       // any of its pictures
};

std::vector<DataUI_Picture_Chapter> BuildAllPlayerDatas();

}  // namespace pelagor
