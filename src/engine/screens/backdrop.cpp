#include "engine/screens/backdrop.h"

#include "engine/objects/stage.h"
#include "engine/screens/canvases.h"

namespace pelagor {

// Not before it has come in.
bool standsStillBehind(const Element& element) {
    if (element.alpha < 1 || !element.object->get<Backdrop>()) return false;
    Box own = element.bounds();
    Vec2 screen = stage().input.screen, end = own.corner + own.size;
    constexpr float rounded = 1;
    return own.corner.x < rounded && own.corner.y < rounded && end.x > screen.x - rounded && end.y > screen.y - rounded;
}

}  // namespace pelagor
