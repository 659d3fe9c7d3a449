/*
 * Fills the window with one technology and, on a press, either raises OnResearch with its ID or
 * tells the player that more is needed; SetData has to come before the first press, because the
 * handler reads tech_.
 */
#include "screens/buildings/research_window.h"

#include "core/messages.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/items/payable.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

void UIToolbar_BuildingResearch::Initial() {
    ClosesOnPress();
    on(btn_StartResearch->OnClick, &UIToolbar_BuildingResearch::onResearchEvent);
}

void UIToolbar_BuildingResearch::SetData(const DataUI_Building_Technology& data) {
    tech_ = data.Tech;
    img_Icon->sprite = data.Icon();
    txt_Name->text = tech_->Name();
    txt_Level->text = "LV " + data.LevelsText();
    txt_CurrentEffect->text = data.CurrentEffect;
    txt_NextEffect->text = data.NextEffect;

    ShowRequirements(ui_requirements, scroll_Requirement->content, data.UpgradeRequirements);
    ShowPayable(btn_StartResearch, CanUpgrade(*tech_));
}

void UIToolbar_BuildingResearch::onResearchEvent() {
    // Asked again at the press, since the answer that SetData drew the button with may be out of
    // date by then.
    if (!CanUpgrade(*tech_)) {
        UIWin_DialogSystem::Dialog_Center(Message::IdeaNeedsMore);
        PlayInterface("idea_singed");
    } else if (MayPay(btn_StartResearch)) {
        OnResearch(tech_->ID);
    }
}

}  // namespace pelagor
