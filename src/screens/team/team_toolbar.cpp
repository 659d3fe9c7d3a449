/*
 * Shows the tabs of the teams and the button that takes one into battle. It keeps two orders, the
 * team that is looked at and the active one, and showTeamParams derives the marks, the button and
 * its text from both. A click only asks for the change: the active order is set from outside.
 */
#include "screens/team/team_toolbar.h"

#include "core/game_message.h"
#include "core/messages.h"
#include "screens/team/troop_rules.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

void UIToolbar_Troop_Down::Initial() {
    object()->add<PressStop>();  // so that it is hit between its buttons, too
    onClick("btn_Fight", &UIToolbar_Troop_Down::onActivateTeamClickEvent);

    for (int order = 1; order <= Teams; ++order) {
        // Orders count from 1 and are used as indexes just as they are.
        img_IsFights[order] = child("img_IsFight_" + std::to_string(order));
        toggle_Teams[order] = child("toggle_Team_" + std::to_string(order));
        toggle_Teams[order]->OnChange += bind(this, &UIToolbar_Troop_Down::onChangeTeamEvent, order);
    }
}

void UIToolbar_Troop_Down::onChangeTeamEvent(const int& order, bool on) {
    // The tab that goes off reports as well, and must not count as a choice.
    if (!on) return;
    // Set before the event, because the form answers it by calling SetActiveTeamIndex, which
    // already draws with this order.
    pageIndex_ = order;
    OnTeamChange(order);
    showTeamParams();
}

void UIToolbar_Troop_Down::onActivateTeamClickEvent() {
    if (pageIndex_ != activeTeamIndex_) OnActivateTeam(pageIndex_);
}

void UIToolbar_Troop_Down::SetActiveTeamIndex(int order) {
    activeTeamIndex_ = order;
    showTeamParams();
}

// Also a team whose tab is on already is shown anew.
void UIToolbar_Troop_Down::SetPageIndex(int order) {
    if (order < 1 || order > Teams) order = 1;  // the tables may allow more teams than there are tabs
    SilentControls silent;
    // Switched off unheard first, so that switching on is a real change and is reported even for a
    // tab that was on.
    toggle_Teams[order]->setSilently(false);
    toggle_Teams[order]->set(true);
}

void UIToolbar_Troop_Down::showTeamParams() {
    for (int order = 1; order <= Teams; ++order) img_IsFights[order]->setOn(order == activeTeamIndex_);

    bool isFighting = pageIndex_ == activeTeamIndex_;
    btn_Fight->object()->get<Image>()->sprite = isFighting ? "03_btn_FightTroopLockbg" : "03_btn_EnableTroopDown";
    btn_Fight->interactable = !isFighting;

    auto message = isFighting ? Message::ReadyToSail : Message::TakeThisTeam;
    // Only the active team can get this text. Another empty team still offers to be taken, and is
    // turned down when clicked.
    if (isFighting && !IsManned(pageIndex_)) message = Message::NobodyAboard;
    txt_Fight->text = PGGameMessage::GetMessage(message);
}

}  // namespace pelagor
