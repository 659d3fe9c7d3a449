// What cameras draw for the screen, for an image on it, or for a test to read.
//
//     camera->texture = image->texture = std::make_shared<CameraPicture>(512, 512);
#pragma once
#include "engine/pictures/render_pass.h"
#include "engine/pictures/texture_atlas.h"

namespace pelagor {

class CameraPicture {
public:
    CameraPicture(int width, int height, int samples) : width(width), height(height), samples(samples) {}
    CameraPicture(int width, int height);             // with smooth edges, unless that takes too long
    void take(std::vector<RenderPass> passes);        // from behind to the front; does nothing when all looks as it did
    TextureRegion picture() const;                    // an empty one while it isn't there
    bool isThere() const { return card_ == card(); }  // false before the first take, and once the card has lost it
    Pixels read() const;

    const int width, height, samples;                 // `samples` of each pixel make smooth edges

private:
    std::vector<RenderPass> passes_;
    std::unique_ptr<RenderTarget> target_;
    int card_ = 0;
};

}  // namespace pelagor
