// The player's resources, points and currencies, one of each code.
#pragma once
#include "base/numbers.h"
#include "config/trade/property_tables.h"
#include "core/codes.h"
#include "data/entity_store.h"

namespace pelagor {

class PlayerStuffCollection : public EntityStore<&StuffTable::GetStuff> {
public:
    explicit PlayerStuffCollection(const StuffTable& stuff)
        : EntityStore(stuff, Fetch<ask::GetPlayerRewardProperties>,
                      {.LeastCode = 0, .ReportsCodes = false, .OneOfEachCode = true}) {}

    int GetPointValue(ENUM_UIResourcesType type) const {
        auto stuff = GetByCode(int(type));
        return stuff ? saturate<int>(float(stuff->Amount())) : 0;  // points are floats, as everywhere in the game
    }
    void AddAmount(int code, int delta) {
        if (auto stuff = GetByCode(code)) stuff->SetAmount(saturate<int>(std::int64_t(stuff->Amount()) + delta));
    }
    void SetAmount(int code, int amount) {
        if (auto stuff = GetByCode(code)) stuff->SetAmount(amount);
    }
    void ApplyQuantity(const PropertyQtyVo& quantity) {
        if (auto stuff = GetById(quantity.ID)) stuff->SetAmount(quantity.qty);
    }
    void ApplyPlayerPoint(const GainPlayerPointVo& gain);  // the player's level and experience

private:
    bool OnReply(const Reply& reply) override { return TakeAll<BagEntityVo>(reply); }
};

}  // namespace pelagor
