/*
 * Shows the texture in the element's bounds, tinted by the colour, whose alpha the element's own
 * scales; without a texture nothing is drawn.
 */
#include "engine/pictures/raw_image.h"

#include "engine/screens/canvases.h"

namespace pelagor {

const Fields RawImage::fields{{"color", &RawImage::color}, {"catches", &RawImage::catchesPointers}};

void RawImage::draw(Painter& painter, const Element& element) const {
    if (texture) painter.show(*texture, element.bounds(), Tint(color->with(color->a * element.alpha)), Painter::Blend::Over);
}

}  // namespace pelagor
