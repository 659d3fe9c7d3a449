// Light that falls out from the middle of a box and fades on its way.
#pragma once
#include "engine/pictures/painter.h"

namespace pelagor {

void paintRays(Painter& painter, const Box& box, int count, float turn, Color color);  // in turns to the left

}  // namespace pelagor
