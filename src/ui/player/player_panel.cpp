/*
 * Puts the values that callers hand over onto the player's sign, and explains the power while its
 * picture is held. Initial connects the button and the picture; explainPower then reads the parts
 * that SetDetailPower stored beforehand.
 */
#include "ui/player/player_panel.h"

#include "base/numbers.h"
#include "core/game_message.h"
#include "core/messages.h"
#include "core/number_format.h"
#include "ui/dialogs/description.h"
#include "ui/parts/presses.h"

namespace pelagor {

void UIMenu_UserCommonInfo::Initial() {
    // The button is looked up here and may be missing, so a layout without it still works.
    auto add = findUi<Button>(RootUI(), "btn_AddAction");
    if (add) add->OnClick += bind(this, &UIMenu_UserCommonInfo::OnAddActionClick);
    UIWin_Description::ShowWhileHeld(img_PlayerPower.get(), bind(this, &UIMenu_UserCommonInfo::explainPower));
}

void UIMenu_UserCommonInfo::explainPower() {
    // Before the first SetDetailPower there are no parts to tell, and holding the picture shows
    // nothing.
    if (!detailPower_) return;

    auto& [team, tower, ship] = *detailPower_;
    std::vector parts{groupedText(team), groupedText(tower), groupedText(ship)};
    auto text = PGGameMessage::GetMessage(Message::PowerParts, parts);
    UIWin_Description::ShowDescription(PGGameMessage::GetMessage(Message::PowerTitle), text, img_PlayerPower, {});
}

void UIMenu_UserCommonInfo::SetExpPercent(float part) {
    img_ExpLineBar->fill = std::clamp(part, 0.0f, 1.0f);
    // The number is taken from the clamped bar, so the two agree: a part of 1.2 fills the bar to 1
    // and is written as 100 percent.
    txt_ExpPercentNum->text = PercentText(double(img_ExpLineBar->fill) * 100);
}

void UIMenu_UserCommonInfo::SetAction(int now, int max) {
    txt_Action->text = numberText(now) + "/<color=#FFE400FF>" + numberText(max);
    // The text keeps the real numbers while the bar stops at full: 130 of 120 reads as such, with
    // a fill of 1. A maximum of 0 gives an empty bar instead of a division by zero.
    img_ActionLineBar->fill = max > 0 ? std::clamp(float(now) / float(max), 0.0f, 1.0f) : 0;
}

}  // namespace pelagor
