/*
 * Turns what the window reported between two steps into one fixed state for the step. sample()
 * takes the whole queue out of next_ and replays its touches through take(), which puts back those
 * that must wait for a later step. The first finger, or without one the hovering mouse, then sets
 * the pointer.
 */
#include "engine/objects/input.h"

#include <algorithm>
#include <utility>

namespace pelagor {

void Input::letGo() {
    auto all = touches;
    all.insert(all.end(), next_.touches.begin(), next_.touches.end());  // also fingers that have only just gone down
    for (auto& finger : all)
        if (!finger.over()) touch(finger.finger, Touch::Cancelled, finger.position);
}

void Input::take(const Touch& event) {
    auto known = std::ranges::find(touches, event.finger, &Touch::finger);
    if (known == touches.end()) {
        if (event.phase == Touch::Began) touches.push_back(event);
        return;
    }

    // If a finger goes down, moves and lifts between two steps, this step shows Began; the other
    // two events wait in order, and the next step applies both.
    bool isBehindAnother = std::ranges::count(next_.touches, event.finger, &Touch::finger) > 0;
    if (isBehindAnother || known->phase == Touch::Began || known->over()) {
        next_.touches.push_back(event);  // for the step that follows
        return;
    }

    known->movement += event.position - known->position;
    known->position = event.position;
    known->phase = event.phase;
}

void Input::sample() {
    // Emptied before the replay, because take() adds to next_ while the loop below reads.
    auto next = std::exchange(next_, {});
    wheel = next.wheel;
    backDown = next.back && !typing;
    typed = std::move(next.typed);
    if (next.back && typing) typed += '\n';

    std::erase_if(touches, [](auto& touch) { return touch.over(); });
    for (auto& touch : touches) {
        touch.phase = Touch::Still;
        touch.movement = {};
    }
    for (auto& event : next.touches) take(event);

    down = up = held = false;
    if (!touches.empty()) {
        auto& first = touches.front();
        position = first.position;
        down = first.phase == Touch::Began;
        up = first.over();
        held = !up;
        hovers = first.finger == mouse;
    } else if (next.hover) {
        position = *next.hover;
        hovers = true;
    }
}

}  // namespace pelagor
