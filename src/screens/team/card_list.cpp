/*
 * Keeps the cards of one list, filters them and tracks which one has the focus. SetData and each
 * change of a filter lead to SelectDataEvent, which rebuilds selectDatas_ from datas_ and ends in
 * onSelectEvent; clicks and the SelectFocus methods end there too. That method is where the focus
 * moves, the rows are redrawn and OnSelectClick is fired. Indexes are positions in selectDatas_,
 * so they lose their meaning when the filter changes.
 */
#include "screens/team/card_list.h"

#include "core/game_message.h"
#include "core/settings.h"
#include "screens/team/card_cell.h"
#include "ui/cells.h"
#include "ui/items/new_faces.h"
#include "ui/items/trades.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

template class UIMenu_Troop_View<Data_Role>;
template class UIMenu_Troop_View<Data_Skill>;

template <class Thing> void UIMenu_Troop_View<Thing>::Initial() {
    scrollMain_->provideData = bind(this, &UIMenu_Troop_View::provideDataEvent);
}

template <class Thing> void UIMenu_Troop_View<Thing>::SetData(std::vector<Item> datas, int team) {
    datas_ = std::move(datas);
    team_ = team;
    SelectDataEvent();
}

// While the list is as long as before, the focus stays where it is.
template <class Thing> void UIMenu_Troop_View<Thing>::SelectDataEvent() {
    selectDatas_.clear();
    for (auto& item : datas_)
        if (IsShown(*item)) selectDatas_.push_back(item);

    int count = int(selectDatas_.size());
    // With 8 cards before and 8 now, the rows are redrawn in place and the card at the focused
    // index is reported again. With 7 now, layout, scroll position and focus start anew.
    if (count == scrollMain_->total()) return onSelectEvent(selectIndex_);

    // Sets the total and the layout, which the refill below needs.
    arrangeFor(count);
    selectIndex_ = 0;
    scrollMain_->refill();
    onSelectEvent(0);
}

// A few cards stand in rows. A longer list scrolls sideways, so that a pull downwards is always meant for a card.
template <class Thing> void UIMenu_Troop_View<Thing>::arrangeFor(int count) {
    constexpr int few = 12;
    bool isPushedAside = count > few;

    scrollMain_->horizontal = isPushedAside;
    scrollMain_->vertical = !isPushedAside;
    // Up to 12 cards stand in rows of 4, so 12 make three rows that scroll vertically; 13 already
    // switch the list to sideways.
    scrollMain_->columns = isPushedAside ? 0 : 4;
    scrollMain_->content->rect.position = {};  // what was pushed aside doesn't come back by scrolling downwards
    scrollMain_->setTotal(count);
}

template <class Thing> void UIMenu_Troop_View<Thing>::onSelectEvent(int index) {
    selectIndex_ = index;
    // The cast turns a negative index into a huge one, so a single comparison covers both ends. In
    // an empty list index 0 fails it too: the rows are refreshed, but nobody is reported.
    bool isAny = std::size_t(index) < selectDatas_.size();
    // A share of its own, which stays valid even if a listener of OnSelectClick fills the list
    // again.
    auto item = isAny ? selectDatas_[std::size_t(index)] : nullptr;

    // Has to come before the refresh, because the hero cells ask NewFaces whether they are new
    // while they are redrawn.
    if (item) NewFaces::LookAt(item->Code());
    scrollMain_->refresh();
    if (item) OnSelectClick(item);
}

template <class Thing> void UIMenu_Troop_View<Thing>::SelectFocusByUIID(int index) {
    constexpr float unitsPerSecond = 10000;
    onSelectEvent(index);
    scrollMain_->scrollTo(index, unitsPerSecond);
}

template <class Thing> void UIMenu_Troop_View<Thing>::provideDataEvent(Object* object, int index) {
    if (std::size_t(index) >= selectDatas_.size()) return object->setOn(false);

    auto& item = *selectDatas_[std::size_t(index)];
    // A card can belong to several teams; only the team on show counts for the mark.
    bool isInTeam = std::ranges::count(TeamsWith(item), team_) > 0;

    auto cell = CellOver<UI_Troop_Select>(object);
    cell->OnClick = bind(this, &UIMenu_Troop_View::onSelectEvent);
    cell->SetData(index, CardOf(item), isInTeam);
    cell->SetFocus(index == selectIndex_);
}

template <class Thing> void UIMenu_Troop_View<Thing>::ShineFree() {
    // Goes over the cells that exist now, not over selectDatas_: the list recycles its cells, so a
    // card far out of view may have none to shine.
    for (auto& cell : allBelow<UI_Troop_Select>(object()))
        if (cell->IsFree()) cell->Shine();
}

// The setting is made on the cells and isn't remembered for the cards. Call it once the list is
// filled, as a cell that gets another card later isn't checked again here.
template <class Thing> void UIMenu_Troop_View<Thing>::SetRaycast(int code) {
    for (auto& cell : allBelow<UI_Troop_Select>(object()))
        cell->SetRaycast(code == AllCards || cell->Data().Code == code);
}

template <class Thing> Ref<UI_Troop_Select> UIMenu_Troop_View<Thing>::SelectCell() const {
    for (auto& cell : allBelow<UI_Troop_Select>(object()))
        if (cell->Index() == selectIndex_) return cell;
    // The focused card may have no cell at the moment, so callers must expect an empty reference.
    return {};
}

// ---- heroes can be filtered ----

void UIMenu_Troop_RoleView::Initial() {
    // Binds the source of the rows before there is a filter that could fill the list.
    UIMenu_Troop_View::Initial();

    // The setting says "owned only" and counts as true while it has never been stored, so unowned_
    // starts at 0. The negation fits the values of the filter, where 1 means all.
    unowned_ = !PGPlayerPrefs_WithPlayer::Instance().GetBool(TroopToggleOwn_Key, true);
    addFilter("drop_Own", unowned_, {{0, Message::FilterOwned}, {1, Message::FilterAll}});
    addFilter("drop_PhysicalProp", physicalProp_,
              {{0, Message::FilterElement},
               {1, Message::Water},
               {2, Message::Fire},
               {3, Message::Earth},
               {4, Message::Wind}});
    addFilter("drop_Class", class_, tradeChoices());
}

std::vector<UIMenu_Troop_RoleView::Choice> UIMenu_Troop_RoleView::tradeChoices() {
    // Trades are numbered from 0, so 0 can't stand for "all" as it does for the elements;
    // allTrades is -1 instead.
    std::vector<Choice> all{{allTrades, Message::FilterTrade}};
    for (int number = 0; auto& trade : Trades) all.push_back({number++, trade.Name});
    return all;
}

// The handler keeps a reference to filter, so pass only a member that lives as long as the
// drop-down. Its value must be among the choices.
void UIMenu_Troop_RoleView::addFilter(std::string_view name, int& filter, const std::vector<Choice>& choices) {
    std::vector<CustomUIDropdown::Record> items;
    for (auto [value, text] : choices) {
        auto words = PGGameMessage::GetMessage(text);
        items.push_back(std::make_shared<DataUI_CustomUIDropdownItem>(value, words));
    }
    // The drop-down wants a position, not a value: trade 2 stands at position 3, after the entry
    // for all trades.
    auto present = std::ranges::find(choices, filter, &Choice::value) - choices.begin();

    Ref<CustomUIDropdown> drop = child(name);
    filters_.push_back(drop);
    // Filled before the handler is bound, so that showing the first choice can't run
    // SelectDataEvent while the filters are still being built.
    drop->InitialDatas(int(present), std::move(items));
    on(drop->OnDropdownSelectData, [this, &filter](int chosen) {
        filter = chosen;
        SelectDataEvent();
    });
}

bool UIMenu_Troop_RoleView::IsShown(const Data_Role& role) const {
    // Heroes without a positive ID aren't owned. With unowned_ at 0 they stay hidden whatever the
    // other two filters say.
    bool isOwn = unowned_ || role.ID > 0;
    bool isElement = !physicalProp_ || role.PhysicalProp() == physicalProp_;
    bool isClass = class_ == allTrades || role.RoleClass() == class_;
    return isOwn && isElement && isClass;
}

void UIMenu_Troop_RoleView::SetRaycastTool(bool catches) {
    for (auto& filter : filters_) findUi<Image>(filter->object(), "btn_Main")->catchesPointers = catches;
}

}  // namespace pelagor
