/*
 * These parts hold content still where it fits, show marks where more of it lies beyond an end,
 * and let a sideways list rest on pages. For the pages, CalculateSnapList works out the resting
 * places, lateUpdate pulls the content to the nearest one when nothing drags it, and goBy and
 * GoToIndex start a glide to a chosen one. Both ways of moving go through step and moveContent,
 * which also reports the page.
 */
#include "ui/parts/scroll_extras.h"

#include "engine/objects/space.h"
#include "engine/objects/stage.h"

#include <algorithm>
#include <cmath>

namespace pelagor {

// ---- what fits stays ----

void ScrollRect_ElasticClamped::setContentPosition(Vec2 position) {
    Vec2 own = content->rect.sizeDelta, room = view().size;
    Vec2 offset = offsetAfter(position - content->rect.position);
    // Where the content is no longer than the view, the offset is added back at once; longer
    // content goes to the base unchanged.
    if (horizontal && own.x <= room.x) position.x += offset.x;
    if (vertical && own.y <= room.y) position.y += offset.y;
    ScrollView::setContentPosition(position);
}

// ---- more beyond the ends ----

const Fields ScrollBoundary::fields{FIELDS(ScrollBoundary, obj_Min, obj_Max)};

void ScrollBoundary::lateUpdate() {
    constexpr float nearly = 0.01f;
    auto along = [this](Vec2 v) { return scrollRect_->horizontal ? v.x : v.y; };
    bool isLonger = along(ownRect(*scrollRect_->content).size) > along(ownRect(*object()).size);
    float at = along(scrollRect_->position());
    // The margin keeps a mark from showing for a rest too small to see: at 0.995 the end counts as
    // reached. Content that fits shows neither mark.
    show(isLonger && at > nearly, isLonger && at < 1 - nearly);
}

void ScrollBoundary::show(bool min, bool max) {
    obj_Min->setOn(min);
    obj_Max->setOn(max);
}

// ---- pages ----

const Fields HorizontalScrollSnap::fields{FIELDS(HorizontalScrollSnap, Btn_Next, Btn_Prev)};

void HorizontalScrollSnap::created() {
    bool isSideways = scrollRect_ && scrollRect_->horizontal && !scrollRect_->vertical;
    if (!isSideways || !content()->get<HorizontalLayoutGroup>()) return setOn(false);

    on(Btn_Next->OnClick, &HorizontalScrollSnap::NextCell);
    on(Btn_Prev->OnClick, &HorizontalScrollSnap::PrevCell);
}

void HorizontalScrollSnap::CalculateSnapList() {
    // The sizes read below come from the layout, so it has to be settled first.
    rebuildNow(content());
    snaps_.clear();

    float all = ownRect(*content()).size.x;
    float hidden = all - ownRect(*object()).size.x;
    float gap = content()->get<HorizontalLayoutGroup>()->spacing;
    // There is one gap fewer than cells, so one is added: five cells of 100 with gaps of 10 are
    // 540 long, and (540 + 10) / 5 is 110. In a view of 300, 240 stay hidden, which takes three
    // steps of 80, and the last page ends exactly at the content's end.
    float cell = (all + gap) / float(content()->children().size());
    int steps = hidden > 0 ? int(std::ceil(hidden / cell)) : 0;
    // snaps_ stays empty when all is visible; that means position 0 and page -1 to the callers.
    if (steps == 0) return;

    distance_ = hidden / float(steps);
    for (int page = 0; page <= steps; ++page) snaps_.push_back(float(-page) * distance_);
}

// Needs a filled snaps_. Halfway between 0 and -80 both are 40 away, and the smaller value, -80,
// wins.
std::size_t HorizontalScrollSnap::nearest(float x) const {
    auto distance = [x](float snap) { return std::pair(std::abs(snap - x), snap); };  // equally near: the further page
    auto best = std::ranges::min_element(snaps_, {}, distance);
    return std::size_t(best - snaps_.begin());
}

float HorizontalScrollSnap::calculateTargetPositionX(int offsetIndex) {
    CalculateSnapList();
    // Further pages lie at smaller x, hence the minus. Going beyond an end finds the end page
    // again, as it is the nearest.
    return snaps_.empty() ? 0 : snaps_[nearest(place() - distance_ * float(offsetIndex))];
}

void HorizontalScrollSnap::moveContent(float x) {
    content()->rect.position.x = x;
    OnShowPage(snaps_.empty() ? -1 : int(nearest(x)));
}

void HorizontalScrollSnap::step(float target, float& speed) {
    float x = damped(place(), target, speed, scrollRect_->elasticity, stage().unscaledFrameTime());
    // Below this speed the content is put exactly on the target, which is why place() can be
    // compared with it by ==.
    if (std::abs(speed) < 1) speed = 0;
    moveContent(speed == 0 ? target : x);
}

void HorizontalScrollSnap::OnEndDrag(PointerData&) {
    // Read before the scroll view is stopped; lateUpdate carries this speed on into the snap.
    velocity_ = scrollRect_->velocity.x;
    scrollRect_->stop();
    dragging_ = false;
}

void HorizontalScrollSnap::lateUpdate() {
    float target = calculateTargetPositionX(0);
    if (dragging_ || (target == place() && velocity_ == 0)) return;
    step(target, velocity_);
}

void HorizontalScrollSnap::goBy(int pages) {
    velocity_ = 0;
    goToPosition(calculateTargetPositionX(pages));
}

void HorizontalScrollSnap::GoToIndex(int index) {
    CalculateSnapList();
    if (snaps_.empty()) return;

    int last = int(snaps_.size()) - 1;
    auto page = std::size_t(std::clamp(index, 0, last));
    goToPosition(snaps_[page]);
}

void HorizontalScrollSnap::goToPosition(float x) {
    stopRoutines();
    start(glide(x));
}

Routine HorizontalScrollSnap::glide(float target) {
    // Reports the page even if the content is already in place and the loop never runs.
    moveContent(place());
    for (float speed = 0; !dragging_ && place() != target;) {
        step(target, speed);
        if (speed == 0) co_return;
        co_await nextFrame();
    }
}

}  // namespace pelagor
