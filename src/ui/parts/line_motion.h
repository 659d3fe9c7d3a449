// Parts of a screen that move or size themselves: a line that rises, stays and shrinks away, a pulse, a picture that
// covers the whole screen.
#pragma once
#include "engine/motion/easing.h"
#include "engine/objects/component.h"

namespace pelagor {

// Only one line of the whole game shrinks at a time; the others wait for it.
class MonoUI_LineMarquee : public Component {
public:
    Event<> OnTimeUp;
    void ShowLineMarquee(Vec2 from, Vec2 to, float keeptime, float delayTime);

private:
    void disabled() override { stopShrinking(); }
    Routine run(Vec2 to, float keeptime, float delayTime);
    Routine rise(Vec2 to);
    Routine shrink();
    void stopShrinking();

    static inline Ref<MonoUI_LineMarquee> underFadeout_;
};

// Spare: lets its object grow and shrink all the time.
class MonoUI_LoopSize : public Component {
public:
    Easing Ease = Easing::SineInOut;
    float SmallSize = 1, BigSize = 1.1f;  // small at both ends of each period, big in its middle
    float LoopTime = 1;
    static const Fields fields;

private:
    void animate() override;
};

// Spare: scales its picture, once, so that it covers the outermost canvas.
class MonoUI_Image_EnvelopeParent : public Component {
    void created() override;
};

// Spare: the same for a sprite that stands in the scene: it covers what the main camera, a flat one, sees.
class SpriteRenderer_EnvelopeParent : public Component {
    void started() override;
};

}  // namespace pelagor
