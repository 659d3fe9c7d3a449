/*
 * Renders things without surroundings, under a light that is fixed to the view, and returns the
 * pixels.
 */
#include "engine/pictures/portrait.h"

#include "engine/pictures/camera_picture.h"

namespace pelagor {

Pixels drawPortrait(std::span<const Solid> things, const View& view, Vec2 size) {
    // Turns a direction given as right, up and forward of the view into one of the world, so that
    // the light stays front left however the view is turned.
    auto from = [&](Vec3 way) { return normal(view.right * way.x + view.up * way.y + view.forward * way.z); };
    Light light{.sun = from({-0.5f, 0.62f, -0.6f}),
                .glow = {0.72f, 0.68f, 0.56f},
                .sky = {0.66f, 0.64f, 0.76f},
                .ground = {0.42f, 0.39f, 0.48f},
                .up = view.up};
    Lighting lighting{.light = light, .shade = 0, .rim = {0.5f, 0.55f, 0.7f}, .behind = from({0.8f, 0.35f, 0.5f})};

    RenderPass pass(things, {.view = view, .size = size}, lighting);
    pass.hollow = true;  // one looks into bags and cups
    pass.backdrop = RenderPass::Backdrop{};

    CameraPicture picture(int(size.x), int(size.y));
    picture.take({pass});
    return picture.read();
}

}  // namespace pelagor
