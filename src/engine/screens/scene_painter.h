// Draws what the cameras see, and names what can stand there.
#pragma once

namespace pelagor {

class Painter;

// Draws the scenes, or the evening sky when no camera shows anything on the screen. A scene that stands still looks as
// it did in the last picture.
void paintScenes(Painter& painter, bool standStill);

void registerScene();  // cameras, renderers and what moves them, under the names that assets use

}  // namespace pelagor
