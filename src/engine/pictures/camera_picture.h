// What cameras draw for the screen, for an image on it, or for a test to read.
//
//     camera->texture = image->texture = std::make_shared<CameraPicture>(512, 512);
#pragma once
#include "engine/pictures/sheets.h"
#include "engine/pictures/solids.h"

namespace pelagor {

class CameraPicture {
public:
    CameraPicture(int width, int height, int looks = 4) : width(width), height(height), looks(looks) {}
    void take(std::vector<Shot> shots);  // from behind to the front; does nothing when all looks as it did
    Texture picture() const;             // an empty one before the first take
    Pixels read() const;

    const int width, height, looks;      // the last one: at how many places of each pixel, for smooth edges

private:
    std::vector<Shot> shots_;
    std::unique_ptr<Target> target_;
    int card_ = 0;
};

}  // namespace pelagor
