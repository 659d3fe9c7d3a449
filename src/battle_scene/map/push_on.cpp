/*
 * Turns the progress of the fight into a wanted growth for each group of plants, and lets them
 * approach it a little in each frame, so that they rise and shrink smoothly.
 */
#include "battle_scene/map/push_on.h"

#include "engine/motion/easing.h"
#include "engine/objects/stage.h"

namespace pelagor {

// The further behind the fight plants stand, the larger they are.
void UI3D_BattlePushOnHandler::animate() {
    constexpr float largest = 3, speed = 1.5f;
    // With progress 0.5 and 8 groups this is 4: the groups then want 3, 3, 2, 1 and 0 for the
    // rest. From nothing to full growth takes 2 seconds.
    float reached = std::ceil(progress_ * float(growth_.size()));
    for (std::size_t i = 0; i < growth_.size(); ++i) {
        float& growth = growth_[i];
        float wanted = std::clamp(reached - float(i), 0.0f, largest);
        growth = moveTowards(growth, wanted, speed * stage().frameTime());

        auto& group = *object()->children()[i];
        group.setOn(growth > 0);
        float size = ease(Easing::SineOut, 0.0f, 1.0f, growth / largest);
        for (auto& plant : group.children()) plant->scale = Vec3(size);
    }
}

}  // namespace pelagor
