#include "screens/buildings/info_panel.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/messages.h"
#include "core/number_format.h"
#include "ui/cells.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/items/payable.h"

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
    auto form = isMax ? "<color=#ff6000ff><size=100%>{0}/<color=#ffe400ff><size=80%>{1}" : "<size=100%>{0}/<color=#ffe400ff><size=80%>{1}";
    txt_BuildingLV->text = fill(form, {numberText(building.CurrentLevel()), numberText(building.MaxLevel())});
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
