// Draws what stands on the stage: the scenes, then every screen control in its present state.
#pragma once
#include "engine/pictures/painter.h"

namespace pelagor {

struct Element;

void paintStage(Painter& painter);
bool stageIsWhole();  // as it was painted last; true when nothing is painted
void paintElement(Painter& painter, const Element& element);

}  // namespace pelagor
