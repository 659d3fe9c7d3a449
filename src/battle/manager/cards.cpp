/*
 * Charges a camp's cards and sends out their roles. Time, hits and kills all end in addCharge,
 * which turns full charges into stored ones; RequestDispatch takes a stored one away once the
 * battle has let the role in. The battle takes the payment, so a card only asks its camp's supply
 * ship whether it could pay.
 */
#include "battle/manager/cards.h"

#include "battle/manager/battle.h"

namespace pelagor {

IFightCard::IFightCard(IPelagorBattleSystemManager& battle, int camp, const Data_FightCard& card)
    : Card(card), battle_(battle), camp_(camp) {
    // Leaves mostStored_ at 0, so such a card never charges or becomes ready.
    if (!Card.IsValidRoleCard()) return;

    auto& attrs = AppliedRole()->Attrs;
    cost_ = saturate<int>(attrs.Real(RoleAttr::Dispatch_NeedResources));
    needed_ = attrs.Real(RoleAttr::Dispatch_FullPoint);
    chargeTime_ = attrs.Real(RoleAttr::Dispatch_ChargeTime);
    mostStored_ = std::max(1, saturate<int>(attrs.Real(RoleAttr::Dispatch_StoreCount)));
    charge_ = attrs.Real(RoleAttr::Dispatch_FirstPoint);
    liveLimit_ = attrs.Whole(RoleAttr::LiveLimit);
}

float IFightCard::CurrentDispatchPercent() const { return needed_ > 0 ? float(charge_ / needed_) : 0; }

int IFightCard::CurrentLiveCount() const {
    return AppliedRole() ? battle_.Camp(camp_).Roster.GetLiveCountByCode(AppliedRole()->Code()) : 0;
}

void IFightCard::UpdateCharge() {
    float milliseconds = battle_.Context.Clock.Frame * 1000;
    // With a charge time of 2000, a frame of 0.05 seconds adds 50 * 100 / 2000 = 2.5 points.
    // Without one, a single frame is enough.
    addCharge(chargeTime_ > 0 ? milliseconds * 100 / chargeTime_ : needed_);
}
void IFightCard::BeReady() { addCharge(std::max(needed_ - charge_, 0.0)); }

void IFightCard::OnRoleHit(const IRole& attacker, const IRole& target) {
    int charge = target.Life.IsDead ? RoleAttr::KillCharge : RoleAttr::HitCharge;
    addCharge(attacker.Properties.GetFloat(charge));
}

void IFightCard::addCharge(double charge) {
    if (!AppliedRole() || stored_ >= mostStored_) return;
    charge_ += charge;
    if (charge_ < needed_) return;

    ++stored_;
    // With 100 needed, 95 and 10 more make 105: 5 go on to the next one, or, if the store is now
    // full, the charge rests at 100.
    charge_ = stored_ < mostStored_ ? charge_ - needed_ : needed_;
}

bool IFightCard::CanAfford() const { return battle_.Camp(camp_).SupplyShip.CanAfford(cost_); }

bool IFightCard::CanDispatch() const {
    if (stored_ <= 0 || !CanAfford()) return false;
    return liveLimit_ <= 0 || CurrentLiveCount() < liveLimit_;
}

bool IFightCard::RequestDispatch(int spawnerIndex) {
    if (!CanDispatch() || !battle_.DispatchFightCard(*this, spawnerIndex, camp_)) return false;
    // A full store holds charge_ at needed_; without the reset, the next frame would make another
    // one ready.
    charge_ = 0;
    --stored_;
    return true;
}

BattleFightCardDeck::BattleFightCardDeck(IPelagorBattleSystemManager& battle, int camp,
                                         const Data_FightCardAssembly* team) {
    if (!team) return;
    tower_ = std::make_unique<IFightCard>(battle, camp, team->BattletowerCard);
    // Held by pointer, so that a card's address stays valid for the roles that refer to it.
    for (auto& [cell, card] : team->Cards) cards_.push_back(std::make_unique<IFightCard>(battle, camp, card));
}

IFightCard* BattleFightCardDeck::GetCardByCell(int cell) const {
    auto card = std::ranges::find(cards_, cell, [](auto& card) { return card->CellIndex(); });
    return card == cards_.end() ? nullptr : card->get();
}

void BattleFightCardDeck::Update() {
    for (auto& card : cards_) card->UpdateCharge();
}

void BattleFightCardDeck::MakeOneReady() {
    auto canBePaid = [](auto& card) { return card->AppliedRole() && card->CanAfford(); };
    auto card = std::ranges::find_if(cards_, canBePaid);
    if (card != cards_.end()) (*card)->BeReady();
}

}  // namespace pelagor
