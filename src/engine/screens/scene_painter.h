// Draws what the cameras see, and names what can stand there.
#pragma once

namespace pelagor {

class Painter;

void paintScenes(Painter& painter);  // or the evening sky, when no camera shows anything on the screen

void registerScene();                // cameras, renderers and what moves them, under the names that assets use

}  // namespace pelagor
