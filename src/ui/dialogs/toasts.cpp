/*
 * Runs three kinds of notices as routines that move and fade by unscaled frame time, so a changed
 * time scale doesn't slow them. Two take their messages from a queue: one moves up to three
 * notices through a list of positions, the other shows one, fades it, and destroys its object once
 * the queue is empty. The third goes round a list until it gets a new one.
 */
#include "ui/dialogs/toasts.h"

#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/screens/layout.h"
#include "ui/root_canvas.h"
#include "ui/user_interface.h"

#include <algorithm>

namespace pelagor {

const Fields MonoUI_Dialog_Center::fields{FIELDS(MonoUI_Dialog_Center, Position, MoveTime, Ease, SpaceTime)};
const Fields MonoUI_Dialog_System::fields{FIELDS(MonoUI_Dialog_System, WaitTime, OutTime, OutEase, SpaceTime)};
const Fields MonoUI_Dialog_Marquee::fields{FIELDS(MonoUI_Dialog_Marquee, MoveSpeed, SpaceTime)};

// ---- notices that rise ----

void MonoUI_Dialog_Center::ShowDialog(const std::string& message) {
    TheOnly<MonoUI_Dialog_Center>()->queue_.push_back(message);
}

bool MonoUI_Dialog_Center::IsShowing() const {
    return std::ranges::any_of(slots_, [](auto& slot) { return slot.object->isOn(); });
}

// The object needs a child for each slot, and the first child of that one must carry the Text.
void MonoUI_Dialog_Center::created() {
    for (int i = 0; auto& slot : slots_) {
        slot.object = childAt(object(), i++);
        slot.text = childAt(slot.object, 0)->get<Text>();
        slot.object->setOn(false);
    }
    start(main());
}

Routine MonoUI_Dialog_Center::main() {
    for (;; co_await nextFrame()) {
        if (queue_.empty()) continue;
        object()->moveToFront();
        std::string message = queue_.front();
        queue_.pop_front();
        co_await insert(std::move(message));
        co_await realSeconds(SpaceTime);
    }
}

Routine MonoUI_Dialog_Center::insert(std::string message) {
    enter(message);

    // The last t can lie past MoveTime, so rise(1) afterwards puts the notices exactly on their
    // step.
    for (float t = 0; t < MoveTime + stage().unscaledFrameTime(); t += stage().unscaledFrameTime()) {
        rise(t / MoveTime);
        co_await nextFrame();
    }
    rise(1);

    for (auto& slot : slots_)
        if (slot.object->isOn()) slot.positionID = above(slot.positionID);
}

void MonoUI_Dialog_Center::enter(const std::string& message) {
    size_t last = Position.size() - 1;
    auto isFree = [last](auto& slot) {
        bool isAtTop = slot.positionID == last;  // it has been seen the longest
        return !slot.object->isOn() || isAtTop;
    };
    // With the default values the first notice stands on step 3 after three moves, about 1.5
    // seconds, and would hide after 2. A fourth message therefore takes over its slot while it is
    // still on.
    auto slot = std::ranges::find_if(slots_, isFree);
    if (slot == slots_.end()) return;

    slot->object->setOn(true);
    slot->positionID = 0;
    moveTo(*slot->object, Position[0]);
    slot->text->text = message;

    // A reused slot still has the timer of its old notice, which would hide the new one too early.
    slot->hiding->stop();
    slot->hiding = start(hideLater(*slot));
}

// Moves all notices by this part of the way to their next step.
void MonoUI_Dialog_Center::rise(float part) {
    for (auto& slot : slots_) {
        if (!slot.object->isOn()) continue;
        // On the last step above() returns the same index, so the notice stands still there.
        Vec2 from = Position[slot.positionID], to = Position[above(slot.positionID)];
        moveTo(*slot.object, ease(Ease, from, to, part));
    }
}

Routine MonoUI_Dialog_Center::hideLater(Slot& slot) {
    co_await realSeconds(MoveTime * 4);
    slot.object->setOn(false);
    slot.positionID = 0;
    moveTo(*slot.object, Position[0]);
}

// ---- notices that fade ----

void MonoUI_Dialog_System::ShowDialog(const std::string& message) {
    // Queued before the component is made, because main destroys the object when it finds the
    // queue empty.
    queue_.push_back(message);
    TheOnly<MonoUI_Dialog_System>();
}

void MonoUI_Dialog_System::created() {
    canvasGroup_ = object()->getOrAdd<CanvasGroup>();
    start(main());
}

Routine MonoUI_Dialog_System::main() {
    while (!queue_.empty()) {
        object()->moveToFront();
        txt_message->text = queue_.front();
        queue_.pop_front();
        canvasGroup_->alpha = 1;
        co_await realSeconds(WaitTime);

        for (float t = 0; t < OutTime + stage().unscaledFrameTime(); t += stage().unscaledFrameTime()) {
            canvasGroup_->alpha = ease(OutEase, 1.0f, 0.0f, t / OutTime);
            co_await nextFrame();
        }
        co_await realSeconds(SpaceTime);
    }

    stage().destroy(object());
}

// ---- notices that run by ----

Ref<MonoUI_Dialog_Marquee> MonoUI_Dialog_Marquee::Create(Object* parent) {
    auto banner = LoadScreen(parent, Asset)->getOrAdd<MonoUI_Dialog_Marquee>();
    banner->Hide();
    return banner;
}

void MonoUI_Dialog_Marquee::ShowDialog(std::vector<std::string> messages) {
    datas_ = std::move(messages);
    if (datas_.empty()) return Hide();
    Show();
    // Ends the earlier run, otherwise two routines would move the same text.
    stopRoutines();
    start(main());
}

void MonoUI_Dialog_Marquee::DestroyMe() { stage().destroy(object()); }

Routine MonoUI_Dialog_Marquee::main() {
    constexpr Vec2 outOfSight{4000, 0};
    constexpr float fadingWay = 200;
    auto strip = obj_Mask->parent()->getOrAdd<CanvasGroup>();

    for (size_t i = 0;; i = (i + 1) % datas_.size()) {
        txt_message->text = datas_[i];
        auto& text = *txt_message->object();
        moveTo(text, outOfSight);
        co_await nextFrame();

        // Half of both widths puts a centred text just beyond the mask's edge. A mask of 800 and a
        // text of 400 give 600: the text runs from 600 to -600, in 2 seconds at speed 600, and
        // alpha is 0.5 at 500 and full from 400 inwards.
        float way = (ownRect(*obj_Mask).size.x + txt_message->preferred(unbounded).x) / 2;
        // MoveSpeed.x must be above 0, or the pass never ends.
        for (Vec2 at{way, 0}; at.x > -way; at -= MoveSpeed * stage().unscaledFrameTime()) {
            moveTo(text, at);
            // The bar comes and goes with its message, so that it is never seen empty.
            strip->alpha = std::min(1.0f, (way - std::abs(at.x)) / fadingWay);
            object()->moveToFront();
            co_await nextFrame();
        }

        moveTo(text, {-way, 0});
        strip->alpha = 0;
        co_await realSeconds(SpaceTime);
    }
}

}  // namespace pelagor
