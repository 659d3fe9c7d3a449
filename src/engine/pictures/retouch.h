// What is done to the picture of a figure after it was taken.
#pragma once
#include "engine/pictures/pixels.h"

namespace pelagor {

void layShadow(Pixels& ground, Vec2 feet, float wide);                 // of somebody who stands there
void layOutlined(Pixels& under, const Pixels& drawn, float line);      // with a dark line of that width around it
void cutCorners(Pixels& picture, float radius);
void fadeOutwards(Pixels& picture, float part);                        // gone at this part of the way to the edge

}  // namespace pelagor
