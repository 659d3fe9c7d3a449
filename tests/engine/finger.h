// Taps the place of an object, for tests that want to know what lies in front there.
#pragma once
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/screens/layout.h"

namespace pelagor {

inline void tap(const Object& target, Vec2 part = {0.5f, 0.5f}) {
    Life life = target.life();
    stage().step(0.05f);
    if (!life.lasts()) return;  // a fight that ends takes its buttons away

    Box own = ownRect(target);
    Vec2 pixel = toWorld(target, own.corner + own.size * part).xy();
    for (auto phase : {Touch::Began, Touch::Ended}) {
        stage().input.touch(1, phase, pixel);
        stage().step(0.05f);
    }
}

}  // namespace pelagor
