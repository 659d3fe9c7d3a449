// What stands on the screen, from back to front: the painter draws it in this order, the pointer meets it the other way
// round.
#pragma once
#include "engine/objects/object.h"

#include <optional>
#include <vector>

namespace pelagor {

class Canvas;

struct Element {
    Object* object = nullptr;
    Vec2 at, right, up;              // its pivot in pixels, and how far one unit of its own leads from there
    Box rect;                        // in its own units, around its pivot

    // These hold for everything below it too.
    const Canvas* canvas = nullptr;  // the nearest one
    Box clip;                        // in pixels: nothing shows beyond it
    float alpha = 1;
    bool interactable = true;        // off: its controls are locked, and look so
    bool catchesPointers = true;
    int part = 0;                    // what comes and fades as a whole has a number, see entrance.h; 0 for the rest

    Vec2 toPixels(Vec2 own) const { return at + right * own.x + up * own.y; }
    Vec2 toOwn(Vec2 pixel) const;
    Box bounds() const;              // in pixels
};

std::vector<Element> elementsOnScreen();  // active ones, as they stand at this moment

// One element's place and rectangle alone. None where no camera sees it.
std::optional<Element> elementOf(const Object& object);

}  // namespace pelagor
