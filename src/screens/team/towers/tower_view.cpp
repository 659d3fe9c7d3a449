#include "screens/team/towers/tower_view.h"

#include "ui/player_power.h"

namespace pelagor {

void UITollbar_BattleTowerView::UpdateData(RoleRef tower) {
    if (!tower) return;
    txt_Power->SetNumber_Animation(Data_PlayerPowerInfo::CalculatePowerValue_BattleTower(tower), tower->Code());
    OnShowData(tower);
}

}  // namespace pelagor
