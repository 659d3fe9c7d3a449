// A cell of the backpack's list: what lies in it, and how much of that is being sold, or how long it still waits.
#pragma once
#include "core/game_message.h"
#include "screens/backpack/backpack_items.h"
#include "ui/parts/presses.h"
#include "ui/user_interface.h"

namespace pelagor {

// Lies over a cell, and says what selling the goods brings, that they will be taken, or why neither is possible.
class UI_Cell_Backpack_ItemBlock : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Cell_Backpack_ItemBlock";
    void ShowSale(const DataUI_BackpackItem& item);
    void ShowWords(Message words, bool takesPresses);

private:
    void setTakesPresses(bool takes);

    Ref<Object> img_Sell = child("img_Sell");
    Ref<Text> txt_SellMoney = child("txt_SellMoney"), txt_SellCount = child("txt_SellCount");
    Ref<Text> txtTitle_UnableToSell = child("txtTitle_UnableToSell");
};

class UI_Cell_BackpackItem : public IUserInterface {
public:
    enum class Mode { Look, Sell, Receive };
    Event<DataUI_BackpackItem> OnShortClick, OnLongClick;

    void Initial() override { listen(img_Bg->object()); }
    void SetData(const DataUI_BackpackItem& item, Mode mode);

private:
    void listen(Ref<Object> face);
    void showEmpty();
    void showGoods(const Data_Goods& goods);
    void markForSale();
    Routine ie_UpdateCountdown();
    UI_Cell_Backpack_ItemBlock& block();  // made when it is first needed

    DataUI_BackpackItem data_;
    Ref<UI_Cell_Backpack_ItemBlock> block_;
    Ref<Running> countdown_;
    Ref<Image> img_Bg = child("img_Bg");
    Ref<Image> img_Icon = child("img_Icon"), img_QualityIcon = child("img_QualityIcon");
    Ref<Object> img_New = child("img_New");
    Ref<Text> txt_Amount = child("txt_Amount"), txt_Countdown = child("txt_Countdown");
};

}  // namespace pelagor
