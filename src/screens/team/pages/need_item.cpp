/*
 * Shows the things an upgrade takes and marks those the player is short of. ShowNeeds turns a cost
 * into cells, keeping only stuff and goods.
 */
#include "screens/team/pages/need_item.h"

#include "base/numbers.h"
#include "core/codes.h"
#include "ui/cells.h"
#include "ui/tints.h"

namespace pelagor {

constexpr Color missingAmount{248 / 255.f, 111 / 255.f, 111 / 255.f, 1};

void UI_Troop_UpgradeNeedItem::ShowDropRate() {
    // Having exactly the amount is enough. Both colours are set in either case, so a cell filled
    // again loses the marks of its former item.
    bool isEnough = data_->PlayerCount() >= data_->Amount;
    txt_DropRate->text = groupedText(data_->Amount);
    txt_DropRate->color = isEnough ? Color() : missingAmount;
    img_MainIcon->color = isEnough ? Color() : DisabledTint.with(0.5f);
}

void ShowNeeds(NeedItems& items, Object* group, const Things& cost) {
    std::vector<Data_GainProperty> shown;
    for (auto& [code, amount] : cost)
        if (IsStuffType(code) || IsGoodsType(code)) shown.push_back({.Code = code, .Qty = amount});

    auto needs = DataUI_GoodsItemAmount_Generater::BuildItemList(shown);
    FillCells(items, group, needs, &UI_Troop_UpgradeNeedItem::SetData);
}

}  // namespace pelagor
