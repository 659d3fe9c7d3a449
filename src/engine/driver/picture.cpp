/*
 * Paints the stage into a render target instead of a window and reads it back as pixels. Painter
 * and target are kept on the card between pictures, and savePicture() goes through takePicture(),
 * which goes through paintPicture().
 */
#include "engine/driver/picture.h"

#include "engine/objects/stage.h"
#include "engine/pictures/gl.h"
#include "engine/screens/screen_painter.h"

namespace pelagor {

namespace {

struct Easel {
    Painter painter{Painter::Shows::Still};
    std::unique_ptr<RenderTarget> target;
};

}  // namespace

bool paintPicture() {
    int before = card();
    Vec2 screen = stage().input.screen;
    auto& [painter, target] = onCard<Easel>();
    int width = int(screen.x), height = int(screen.y);
    // A target is kept until the screen's size changes.
    if (!target || target->texture->width != width || target->texture->height != height)
        target = std::make_unique<RenderTarget>(width, height, 1, false);

    painter.begin(screen);
    paintStage(painter);
    // Painter and target belonged to the lost card, so everything starts over with new ones.
    if (!isCard(before)) return paintPicture();  // it was lost meanwhile, and all that was on it

    target->begin();
    return painter.end();
}

// Paints first, because the target doesn't exist before. The result is one shared object that the
// next call overwrites.
const Pixels& takePicture() {
    static Pixels picture;
    paintPicture();
    picture = onCard<Easel>().target->read();
    return picture;
}

bool savePicture(const std::string& path) { return takePicture().save(path); }

}  // namespace pelagor
