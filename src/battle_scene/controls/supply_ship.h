// The supply ship over a battle: what its hold has, when the next lot comes, and what its next level costs.
// A press raises it.
#pragma once
#include "battle_scene/battle_info.h"
#include "engine/motion/armature.h"
#include "ui/user_interface.h"

namespace pelagor {

class UI_Battle_SupplyShip : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Battle_SupplyShip";
    void SetData(const BattleGameInfo& info);

private:
    void update() override;
    void showSupply(const SupplyShipBattleState& ship);
    void showUpgrade(const SupplyShipBattleState& ship);
    void moveShip(bool canUpgrade);

    const BattleGameInfo* info_ = nullptr;
    Ref<Button> btn_Main = object()->get<Button>();
    Ref<Image> img_SupplyShipLVMask = child("img_SupplyShipLVMask");
    Ref<Image> img_SupplyShipLVMask_Max = child("img_SupplyShipLVMask_Max");
    Ref<Image> img_SupplyLineBarMask = child("img_SupplyLineBarMask");
    Ref<Image> img_EnergyIconMask = child("img_EnergyIconMask");
    Ref<Text> txt_CurrentSupply = child("txt_CurrentSupply"), txt_MaxSupplyIcon = child("txt_MaxSupplyIcon");
    Ref<Text> txt_SupplySpeed = child("txt_SupplySpeed"), txt_CostEnergy = child("txt_CostEnergy");
    Ref<Armature> effect_Supply = child("effect_Supply");
};

}  // namespace pelagor
