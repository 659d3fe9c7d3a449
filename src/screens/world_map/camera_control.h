// Stands on a map, and moves its camera as the player drags.
// Two quick presses beside everything lead back to all islands.
#pragma once
#include "screens/world_map/map_camera.h"

namespace pelagor {

class MonoUI_CameraControl : public Component, public IBeginDrag, public IDrag, public IPointerClick {
public:
    float interval = 0.5f;  // seconds between the two presses
    static const Fields fields;

private:
    void OnBeginDrag(PointerData&) override { differInputPosition_ = {}; }
    void OnDrag(PointerData& data) override;
    void OnPointerClick(PointerData& data) override;

    Ref<Mono_MapCamera> mapCamera_ = child("Camera");
    static constexpr double never = -1;
    Vec2 differInputPosition_;  // that the camera hasn't used yet
    double lastClick_ = never;
};

}  // namespace pelagor
