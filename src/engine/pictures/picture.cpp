/*
 * Paints the stage into memory with SDL's software renderer; the canvas is made anew only when the
 * screen changes size, and each picture overwrites the last.
 */
#include "engine/pictures/picture.h"

#include "engine/objects/stage.h"
#include "engine/pictures/screen_painter.h"

#include <SDL2/SDL.h>

namespace pelagor {

namespace {

template <auto end> struct Ends { void operator()(auto* it) const { end(it); } };

// Draws into memory. It is kept, since letters and frames are drawn only once.
struct Memory {
    // The surface points into these pixels and the renderer draws on the surface, so the members
    // must keep this order, which also takes them down in reverse.
    Pixels pixels;
    std::unique_ptr<SDL_Surface, Ends<SDL_FreeSurface>> surface;
    std::unique_ptr<SDL_Renderer, Ends<SDL_DestroyRenderer>> renderer;
    Painter painter;

    Memory(int width, int height)
        : pixels(width, height),
          surface(SDL_CreateRGBSurfaceWithFormatFrom(pixels.data.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_ARGB8888)),
          renderer(SDL_CreateSoftwareRenderer(surface.get())), painter(renderer.get(), Painter::Shows::Still) {}
};

}  // namespace

const Pixels& takePicture() {
    int width = int(stage().input.screen.x), height = int(stage().input.screen.y);
    static std::unique_ptr<Memory> memory;
    if (!memory || memory->pixels.width != width || memory->pixels.height != height) memory = std::make_unique<Memory>(width, height);
    memory->painter.begin(stage().input.screen);
    paintStage(memory->painter);
    // SDL may still hold drawing commands back; the pixels have them all only after this.
    SDL_RenderFlush(memory->renderer.get());
    return memory->pixels;
}

bool savePicture(const std::string& path) { return takePicture().save(path); }

}  // namespace pelagor
