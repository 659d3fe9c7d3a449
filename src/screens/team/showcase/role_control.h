// Fingers on a hero: one turns him, two or the wheel bring him nearer.
#pragma once
#include "engine/objects/input.h"
#include "engine/objects/pointer.h"

#include <optional>
#include <vector>

namespace pelagor {

class MonoUI_Troop_RoleControl : public Component, public IDrag, public IPointerWheel {
public:
    Event<float> OnRotateAngle;        // by so much
    Event<float> OnScaleSize;
    float Sensitivity_Rotate = -1;     // for each unit of the reference screen that a finger moves sideways
    float Sensitivity_Scale = 0.1f;    // and that two fingers move apart
    static const Fields fields;

    bool IsPinch() const { return isPinch_; }  // until both fingers have gone: neither of them turns or taps

private:
    void OnDrag(PointerData& data) override;
    void OnPointerWheel(PointerData& data) override;
    void update() override;
    std::vector<Touch> fingers() const;

    std::optional<float> lastDistance_;  // between two fingers; none while there aren't two
    bool isPinch_ = false;
};

}  // namespace pelagor
