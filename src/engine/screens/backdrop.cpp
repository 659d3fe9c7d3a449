#include "engine/screens/backdrop.h"

#include "engine/objects/stage.h"
#include "engine/screens/canvases.h"

namespace pelagor {

void Backdrop::enabled() { since_ = stage().realTime(); }

// The second press of a double click is still meant for what has opened the window.
void Backdrop::OnPointerClick(PointerData& data) {
    constexpr double doubleClick = 0.25;
    if (stage().realTime() - since_ >= doubleClick) Button::OnPointerClick(data);
}

// Not before it has come in.
bool standsStillBehind(const Element& element) {
    if (element.alpha < 1 || !element.object->get<Backdrop>()) return false;
    Box own = element.bounds();
    Vec2 screen = stage().input.screen, end = own.corner + own.size;
    constexpr float rounded = 1;
    return own.corner.x < rounded && own.corner.y < rounded && end.x > screen.x - rounded && end.y > screen.y - rounded;
}

}  // namespace pelagor
