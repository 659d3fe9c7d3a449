// Draws what stands on the stage: the scenes, then every screen control in its present state.
#pragma once
#include "engine/pictures/painter.h"

namespace pelagor {

struct Element;

// A component that draws itself, over its object's image and under its text.
struct DrawsItself { virtual void draw(Painter& painter, const Element& element) const = 0; };

void paintStage(Painter& painter);
bool stageIsWhole();  // as it was painted last; true where nobody paints
void paintElement(Painter& painter, const Element& element);

}  // namespace pelagor
