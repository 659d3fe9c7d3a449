/*
 * Shows a long list through a small set of cell objects, which are handed to whichever entries
 * come into sight. measure works out the cell size, the cells per line and the content's length;
 * placeOf and positionOf turn an index into coordinates from these, so it has to run before them.
 * show frees the cells that are out of sight, then fills those in sight through provideData. While
 * busy_ is set, show returns at once, which keeps it from running inside itself or during a
 * measurement.
 */
#include "engine/screens/recycling_list.h"

#include "base/log.h"
#include "engine/objects/object_files.h"
#include "engine/objects/stage.h"
#include "engine/screens/entrance.h"

namespace pelagor {

const Fields RecyclingList::fields{
    {"content", &RecyclingList::content}, {"horizontal", &RecyclingList::horizontal},
    {"vertical", &RecyclingList::vertical}, {"cell", &RecyclingList::cell}, {"columns", &RecyclingList::columns},
    {"gap", &RecyclingList::gap},
};

Ref<Object> RecyclingList::makeCell() {
    if (!pattern_) {
        pattern_ = findChild(content, cell, Among::All);
        pattern_->setOn(false);
    }
    if (!pattern_) pattern_ = stage().assets.load<Object>(cell);

    auto made = stage().instantiate(pattern_.get(), content);
    if (!made) return {};

    // placeOf counts from the content's upper left corner, so the cell is anchored there.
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
    float room = along(size, !horizontal);
    float& wide = along(cellSize_, !horizontal);
    // With room 1000, gap 16 and wide 300 this gives int(984 / 316) = 3. Filling is then 984 / 3 -
    // 16 = 312, below 300 * 1.35 = 405, so the cells become 312 wide.
    sideBySide_ = columns ? columns : std::max(1, int((room - gap) / (wide + gap)));

    constexpr float widest = 1.35f;  // for a cell that wants 1
    float filling = (room - gap) / float(sideBySide_) - gap;
    if (sideBySide_ == 1 || filling < wide * widest) wide = filling;
    start_ = {gap, gap};
    along(start_, !horizontal) = (room - float(sideBySide_) * (wide + gap) + gap) / 2;

    Vec2 whole = size;
    int lines = (total_ + sideBySide_ - 1) / sideBySide_;
    along(whole, horizontal) = gap + float(lines) * (along(cellSize_, horizontal) + gap);
    // Should setView move the content, setContentPosition must neither forget from_ nor show cells
    // halfway through. The old value is put back because refill may have set the flag already.
    bool wasBusy = std::exchange(busy_, true);
    setView(size, whole);
    busy_ = wasBusy;
}

Box RecyclingList::placeOf(int index) const {
    Vec2 at{float(index % sideBySide_), float(index / sideBySide_)};
    if (horizontal) std::swap(at.x, at.y);
    return {start_ + at * (cellSize_ + Vec2{gap, gap}), cellSize_};
}

Vec2 RecyclingList::positionOf(int index) const {
    // start_ includes one gap along the list, so taking it off puts cell 0 at offset 0 and keeps a
    // gap in sight before the first line.
    Vec2 at = placeOf(index).corner - Vec2{gap, gap};
    Vec2 to = content->rect.position;  // which stays as it is across the list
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
    // A new shape can change the cells per line, and with them the place of from_. The base method
    // is called because the override would reset from_ to -1.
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

std::pair<int, int> RecyclingList::inSight() const {
    Vec2 from{-content->rect.position.x, content->rect.position.y};
    Vec2 to = from + view().size;
    Vec2 pitch = cellSize_ + Vec2{gap, gap};

    int firstLine = int(along(from, horizontal) / along(pitch, horizontal));
    int endLine = int(std::ceil((along(to, horizontal) - gap) / along(pitch, horizontal)));
    return {std::max(0, firstLine * sideBySide_), std::min(total_, endLine * sideBySide_)};
}

void RecyclingList::show(bool again) {
    if (!content || cellSize_ == Vec2{} || busy_) return;

    busy_ = true;
    forgetEnded(cells_);
    auto [first, end] = inSight();
    // This comes before the filling, so that showCell can reuse what is freed. Entries beyond a
    // lowered total go here too, as end is at most total_.
    for (auto& cell : cells_) {
        bool isOutOfSight = cell.index < first || cell.index >= end;
        if (cell.index < 0 || !isOutOfSight) continue;
        cell.index = -1;
        cell.object->setOn(false);
    }

    for (int i = first; i < end; ++i)
        if (!showCell(i, again)) break;
    busy_ = false;
}

// False when there is no cell for it, and none can be made.
bool RecyclingList::showCell(int index, bool again) {
    auto known = std::ranges::find(cells_, index, &Cell::index);
    bool isKnown = known != cells_.end();
    Cell* cell = isKnown ? &*known : freeCell();
    if (!cell) return false;

    cell->index = index;
    // A copy of the reference, since a listener that calls refresh can change cells_ and leave the
    // pointer stale.
    Ref<Object> object = cell->object;
    Box place = placeOf(index);
    object->rect.position = Vec2{place.center().x, -place.center().y};
    object->rect.sizeDelta = object->rect.laid.size = cellSize_;
    // An entry that keeps its cell is placed again, but its listener is asked only by refill and
    // refresh.
    if (isKnown && !again) return true;

    object->setOn(true);  // the listener that fills it may hide it, and never shows it again
    guarded("ProvideData", [&] { provideData(object, index); });
    return true;
}

RecyclingList::Cell* RecyclingList::freeCell() {
    auto free = std::ranges::find(cells_, -1, &Cell::index);
    if (free != cells_.end()) return &*free;
    return makeCell() ? &cells_.back() : nullptr;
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
    // Through the base method, as the override would forget from_ and run show(false) just before
    // show(true).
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
        // The target is worked out anew each frame, so a changed layout is followed. At 600 units
        // a second, a frame of 0.02 seconds moves 12 units.
        Vec2 now = content->rect.position, to = positionOf(index);
        float step = speed * stage().unscaledFrameTime();
        setContentPosition(moveTowards(Vec3(now), Vec3(to), step).xy());
        if (content->rect.position == to) co_return;
        co_await nextFrame();
    }
}

}  // namespace pelagor
