/*
 * Takes the outermost canvas's size once at the start, then each frame moves back by its distance
 * from the canvas's middle, wherever its parent went.
 */
#include "ui/parts/whole_canvas.h"

#include "engine/objects/space.h"
#include "ui/rectangles.h"

namespace pelagor {

void AlwaysCanvansCenter::started() {
    if (auto canvas = GetTopmostCanvas(object())) resize(*object(), ownRect(*canvas->object()).size);
}

void AlwaysCanvansCenter::lateUpdate() {
    auto canvas = GetTopmostCanvas(object());
    if (!canvas) return;

    Vec2 fromMiddle = GetLocalRelativePosition(*object(), *canvas->object());
    moveTo(*object(), object()->rect.position - fromMiddle);
}

}  // namespace pelagor
