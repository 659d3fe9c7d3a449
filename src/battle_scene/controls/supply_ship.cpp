/*
 * Shows the supply ship's hold, its next lot and its upgrade cost, and passes a press on to the
 * battle. SetData must come before the first update, which reads the player's ship afresh through
 * info_ and hands it to both show methods. The battle's upgrade event starts the greeting
 * animation, and moveShip, run by every update, leaves it alone until it has played.
 */
#include "battle_scene/controls/supply_ship.h"

#include "base/numbers.h"
#include "ui/tints.h"

namespace pelagor {

constexpr Color red{1, 0, 0}, green{104 / 255.0f, 240 / 255.0f, 4 / 255.0f};
constexpr auto opens = "04_Fight_Open", loops = "04_Fight_Loop", closes = "04_Fight_Close";

void UI_Battle_SupplyShip::SetData(const BattleGameInfo& info) {
    info_ = &info;
    on(btn_Main->OnClick, [this] { info_->Battle->UpgradeSupplyShip(0); });
    on(info.Battle->OnSupplyShipUpgraded, [this] { effect_Supply->play(opens); });
}

void UI_Battle_SupplyShip::update() {
    auto& ship = info_->Battle->Camp(PlayerCamp).SupplyShip;
    showSupply(ship);
    showUpgrade(ship);
}

void UI_Battle_SupplyShip::showSupply(const SupplyShipBattleState& ship) {
    txt_CurrentSupply->text = numberText(ship.CurrentResources());
    txt_CurrentSupply->color = ship.IsFull() ? red : green;
    txt_MaxSupplyIcon->text = digitsText(ship.MaxResources(), 7);
    txt_SupplySpeed->text = digitsText(ship.OneLotResources(), 7);

    // With both times at 0 the bar isn't touched, so nothing divides by zero. While the hold is
    // full it keeps its last fill.
    bool isOnItsWay = !ship.IsFull() && ship.ArrivedTime() < ship.ArrivedCycleTime();
    if (isOnItsWay) img_SupplyLineBarMask->fill = ship.ArrivedTime() / ship.ArrivedCycleTime();
}

void UI_Battle_SupplyShip::showUpgrade(const SupplyShipBattleState& ship) {
    constexpr float level = 0.125f;  // of the row of eight
    img_SupplyShipLVMask->fill = float(ship.CurrentLevel()) * level;
    img_SupplyShipLVMask_Max->fill = float(ship.MaxLevel()) * level;

    bool isHighest = ship.CurrentLevel() >= ship.MaxLevel();
    bool canUpgrade = ship.CanUpgrade();
    float cost = ship.UpgradeNeedResources();
    txt_CostEnergy->text = isHighest ? "Max" : digitsText(cost, 7);
    txt_CostEnergy->color = isHighest ? red : Color();

    // With 50 of 200 needed the icon is filled to 0.25.
    img_EnergyIconMask->fill = isHighest || canUpgrade ? 1 : float(ship.CurrentResources()) / cost;
    img_EnergyIconMask->color = canUpgrade ? Color() : DisabledTint;
    btn_Main->interactable = canUpgrade;
    moveShip(canUpgrade);
}

// The ship dances while it can be raised. Its greeting to a new level is never cut short.
void UI_Battle_SupplyShip::moveShip(bool canUpgrade) {
    auto wanted = canUpgrade ? loops : closes;
    bool isGreeting = effect_Supply->animation() == opens && effect_Supply->isPlaying();
    // Playing only on a change keeps the loop from starting over each frame.
    if (!isGreeting && effect_Supply->animation() != wanted) effect_Supply->play(wanted);
}

}  // namespace pelagor
