// The player's supply ship, which goes with every team.
#pragma once
#include "config/heroes/supply_ship.h"
#include "data/enhanced_store.h"
#include "net/questions.h"

namespace pelagor {

class PlayerSupplyShipManager : public PlayerDataManagerBase, public IEnhanceReceiver {
public:
    std::shared_ptr<Data_SupplyShip> SupplyShip() const { return ship_; }  // none until the server gave one

    void ClearEnhance() override {
        if (ship_) ship_->Enhancements->Clear();
    }
    // There is only one ship, so it takes all enhancements, whatever they are aimed at.
    void ApplyGroupEnhance(const EnhanceSetsByCode& sets) override { enhance(sets); }
    void ApplySubGroupEnhance(const EnhanceSetsByCode& sets) override { enhance(sets); }
    void ApplyModelEnhance(const EnhanceSetsByCode& sets) override { enhance(sets); }
    void ApplyTypeEnhance(const EnhanceSetsByCode& sets) override { enhance(sets); }
    void ApplyEntityEnhance(const EnhanceSetsByCode& sets) override { enhance(sets); }

private:
    void Request() override {
        SendRequest(ask::GetPlayerSupplyShip(), Answer(bind(this, &PlayerSupplyShipManager::onSupplyShipReply)));
    }
    void Clear() override { ship_ = nullptr; }

    bool onSupplyShipReply(const Reply& reply) {
        auto ship = ask::GetPlayerSupplyShip.AnswerIn(reply);
        if (ship && *ship) {
            ship_ = std::make_shared<Data_SupplyShip>();
            ship_->SetupData(**ship);
        }
        return ship.has_value();
    }
    void enhance(const EnhanceSetsByCode& sets) {
        for (auto& [target, list] : sets)
            if (ship_) AddEnhance(*ship_->Enhancements, list);
    }

    std::shared_ptr<Data_SupplyShip> ship_;
};

}  // namespace pelagor
