// Plays the cards, the cannon and the supply ship of one side, by the rules of a troop. It does nothing that a player couldn't do.
#pragma once
#include "battle/manager/subsystem.h"
#include "config/battle_ai.h"

namespace pelagor {

class IFightCard;
class IPelagorBattleSystemManager;

class System_BattleAI : public BattleSubsystemBase {
public:
    System_BattleAI(IPelagorBattleSystemManager& battle, int camp, std::shared_ptr<const AITroop> troop);  // none: it sleeps
    void Update() override;                           // twice a second

private:
    IPelagorBattleSystemManager& battle_;
    int camp_;
    std::shared_ptr<const AITroop> troop_;
};

}  // namespace pelagor
