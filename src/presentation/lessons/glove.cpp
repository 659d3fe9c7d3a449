/*
 * Places the glove by the real clock: SetPos() stores where the fingertip starts and ends, and
 * animate() works out where it is now, tapping when both are equal and travelling otherwise.
 */
#include "presentation/lessons/glove.h"

#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/screens/placing.h"

namespace pelagor {

using Glove = MonoUIAnimation_Teaching_Troop;

constexpr float tapHeight = 14;

const Fields Glove::fields{FIELDS(Glove, ClickWaitTime, MoveTime, WaitNext, Ease)};

void Glove::SetPos(Vec2 from, Vec2 to) {
    fromPos_ = from;
    toPos_ = to;
    animate();  // or it would be seen where it pointed last
}

// The glove points from below; where there is no room, from above.
bool Glove::isUpsideDown() const {
    constexpr float length = 220;
    Vec2 screen = stage().input.screen;
    return std::min(fromPos_.y, toPos_.y) - length < -screen.y / unitOf(screen) / 2;
}

// Turning the glove by 180 degrees turns this offset as well, from (-15, -110) to (15, 110).
Vec2 Glove::fromTip() const { return Vec2{-15, -110} * (isUpsideDown() ? -1.0f : 1); }

Box Glove::Place() const {
    Vec2 size = ownRect(*object()).size;
    return {fromPos_ + fromTip() - size / 2, size + Vec2{0, tapHeight}};
}

void Glove::animate() {
    constexpr float beat = 0.8f;
    bool taps = fromPos_ == toPos_;
    double round = taps ? beat : ClickWaitTime + MoveTime + WaitNext;
    float time = float(std::fmod(stage().realTime(), round));

    // By default a round lasts 0.3 + 0.9 + 0.6 = 1.8 seconds; at 0.75, (0.75 - 0.3) / 0.9 = 0.5,
    // so half the time of the move is over.
    Vec2 tip = ease(Ease, fromPos_, toPos_, (time - ClickWaitTime) / MoveTime);
    if (taps) tip.y += tapHeight * pingPong(time / beat * 2, 1);

    object()->rotation = Quat::euler({0, 0, isUpsideDown() ? 180.0f : 0});
    moveTo(*object(), tip + fromTip());
}

}  // namespace pelagor
