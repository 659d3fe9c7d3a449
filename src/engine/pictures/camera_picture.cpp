#include "engine/pictures/camera_picture.h"

#include <utility>

namespace pelagor {

void CameraPicture::take(std::vector<Shot> shots) {
    bool isNew = std::exchange(card_, card()) != card();
    if (!isNew && shots == shots_) return;
    if (isNew) target_ = std::make_unique<Target>(width, height, looks, true);
    for (auto& shot : shots) shot.draw(*target_);
    target_->finish();
    ++target_->sheet->changes;
    shots_ = std::move(shots);
}

Texture CameraPicture::picture() const {
    if (card_ != card()) return {};
    Vec2 step{1 / float(width), 1 / float(height)};
    return {target_->sheet, width, height, {0, 1}, {step.x, -step.y}};  // its first row is the lowest one
}

Pixels CameraPicture::read() const { return target_ ? target_->read() : Pixels(width, height); }

}  // namespace pelagor
