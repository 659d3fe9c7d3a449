// Draws what the cameras see.
#pragma once

namespace pelagor {

class Painter;

bool paintScenes(Painter& painter);  // false when no camera shows anything on the screen

}  // namespace pelagor
