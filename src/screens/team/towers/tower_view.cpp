/*
 * Puts the chosen tower's model and power on view, then passes the tower on through OnShowData.
 */
#include "screens/team/towers/tower_view.h"

#include "engine/objects/stage.h"
#include "ui/player/player_power.h"

namespace pelagor {

constexpr Color black{0, 0, 0};

void UITollbar_BattleTowerView::Initial() {
    // The model belongs to the scene, not to this screen's children.
    objModel_BattleTower = stage().findInScene("objModel_BattleTower")->get<OBJ_RoleModelCell>();
}

void UITollbar_BattleTowerView::UpdateData(RoleRef tower) {
    // Null leaves the former tower on view.
    if (!tower) return;

    objModel_BattleTower->SetData(tower);
    objModel_BattleTower->SetFocus(true);
    objModel_BattleTower->ChangeColor(tower->ID > 0 ? Color() : black);

    int power = Data_PlayerPowerInfo::CalculatePowerValue_BattleTower(tower);
    txt_Power->SetNumber_Animation(power, tower->Code());
    OnShowData(tower);
}

}  // namespace pelagor
