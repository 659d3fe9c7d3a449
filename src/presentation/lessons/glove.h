// The glove that shows a new player what to do: it taps on one place, or pulls from there to another.
// It moves on while the game stands still.
#pragma once
#include "engine/motion/easing.h"
#include "engine/objects/component.h"

namespace pelagor {

class MonoUIAnimation_Teaching_Troop : public Component {
public:
    // Seconds: before the glove pulls, while it does, and afterwards.
    float ClickWaitTime = 0.3f, MoveTime = 0.9f, WaitNext = 0.6f;
    Easing Ease = Easing::SineInOut;
    static const Fields fields;

    void SetPos(Vec2 from, Vec2 to);  // of the fingertip, from the middle of the screen
    Box Place() const;                // what the glove covers while it taps on `from`

private:
    void animate() override;
    bool isUpsideDown() const;
    Vec2 fromTip() const;             // to the glove's middle
    Vec2 fromPos_, toPos_;
};

}  // namespace pelagor
