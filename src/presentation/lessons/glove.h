// The glove that shows a new player what to do: it taps on one place, or pulls from there to another.
// Time may stand meanwhile.
#pragma once
#include "engine/motion/easing.h"
#include "engine/objects/component.h"

namespace pelagor {

class MonoUIAnimation_Teaching_Troop : public Component {
public:
    // Seconds: before it pulls, meanwhile, and afterwards.
    float ClickWaitTime = 0.3f, MoveTime = 0.9f, WaitNext = 0.6f;
    Easing Ease = Easing::SineInOut;
    static const Fields fields;

    void SetPos(Vec2 from, Vec2 to);  // of its fingertip, from the middle of the screen
    Box Place() const;                // what it covers while it taps on the first one

private:
    void animate() override;
    bool isUpsideDown() const;
    Vec2 fromTip() const;             // to its middle
    Vec2 fromPos_, toPos_;
};

}  // namespace pelagor
