#include "screens/team/towers/tower_view.h"

#include "engine/objects/stage.h"
#include "ui/player_power.h"

namespace pelagor {

constexpr Color white{1, 1, 1, 1}, black{0, 0, 0, 1};

void UITollbar_BattleTowerView::Initial() { objModel_BattleTower = stage().findInScene("objModel_BattleTower")->get<OBJ_RoleModelCell>(); }

void UITollbar_BattleTowerView::UpdateData(RoleRef tower) {
    if (!tower) return;
    objModel_BattleTower->SetData(tower);
    objModel_BattleTower->SetFocus(true);
    objModel_BattleTower->ChangeColor(tower->ID > 0 ? white : black);
    txt_Power->SetNumber_Animation(Data_PlayerPowerInfo::CalculatePowerValue_BattleTower(tower), tower->Code());
    OnShowData(tower);
}

}  // namespace pelagor
