#include "engine/screens/recycling_list.h"

#include "base/log.h"
#include "engine/objects/object_files.h"
#include "engine/objects/stage.h"
#include "engine/screens/entrance.h"

namespace pelagor {

const Fields RecyclingList::fields{{"content", &RecyclingList::content}, {"horizontal", &RecyclingList::horizontal},
                                   {"vertical", &RecyclingList::vertical},
                                   {"cell", &RecyclingList::cell}, {"columns", &RecyclingList::columns}, {"gap", &RecyclingList::gap}};

Ref<Object> RecyclingList::makeCell() {
    if (!pattern_) {
        pattern_ = findChild(content, cell, Among::All);
        pattern_->setOn(false);
    }
    if (!pattern_) pattern_ = stage().assets.load<Object>(cell);
    auto made = stage().instantiate(pattern_.get(), content);
    if (!made) return {};
    made->rect.anchorMin = made->rect.anchorMax = {0, 1};
    made->setOn(false);
    cells_.push_back({made});
    return made;
}

static void forgetEnded(auto& cells) { std::erase_if(cells, [](auto& cell) { return !cell.object; }); }

// ---- where they stand ----

// Cells are as large as the first one wants to be, and a little wider where that fills the list.
void RecyclingList::measure(Vec2 size) {
    forgetEnded(cells_);
    if (!content || (cells_.empty() && !makeCell())) return;
    cellSize_ = preferredSize(*cells_.front().object, size);
    float room = along(size, !horizontal), &side = along(cellSize_, !horizontal);
    side_ = columns ? columns : std::max(1, int((room - gap) / (side + gap)));
    if (float full = (room - gap) / float(side_) - gap; side_ == 1 || full < side * 1.35f) side = full;
    start_ = {gap, gap};
    along(start_, !horizontal) = (room - float(side_) * (side + gap) + gap) / 2;

    Vec2 whole = size;
    along(whole, horizontal) = gap + float((total_ + side_ - 1) / side_) * (along(cellSize_, horizontal) + gap);
    bool outer = std::exchange(busy_, true);
    setView(size, whole);
    busy_ = outer;
}

Box RecyclingList::placeOf(int index) const {
    Vec2 at{float(index % side_), float(index / side_)};
    if (horizontal) std::swap(at.x, at.y);
    return {start_ + at * (cellSize_ + Vec2{gap, gap}), cellSize_};
}

Vec2 RecyclingList::positionOf(int index) const {
    Vec2 at = placeOf(index).corner - Vec2{gap, gap}, to = content->rect.position;  // which stays as it is across the list
    if (horizontal) to.x = -at.x;
    else to.y = at.y;
    return to + offsetAfter(to - content->rect.position);
}

Vec2 RecyclingList::preferred(Vec2 room) {
    if (view().size == Vec2{}) measure(room);
    Vec2 few = (cellSize_ + Vec2{gap, gap}) * 3 + Vec2{gap, gap};
    return {std::min(few.x, room.x), std::min(few.y, room.y)};
}

void RecyclingList::arrange(Vec2 size) {
    bool isReshaped = size != view().size;
    measure(size);
    if (isReshaped && from_ >= 0) ScrollView::setContentPosition(positionOf(from_));
    show(false);
    if (content) content->freshen();
    for (auto& cell : cells_)
        if (cell.index >= 0 && cell.object) arrangeIn(*cell.object, cellSize_);
}

// ---- who shows what ----

void RecyclingList::setContentPosition(Vec2 position) {
    if (!busy_ && position != content->rect.position) from_ = -1;
    ScrollView::setContentPosition(position);
    show(false);
}

void RecyclingList::show(bool again) {
    if (!content || cellSize_ == Vec2{} || busy_) return;
    busy_ = true;
    forgetEnded(cells_);
    Vec2 from{-content->rect.position.x, content->rect.position.y}, to = from + view().size, pitch = cellSize_ + Vec2{gap, gap};
    int first = std::max(0, int(along(from, horizontal) / along(pitch, horizontal)) * side_);
    int end = std::min(total_, int(std::ceil((along(to, horizontal) - gap) / along(pitch, horizontal))) * side_);
    for (auto& cell : cells_)
        if (cell.index >= 0 && (cell.index < first || cell.index >= end)) {
            cell.index = -1;
            cell.object->setOn(false);
        }
    for (int i = first; i < end; ++i) {
        auto cell = std::ranges::find(cells_, i, &Cell::index);
        bool asks = again || cell == cells_.end();
        if (cell == cells_.end()) cell = std::ranges::find(cells_, -1, &Cell::index);
        if (cell == cells_.end()) {
            if (!makeCell()) break;
            cell = cells_.end() - 1;
        }
        cell->index = i;
        Ref<Object> object = cell->object;
        Box place = placeOf(i);
        object->rect.position = Vec2{place.center().x, -place.center().y};
        object->rect.sizeDelta = object->rect.laid.size = cellSize_;
        if (!asks) continue;
        object->setOn(true);  // whoever fills it may hide it, and never shows it again
        guarded("ProvideData", [&] { provideData(object, i); });
    }
    busy_ = false;
}

void RecyclingList::refill(int from) {
    if (view().size == Vec2{}) {  // it was made a moment ago
        busy_ = true;
        layOutScreens();
        busy_ = false;
    }
    measure(view().size);
    stop();
    from_ = from;
    if (content) ScrollView::setContentPosition(positionOf(from));
    show(true);
    comeOneByOne(cells());
}

void RecyclingList::refresh() {
    measure(view().size);
    show(true);
}

std::vector<Ref<Object>> RecyclingList::cells() const {
    std::vector<Ref<Object>> used;
    for (auto& cell : cells_)
        if (cell.index >= 0 && cell.object) used.push_back(cell.object);
    return used;
}

void RecyclingList::scrollTo(int index, float speed) {
    stop();
    gliding_->stop();
    gliding_ = start(glide(index, speed));
}

void RecyclingList::moveTo(float part) { setPosition(horizontal ? Vec2{part, 1} : Vec2{0, 1 - part}); }

Routine RecyclingList::glide(int index, float speed) {
    while (content && !dragging()) {
        Vec2 now = content->rect.position, to = positionOf(index);
        setContentPosition(moveTowards(Vec3(now), Vec3(to), speed * stage().unscaledFrameTime()).xy());
        if (content->rect.position == to) co_return;
        co_await nextFrame();
    }
}

}  // namespace pelagor
