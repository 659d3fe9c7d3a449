/*
 * Fills the two windows that describe a thing of the backpack, one for ordinary goods and one for
 * lucky bags. Both write name, text and pictures themselves and hand the record to a UseOrTake on
 * the same window, which runs the buttons. The lucky bag's window also passes on the wish, and
 * holds back the use of an exchanged bag until something is chosen.
 */
#include "screens/backpack/item_windows.h"

#include "base/numbers.h"
#include "core/fixed_texts.h"
#include "core/game_message.h"
#include "core/messages.h"

namespace pelagor {

static Color nameColor(const Data_Goods& goods) {
    return DataUI_GoodsItem_Extention::GetNameColor(ENUM_ItemColor(goods.ShowColor()));
}

// ---- any thing ----

void UIToolbar_ItemView::Initial() {
    ClosesOnPress();
    Choice = ScreenOver<UseOrTake>(RootUI());
}

static std::string remark(const Data_Goods& goods) {
    auto sale = PGGameMessage::GetMessage(goods.ForSellValid() ? Message::ForSale : Message::NotForSale);
    // A thing that can't be used gets no line about the level. For usable ones, a lowest level of
    // 1 leaves only the line about the sale, while 12 puts the level above it.
    if (goods.UseRestriction() != Enum_UseLimit::AbleUse)
        return PGGameMessage::GetMessage(Message::NotToBeUsed) + "\n" + sale;
    if (goods.RoleLevel_Min() <= 1) return sale;  // everybody may use it

    auto level = PGGameMessage::GetMessage(Message::LowestLevel, {numberText(goods.RoleLevel_Min())});
    return level + "\n" + sale;
}

void UIToolbar_ItemView::ShowInfo(const DataUI_BackpackItem& item) {
    auto& goods = *item.Goods;
    Show();
    txt_ItemName->text = goods.Name();
    txt_ItemName->color = nameColor(goods);
    txt_Remark->text = remark(goods);
    txt_Description->text = goods.UIDesc();

    // The frame and its icon follow the rarity, whereas the name's colour comes from ShowColor;
    // the two may differ.
    auto quality = ENUM_ItemColor(goods.GoodsRarity());
    img_Quality->sprite = std::string(DataUI_GoodsItem_Extention::GetQualitySprite(quality));
    img_QualityIcon->sprite = std::string(DataUI_GoodsItem_Extention::GetQualityIconSprite(quality));
    img_MainIcon->sprite = goods.IconCode().append(IconSuffix);

    Choice->SetData(item);
}

// ---- a lucky bag ----

void UIToolbar_Backpack_LuckyBag::Initial() {
    UIToolbar_Description_LuckyBag::Initial();
    Choice = ScreenOver<UseOrTake>(RootUI());
}

void UIToolbar_Backpack_LuckyBag::ShowInfo(const DataUI_BackpackItem& item) {
    auto& goods = *item.Goods;
    auto bag = DataUI_GoodsItemAmount_Generater::BuildLuckyBagData(goods.ProduceThingsCode(), false);
    // Leaves before anything is written, so the window isn't filled with half a description.
    if (!bag) return;

    UIToolbar_Description_LuckyBag::ShowInfo(goods.Name(), nameColor(goods), goods.UIDesc(), bag);
    img_Bag->sprite = goods.IconCode().append(IconSuffix);

    bool needsWish = bag->LuckyBagType == ENUM_LuckyBagCategoryType::Exchange;
    Choice->SetData(item);
    // Has to follow SetData, which ends with SetWish(true). The other way round, a bag to be
    // exchanged could be used with no wish.
    Choice->SetWish(!needsWish);

    // The smaller count keeps the index inside both lists: with 8 cells and 5 things, five cells
    // are filled.
    for (std::size_t i = 0; i < std::min(uiCellList_.size(), bag->Items.size()); ++i) {
        uiCellList_[i]->OnChouse = bind(this, &UIToolbar_Backpack_LuckyBag::onChouseEvent);
        uiCellList_[i]->SetDataAndShow(bag->LuckyBagType, bag->Items[i], !item.IsTemporarily);
    }
}

void UIToolbar_Backpack_LuckyBag::onChouseEvent(bool isOn, const DataUI_GoodsItemAmount& content) {
    // When the player goes from one thing to another, the old cell also reports that it is off. As
    // long as some toggle is on, that report must not wipe out the new wish.
    if (isOn) Choice->SetWish(true, content.CodeStr);
    else if (!toggleGroup_->isAnyOn()) Choice->SetWish(false);  // the choice was taken back
}

}  // namespace pelagor
