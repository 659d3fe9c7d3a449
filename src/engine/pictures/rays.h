// Light that falls out from the middle of a box and fades on its way.
#pragma once
#include "engine/pictures/painter.h"

namespace pelagor {

// The rays are turned to the left; a `turn` of 1 is all around.
void paintRays(Painter& painter, const Box& box, int count, float turn, Color color);

}  // namespace pelagor
