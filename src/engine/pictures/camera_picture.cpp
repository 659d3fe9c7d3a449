/*
 * Draws render passes into a target on the graphics card, and leaves out the work when they equal
 * the last ones taken. `take` makes the target at first, and again once the card's number has
 * changed; until then `picture` is empty.
 */
#include "engine/pictures/camera_picture.h"

#include <utility>

namespace pelagor {

static int usualSamples(int width, int height) {
    // An imitated card gets one sample above this limit: 800 x 600 is 480,000 and keeps four, 1024
    // x 768 is 786,432 and gets one.
    bool isLarge = width * height > 500'000;
    return isLarge && cardIsImitated() ? 1 : 4;
}

CameraPicture::CameraPicture(int width, int height) : CameraPicture(width, height, usualSamples(width, height)) {}

void CameraPicture::take(std::vector<RenderPass> passes) {
    bool isNew = !isThere();
    if (!isNew && passes == passes_) return;

    if (isNew) {
        card_ = card();
        target_ = std::make_unique<RenderTarget>(width, height, samples, true);
    }
    for (auto& pass : passes) pass.draw(*target_);
    target_->finish();

    ++target_->texture->changes;
    passes_ = std::move(passes);
}

TextureRegion CameraPicture::picture() const {
    if (!isThere()) return {};

    Vec2 step{1 / float(width), 1 / float(height)};
    return {target_->texture, width, height, {0, 1}, {step.x, -step.y}};  // its first row is the lowest one
}

Pixels CameraPicture::read() const { return target_ ? target_->read() : Pixels(width, height); }

}  // namespace pelagor
