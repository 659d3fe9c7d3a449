// The chosen battle tower, with its power.
#pragma once
#include "screens/team/troop_rules.h"
#include "ui/parts/counting_number.h"
#include "ui/user_interface.h"
#include "ui/world/role_model_cell.h"

namespace pelagor {

class UITollbar_BattleTowerView : public IUserInterface {
public:
    static constexpr auto Asset = "uiTollbar_BattleTowerView";
    Event<RoleRef> OnShowData;

    void Initial() override;
    void UpdateData(RoleRef tower);

private:
    Ref<OBJ_RoleModelCell> objModel_BattleTower;  // on its island, in the scene
    Ref<MonoUI_TxtNumber> txt_Power = child("txt_Power");
};

}  // namespace pelagor
