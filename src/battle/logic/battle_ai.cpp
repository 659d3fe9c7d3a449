#include "battle/logic/battle_ai.h"

#include "battle/logic/conditions.h"
#include "battle/manager/battle.h"

namespace pelagor {

constexpr float cannonInterval = 0.8f;

System_BattleAI::System_BattleAI(IPelagorBattleSystemManager& battle, int camp, std::shared_ptr<const AITroop> troop)
    : BattleSubsystemBase(battle.Context),
      battle_(battle),
      camp_(camp),
      troop_(std::move(troop)),
      random_(battle.Context.Chance.fork()) {
    if (!troop_) return;

    for (auto& rule : troop_->CardConditions) {
        auto* card = battle.Camp(camp).Deck.GetCardByCell(rule.Code);
        if (card && card->AppliedRole()) cards_.push_back({&rule, card});  // one without a role would hold up others
    }
    std::ranges::sort(cards_, {}, [](auto& card) { return card.rule->Code; });
    isAtRandom_ = cards_.empty();
}

void System_BattleAI::Update() {
    if (!troop_) return;
    if (isAtRandom_) playAtRandom();
    else playInOrder();
    if (troop_->TowerCannonCondition) considerCannon();
    if (holds(troop_->SupplyShipCondition)) battle_.UpgradeSupplyShip(camp_);
}

void System_BattleAI::considerCannon() {
    if (!context_.Clock.Passed(nextCannonCheck_)) return;
    nextCannonCheck_ = context_.Clock.After(cannonInterval);

    int others = camp_ == PlayerCamp ? EnemyCamp : PlayerCamp;
    if (!battle_.Camp(others).Roster.HasTroops()) return;  // the shot is kept for whoever comes next
    if (holds(troop_->TowerCannonCondition)) battle_.LaunchBattletowerCannon(camp_);
}

// A card whose time has come but that can't be sent yet holds up those behind it.
void System_BattleAI::playInOrder() {
    auto& present = cards_[current_];
    auto verdict = judge(present);
    if (verdict == AICardCondition::Undecided) return chooseAnother();

    if (verdict == AICardCondition::Dispatch) {
        if (!present.card->CanDispatch()) return;
        battle_.DispatchSoldier(*present.card);
    }
    current_ = (current_ + 1) % cards_.size();
}

// Turns to the next card whose time has come. If there is none, any card that is ready may go.
void System_BattleAI::chooseAnother() {
    auto next = nextStartable(current_);
    current_ = next.value_or(0);
    isAtRandom_ = !next && troop_->CommonDispatchCondition;
    if (isAtRandom_) playAtRandom();
}

// Sends any card that is ready, until the time of one after the first has come. Then the cards are played in order
// again, from the first one on.
void System_BattleAI::playAtRandom() {
    if (nextStartable(0)) {
        isAtRandom_ = false;
        return playInOrder();
    }
    if (!holds(troop_->CommonDispatchCondition)) return;

    std::vector<IFightCard*> ready;
    for (auto& [rule, card] : cards_)
        if (card->CanDispatch()) ready.push_back(card);
    if (ready.empty()) return;

    int drawn = random_.below(0, int(ready.size()));
    battle_.DispatchSoldier(*ready[std::size_t(drawn)]);
}

AICardCondition::Verdict System_BattleAI::judge(const AICard& card) const {
    return card.rule->Status(AiJudge(battle_, camp_, card.card));
}

std::optional<std::size_t> System_BattleAI::nextStartable(std::size_t after) const {
    for (std::size_t i = 1; i < cards_.size(); ++i) {
        std::size_t other = (after + i) % cards_.size();
        if (judge(cards_[other]) == AICardCondition::Dispatch) return other;
    }
    return {};
}

bool System_BattleAI::holds(const BooleanExpressionParser& condition) const {
    return condition && condition.Evaluate(AiJudge(battle_, camp_, nullptr));
}

}  // namespace pelagor
