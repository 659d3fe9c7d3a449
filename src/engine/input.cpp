/*
 * Gathers what is reported between steps in next_, and sample() turns it into the state that one
 * step reads.
 */
#include "engine/input.h"

#include <utility>

namespace pelagor {

void Input::touch(int finger, Touch::Phase phase, Vec2 position) { next_.touches.push_back({phase, finger, position, {}}); }
void Input::move(Vec2 position) { this->position = position; }

void Input::sample() {
    auto next = std::exchange(next_, {});
    touches = std::move(next.touches);
    wheel = next.wheel, backDown = next.back, typed = std::move(next.typed);
    down = up = false;
    for (auto& touch : touches) {
        down |= touch.phase == Touch::Began, up |= touch.phase == Touch::Ended;
        position = touch.position;
    }
    // A press and a release within one step set both down and up but leave held false.
    held = (held || down) && !up;
}

}  // namespace pelagor
