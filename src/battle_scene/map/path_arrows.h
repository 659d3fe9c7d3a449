// Arrows that glide along the path which the player has chosen, for a few seconds.
#pragma once
#include "engine/motion/way.h"
#include "engine/objects/object.h"

namespace pelagor {

class Mono3D_PathArrowFollowerController : public Component {
public:
    void Show(const Way* path);  // in place of the one before; none: hides them

private:
    void animate() override;

    const Way* path_ = nullptr;
    std::vector<Ref<Object>> arrows_;
    float time_ = 0;
};

}  // namespace pelagor
