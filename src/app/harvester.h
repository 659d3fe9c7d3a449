// Follows the player's producing buildings for the screen of a scene, and brings in what they have.
#pragma once
#include "requests/island.h"
#include "screens/home/producing_info.h"

namespace pelagor {

class Harvester : public Living {
public:
    explicit Harvester(ProducingInfo& info) : info_(info) {}
    void Follow(ENUM_BuildingCodeType type);

    using Collected = Callback<DMServerHandler::Harvested>;
    void DoHarvesting(ENUM_BuildingCodeType type, int unitCount, Collected done);  // nothing at all for one that isn't followed

private:
    void Callback_Harvesting(DMServerResultStatus status, const DMServerHandler::Harvested& harvest);

    ProducingInfo& info_;
    ENUM_BuildingCodeType harvested_{};
    Collected done_;
};

}  // namespace pelagor
