/*
 * A line waits, rises, stays and then shrinks, and takes turns at shrinking with the others
 * through the shared underFadeout_. The other parts set only a scale: the pulse from the game
 * time, the pictures from the ratio between their own size and what they have to cover.
 */
#include "ui/parts/line_motion.h"

#include "engine/objects/stage.h"
#include "engine/pictures/camera.h"
#include "engine/pictures/sprites.h"
#include "engine/screens/sprite_renderer.h"
#include "ui/rectangles.h"

namespace pelagor {

const Fields MonoUI_LoopSize::fields{FIELDS(MonoUI_LoopSize, Ease, SmallSize, BigSize, LoopTime)};

void MonoUI_LineMarquee::ShowLineMarquee(Vec2 from, Vec2 to, float keeptime, float delayTime) {
    // A run that is cut short never reaches its own stopShrinking(). Without the call here it
    // would keep the turn, and the other lines would go on waiting.
    stopRoutines();
    stopShrinking();
    moveTo(*object(), from);
    start(run(to, keeptime, delayTime));
}

Routine MonoUI_LineMarquee::run(Vec2 to, float keeptime, float delayTime) {
    co_await seconds(delayTime);
    co_await rise(to);
    co_await seconds(keeptime);

    while (underFadeout_) co_await nextFrame();
    underFadeout_ = this;
    co_await shrink();

    stopShrinking();
    OnTimeUp();
}

// Each frame covers a share of the way that is left, so the end is a margin and not the exact
// place. At 0.02 s a frame, part is 0.08 and the rise ends 0.16 below the target.
Routine MonoUI_LineMarquee::rise(Vec2 to) {
    auto& line = *object();
    for (;; co_await nextFrame()) {
        float part = 4 * stage().frameTime();
        moveTo(line, blend(line.rect.position, to, part));
        if (line.rect.position.y >= to.y - 2 * part) co_return;
    }
}

Routine MonoUI_LineMarquee::shrink() {
    auto& line = *object();
    // Taken once, before the scale changes; otherwise the goal would shrink along with the line.
    Vec3 small = line.scale * 0.2f;
    for (;; co_await nextFrame()) {
        float part = 8 * stage().frameTime();
        line.scale = blend(line.scale, small, part);
        if (line.scale.x <= small.x + part) co_return;
    }
}

void MonoUI_LineMarquee::stopShrinking() {
    if (underFadeout_.get() != this) return;
    underFadeout_ = nullptr;
    object()->scale = {1, 1, 1};
}

void MonoUI_LoopSize::animate() {
    if (LoopTime <= 0) return;

    // With a LoopTime of 2, a game time of 5 leaves 1, which is half a period and so BigSize.
    double inPeriod = std::fmod(stage().gameTime(), LoopTime);
    float size = easeBack(Ease, SmallSize, BigSize, float(inPeriod) / LoopTime);
    object()->scale = {size, size, size};
}

static void cover(Object& picture, Vec2 own, Vec2 whole) {
    // The larger ratio covers both sides: 100 x 50 over 200 x 200 takes 4 and becomes 400 x 200.
    float size = std::max(whole.x / own.x, whole.y / own.y);
    picture.scale = {size, size, 1};
}

void MonoUI_Image_EnvelopeParent::created() {
    auto canvas = GetTopmostCanvas(object());
    if (!canvas) return;

    Vec2 own = sprites().find(object()->get<Image>()->sprite).native;
    cover(*object(), own, ownRect(*canvas->object()).size);
}

void SpriteRenderer_EnvelopeParent::started() {
    Vec2 screen = stage().input.screen;
    // orthographicSize is half the height that the camera sees, so the bracket is world units per
    // pixel.
    Vec2 seen = screen * (2 * mainCamera()->orthographicSize / screen.y);
    cover(*object(), object()->get<SpriteRenderer>()->extent(), seen);
}

}  // namespace pelagor
