// The boxes that panels, buttons and fields are made of, and the icons on them, as the theme describes them.
#pragma once
#include "base/fields.h"
#include "engine/pictures/painter.h"

#include <string>

namespace pelagor {

// Lengths are in units of the reference screen. Light falls from above: the fill runs from top to bottom.
struct FrameStyle {
    float radius = 0;
    Color top{0, 0, 0, 0}, bottom{0, 0, 0, 0};
    Color rim{0, 0, 0, 0};      // along the edge
    float line = 2;             // how wide that is
    float shine = 0;            // a gloss on the upper half, from 0 to 1
    Color around{0, 0, 0, 0};   // of what the round corners leave free: a frame around a hole in a shade
    float lip = 0;              // a thicker lower edge, as of a key that can be pressed
    Color lipTint{0, 0, 0, 1};
    float shadow = 0;           // how dark it is, from 0 to 1
    float spread = 16;          // how far it reaches
    float inset = 0;            // a shadow inside, from above: the box lies deeper than what surrounds it
    float drop = 0;             // how far the face is pressed down
    Color ink{0, 0, 0, 0};      // of the text on it; transparent: the text's own
    std::string sign;           // an icon before the text
    Color signTint;
    float pad = 20;             // free space around what it holds
    static const Fields fields;

    Pixels draw(int width, int height, float zoom) const;
    int margin(float zoom) const { return shadow > 0 ? int(spread * zoom * 1.25f) + 1 : 0; }  // for the shadow
};

// What was drawn is kept under `name`; a frame's box stands on whole pixels.
void paintFrame(Painter& painter, const std::string& name, const FrameStyle& style, const Box& box, float zoom,
                Tint tint = {});

// The icon is turned to the right; a `turn` of 1 is all around.
void paintIcon(Painter& painter, const Letter& icon, Color color, const Box& box, Tint tint = {}, float turn = 0);

}  // namespace pelagor
