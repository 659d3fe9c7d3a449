#include "screens/buildings/info_panel.h"

#include "core/messages.h"
#include "core/number_format.h"
#include "ui/cells.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/items/payable.h"
#include "ui/tints.h"

namespace pelagor {

void UIMenu_BuildingInfo::Initial() {
    on(btn_SpeedUP->OnClick, &UIMenu_BuildingInfo::OnSpeedUP);
    on(btn_Upgrade->OnClick, &UIMenu_BuildingInfo::OnUpgradeEvent);
}

void UIMenu_BuildingInfo::SetData(const DataUI_BuildingInfo& info) {
    Data_ = info;
    auto& building = *info.Building;
    bool isMax = info.IsMaxLevel();
    txt_Introduction->text = info.Introduction;
    txt_UpgradeEffect->text = info.UpgradeEffect;
    txt_BuildingLV->text = levelText(building.CurrentLevel(), building.MaxLevel(), 80);
    txtTitle_Max->setOn(isMax);
    obj_Next->setOn(!isMax);
    if (!isMax) fillCells(ui_requirements, scroll_Requirement->content, info.UpgradeRequirements, &UI_Building_Requirement::SetShowData);
    showPayable(btn_Upgrade, canUpgrade(building));
    ShowTime();
}

void UIMenu_BuildingInfo::ShowTime() {
    float left = Data_.CoolTime();
    bool isWorkedOn = left > 0, canGrow = !isWorkedOn && !Data_.IsMaxLevel();
    obj_Time->setOn(isWorkedOn || canGrow);
    txt_Time->text = clockText(isWorkedOn ? std::ceil(left) : Data_.UpgradeNeedTime);
    btn_SpeedUP->object()->setOn(isWorkedOn);
    btn_Upgrade->object()->setOn(canGrow);
}

void UIMenu_BuildingInfo::OnUpgradeEvent() {
    if (canUpgrade(*Data_.Building)) OnUpgrade();
    else UIWin_DialogSystem::Dialog_Center(Message::BuildingNeedsMore);
}

}  // namespace pelagor
