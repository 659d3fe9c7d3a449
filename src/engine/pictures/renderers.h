// What can be seen in a scene: solid things, and flat pictures and texts that stand among them.
//
//   "Mill": { "position": [4, 0, 2], "solid": ["cylinder 2 3 wall", "cone 2.6 1.4 tile at 0 3 0"], "with": { "Collider": {} } }
//
// A text or an image below no canvas stands in the scene too. 100 of their pixels, which are those of a screen 1080 high,
// make one unit there.
#pragma once
#include "engine/objects/space.h"
#include "engine/pictures/shapes.h"
#include "engine/screens/controls.h"

#include <memory>
#include <vector>

namespace pelagor {

inline constexpr float pixelsPerUnit = 100;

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
    Bounds bounds() const override { return placed(ownBounds(), frameOf(*object())); }
};
class MeshRenderer : public SolidRenderer {};
class SkinnedMeshRenderer : public SolidRenderer {};  // of what moves in itself, such as a hero

class SpriteRenderer : public Image, public Renderer {
public:
    Vec2 size;      // in units; 0 for the sprite's own
    int order = 0;  // higher ones are in front of all lower ones, however far they are
    static const Fields fields;
    Vec2 extent() const;
    const Materials& sharedMaterials() const override;
    Bounds ownBounds() const override;
    Bounds bounds() const override { return placed(ownBounds(), frameOf(*object())); }
};

// Draws a line around all solid things of a figure, so that it stands out from what is behind it.
void outline(Object& figure, Color color = {0.06f, 0.08f, 0.2f});

void registerScene();  // cameras, colliders, renderers and what moves them, under the names that assets use

}  // namespace pelagor
