#include "battle/logic/battle_ai.h"

#include "battle/logic/conditions.h"
#include "battle/manager/battle.h"

namespace pelagor {

constexpr float cannonInterval = 0.8f;

System_BattleAI::System_BattleAI(IPelagorBattleSystemManager& battle, int camp, std::shared_ptr<const AITroop> troop)
    : BattleSubsystemBase(battle.Context), battle_(battle), camp_(camp), troop_(std::move(troop)), random_(battle.Context.Chance.fork()) {
    if (!troop_) return;
    std::map<int, AICard> byCode;
    for (auto& rule : troop_->CardConditions)
        if (auto* card = battle.Camp(camp).Deck.GetCardByCell(rule.Code)) byCode.emplace(rule.Code, AICard{rule, *card});
    for (auto& [code, card] : byCode) cards_.push_back(card);
    isAtRandom_ = cards_.empty();
}

void System_BattleAI::Update() {
    if (!troop_) return;
    if (isAtRandom_) playAtRandom();
    else playInOrder();
    if (troop_->TowerCannonCondition && context_.Clock.Passed(nextCannonCheck_)) {
        nextCannonCheck_ = context_.Clock.After(cannonInterval);
        bool isOnlyTower = battle_.Camp(1 - camp_).Roster.LiveRoles().size() <= 1;  // whoever comes next is worth more
        if (!isOnlyTower && holds(troop_->TowerCannonCondition)) battle_.LaunchBattletowerCannon(camp_);
    }
    if (holds(troop_->SupplyShipCondition)) battle_.UpgradeSupplyShip(camp_);
}

// A card whose time has come but that can't be sent yet holds up those behind it.
void System_BattleAI::playInOrder() {
    auto verdict = status(current_);
    bool isDone = verdict == AICardCondition::Abort;
    if (auto& card = cards_[current_].card; verdict == AICardCondition::Dispatch && card.CanDispatch()) {
        battle_.DispatchSoldier(card);
        isDone = true;
    }
    if (isDone) {
        current_ = (current_ + 1) % cards_.size();
    } else if (verdict == AICardCondition::Undecided && !findStartable() && troop_->CommonDispatchCondition) {
        isAtRandom_ = true;
        playAtRandom();
    }
}

void System_BattleAI::playAtRandom() {
    current_ = 0;
    if (findStartable()) {
        current_ = 0;  // the cards begin anew
        isAtRandom_ = false;
        return playInOrder();
    }
    if (!holds(troop_->CommonDispatchCondition)) return;
    std::vector<IFightCard*> ready;
    for (auto& [rule, card] : cards_)
        if (card.CanDispatch()) ready.push_back(&card);
    if (!ready.empty()) battle_.DispatchSoldier(*ready[std::size_t(random_.below(0, int(ready.size())))]);
}

AICardCondition::Verdict System_BattleAI::status(std::size_t index) const {
    auto& [rule, card] = cards_[index];
    return rule.Status(aiJudge(battle_, camp_, &card));
}

bool System_BattleAI::findStartable() {
    for (std::size_t i = 1; i < cards_.size(); ++i) {
        std::size_t other = (current_ + i) % cards_.size();
        if (status(other) == AICardCondition::Dispatch) {
            current_ = other;
            return true;
        }
    }
    current_ = 0;
    return false;
}

bool System_BattleAI::holds(const BooleanExpressionParser& condition) const {
    return condition && condition.Evaluate(aiJudge(battle_, camp_, nullptr));
}

}  // namespace pelagor
