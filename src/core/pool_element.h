// Scene objects that a pool hands out and takes back, so that a battle makes few new ones.
#pragma once
#include "engine/pictures/veils.h"

namespace pelagor {

class PoolElement : public Component {
public:
    Delegate<void(PoolElement&)> Pool;  // takes the element back; without a pool it is destroyed

    virtual void Show() { object()->setOn(true); }
    virtual void Hide() { object()->setOn(false); }
    // Parks the element in the container, as it was at first. False when the container is gone or inactive.
    virtual bool ReturnTo(Object* container);
    void Release();

private:
    Vec3 firstScale_ = object()->scale;
    Ref<TrailRenderer> trail_ = object()->get<TrailRenderer>();
    float firstWidths_[2] = {trail_->startWidth, trail_->endWidth};
};

// An element that faces the camera whenever it appears.
class Mono_PoolElement : public PoolElement {
public:
    bool IsVisible = true;
    void Show() override;
    void Hide() override;
    bool ReturnTo(Object* container) override;
};

}  // namespace pelagor
