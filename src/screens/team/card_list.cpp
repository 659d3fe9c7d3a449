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
    ScrollMain_->ProvideData = bind(this, &UIMenu_Troop_View::ProvideDataEvent);
}

template <class Thing> void UIMenu_Troop_View<Thing>::SetData(std::vector<Item> datas, int team) {
    Datas_ = std::move(datas);
    team_ = team;
    SelectDataEvent();
}

// While the list is as long as before, the focus stays where it is.
template <class Thing> void UIMenu_Troop_View<Thing>::SelectDataEvent() {
    SelectDatas_.clear();
    for (auto& item : Datas_)
        if (isShown(*item)) SelectDatas_.push_back(item);
    int count = int(SelectDatas_.size());
    if (count == ScrollMain_->total()) return OnSelectEvent(SelectIndex_);
    // A few stand in rows. More of them are pushed aside, so that a pull downwards is always a card's.
    constexpr int few = 12;
    ScrollMain_->horizontal = count > few;
    ScrollMain_->vertical = !ScrollMain_->horizontal;
    ScrollMain_->columns = ScrollMain_->vertical ? 4 : 0;
    ScrollMain_->content->rect.position = {};  // what was pushed aside doesn't come back by scrolling downwards
    ScrollMain_->setTotal(count);
    SelectIndex_ = 0;
    ScrollMain_->refill();
    OnSelectEvent(0);
}

template <class Thing> void UIMenu_Troop_View<Thing>::OnSelectEvent(int index) {
    SelectIndex_ = index;
    bool isAny = std::size_t(index) < SelectDatas_.size();
    if (isAny) NewFaces::LookAt(SelectDatas_[std::size_t(index)]->Code());
    ScrollMain_->refresh();
    if (isAny) OnSelectClick(SelectDatas_[std::size_t(index)]);
}

template <class Thing> void UIMenu_Troop_View<Thing>::SelectFocusByUIID(int index) {
    OnSelectEvent(index);
    ScrollMain_->scrollTo(index, 10000);
}

template <class Thing> void UIMenu_Troop_View<Thing>::ProvideDataEvent(Object* object, int index) {
    if (std::size_t(index) >= SelectDatas_.size()) return object->setOn(false);
    auto cell = cellOver<UI_Troop_Select>(object);
    cell->OnClick = bind(this, &UIMenu_Troop_View::OnSelectEvent);
    auto& item = *SelectDatas_[std::size_t(index)];
    cell->SetData(index, cardOf(item), std::ranges::count(teamsWith(item), team_));
    cell->SetFocus(index == SelectIndex_);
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
        if (cell->Index() == SelectIndex_) return cell;
    return {};
}

// ---- heroes can be filtered ----

struct Choice {
    int value;
    Message text;
};
static std::vector<Choice> tradeChoices() {
    std::vector<Choice> all{{-1, Message::FilterTrade}};
    for (int number = 0; auto& trade : trades) all.push_back({number++, trade.name});
    return all;
}
static const std::vector<Choice> choices[] = {
    {{0, Message::FilterOwned}, {1, Message::FilterAll}},
    {{0, Message::FilterElement}, {1, Message::Water}, {2, Message::Fire}, {3, Message::Earth}, {4, Message::Wind}},
    tradeChoices(),
};
const UIMenu_Troop_RoleView::Filter UIMenu_Troop_RoleView::filters[] = {
    {"drop_Own", &UIMenu_Troop_RoleView::Unowned_}, {"drop_PhysicalProp", &UIMenu_Troop_RoleView::PhysicalProp_},
    {"drop_Class", &UIMenu_Troop_RoleView::Class_}};

void UIMenu_Troop_RoleView::Initial() {
    UIMenu_Troop_View::Initial();
    Unowned_ = !PGPlayerPrefs_WithPlayer::Instance().GetBool(TroopToggleOwn_Key, true);
    for (std::size_t i = 0; i < std::size(filters); ++i) {
        auto& filter = filters[i];
        std::vector<CustomUIDropdown::Record> items;
        for (auto& choice : choices[i])
            items.push_back(std::make_shared<DataUI_CustomUIDropdownItem>(choice.value, PGGameMessage::GetMessage(choice.text)));
        Ref<CustomUIDropdown> drop = child(filter.drop);
        drop->InitialDatas(i == 0 ? Unowned_ : 0, std::move(items));
        on(drop->OnDropdownSelectData, [this, value = filter.value](int chosen) {
            this->*value = chosen;
            SelectDataEvent();
        });
    }
}

bool UIMenu_Troop_RoleView::isShown(const Data_Role& role) const {
    bool isOwn = Unowned_ || role.ID > 0;
    bool isElement = !PhysicalProp_ || role.PhysicalProp() == PhysicalProp_;
    bool isClass = Class_ == -1 || role.RoleClass() == Class_;
    return isOwn && isElement && isClass;
}

void UIMenu_Troop_RoleView::SetRaycastTool(bool catches) {
    for (auto& filter : filters) findUi<Image>(child(filter.drop).object, "btn_Main")->catchesPointers = catches;
}

}  // namespace pelagor
