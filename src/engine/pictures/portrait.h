// Pictures of single figures and things, for cards, pages and texts: transparent around them, lit from the front left, with
// a bright edge from behind.
#pragma once
#include "engine/objects/space.h"
#include "engine/pictures/camera.h"
#include "engine/pictures/shapes.h"

#include <span>

namespace pelagor {

struct Solid {
    const Mesh* mesh;
    const std::vector<std::shared_ptr<Material>>* materials;
    Frame frame;
};

Pixels drawPortrait(std::span<const Solid> things, const View& view, Vec2 size);

}  // namespace pelagor
