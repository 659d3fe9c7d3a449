// Where a control takes presses, when that isn't its whole rectangle.
#pragma once
#include "engine/objects/pointer.h"

namespace pelagor {

// A hole in something that takes presses: what lies behind it can be reached there.
class Hole : public Component, public IHitFilter {
public:
    bool catches(Vec2 pixel) const override;
    void created() override;
};

// Spare: a control of any shape: it is met where the flat collider on its object lies.
class UI_PolygonBtn : public Component, public IHitFilter {
public:
    bool catches(Vec2 pixel) const override;
};

}  // namespace pelagor
