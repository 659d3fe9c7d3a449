#include "engine/screens/entrance.h"

#include "engine/motion/easing.h"
#include "engine/objects/object.h"
#include "engine/objects/routine.h"
#include "engine/objects/stage.h"
#include "engine/screens/canvases.h"

namespace pelagor {

const Fields Entrance::fields{{"way", &Entrance::way}};

namespace {

constexpr float far = 60;

struct Motion {
    float seconds;
    Easing curve;
    Vec2 from;       // so far from its place
    float size = 1;  // at first
};
constexpr Motion motions[] = {  // in the order of the ways
    {0, Easing::Linear, {}},
    {0, Easing::Linear, {}},
    {0.15f, Easing::BackOut, {}, 0.9f},
    {0.12f, Easing::Linear, {}},
    {0.2f, Easing::QuadOut, {-far, 0}},
    {0.2f, Easing::QuadOut, {far, 0}},
    {0.2f, Easing::QuadOut, {0, far}},
    {0.2f, Easing::QuadOut, {0, -far}},
};

const Motion& motionOf(Entrance::Way way) { return motions[size_t(way)]; }

}  // namespace

void Entrance::begin(Way way, float delay) {
    stopRoutines();
    present_ = way;
    show(motionOf(way).seconds > 0 ? 0 : 1);

    auto entering = start(enter(delay));
    if (!entering) show(1);  // nothing runs on a hidden object: it is simply there when it shows
}

void Entrance::turn() {
    if (alpha_ == 0) return;  // it still waits for what fades, and then shows what it has become

    constexpr float fading = 0.1f;
    isTurned_ = !isTurned_;
    begin(way, fading);
}

Routine Entrance::enter(float delay) {
    float past = -delay;
    while (past < motionOf(present_).seconds) {
        co_await nextFrame();
        past += stage().unscaledFrameTime();
        show(std::max(0.0f, past / motionOf(present_).seconds));
    }
}

void Entrance::show(float part) {
    auto& motion = motionOf(present_);
    auto& rect = object()->rect;
    rect.shift = ease(motion.curve, motion.from, Vec2(), part);
    rect.swell = ease(motion.curve, motion.size, 1.0f, part);
    alpha_ = present_ == Way::Pop ? 1 : std::min(part, 1.0f);  // a window comes with its shade, which fades in
}

void Entrance::shape(Element& element) const {
    element.alpha *= alpha_;
    if (way == Way::None) return;

    int id = object()->id();
    element.part = isTurned_ ? -id : id;  // another part: the one before fades
}

void comeOneByOne(const std::vector<Ref<Object>>& cells) {
    constexpr size_t most = 12;
    constexpr float pause = 0.02f;  // seconds
    for (size_t i = 0; i < cells.size() && i < most; ++i) {
        auto entrance = cells[i]->getOrAdd<Entrance>();
        entrance->begin(Entrance::Way::Fade, float(i) * pause);
    }
}

}  // namespace pelagor
