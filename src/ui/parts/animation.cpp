/*
 * Moves one property of an object over time, or several at once for a window. A Property pairs a
 * reader with a maker of writers; Change::run asks for the writer, picks the start value and
 * starts a tween on the component, which writes a value each frame and calls the action at the
 * end. Windows build on this: play starts a motion for each pose set in An_Type, and a separate
 * WaitTime calls the end action once for all of them. StopAllAnimation stops the routines, and
 * with them their actions.
 */
#include "ui/parts/animation.h"

#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/screens/controls.h"
#include "ui/rectangles.h"

namespace pelagor {

// ---- what can move ----

using Vec2Writer = std::function<void(Vec2)>;
using Vec3Writer = std::function<void(Vec3)>;

const Mono_Animation::Property<Vec3> Mono_Animation::position{
    &localPosition, [](Object& o) -> Vec3Writer { return [&o](Vec3 v) { setLocalPosition(o, v); }; }};
// The tween blends the angles as plain numbers, so it doesn't look for the shortest way round.
const Mono_Animation::Property<Vec3> Mono_Animation::angles{
    [](const Object& o) { return o.rotation.euler(); },
    [](Object& o) -> Vec3Writer { return [&o](Vec3 v) { o.rotation = Quat::euler(v); }; }};
const Mono_Animation::Property<Vec3> Mono_Animation::scale{
    [](const Object& o) { return o.scale; },
    [](Object& o) -> Vec3Writer { return [&o](Vec3 v) { o.scale = v; }; }};
const Mono_Animation::Property<Vec2> Mono_Animation::uiPosition{
    [](const Object& o) { return o.rect.position; },
    [](Object& o) -> Vec2Writer { return [&o](Vec2 v) { moveTo(o, v); }; }};
const Mono_Animation::Property<Vec2> Mono_Animation::uiSize{
    [](const Object& o) { return o.rect.sizeDelta; },
    [](Object& o) -> Vec2Writer { return [&o](Vec2 v) { resize(o, v); }; }};

const Mono_Animation::Property<Color> Mono_Animation::color{
    [](const Object& o) { return *o.get<Image>()->color; },
    [](Object& o) -> std::function<void(Color)> {
        auto image = o.get<Image>();
        // An empty writer tells run that there is nothing to move.
        if (!image) return {};
        return [image](Color color) { image->color = color; };
    }};

const Mono_Animation::Property<float> Mono_Animation::alpha{
    [](const Object& o) { return o.get<CanvasGroup>()->alpha; },
    [](Object& o) -> std::function<void(float)> {
        // The groups are gathered once, when the motion starts; those added later aren't faded.
        auto groups = allBelow<CanvasGroup>(&o);
        if (groups.empty()) return {};
        return [groups](float alpha) { for (auto& group : groups) group->alpha = alpha; };
    }};

// ---- how it moves ----

// Colours and positions are alike when nobody could tell them apart; single numbers only when they are equal.
static bool alike(float a, float b) { return a == b; }
static bool alike(Vec3 a, Vec3 b) { return length(a - b) < 1e-5f; }
static bool alike(Color a, Color b) {
    Color way = a - b;
    return std::hypot(length(Vec3(way.r, way.g, way.b)), way.a) < 1e-5f;
}

template <class T>
static Routine tween(std::function<void(T)> write, T from, T to, float spendTime, Easing curve,
                     Mono_Animation::Action action) {
    // With a spendTime of 0.1 and frames of 0.04 this writes at 0, 0.4 and 0.8 of the way, then
    // leaves the loop at 0.12. A spendTime of 0 skips the loop, and with it the division.
    for (float t = 0; t < spendTime; t += stage().frameTime()) {
        write(ease(curve, from, to, t / spendTime));
        co_await nextFrame();
    }
    // The loop ends short of the full way, so the exact end value is written here.
    write(to);
    action();
}

template <class T>
Ref<Running> Mono_Animation::Change<T>::run(std::optional<T> from, T to, float spendTime, Easing ease,
                                            const Action& action) const {
    if (!self_->running()) return {};
    auto& object = *self_->object();
    auto write = property_.Writer(object);
    // Has to come before Read, which for a colour goes through the image without checking that
    // there is one.
    if (!write) return {};

    T first = from ? *from : property_.Read(object);
    // Already there: the action is called before this returns, and there is no motion to hand
    // back. With a spendTime of 0 the value is written all the same, which matters for alpha: Read
    // sees one group, while the writer sets all below.
    if (alike(first, to) && spendTime != 0) {
        action();
        return {};
    }
    return self_->start(tween<T>(std::move(write), first, to, spendTime, ease, action));
}
// The body of run is only in this file, so each type that others use has to be instantiated here.
template class Mono_Animation::Change<Vec3>;
template class Mono_Animation::Change<Vec2>;
template class Mono_Animation::Change<Color>;
template class Mono_Animation::Change<float>;

static Routine wait(float waitTime, Mono_Animation::Action action) {
    // The comparison below includes equality, so even a waitTime of 0 lets at least one frame pass
    // before the action.
    double begun = stage().gameTime();
    while (stage().gameTime() <= begun + waitTime) co_await nextFrame();
    action();
}

Ref<Running> Mono_Animation::WaitTime(float waitTime, Action action) {
    return running() ? start(wait(waitTime, std::move(action))) : nullptr;
}

// ---- windows ----

const Fields Mono_Animation_Window::fields{
    FIELDS(Mono_Animation_Window, An_Type, SpendTime, Ease, Show_Position, Hide_Position, Show_Rotation, Hide_Rotation,
           Show_Scale, Hide_Scale, Show_UIPosition, Hide_UIPosition, Show_UIAlphaGroup, Hide_UIAlphaGroup, Show_UISize,
           Hide_UISize)};

void Mono_Animation_Window::play(bool shows, float spendTime) {
    auto move = [&](Enum_Transform_An type, auto& change, auto shown, auto hidden) {
        // Types are bits: an An_Type of 20 moves Scale (4) and UIAlphaGroup (16) only. The start
        // is given explicitly, so a window stopped halfway jumps to the full pose before it moves.
        if (An_Type & type) change(shows ? hidden : shown, shows ? shown : hidden, spendTime, Ease);
    };

    move(Position, Change_Position, Show_Position, Hide_Position);
    move(Rotation, Change_Rotation, Show_Rotation, Hide_Rotation);
    move(Scale, Change_Scale, Show_Scale, Hide_Scale);
    move(UIPosition, Change_UIPosition, Show_UIPosition, Hide_UIPosition);
    move(UIAlphaGroup, Change_UIAlphaGroup, Show_UIAlphaGroup, Hide_UIAlphaGroup);
    move(UISize, Change_UISize, Show_UISize, Hide_UISize);
}

void Mono_Animation_Window::ShowWindow(Action startAction, Action endAction) {
    // Old motions would go on writing beside the new ones. An inactive object has to be switched
    // on first, because run starts nothing on it.
    if (object()->isOn()) StopAllAnimation();
    else object()->setOn(true);
    startAction();

    if (An_Type == None) return;
    play(true, SpendTime);
    // Started once, as several motions may run and each would otherwise call endAction.
    WaitTime(SpendTime, std::move(endAction));
}

void Mono_Animation_Window::HideWindow(Action endAction) {
    // A window that is already off has nothing to hide, and endAction isn't called either.
    if (!object()->isOn()) return;
    StopAllAnimation();

    if (An_Type == None) return;
    play(false, SpendTime);
    WaitTime(SpendTime, std::move(endAction));
}

}  // namespace pelagor
