/*
 * Leads a component through its life and tells it of each change once. create() enlists it with
 * the stage, settle() compares what should run with what does, and end() closes it for good. Timed
 * calls are routines that the stage runs with the component as their owner, which is how they are
 * found again to be stopped.
 */
#include "engine/objects/component.h"

#include "base/log.h"
#include "engine/objects/stage.h"
#include "engine/screens/controls.h"

#include <algorithm>

namespace pelagor {

// The host is set before the constructor runs and is taken only once, so a component made next
// doesn't land on the same object by mistake.
Component::Component() : object_(Hosting::current) { Hosting::current = nullptr; }

void Component::complain(const char* what) const { logCaught((object_->name() + ": " + what).c_str()); }

// ---- its life ----

void Component::create() {
    if (state_ != Made || !object_->active()) return;
    state_ = Created;
    stage().enlist(*this);
    tell("created", &Component::created);
}

void Component::settle() {
    bool runs = state_ == Created && on_ && object_->active();
    if (runs) enable();
    else disable();
}

void Component::enable() {
    // The flag changes before the callback, so an enabled() that leads back here isn't told twice.
    if (std::exchange(running_, true)) return;
    if (!started_) stage().starting_.push_back(this);
    tell("enabled", &Component::enabled);
}

void Component::disable() { if (std::exchange(running_, false)) tell("disabled", &Component::disabled); }

bool Component::end() {
    bool isNews = std::exchange(state_, Ended) == Created;  // first: its own disabled() may switch it on again
    disable();
    if (isNews) tell("destroyed", &Component::destroyed);
    return isNews;
}

void Component::setOn(bool on) {
    on_ = on;
    settle();
}

void Component::remove() {
    // Either callback may bring about the end of this component. The reference is then none, and
    // no member may be touched any more.
    Ref<Component> self = this;
    disable();
    if (self) end();
    if (self) stage().destroy(*this);
}

// ---- what takes time ----

Ref<Running> Component::start(Routine routine) {
    return object_->active() ? stage().run(std::move(routine), *this) : nullptr;
}

void Component::stopRoutines() { stage().stopRoutines([this](const Running& r) { return r.owner() == this; }); }

static Routine repeated(Delegate<void()> call, double delay, double interval) {
    auto now = [] { return stage().gameTime(); };
    double due = now() + delay;
    for (;;) {
        co_await seconds(due - now());
        call();
        if (interval <= 0) co_return;
        // Counting from the due time keeps small delays from adding up: with an interval of 1, due
        // at 10 and called at 10.2, the next is 11. Called at 15 instead, it is max(10, 14) + 1 =
        // 15, one call at once, and then 16.
        due = std::max(due, now() - interval) + interval;  // after a long frame it catches up once
    }
}

void Component::schedule(Delegate<void()> then, float delay, float interval) {
    auto running = start(repeated(then, delay, interval));
    // cancel() compares this to tell the timed calls of one component apart.
    running->calls = then;
}

void Component::cancel(const Delegate<void()>& then) {
    stage().stopRoutines([&](const Running& r) { return r.owner() == this && r.calls == then; });
}

// ---- its children ----

std::vector<std::string>& missingChildren() {
    static std::vector<std::string> names;
    return names;
}

static void reportMissing(const std::string& child) {
    auto& all = missingChildren();
    if (!std::ranges::count(all, child)) all.push_back(child);
}

Found Component::child(std::string_view name) const {
    if (!object_) return {};
    auto found = findChild(object_, name, Among::SwitchedOn);
    if (!found) reportMissing(object_->name() + ": " + std::string(name));
    return {found};
}

void Component::listen(std::string_view button, Delegate<void()> then) {
    Ref<Button> found = child(button);
    found->OnClick += std::move(then);
}

void Component::touch() { if (object_) object_->touch(); }

}  // namespace pelagor
