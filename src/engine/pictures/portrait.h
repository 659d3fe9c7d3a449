// Pictures of single figures and things, for cards, pages and texts: transparent around them, lit from the front left,
// with a bright edge from behind.
#pragma once
#include "engine/pictures/render_pass.h"

namespace pelagor {

Pixels drawPortrait(std::span<const Solid> things, const View& view, Vec2 size);

}  // namespace pelagor
