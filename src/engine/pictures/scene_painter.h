// Draws what the cameras see.
#pragma once

namespace pelagor {

class Painter;

void paintScenes(Painter& painter);  // or the evening sky, when no camera shows anything on the screen

}  // namespace pelagor
