// Plays the cards, the cannon and the supply ship of one side, by the rules of a troop.
// It does nothing that a player couldn't do.
#pragma once
#include "battle/subsystem.h"
#include "config/battle/battle_ai.h"

namespace pelagor {

class IFightCard;
class IPelagorBattleSystemManager;

class System_BattleAI : public BattleSubsystemBase {
public:
    // Without a troop it sleeps.
    System_BattleAI(IPelagorBattleSystemManager& battle, int camp, std::shared_ptr<const AITroop> troop);

    void Update() override;  // twice a second

private:
    struct AICard {
        const AICardCondition* rule;
        IFightCard* card;
    };

    void considerCannon();
    void playInOrder();
    void chooseAnother();
    void playAtRandom();
    AICardCondition::Verdict judge(const AICard& card) const;
    std::optional<std::size_t> nextStartable(std::size_t after) const;  // the next other card whose condition holds
    bool holds(const BooleanExpressionParser& condition) const;

    IPelagorBattleSystemManager& battle_;
    int camp_;
    std::shared_ptr<const AITroop> troop_;
    std::vector<AICard> cards_;  // in the order of their cells
    std::size_t current_ = 0;
    bool isAtRandom_ = false;
    Random random_;
    double nextCannonCheck_ = 0;
};

}  // namespace pelagor
