/*
 * Shows the player's goods page by page, and lets him sell, take what waits, or buy more cells.
 * nowSelectList_ is the page's own list: marks are set in it, and the confirming methods read them
 * from it. A new page or mode passes through changeMode, which clears the marks and redraws
 * buttons, tabs and cells. Sales, purchases and takings leave as events, and RefreshNowPage reads
 * the goods afresh.
 */
#include "screens/backpack/backpack_form.h"

#include "base/numbers.h"
#include "core/messages.h"
#include "data/backpack_capacity.h"
#include "data/data_center.h"
#include "data/player_goods.h"
#include "data/player_info.h"
#include "ui/cells.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/escape_handler.h"

#include <algorithm>

namespace pelagor {

using enum ENUM_UIResourcesType;

void UIForm_Backpack::Initial() {
    auto canvas = RootUI()->parent();
    uiMenu_CommonTop_ = UIMenu_CommonTop_Style2::Create(canvas, {Action, Mall, Currency});

    uiToolbar_PageGroup_ = ScreenOver<ToggleStrip>(child("uiToolbar_PageGroup").object);
    uiToolbar_PageGroup_->Use({{int(Page::All), "toggle_All"},
                               {int(Page::Stuff), "toggle_Stuff"},
                               {int(Page::Consumables), "toggle_Consumables"},
                               {int(Page::Formula), "toggle_Formula"},
                               {int(Page::Temporary), "toggle_Temporarily"}});
    uiToolbar_PageGroup_->OnSelect = bind(this, [this](int page) { showPage(Page(page)); });
    LoopScroll->provideData = bind(this, &UIForm_Backpack::provideDataEvent);

    initialButtons();
    // Comes last, because showing the first page needs the strip's handler and the list's provider
    // set above.
    uiToolbar_PageGroup_->Select(int(Page::All));
}

void UIForm_Backpack::initialButtons() {
    onClick("btn_Refresh", &UIForm_Backpack::refreshSortEvent);
    onClick("Btn_PackageAdd", &UIForm_Backpack::capacityAddEvent);

    onClick("btn_Sell", [this] { setSelling(true); });
    onClick("btn_CancelSell", [this] { setSelling(false); });
    onClick("btn_ConfirmSell", &UIForm_Backpack::checkSellEvent);

    onClick("btn_Receive", [this] { setReceiving(true); });
    onClick("btn_CancelReceive", [this] { setReceiving(false); });
    onClick("btn_ConfirmReceive", [this] { receive(chosen()); });
    onClick("btn_AllReceive", [this] { receive(nowSelectList_); });  // the most urgent first
}

// ---- pages ----

void UIForm_Backpack::RefreshNowPage() {
    uiMenu_CommonTop_->RefreshResourcesCount();
    // When the last waiting goods are gone, showTabs switches their tab off, so the player is led
    // back to the page with everything.
    bool isGone = page_ == Page::Temporary && Data().PlayerTemporaryBag.GetAll().empty();
    if (isGone) uiToolbar_PageGroup_->Select(int(Page::All));
    else showPage(page_);
}

// Selling goes on when the page changes, but nothing is marked on the new page yet.
void UIForm_Backpack::showPage(Page page) {
    // Set before the rest, as changeMode chooses buttons and back key by page_.
    page_ = page;
    nowSelectList_ = ItemsOn(page);
    if (page == Page::All) fillUp();

    // Counted in the backpack itself, since fillUp has added empty cells to the list.
    auto filled = Data().PlayerBackpack.GetAll().size();
    txt_Capacity->text = numberText(filled) + " / " + numberText(Data().GetMaxBackpackCapacity());
    // Receiving ends with every change of page; selling is carried over.
    changeMode(isSelling_, false);
}

// Adds the player's empty cells, and behind them some that can still be bought.
void UIForm_Backpack::fillUp() {
    constexpr std::size_t most = MostBackpackCells;
    auto& cells = nowSelectList_;
    // The clamp comes before the cast: a negative capacity would turn into a huge size.
    auto capacity = std::size_t(std::clamp(Data().GetMaxBackpackCapacity(), 0, MostBackpackCells));
    // Goods beyond the capacity still get their cells; resizing to the capacity alone would cut
    // them off.
    auto own = std::max(cells.size(), capacity);
    cells.resize(own);

    // At most LockColumn locked cells are added, and none beyond the limit. If LockColumn were 5
    // and the limit 42, 40 own cells would make 42. The outer max keeps the list from shrinking
    // when it is already longer than the limit.
    auto shown = std::max(own, std::min(own + LockColumn, most));
    cells.resize(shown, {.Lock = true});
}

void UIForm_Backpack::changeMode(bool isSelling, bool isReceiving) {
    isSelling_ = isSelling;
    isReceiving_ = isReceiving;
    // Marks belong to one mode, so entering a mode, leaving it or changing the page starts without
    // any.
    for (auto& item : nowSelectList_) {
        item.SellCount = 0;
        item.IsChouseReceive = false;
    }

    setBackKey();
    showButtons();
    showTabs();
    refresh();
}

// While the player marks things, the back key ends only that, and not the visit.
void UIForm_Backpack::setBackKey() {
    // A page heeds only its own mode: while goods wait on the shown page, selling that goes on
    // elsewhere doesn't count.
    bool isMarking = page_ == Page::Temporary ? isReceiving_ : isSelling_;
    auto markNothing = bind(this, &UIForm_Backpack::setSelling, false);
    auto escape = MonoUI_System_EscapeHandler::Instance;
    if (isMarking) escape->AddAction(markNothing);
    else escape->RemoveLastAction(markNothing);
}

// What waits for room can't be sold, only taken.
void UIForm_Backpack::showButtons() {
    bool waits = page_ == Page::Temporary;
    obj_Sell->setOn(!waits);
    btn_Sell->setOn(!isSelling_);
    btn_CancelSell->setOn(isSelling_);
    btn_ConfirmSell->setOn(isSelling_);
    // Hidden while selling, because a refresh loads the page again and would wipe out the marks.
    btn_Refresh->setOn(!isSelling_ && HasNewOn(page_));

    obj_Receive->setOn(waits);
    btn_Receive->setOn(!isReceiving_);
    btn_CancelReceive->setOn(isReceiving_);
    btn_ConfirmReceive->setOn(isReceiving_);
}

void UIForm_Backpack::showTabs() {
    // Counts through the pages by number, so Temporary has to stay the last one, without gaps
    // before it.
    for (int page = int(Page::All); page <= int(Page::Temporary); ++page)
        uiToolbar_PageGroup_->SetNew(page, HasNewOn(Page(page)));

    bool isAnyWaiting = !Data().PlayerTemporaryBag.GetAll().empty();
    uiToolbar_PageGroup_->SetActive(int(Page::Temporary), isAnyWaiting);
}

void UIForm_Backpack::refresh() {
    int count = int(nowSelectList_.size());
    txt_None->setOn(count == 0);
    // With the same number of cells it is enough to redraw them; only a new total needs a refill.
    if (LoopScroll->total() == count) return LoopScroll->refresh();
    LoopScroll->setTotal(count);
    LoopScroll->refill();
}

void UIForm_Backpack::refreshSortEvent() {
    // The numbers are gathered before the refresh replaces the list. Empty cells have no goods and
    // are passed over.
    std::vector<int> seen;
    for (auto& item : nowSelectList_)
        if (item.Goods) seen.push_back(item.Goods->ID);

    Data().PlayerBackpack.SetNewFlags(seen, false);
    RefreshNowPage();
}

// ---- cells ----

void UIForm_Backpack::provideDataEvent(Object* object, int index) {
    auto cell = CellOver<UI_Cell_BackpackItem>(object);
    // Set again for each index, since the object decides nothing itself: the press arrives with
    // the item that the cell shows.
    cell->OnShortClick = bind(this, &UIForm_Backpack::pressEvent);
    cell->OnLongClick = bind(this, &UIForm_Backpack::longPressEvent);

    auto mode = Mode::Look;
    if (isSelling_) mode = Mode::Sell;
    if (isReceiving_) mode = Mode::Receive;
    cell->SetData(nowSelectList_[std::size_t(index)], mode);
}

void UIForm_Backpack::pressEvent(const DataUI_BackpackItem& item) {
    // Receiving is asked first. Waiting goods can't be sold, so a press on them while selling just
    // shows what they are.
    if (isReceiving_) chouseReceiveEvent(item);
    else if (isSelling_ && !item.IsTemporarily) sellSome(item);
    else showItemInfo(item);
}

void UIForm_Backpack::longPressEvent(const DataUI_BackpackItem& item) {
    // A long press switches the whole stack: of 12 goods with none marked it marks 12, and with
    // any marked it goes back to 0.
    if (isSelling_ && !item.IsTemporarily) mark(item, item.SellCount ? 0 : item.Goods->Amount());
}

void UIForm_Backpack::showItemInfo(const DataUI_BackpackItem& item) {
    if (item.Goods->GoodsType() == ENUM_GoodsType::LuckyBag) showItemIn(uiToolbar_LuckyBag_, item);
    else showItemIn(uiToolbar_ItemView_, item);
}

template <class Window> void UIForm_Backpack::showItemIn(Ref<Window>& window, const DataUI_BackpackItem& item) {
    // The window is made once and kept, and its events are connected only then; doing so at each
    // showing would answer one press several times.
    if (!window) {
        window = CreateNewScreen<Window>(RootUI()->parent());
        on(window->Choice->OnUseItem, &UIForm_Backpack::OnUseItem);
        // A single item goes through receive as a list of one, and so meets the same check for
        // room.
        on(window->Choice->OnReceiveItem, [this](const DataUI_BackpackItem& taken) { receive({taken}); });
    }

    window->ShowInfo(item);
}

// ---- selling, and buying more cells ----

void UIForm_Backpack::sellSome(const DataUI_BackpackItem& item) {
    int amount = item.Goods->Amount();
    // For a single piece there is nothing to ask: the press switches it between 0 and 1.
    if (amount == 1) return longPressEvent(item);

    auto title = PGGameMessage::GetMessage(Message::HowMany, {item.Goods->Name()});
    UIToolbar_SellQuantity::Question question{
        .Title = title, .Currency = Currency, .Price = item.Goods->SellPrice(), .Most = amount, .Now = item.SellCount};
    askQuantity(question, bind(this, &UIForm_Backpack::mark, item));
}

void UIForm_Backpack::mark(const DataUI_BackpackItem& item, int count) {
    // The item comes from a cell's copy, so the mark has to be set on the entry with the same
    // goods in the list. If the page has changed since and the goods aren't on it, the answer is
    // dropped.
    auto marked = std::ranges::find(nowSelectList_, item.Goods, &DataUI_BackpackItem::Goods);
    if (marked != nowSelectList_.end()) marked->SellCount = count;
    refresh();
}

void UIForm_Backpack::checkSellEvent() {
    auto isMarked = [](auto& item) { return item.SellCount > 0; };
    if (std::ranges::none_of(nowSelectList_, isMarked))
        return UIWin_DialogSystem::Dialog_Center(Message::NothingIsMarked);

    // Summed in 64 bits, as many large stacks together may bring more than an int holds.
    std::int64_t money = 0;
    for (auto& item : nowSelectList_) money += item.TotalSellMoney();

    if (!uiToolbar_SalesInformation_) {
        uiToolbar_SalesInformation_ = CreateNewScreen<UIToolbar_SalesInformation>(RootUI()->parent());
        // Connected only when the window is made, or one confirmation would sell several times.
        on(uiToolbar_SalesInformation_->OnConfirm, &UIForm_Backpack::finallySell);
    }
    uiToolbar_SalesInformation_->Ask(money);
}

void UIForm_Backpack::finallySell() {
    std::vector<SellPropertyQtyVo> sold;
    // The marks are read again here, at the confirmation, so the list must not be loaded anew
    // while the question is open.
    for (auto& item : nowSelectList_)
        if (item.SellCount) sold.push_back({item.Goods->ID, item.SellCount});
    OnConfirmSell(sold);
}

void UIForm_Backpack::capacityAddEvent() {
    // What is left up to the limit is also the most that can be asked for.
    int more = MostBackpackCells - Data().GetMaxBackpackCapacity();
    if (more <= 0) return UIWin_DialogSystem::Dialog_Center(Message::NoMorePockets);

    auto title = PGGameMessage::GetMessage(Message::MorePockets, {groupedText(BackpackCellPrice)});
    UIToolbar_SellQuantity::Question question{
        .Title = title, .Currency = Mall, .Price = BackpackCellPrice, .Most = more};
    askQuantity(question, bind(this, &UIForm_Backpack::capacityQuantityConfirm));
}

void UIForm_Backpack::capacityQuantityConfirm(int count) {
    // A count of 0 passes this check and then raises no event, so nothing is bought and nothing is
    // said.
    bool canPay = count * BackpackCellPrice <= Data().PlayerGem();
    if (!canPay) UIWin_DialogSystem::Dialog_Center(Message::TooFewGemsForPockets);
    else if (count > 0) OnCapacityAdd(count);
}

void UIForm_Backpack::askQuantity(const UIToolbar_SellQuantity::Question& question, Delegate<void(int)> answer) {
    if (!uiToolbar_SellQuantity_)
        uiToolbar_SellQuantity_ = CreateNewScreen<UIToolbar_SellQuantity>(RootUI()->parent());
    // One window serves both selling and buying, so the answer is handed over with each question.
    uiToolbar_SellQuantity_->Ask(question, std::move(answer));
}

// ---- what waits for room ----

static std::size_t howManyFit(const std::vector<DataUI_BackpackItem>& waiting) {
    std::vector<Things> parcels;
    // Each stack is a parcel of its own, because it is taken whole or not at all.
    for (auto& item : waiting) parcels.push_back({{item.Goods->Code(), item.Goods->Amount()}});
    return DataUI_BackpackCapacity_Handler::CountFitting(parcels);
}

std::vector<DataUI_BackpackItem> UIForm_Backpack::chosen() const {
    // Filters a copy, so the page stays as it is and the chosen items keep its order.
    auto chosen = nowSelectList_;
    std::erase_if(chosen, [](auto& item) { return !item.IsChouseReceive; });
    return chosen;
}

void UIForm_Backpack::chouseReceiveEvent(const DataUI_BackpackItem& item) {
    // A reference into the list, so chosen() below already counts the change.
    auto& isChosen = std::ranges::find(nowSelectList_, item.Goods, &DataUI_BackpackItem::Goods)->IsChouseReceive;
    isChosen = !isChosen;

    // The choice is tried first and taken back if not all fit: with two chosen and a third added,
    // a result of 2 is less than 3. Giving up a choice needs no check, as it only frees room.
    bool isTooMuch = isChosen && howManyFit(chosen()) < chosen().size();
    if (isTooMuch) {
        isChosen = false;
        UIWin_DialogSystem::Dialog_Center(Message::NoRoomForWhatWaits);
    }
    refresh();
}

// Takes as many of the waiting stacks as find room.
void UIForm_Backpack::receive(const std::vector<DataUI_BackpackItem>& waiting) {
    auto fitting = howManyFit(waiting);
    // An empty list brings no message, but goes on and raises the event without any numbers.
    if (!fitting && !waiting.empty()) return UIWin_DialogSystem::Dialog_Center(Message::NoRoomForWhatWaits);

    std::vector<int> ids;
    // The stacks that fit are the first ones: of five with room for three, the first three are
    // taken, so the order given decides.
    for (std::size_t i = 0; i < fitting; ++i) ids.push_back(waiting[i].Goods->ID);
    OnChouseReceive(ids);
}

}  // namespace pelagor
