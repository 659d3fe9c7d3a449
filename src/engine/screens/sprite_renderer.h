// Flat pictures that stand in a scene, among its solid things.
//
// A text or an image below no canvas stands in the scene too. 100 of their pixels, which are those of a screen 1080
// high, make one unit there.
#pragma once
#include "engine/pictures/renderers.h"
#include "engine/screens/controls.h"

namespace pelagor {

inline constexpr float pixelsPerUnit = 100;

class SpriteRenderer : public Image, public Renderer {
public:
    Vec2 size;      // in units; 0 for the sprite's own
    int order = 0;  // higher ones are in front of all lower ones, however far they are
    static const Fields fields;
    Vec2 extent() const;
    const Materials& sharedMaterials() const override;
    Bounds ownBounds() const override;
    Bounds bounds() const override { return placed(ownBounds(), transformOf(*object())); }
};

}  // namespace pelagor
