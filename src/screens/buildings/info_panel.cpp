/*
 * Shows one building's level, the needs of its next one and the time involved, and passes on the
 * wish to upgrade or to speed up. SetData keeps the record, because showTime and the upgrade
 * button read it later.
 */
#include "screens/buildings/info_panel.h"

#include "core/messages.h"
#include "core/number_format.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/items/payable.h"
#include "ui/tints.h"

namespace pelagor {

void UIMenu_BuildingInfo::Initial() {
    on(btn_SpeedUP->OnClick, &UIMenu_BuildingInfo::OnSpeedUP);
    on(btn_Upgrade->OnClick, &UIMenu_BuildingInfo::onUpgradeEvent);
}

void UIMenu_BuildingInfo::SetData(const DataUI_BuildingInfo& info) {
    data_ = info;
    auto& building = *info.Building;
    txt_Introduction->text = info.Introduction;
    txt_UpgradeEffect->text = info.UpgradeEffect;
    txt_BuildingLV->text = LevelText(building.CurrentLevel(), building.MaxLevel(), 80);

    bool isMax = info.IsMaxLevel();
    txtTitle_Max->setOn(isMax);
    obj_Next->setOn(!isMax);
    // At the last level there is no next one, so the rows stay as they were inside the hidden
    // obj_Next.
    if (!isMax) ShowRequirements(ui_requirements, scroll_Requirement->content, info.UpgradeRequirements);

    ShowPayable(btn_Upgrade, CanUpgrade(building));
    showTime();
}

void UIMenu_BuildingInfo::showTime() {
    float left = data_.CoolTime();
    bool isWorkedOn = left > 0;
    bool canGrow = !isWorkedOn && !data_.IsMaxLevel();

    obj_Time->setOn(isWorkedOn || canGrow);
    // Rounded up, so 12.3 seconds left show as 13 and the clock reaches 0 only when the work is
    // over. Without work it shows how long the upgrade would take.
    txt_Time->text = ClockText(isWorkedOn ? std::ceil(left) : data_.UpgradeNeedTime);
    btn_SpeedUP->object()->setOn(isWorkedOn);
    btn_Upgrade->object()->setOn(canGrow);
}

// Asks again at the press instead of relying on what was drawn, and answers a refusal with a
// dialog.
void UIMenu_BuildingInfo::onUpgradeEvent() {
    if (CanUpgrade(*data_.Building)) OnUpgrade();
    else UIWin_DialogSystem::Dialog_Center(Message::BuildingNeedsMore);
}

}  // namespace pelagor
