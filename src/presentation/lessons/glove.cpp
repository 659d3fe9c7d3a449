#include "presentation/lessons/glove.h"

#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/screens/placing.h"

namespace pelagor {

using Glove = MonoUIAnimation_Teaching_Troop;

const Fields Glove::fields{FIELDS(Glove, ClickWaitTime, MoveTime, WaitNext, Ease)};

void Glove::SetPos(Vec2 from, Vec2 to) {
    FromPos = from;
    ToPos = to;
    animate();  // or it would be seen where it pointed last
}

// It points from below; where there is no room, from above.
void Glove::animate() {
    constexpr Vec2 fromTip{-15, -110};  // to its middle
    constexpr float beat = 0.8f, height = 14;
    double round = FromPos == ToPos ? beat : ClickWaitTime + MoveTime + WaitNext;
    float time = float(std::fmod(stage().realTime(), round));
    Vec2 tip = ease(Ease, FromPos, ToPos, (time - ClickWaitTime) / MoveTime);
    if (FromPos == ToPos) tip.y += height * pingPong(time / beat * 2, 1);
    Vec2 screen = stage().input.screen;
    bool isUpsideDown = std::min(FromPos.y, ToPos.y) + fromTip.y * 2 < -screen.y / unitOf(screen) / 2;
    object()->rotation = Quat::euler({0, 0, isUpsideDown ? 180.0f : 0});
    moveTo(*object(), tip + fromTip * (isUpsideDown ? -1.0f : 1));
}

}  // namespace pelagor
