/*
 * Go records the last two places of each step, and animate draws the object somewhere between them
 * for every picture.
 */
#include "battle_scene/battle_place.h"

#include "engine/objects/object.h"

namespace pelagor {

void BattlePlace::Follow(const BattleClock& clock) {
    clock_ = &clock;
    isThere_ = false;
}

void BattlePlace::Go(Vec3 position, Quat rotation) {
    constexpr float leap = 1.5f;  // whatever moves farther in one step was put there, and doesn't glide
    bool glides = isThere_ && length(position - position_) < leap;
    isThere_ = true;

    before_ = glides ? position_ : position;
    rotationBefore_ = glides ? rotation_ : rotation;
    position_ = position;
    rotation_ = rotation;
    if (!glides) animate();
}

void BattlePlace::animate() {
    if (!isThere_) return;
    // With Ahead at 0 the part is 0.5, halfway between both places; a quarter of a step ahead
    // makes it 0.75.
    float part = clock_->Ahead / BattleClock::Step + 0.5f;
    object()->position = blend(before_, position_, part) + Beside;
    object()->rotation = Quat::blend(rotationBefore_, rotation_, part);
    OnMoved();
}

}  // namespace pelagor
