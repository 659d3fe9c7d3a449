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
    if (count == scrollMain_->total()) return onSelectEvent(selectIndex_);
    // A few stand in rows. More of them are pushed aside, so that a pull downwards is always a card's.
    constexpr int few = 12;
    scrollMain_->horizontal = count > few;
    scrollMain_->vertical = !scrollMain_->horizontal;
    scrollMain_->columns = scrollMain_->vertical ? 4 : 0;
    scrollMain_->content->rect.position = {};  // what was pushed aside doesn't come back by scrolling downwards
    scrollMain_->setTotal(count);
    selectIndex_ = 0;
    scrollMain_->refill();
    onSelectEvent(0);
}

template <class Thing> void UIMenu_Troop_View<Thing>::onSelectEvent(int index) {
    selectIndex_ = index;
    bool isAny = std::size_t(index) < selectDatas_.size();
    if (isAny) NewFaces::LookAt(selectDatas_[std::size_t(index)]->Code());
    scrollMain_->refresh();
    if (isAny) OnSelectClick(selectDatas_[std::size_t(index)]);
}

template <class Thing> void UIMenu_Troop_View<Thing>::SelectFocusByUIID(int index) {
    onSelectEvent(index);
    scrollMain_->scrollTo(index, 10000);
}

template <class Thing> void UIMenu_Troop_View<Thing>::provideDataEvent(Object* object, int index) {
    if (std::size_t(index) >= selectDatas_.size()) return object->setOn(false);
    auto cell = CellOver<UI_Troop_Select>(object);
    cell->OnClick = bind(this, &UIMenu_Troop_View::onSelectEvent);
    auto& item = *selectDatas_[std::size_t(index)];
    cell->SetData(index, CardOf(item), std::ranges::count(TeamsWith(item), team_));
    cell->SetFocus(index == selectIndex_);
}

template <class Thing> void UIMenu_Troop_View<Thing>::ShineFree() {
    for (auto& cell : allBelow<UI_Troop_Select>(object()))
        if (cell->IsFree()) cell->Shine();
}

template <class Thing> void UIMenu_Troop_View<Thing>::SetRaycast(int code) {
    for (auto& cell : allBelow<UI_Troop_Select>(object())) cell->SetRaycast(code == -1 || cell->Data().Code == code);
}

template <class Thing> Ref<UI_Troop_Select> UIMenu_Troop_View<Thing>::SelectCell() const {
    for (auto& cell : allBelow<UI_Troop_Select>(object()))
        if (cell->Index() == selectIndex_) return cell;
    return {};
}

// ---- heroes can be filtered ----

struct Choice {
    int value;
    Message text;
};
static std::vector<Choice> tradeChoices() {
    std::vector<Choice> all{{-1, Message::FilterTrade}};
    for (int number = 0; auto& trade : Trades) all.push_back({number++, trade.name});
    return all;
}
static const std::vector<Choice> choices[] = {
    {{0, Message::FilterOwned}, {1, Message::FilterAll}},
    {{0, Message::FilterElement}, {1, Message::Water}, {2, Message::Fire}, {3, Message::Earth}, {4, Message::Wind}},
    tradeChoices(),
};
const UIMenu_Troop_RoleView::Filter UIMenu_Troop_RoleView::filters[] = {
    {"drop_Own", &UIMenu_Troop_RoleView::unowned_}, {"drop_PhysicalProp", &UIMenu_Troop_RoleView::physicalProp_},
    {"drop_Class", &UIMenu_Troop_RoleView::class_}};

void UIMenu_Troop_RoleView::Initial() {
    UIMenu_Troop_View::Initial();
    unowned_ = !PGPlayerPrefs_WithPlayer::Instance().GetBool(TroopToggleOwn_Key, true);
    for (std::size_t i = 0; i < std::size(filters); ++i) {
        auto& filter = filters[i];
        std::vector<CustomUIDropdown::Record> items;
        for (auto& choice : choices[i])
            items.push_back(std::make_shared<DataUI_CustomUIDropdownItem>(choice.value, PGGameMessage::GetMessage(choice.text)));
        Ref<CustomUIDropdown> drop = child(filter.drop);
        drop->InitialDatas(i == 0 ? unowned_ : 0, std::move(items));
        on(drop->OnDropdownSelectData, [this, value = filter.value](int chosen) {
            this->*value = chosen;
            SelectDataEvent();
        });
    }
}

bool UIMenu_Troop_RoleView::IsShown(const Data_Role& role) const {
    bool isOwn = unowned_ || role.ID > 0;
    bool isElement = !physicalProp_ || role.PhysicalProp() == physicalProp_;
    bool isClass = class_ == -1 || role.RoleClass() == class_;
    return isOwn && isElement && isClass;
}

void UIMenu_Troop_RoleView::SetRaycastTool(bool catches) {
    for (auto& filter : filters) findUi<Image>(child(filter.drop).object, "btn_Main")->catchesPointers = catches;
}

}  // namespace pelagor
