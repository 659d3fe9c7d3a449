// One of the things that somebody needs to become better. What the player has too little of is pale, with a red amount.
#pragma once
#include "config/trade/needs.h"
#include "ui/items/goods_cells.h"

namespace pelagor {

class UI_Troop_UpgradeNeedItem : public UI_Cell_StageInfo_Item {
public:
    static constexpr auto Asset = "ui_Troop_UpgradeNeedItem";

private:
    void ShowDropRate() override;
    Ref<Image> img_MainIcon = child("img_MainIcon");
};

using NeedItems = std::vector<Ref<UI_Troop_UpgradeNeedItem>>;
void ShowNeeds(NeedItems& items, Object* group, const Things& cost);

}  // namespace pelagor
