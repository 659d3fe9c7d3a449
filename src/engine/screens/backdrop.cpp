/*
 * Decides whether a backdrop hides the scene: it has to be opaque, with all groups above it
 * counted in its alpha, and reach every edge of the screen.
 */
#include "engine/screens/backdrop.h"

#include "engine/objects/stage.h"
#include "engine/screens/canvases.h"

namespace pelagor {

// The scene moves until the backdrop has fully come in.
bool standsStillBehind(const Element& element) {
    if (element.alpha < 1 || !element.object->get<Backdrop>()) return false;

    Box own = element.bounds();
    Vec2 end = own.corner + own.size;
    Vec2 screen = stage().input.screen;

    // Leaves less than a pixel of slack: 1279.5 reaches the edge of a 1280 screen, 1279 doesn't.
    constexpr float rounded = 1;
    bool coversLowerLeft = own.corner.x < rounded && own.corner.y < rounded;
    bool coversUpperRight = end.x > screen.x - rounded && end.y > screen.y - rounded;
    return coversLowerLeft && coversUpperRight;
}

}  // namespace pelagor
