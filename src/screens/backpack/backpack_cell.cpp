/*
 * Shows one entry of the backpack's list. SetData clears what the former entry left and then fills
 * the cell by goods and mode: waiting goods get a countdown, others may be marked for sale. Words
 * and prices go on a cover that lies over the cell and passes presses on to the same events.
 */
#include "screens/backpack/backpack_cell.h"

#include "base/numbers.h"
#include "core/fixed_texts.h"
#include "core/messages.h"
#include "ui/items/goods_item.h"
#include "ui/items/time_left.h"

namespace pelagor {

// ---- what lies over a cell ----

void UI_Cell_Backpack_ItemBlock::setTakesPresses(bool takes) {
    Show();
    // Short and long presses are switched together, so a cover answers to both or to neither.
    RootUI()->get<Button>()->interactable = takes;
    RootUI()->get<ButtonStayLongPress>()->setOn(takes);
}

void UI_Cell_Backpack_ItemBlock::ShowSale(const DataUI_BackpackItem& item) {
    setTakesPresses(true);
    img_Sell->setOn(true);
    txt_SellMoney->text = groupedText(item.TotalSellMoney());
    txt_SellCount->text = "-" + groupedText(item.SellCount);
    txtTitle_UnableToSell->text = "";
}

void UI_Cell_Backpack_ItemBlock::ShowWords(Message words, bool takesPresses) {
    setTakesPresses(takesPresses);
    img_Sell->setOn(false);
    txt_SellMoney->text = txt_SellCount->text = "";
    txtTitle_UnableToSell->text = PGGameMessage::GetMessage(words);
}

// ---- the cell ----

void UI_Cell_BackpackItem::listen(Ref<Object> face) {
    auto press = face->getOrAdd<ButtonStayLongPress>();
    // data_ is read at the moment of the press, so listening once is enough, however often SetData
    // changes it.
    on(press->onShortPress, [this] { OnShortClick(data_); });
    on(press->onLongPress, [this] { OnLongClick(data_); });
}

UI_Cell_Backpack_ItemBlock& UI_Cell_BackpackItem::block() {
    if (!block_) {
        block_ = CreateNewScreen<UI_Cell_Backpack_ItemBlock>(RootUI());
        // The cover lies over the cell's own face, so it has to listen too, or a marked cell
        // couldn't be unmarked.
        listen(block_->RootUI());
    }
    return *block_;
}

void UI_Cell_BackpackItem::SetData(const DataUI_BackpackItem& item, Mode mode) {
    data_ = item;
    // The old countdown would otherwise go on writing into a cell that now shows something else.
    countdown_->stop();
    block_->Hide();
    txt_Countdown->text = "";

    bool isFilled = item.Goods != nullptr;
    // An empty cell takes no presses, as those who handle them use the goods without asking.
    img_Bg->object()->get<Button>()->setOn(isFilled);
    img_Bg->object()->get<ButtonStayLongPress>()->setOn(isFilled);
    if (!isFilled) return showEmpty();

    showGoods(*item.Goods);
    img_New->setOn(item.Goods->IsNew && mode == Mode::Look);
    // Waiting goods come first: even while selling they show their time and no sale.
    if (item.IsTemporarily) countdown_ = start(ie_UpdateCountdown());
    else if (mode == Mode::Sell) markForSale();
}

void UI_Cell_BackpackItem::showEmpty() {
    img_Bg->sprite = data_.Lock ? "06_img_StageProperty_Lock" : "06_img_StageProperty_Open";
    img_QualityIcon->sprite = "";
    img_Icon->sprite = "";
    img_New->setOn(false);
    txt_Amount->text = "";
}

void UI_Cell_BackpackItem::showGoods(const Data_Goods& goods) {
    auto quality = ENUM_ItemColor(goods.GoodsRarity());
    img_Bg->sprite = std::string(DataUI_GoodsItem_Extention::GetQualitySprite(quality));
    img_QualityIcon->sprite = std::string(DataUI_GoodsItem_Extention::GetQualityIconSprite(quality));
    img_Icon->sprite = goods.IconCode().append(IconSuffix);
    txt_Amount->text = groupedText(goods.Amount());
}

void UI_Cell_BackpackItem::markForSale() {
    // The cover takes no presses here, so goods that can't be sold can't be marked either. With a
    // count of 0 there is no cover.
    if (!data_.Goods->ForSellValid()) block().ShowWords(Message::CannotBeSold, false);
    else if (data_.SellCount) block().ShowSale(data_);
}

Routine UI_Cell_BackpackItem::ie_UpdateCountdown() {
    if (data_.IsChouseReceive) block().ShowWords(Message::ComesAlong, true);

    // The time is asked for anew in each round rather than counted down, so slow frames don't add
    // up to an error.
    for (float left = data_.TemporarilyCountdown(); left > 0; left = data_.TemporarilyCountdown()) {
        txt_Countdown->text = data_.IsChouseReceive ? "" : ShortTimeLeftText(left);
        co_await seconds(1);
    }

    txt_Countdown->text = "";
    block().ShowWords(Message::WaitedTooLong, false);
}

}  // namespace pelagor
