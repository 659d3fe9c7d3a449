// How much a producing building has in store by now, on the client's own clock.
#pragma once
#include <cstdint>
#include <functional>

namespace pelagor {

struct Production {
    std::int64_t LastProduceDateTimeTick = 0;  // on the server's clock
    float ResourcTotalCumulativeTime = 0;      // seconds until the store is full
    float UnitProduceInterval = 0;
    float UnitProduceCount = 0;                // of a full store
};

class System_ResourcesCollecting {
public:
    // The building is read anew each time, since upgrades change it.
    void SetBuilding(std::function<Production()> building);
    void CalcEndCumulativeTime();              // after a harvest too
    float GetCurrentResourcesUnit() const;     // with the part of a unit that is under way

private:
    std::function<Production()> building_;
    float ResourceEndCumulativeTime_ = 0;
};

}  // namespace pelagor
