/*
 * Copies the whole picture onto the bounds of the element, tinted and faded with it; without a
 * texture it draws nothing.
 */
#include "engine/screens/raw_image.h"

#include "engine/screens/canvases.h"

namespace pelagor {

const Fields RawImage::fields{{"color", &RawImage::color}, {"catches", &RawImage::catchesPointers}};

void RawImage::draw(Painter& painter, const Element& element) const {
    if (!texture) return;
    Vec2 size{float(texture->width), float(texture->height)};
    painter.copy(texture->picture(), {{}, size}, element.bounds(), Tint(color->with(color->a * element.alpha)));
}

}  // namespace pelagor
