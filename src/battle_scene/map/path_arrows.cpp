#include "battle_scene/map/path_arrows.h"

#include "engine/objects/stage.h"

#include <cmath>

namespace pelagor {

constexpr float spacing = 2.6f, speed = 3, height = 0.2f;  // units and seconds, as all here
constexpr float flows = 7, fades = 0.7f;
constexpr float fadeoutFrom = 0.7f, destroyedAt = 0.9f;    // parts of the path

void Mono3D_PathArrowFollowerController::Show(const Way* path) {
    for (auto& arrow : std::exchange(arrows_, {})) stage().destroy(arrow);
    path_ = path;
    time_ = 0;
    if (!path) return;

    for (float at = 0; at + spacing < path->length() * destroyedAt; at += spacing)
        arrows_.push_back(stage().instantiate("battle_arrow", object()));
}

// The arrows follow each other in a ring. They can't be transparent, so they grow and shrink instead.
void Mono3D_PathArrowFollowerController::animate() {
    if (arrows_.empty()) return;

    time_ += stage().frameTime();
    if (time_ > flows + fades) return Show(nullptr);

    float ring = float(arrows_.size()) * spacing;
    float shown = std::min({1.0f, time_ / fades, (flows + fades - time_) / fades});
    for (std::size_t i = 0; i < arrows_.size(); ++i) {
        float distance = std::fmod(float(i) * spacing + time_ * speed, ring);
        float part = distance / path_->length();
        float size = std::min({shown, distance / spacing, (destroyedAt - part) / (destroyedAt - fadeoutFrom)});

        Vec3 at = path_->pointAt(distance);
        arrows_[i]->position = {at.x, height, at.z};
        arrows_[i]->rotation = path_->rotationAt(distance);
        arrows_[i]->scale = Vec3(std::max(size, 0.0f));
    }
}

}  // namespace pelagor
