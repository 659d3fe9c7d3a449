// What can be seen in a scene: solid things here, flat pictures and texts in engine/screens/sprite_renderer.h.
//
//   "Mill": { "position": [4, 0, 2], "solid": ["cylinder 2 3 wall", "cone 2.6 1.4 tile at 0 3 0"],
//             "with": { "Collider": {} } }
#pragma once
#include "engine/objects/space.h"
#include "engine/pictures/shapes.h"

#include <memory>
#include <vector>

namespace pelagor {

class Renderer {
public:
    virtual ~Renderer() = default;

    using Materials = std::vector<std::shared_ptr<Material>>;
    virtual const Materials& sharedMaterials() const = 0;  // all copies of the asset have these
    const Materials& shownMaterials() const { return own_.empty() ? sharedMaterials() : own_; }
    Materials& materials();                                // its own from now on

    virtual Bounds ownBounds() const = 0;                  // in its object's units
    virtual Bounds bounds() const = 0;                     // in the world

private:
    Materials own_;
};

class SolidRenderer : public Component, public Renderer {
public:
    Shapes shapes;
    static const Fields fields;

    const Materials& sharedMaterials() const override { return shapes.mesh().materials; }
    Bounds ownBounds() const override { return shapes.mesh().bounds; }
    Bounds bounds() const override { return placed(ownBounds(), transformOf(*object())); }
};

// Whether the thing isn't drawn at all. Clips shrink it to almost nothing instead of switching it off, and its outline
// would still show.
inline bool isLeftOut(const Object& thing) {
    auto& scale = thing.scale;
    return std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)}) < 0.0025f;
}

// Draws a line around all solid things of a figure, so that it stands out from what is behind it.
void outline(Object& figure, Color color = {0.06f, 0.08f, 0.2f});

}  // namespace pelagor
