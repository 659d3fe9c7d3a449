// The backpack's screen: its pages, and what can be done there.
// Things are looked at, sold, or taken out of what waits for room.
#pragma once
#include "engine/screens/recycling_list.h"
#include "net/records.h"
#include "screens/backpack/backpack_cell.h"
#include "screens/backpack/item_windows.h"
#include "screens/backpack/sale_windows.h"
#include "ui/parts/toggle_strip.h"
#include "ui/player/common_top.h"

namespace pelagor {

// Declares the backpack's screen, which turns presses on cells and buttons into four events and
// leaves the requests to whoever listens to them. It remembers the open page, whether selling or
// receiving is on, and a list of chosen records. The events bring no answer back into the form, so
// the listener has to call RefreshNowPage once the goods have changed.
class UIForm_Backpack : public IUserInterface {
public:
    static constexpr auto Asset = "uiForm_Backpack";
    static constexpr int LockColumn = 16;  // so many cells that can still be bought are shown

    Event<int> OnCapacityAdd;
    Event<std::vector<SellPropertyQtyVo>> OnConfirmSell;
    // An empty string means that nothing is wished for: the handler then asks for a plain use, and
    // for an exchange otherwise.
    Event<DataUI_BackpackItem, int, std::string> OnUseItem;  // how many, and what is wished for, if anything
    Event<std::vector<int>> OnChouseReceive;                 // stacks that wait

    void Initial() override;
    void RefreshNowPage();

private:
    using Page = ENUM_Backpack_Page;
    using Mode = UI_Cell_BackpackItem::Mode;

    void initialButtons();
    void showPage(Page page);
    void fillUp();
    // Receiving ends whichever way selling is switched: setSelling(false) asks changeMode for
    // (false, false).
    void setSelling(bool on) { changeMode(on, false); }
    void setReceiving(bool on) { changeMode(isSelling_, on); }
    void changeMode(bool isSelling, bool isReceiving);
    void setBackKey();
    void showButtons();
    void showTabs();
    void refresh();
    void refreshSortEvent();

    void provideDataEvent(Object* object, int index);
    void pressEvent(const DataUI_BackpackItem& item);
    void longPressEvent(const DataUI_BackpackItem& item);
    void showItemInfo(const DataUI_BackpackItem& item);
    // A template, since it fits both item windows: each has its own ShowInfo and Choice, which no
    // common base declares here.
    template <class Window> void showItemIn(Ref<Window>& window, const DataUI_BackpackItem& item);

    void sellSome(const DataUI_BackpackItem& item);
    void mark(const DataUI_BackpackItem& item, int count);
    void checkSellEvent();
    void finallySell();
    void capacityAddEvent();
    void capacityQuantityConfirm(int count);
    void askQuantity(const UIToolbar_SellQuantity::Question& question, Delegate<void(int)> answer);

    std::vector<DataUI_BackpackItem> chosen() const;
    void chouseReceiveEvent(const DataUI_BackpackItem& item);
    void receive(const std::vector<DataUI_BackpackItem>& waiting);

    // None_ is -1 while the real pages start at 0, so a page that was never set can't be mistaken
    // for All.
    Page page_ = Page::None_;
    bool isSelling_ = false;
    bool isReceiving_ = false;
    // These are copies: each shares its Goods with the record it came from, but has its own
    // SellCount and IsChouseReceive, so changing one doesn't change the other.
    std::vector<DataUI_BackpackItem> nowSelectList_;

    Ref<UIMenu_CommonTop_Style2> uiMenu_CommonTop_;
    Ref<ToggleStrip> uiToolbar_PageGroup_;
    Ref<UIToolbar_ItemView> uiToolbar_ItemView_;
    Ref<UIToolbar_Backpack_LuckyBag> uiToolbar_LuckyBag_;
    Ref<UIToolbar_SellQuantity> uiToolbar_SellQuantity_;
    Ref<UIToolbar_SalesInformation> uiToolbar_SalesInformation_;
    Ref<RecyclingList> LoopScroll = child("LoopScroll");
    Ref<Object> txt_None = child("txt_None");
    Ref<Text> txt_Capacity = child("txt_Capacity");

    Ref<Object> obj_Sell = child("obj_Sell");
    Ref<Object> btn_Refresh = child("btn_Refresh");
    Ref<Object> btn_Sell = child("btn_Sell");
    Ref<Object> btn_CancelSell = child("btn_CancelSell"), btn_ConfirmSell = child("btn_ConfirmSell");

    Ref<Object> obj_Receive = child("obj_Receive");
    Ref<Object> btn_Receive = child("btn_Receive");
    Ref<Object> btn_CancelReceive = child("btn_CancelReceive"), btn_ConfirmReceive = child("btn_ConfirmReceive");
};

}  // namespace pelagor
