/*
 * Shows battle towers as cards in one toggle group and reports which one is chosen. A card's
 * toggle leads to its chouseEvent, then to the list's, which stores the index and passes the tower
 * on through OnChouseTower. SetData and RefreshAllTower end by choosing a card again, so that
 * listeners get current data too.
 */
#include "screens/team/towers/tower_cards.h"

#include "base/numbers.h"
#include "screens/team/towers/tower_rules.h"
#include "ui/cells.h"
#include "ui/sounds/ui_sounds.h"
#include "ui/tints.h"

namespace pelagor {

constexpr Color black{0, 0, 0};

void UI_BattleTowerCard::Initial() {
    on(toggle_Main->OnChange, &UI_BattleTowerCard::chouseEvent);
    onClick("btn_BattleAdd", [this] { OnAdd(tower_->ID); });
    showFocus(false);
}

void UI_BattleTowerCard::chouseEvent(bool on) {
    if (on) OnChouse(*this);
    showFocus(on);
}

void UI_BattleTowerCard::showFocus(bool on) {
    // Initial calls this before there is a tower, hence the check for null.
    bool canJoin = tower_ && tower_->ID > 0 && !IsInBattle(*tower_);
    btn_BattleAdd->setOn(on && canJoin);
}

void UI_BattleTowerCard::UpdateData(RoleRef tower) {
    tower_ = std::move(tower);
    bool isOwned = tower_->ID > 0;
    int level = tower_->RecordCurrentLevel();

    img_MainIcon->sprite = IconOf(tower_->Code());
    img_MainIcon->color = isOwned ? Color() : black;
    txt_Level->text = numberText(level);
    txt_Level->color = level >= tower_->MaxLevel() ? LastLevelTint : Color();

    bool canUpgrade = CanUpgrade(*tower_) || (isOwned && CanUpgradeAnyTrick(*tower_));
    img_Lock->setOn(!isOwned);
    img_IsBattle->setOn(IsInBattle(*tower_));
    img_CanUpgrade->setOn(canUpgrade);
}

void UI_BattleTowerCard::SetFocus() {
    // Must be a named local, so that it lasts until setAgain has run.
    SilentControls silent;
    toggle_Main->setAgain();
}

void UIToolbar_BattleTowerCardList::SetData(const std::vector<RoleRef>& towers) {
    auto group = scrolll_Main->object()->get<ToggleGroup>();
    auto fill = [&](UI_BattleTowerCard& card, const RoleRef& tower) {
        card.OnChouse = bind(this, &UIToolbar_BattleTowerCardList::chouseEvent);
        card.OnAdd = bind(this, &UIToolbar_BattleTowerCardList::OnJoinTower);
        card.SetToggleGroup(group);
        card.UpdateData(tower);
    };
    FillCells(cells_, scrolll_Main->content, towers, fill);
    SetFocus(0);
}

void UIToolbar_BattleTowerCardList::chouseEvent(UI_BattleTowerCard& card) {
    auto place = std::ranges::find(cells_, &card, &Ref<UI_BattleTowerCard>::get);
    // Stored before the event, so that a listener that asks FocusTower gets the new choice.
    focusIndex_ = int(place - cells_.begin());
    OnChouseTower(card.Tower());
}

void UIToolbar_BattleTowerCardList::SetFocus(int index) {
    // With five cards, -1 or 7 means the present index. The second check covers an empty list.
    if (index < 0 || index >= int(cells_.size())) index = focusIndex_;
    if (index < int(cells_.size())) cells_[size_t(index)]->SetFocus();
}

void UIToolbar_BattleTowerCardList::RefreshAllTower() {
    // UpdateData takes its tower by value, so handing a card its own tower is fine. It leaves the
    // add button alone; SetFocus brings that up to date.
    for (auto& card : cells_) card->UpdateData(card->Tower());
    SetFocus();
}

RoleRef UIToolbar_BattleTowerCardList::FocusTower() const {
    return focusIndex_ < int(cells_.size()) ? cells_[size_t(focusIndex_)]->Tower() : nullptr;
}

}  // namespace pelagor
