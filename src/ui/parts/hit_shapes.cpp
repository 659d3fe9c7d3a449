/*
 * Both filters turn the pixel into their element's own coordinates and answer whether a press is
 * taken there. Hole refuses it inside its rectangle; the polygon takes it inside its collider.
 */
#include "ui/parts/hit_shapes.h"

#include "engine/objects/collider.h"
#include "engine/objects/space.h"
#include "engine/screens/canvases.h"
#include "engine/screens/controls.h"

namespace pelagor {

void Hole::created() { if (auto own = object()->get<Graphic>()) own->color = own->color->with(0); }

bool Hole::catches(Vec2 pixel) const {
    auto element = elementOf(*object());
    // Without an element there is no hole, so presses are taken everywhere.
    return !element || !element->rect.has(element->toOwn(pixel));
}

bool UI_PolygonBtn::catches(Vec2 pixel) const {
    auto element = elementOf(*object());
    if (!element) return false;

    Vec3 met = toWorld(*object(), element->toOwn(pixel));
    return object()->get<Collider>()->has(met.xy());
}

}  // namespace pelagor
