#include "screens/backpack/backpack_form.h"

#include "base/numbers.h"
#include "core/messages.h"
#include "data/backpack_capacity.h"
#include "data/data_center.h"
#include "data/player_goods.h"
#include "data/player_info.h"
#include "ui/cells.h"
#include "ui/dialogs/dialog_system.h"

#include <algorithm>

namespace pelagor {

using enum ENUM_UIResourcesType;

void UIForm_Backpack::Initial() {
    uiMenu_CommonTop_ = UIMenu_CommonTop_Style2::Create(RootUI()->parent(), RootUI()->parent(), 1, false, {Action, Mall, Currency});
    uiToolbar_PageGroup_ = screenOver<ToggleStrip>(child("uiToolbar_PageGroup").object);
    uiToolbar_PageGroup_->Use({{int(Page::All), "toggle_All"},
                               {int(Page::Stuff), "toggle_Stuff"},
                               {int(Page::Consumables), "toggle_Consumables"},
                               {int(Page::Formula), "toggle_Formula"},
                               {int(Page::Temporary), "toggle_Temporarily"}});
    uiToolbar_PageGroup_->OnSelect = bind(this, [this](int page) { ShowPage(Page(page)); });
    LoopScroll->ProvideData = bind(this, &UIForm_Backpack::ProvideDataEvent);

    onClick("btn_Refresh", &UIForm_Backpack::RefreshSortEvent);
    onClick("Btn_PackageAdd", &UIForm_Backpack::CapacityAddEvent);
    onClick("btn_Sell", [this] { ChangeMode(true, false); });
    onClick("btn_CancelSell", [this] { ChangeMode(false, false); });
    onClick("btn_ConfirmSell", &UIForm_Backpack::CheckSellEvent);
    onClick("btn_Receive", [this] { ChangeMode(IsSelling_, true); });
    onClick("btn_CancelReceive", [this] { ChangeMode(IsSelling_, false); });
    onClick("btn_ConfirmReceive", [this] { Receive(Chosen()); });
    onClick("btn_AllReceive", [this] { Receive(NowSelectList_); });  // the most urgent first
    uiToolbar_PageGroup_->Select(int(Page::All));
}

// ---- pages ----

void UIForm_Backpack::RefreshNowPage() {
    uiMenu_CommonTop_->RefreshResourcesCount();
    bool isGone = Page_ == Page::Temporary && data().PlayerTemporaryBag.GetAll().empty();
    if (isGone) uiToolbar_PageGroup_->Select(int(Page::All));
    else ShowPage(Page_);
}

// The next page stays open for selling, but nothing is marked there yet.
void UIForm_Backpack::ShowPage(Page page) {
    Page_ = page;
    NowSelectList_ = itemsOn(page);
    txt_Capacity->text = numberText(data().PlayerBackpack.GetAll().size()) + " / " + numberText(data().GetMaxBackpackCapacity());
    if (page == Page::All) FillUp();
    ChangeMode(IsSelling_, false);
}

// Empty cells, and behind them some that can still be bought.
void UIForm_Backpack::FillUp() {
    auto& cells = NowSelectList_;
    auto all = std::max(cells.size(), std::size_t(std::clamp(data().GetMaxBackpackCapacity(), 0, MostBackpackCells)));
    cells.resize(all);
    cells.resize(std::max(all, std::min(all + LockColumn, std::size_t(MostBackpackCells))), {.Lock = true});
}

void UIForm_Backpack::ChangeMode(bool isSelling, bool isReceiving) {
    IsSelling_ = isSelling;
    IsReceiving_ = isReceiving;
    for (auto& item : NowSelectList_) {
        item.SellCount = 0;
        item.IsChouseReceive = false;
    }
    bool waits = Page_ == Page::Temporary;
    obj_Sell->setOn(!waits);
    btn_Sell->setOn(!isSelling);
    btn_CancelSell->setOn(isSelling);
    btn_ConfirmSell->setOn(isSelling);
    btn_Refresh->setOn(!isSelling && hasNewOn(Page_));
    obj_Receive->setOn(waits);
    btn_Receive->setOn(!isReceiving);
    btn_CancelReceive->setOn(isReceiving);
    btn_ConfirmReceive->setOn(isReceiving);
    for (int page = int(Page::All); page <= int(Page::Temporary); ++page) uiToolbar_PageGroup_->SetNew(page, hasNewOn(Page(page)));
    uiToolbar_PageGroup_->SetActive(int(Page::Temporary), !data().PlayerTemporaryBag.GetAll().empty());
    Refresh();
}

void UIForm_Backpack::Refresh() {
    int count = int(NowSelectList_.size());
    if (LoopScroll->total() == count) return LoopScroll->refresh();
    LoopScroll->setTotal(count);
    LoopScroll->refill();
}

void UIForm_Backpack::RefreshSortEvent() {
    std::vector<int> seen;
    for (auto& item : NowSelectList_)
        if (item.Goods) seen.push_back(item.Goods->ID);
    data().PlayerBackpack.SetNewFlags(seen, false);
    RefreshNowPage();
}

// ---- cells ----

void UIForm_Backpack::ProvideDataEvent(Object* object, int index) {
    auto cell = cellOver<UI_Cell_BackpackItem>(object);
    cell->OnShortClick = bind(this, &UIForm_Backpack::PressEvent);
    cell->OnLongClick = bind(this, &UIForm_Backpack::LongPressEvent);
    auto mode = Mode::Look;
    if (IsSelling_) mode = Mode::Sell;
    if (IsReceiving_) mode = Mode::Receive;
    cell->SetData(NowSelectList_[std::size_t(index)], mode);
}

void UIForm_Backpack::PressEvent(const DataUI_BackpackItem& item) {
    if (IsReceiving_) ChouseReceiveEvent(item);
    else if (IsSelling_ && !item.IsTemporarily) SellSome(item);
    else ShowItemInfo(item);
}

void UIForm_Backpack::LongPressEvent(const DataUI_BackpackItem& item) {
    if (IsSelling_ && !item.IsTemporarily) Mark(item, item.SellCount ? 0 : item.Goods->Amount());
}

void UIForm_Backpack::ShowItemInfo(const DataUI_BackpackItem& item) {
    auto show = [&](auto& window) {
        if (!window) {
            window = createNewScreen<std::remove_reference_t<decltype(*window)>>(RootUI()->parent());
            on(window->Choice->OnUseItem, &UIForm_Backpack::OnUseItem);
            on(window->Choice->OnReceiveItem, [this](const DataUI_BackpackItem& item) { Receive({item}); });
        }
        window->ShowInfo(item);
    };
    if (item.Goods->GoodsType() == ENUM_GoodsType::LuckyBag) show(uiToolbar_LuckyBag_);
    else show(uiToolbar_ItemView_);
}

// ---- selling, and buying more cells ----

void UIForm_Backpack::SellSome(const DataUI_BackpackItem& item) {
    int amount = item.Goods->Amount();
    if (amount == 1) return LongPressEvent(item);
    auto title = PGGameMessage::GetMessage(Message::HowMany, {item.Goods->Name()});
    AskQuantity({title, Currency, item.Goods->SellPrice(), amount, item.SellCount}, bind(this, &UIForm_Backpack::Mark, item));
}

void UIForm_Backpack::Mark(const DataUI_BackpackItem& item, int count) {
    auto marked = std::ranges::find(NowSelectList_, item.Goods, &DataUI_BackpackItem::Goods);
    if (marked != NowSelectList_.end()) marked->SellCount = count;
    Refresh();
}

void UIForm_Backpack::CheckSellEvent() {
    std::int64_t money = 0;
    bool isAny = false;
    for (auto& item : NowSelectList_) {
        money += item.TotalSellMoney();
        isAny |= item.SellCount > 0;
    }
    if (!isAny) return UIWin_DialogSystem::Dialog_Center(Message::NothingIsMarked);
    if (!uiToolbar_SalesInformation_) {
        uiToolbar_SalesInformation_ = createNewScreen<UIToolbar_SalesInformation>(RootUI()->parent());
        on(uiToolbar_SalesInformation_->OnConfirm, &UIForm_Backpack::FinallySell);
    }
    uiToolbar_SalesInformation_->Ask(money);
}

void UIForm_Backpack::FinallySell() {
    std::vector<SellPropertyQtyVo> sold;
    for (auto& item : NowSelectList_)
        if (item.SellCount) sold.push_back({item.Goods->ID, item.SellCount});
    OnConfirmSell(sold);
}

void UIForm_Backpack::CapacityAddEvent() {
    int more = MostBackpackCells - data().GetMaxBackpackCapacity();
    if (more <= 0) return UIWin_DialogSystem::Dialog_Center(Message::NoMorePockets);
    auto title = PGGameMessage::GetMessage(Message::MorePockets, {groupedText(BackpackCellPrice)});
    AskQuantity({title, Mall, BackpackCellPrice, more}, bind(this, &UIForm_Backpack::CapacityQuantityConfirm));
}

void UIForm_Backpack::CapacityQuantityConfirm(int count) {
    if (count * BackpackCellPrice > data().PlayerGem()) UIWin_DialogSystem::Dialog_Center(Message::TooFewGemsForPockets);
    else if (count) OnCapacityAdd(count);
}

void UIForm_Backpack::AskQuantity(const UIToolbar_SellQuantity::Question& question, Delegate<void(int)> answer) {
    if (!uiToolbar_SellQuantity_) uiToolbar_SellQuantity_ = createNewScreen<UIToolbar_SellQuantity>(RootUI()->parent());
    uiToolbar_SellQuantity_->Ask(question, std::move(answer));
}

// ---- what waits for room ----

static std::size_t countFitting(const std::vector<DataUI_BackpackItem>& waiting) {
    std::vector<Things> parcels;
    for (auto& item : waiting) parcels.push_back({{item.Goods->Code(), item.Goods->Amount()}});
    return DataUI_BackpackCapacity_Handler::CountFitting(parcels);
}

std::vector<DataUI_BackpackItem> UIForm_Backpack::Chosen() const {
    auto chosen = NowSelectList_;
    std::erase_if(chosen, [](auto& item) { return !item.IsChouseReceive; });
    return chosen;
}

void UIForm_Backpack::ChouseReceiveEvent(const DataUI_BackpackItem& item) {
    auto& isChosen = std::ranges::find(NowSelectList_, item.Goods, &DataUI_BackpackItem::Goods)->IsChouseReceive;
    isChosen = !isChosen;
    if (isChosen && countFitting(Chosen()) < Chosen().size()) {
        isChosen = false;
        UIWin_DialogSystem::Dialog_Center(Message::NoRoomForWhatWaits);
    }
    Refresh();
}

// As many as find room.
void UIForm_Backpack::Receive(const std::vector<DataUI_BackpackItem>& waiting) {
    auto fitting = countFitting(waiting);
    if (!fitting && !waiting.empty()) return UIWin_DialogSystem::Dialog_Center(Message::NoRoomForWhatWaits);
    std::vector<int> ids;
    for (std::size_t i = 0; i < fitting; ++i) ids.push_back(waiting[i].Goods->ID);
    OnChouseReceive(ids);
}

}  // namespace pelagor
