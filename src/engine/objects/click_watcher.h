// Hears of each click before anything comes of it, because the clicked object may be gone afterwards.
#pragma once
#include "engine/objects/pointer.h"

namespace pelagor {

class ClickWatcher : public Component {
public:
    virtual void seeClick(const PointerData& data) = 0;  // which takes place on data.pressed
    void enabled() override;
    void disabled() override;
};

}  // namespace pelagor
