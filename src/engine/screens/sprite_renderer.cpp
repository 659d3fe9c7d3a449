/*
 * Sizes a flat sprite in a scene, by default from its picture's pixels, and works out its bounds
 * around the pivot.
 */
#include "engine/screens/sprite_renderer.h"

#include "engine/pictures/sprites.h"

namespace pelagor {

const Fields SpriteRenderer::fields{FIELDS(SpriteRenderer, sprite, color, size, order)};

Vec2 SpriteRenderer::extent() const { return size == Vec2() ? sprites().find(sprite).native / pixelsPerUnit : size; }

const Renderer::Materials& SpriteRenderer::sharedMaterials() const {
    static const Materials plain{std::make_shared<Material>()};
    return plain;
}

Bounds SpriteRenderer::ownBounds() const {
    // With pivot (0.5, 0) and extent (2, 3) this is (-1, 0).
    Vec2 low = object()->rect.pivot * extent() * -1;
    return {low, low + extent()};
}

}  // namespace pelagor
