// The technologies that the player has researched. Each enhances other things by its level.
#pragma once
#include "base/log.h"
#include "config/trade/property_tables.h"
#include "data/entity_store.h"

namespace pelagor {

// Looks up what each technology enhances when its record arrives, and hands the collected sets to
// a receiver on request.
class PlayerTechManager : public EntityStore<&TechTable::GetTech> {
public:
    PlayerTechManager(const TechTable& techs, const UpgradeEnhanceTable& enhances)
        : EntityStore(techs, FetchGroup<ENUM_PGGroupType::Technology>, {.OneOfEachCode = true}), enhances_(enhances) {}

    void ApplyTo(IEnhanceReceiver& receiver, ENUM_PGGroupType group) const {
        EnhanceSetsList sets;
        // Technologies that enhance nothing at their level have no sets and are left out.
        for (auto& [id, tech] : items_)
            if (tech->EnhanceSets) sets.push_back(tech->EnhanceSets);
        DeliverEnhanceSets(sets, group, receiver, true);
    }

private:
    void Taken(const std::shared_ptr<Data_Tech>& tech, bool isNew) override {
        int code = tech->Code(), level = tech->CurrentLevel();
        // Looked up again on each arrival, since the sets depend on the level.
        tech->EnhanceSets = enhances_.GetEnhanceSets(code, level);
        // Only a new technology is reported, so later updates of it don't repeat the message.
        if (!isNew || tech->EnhanceSets) return;

        auto name = tech->Name() + " " + std::to_string(code);
        logError("Technology " + name + " enhances nothing at level " + std::to_string(level));
    }

    const UpgradeEnhanceTable& enhances_;
};

}  // namespace pelagor
