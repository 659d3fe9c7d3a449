// Plants along the paths.
// They come up where the player's heroes push the fight on, and shrink back where they lose ground.
#pragma once
#include "engine/objects/object.h"

namespace pelagor {

class UI3D_BattlePushOnHandler : public Component {
public:
    void ShowPushOnStage(float progress) { progress_ = progress; }  // 1: as far as the enemy's tower

private:
    void created() override { growth_.resize(object()->children().size()); }
    void animate() override;

    float progress_ = 0;
    std::vector<float> growth_;  // of each group, the first one being nearest to the player's tower: up to 3
};

}  // namespace pelagor
