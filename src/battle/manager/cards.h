// The fight cards of a camp. A card charges, stores what is ready, and sends its role out when somebody asks and pays.
#pragma once
#include "battle/context.h"
#include "config/heroes/fight_cards.h"

namespace pelagor {

class IPelagorBattleSystemManager;
class IRole;

class IFightCard {
public:
    IFightCard(IPelagorBattleSystemManager& battle, int camp, const Data_FightCard& card);

    const Data_FightCard Card;
    std::shared_ptr<const Data_Role> AppliedRole() const { return Card.AppliedRole(); }
    std::shared_ptr<const Data_Skill> AppliedSkill() const { return Card.AppliedCommonSkill(); }
    int AppliedRoleLevel() const { return Card.Troop ? Card.Troop->Level : -1; }
    int CellIndex() const { return Card.CellIndex; }

    int DispatchCost() const { return cost_; }
    int DispatchAccumulationCount() const { return mostStored_; }
    int DispatchLiveLimitedCount() const { return liveLimit_; }  // 0: as many as you like
    float CurrentDispatchPercent() const;                        // from 0 to 1
    int CurrentAccumulationNumber() const { return stored_; }
    int CurrentLiveCount() const;

    void UpdateCharge();
    void BeReady();
    void OnRoleHit(const IRole& attacker, const IRole& target);
    bool CanAfford() const;
    bool CanDispatch() const;
    bool RequestDispatch(int spawnerIndex);

private:
    void addCharge(double charge);

    IPelagorBattleSystemManager& battle_;
    int camp_;
    int cost_ = 0;
    int liveLimit_ = 0;
    int mostStored_ = 0;
    int stored_ = 0;        // so many are ready
    double charge_ = 0;     // of the next one: fractional, since a frame adds less than a point
    float needed_ = 0;
    float chargeTime_ = 0;  // milliseconds for 100 points
};

class BattleFightCardDeck {
public:
    // Without a team there are no cards.
    BattleFightCardDeck(IPelagorBattleSystemManager& battle, int camp, const Data_FightCardAssembly* team);

    const std::vector<std::unique_ptr<IFightCard>>& FightCards() const { return cards_; }
    const IFightCard* BattletowerCard() const { return tower_.get(); }
    IFightCard* GetCardByCell(int cell) const;
    void Update();
    void MakeOneReady();  // the first that can be paid, so that the player can act at once

private:
    std::vector<std::unique_ptr<IFightCard>> cards_;
    std::unique_ptr<IFightCard> tower_;
};

}  // namespace pelagor
