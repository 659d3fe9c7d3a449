// An item with an amount: a reward, a price, a find, what a lucky bag holds. One builder makes them all, of soldiers,
// battle towers, buildings, skills, stuff and goods:
//
//     for (auto& item : DataUI_GoodsItemAmount_Generater::BuildItemList(stage.GainPropList)) …
#pragma once
#include "config/trade/lucky_bags.h"
#include "config/world/world_map.h"
#include "data/common_goods.h"
#include "ui/items/goods_item.h"

#include <memory>
#include <optional>
#include <vector>

namespace pelagor {

struct DataUI_LuckyBag;

struct DataUI_GoodsItemAmount {
    std::string CodeStr;  // by which the player chooses it out of a lucky bag
    int Code = 0;
    std::string Name, Info, MainIcon;
    ENUM_ItemColor NameColor = ENUM_ItemColor::White, Quality = ENUM_ItemColor::White;
    float Probability = 0;
    int MinAmount = 0, MaxAmount = 0;
    int Amount = 0;
    std::shared_ptr<const DataUI_LuckyBag> LuckyBagData;  // of a lucky bag that was built with its contents

    bool IsLuckyBag() const { return LuckyBagData != nullptr; }
    int PlayerCount() const { return Data_CommonGoods::GetPlayerCount(Code); }  // at this moment
};

struct DataUI_LuckyBag {
    ENUM_LuckyBagCategoryType LuckyBagType{};
    std::vector<DataUI_GoodsItemAmount> Items;  // the rarest first
};

struct DataUI_StageInfo_Item : DataUI_GoodsItemAmount {
    bool IsFirstPass = false;  // only for the first victory
};

struct DataUI_GoodsItemAmount_Generater {
    // None for a code that the tables don't have, or whose kind can't be owned. A lucky bag that is built without its
    // contents names them in its Info, and so does a bag within a bag.
    static std::optional<DataUI_GoodsItemAmount> BuildItem(const Data_GainProperty& gain,
                                                           bool detailLuckyBagData = false);
    static std::vector<DataUI_GoodsItemAmount> BuildItemList(const std::vector<Data_GainProperty>& gains,
                                                             bool detailLuckyBagData = false);
    static std::vector<DataUI_StageInfo_Item> BuildStageItemList(const std::vector<Data_GainProperty>& gains,
                                                                 bool detailLuckyBagData = false);

    static std::shared_ptr<const DataUI_LuckyBag> BuildLuckyBagData(int luckyBagCode, bool detailLuckyBagData);
    static std::string BuildLuckyBagItemInfo(const std::string& itemInfo, int luckyBagCode);
};

}  // namespace pelagor
