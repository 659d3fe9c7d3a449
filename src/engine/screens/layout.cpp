#include "engine/screens/layout.h"

#include "engine/objects/object_files.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/pictures/sprites.h"
#include "engine/pictures/theme.h"
#include "engine/screens/controls.h"
#include "engine/screens/reading_order.h"
#include "engine/screens/scroll_view.h"
#include "engine/screens/text_layout.h"

#include <algorithm>
#include <array>

namespace pelagor {

constexpr std::string_view lays[] = {"reading", "row", "column", "grid"};
template <> inline constexpr std::span<const std::string_view> enumValues<Lay> = lays;
template <> inline constexpr Type typeOf<Placement::Edge> = plain<Placement::Edge>(Kind::Floats);
const Fields Placement::fields{{"size", &Placement::size}, {"least", &Placement::least}, {"lay", &Placement::lay},
                               {"columns", &Placement::columns}, {"gap", &Placement::gap}, {"pad", &Placement::pad},
                               {"grow", &Placement::grow}, {"edge", &Placement::edge}, {"body", &Placement::body}};
const Fields AspectFitter::fields{{"ratio", &AspectFitter::ratio}};

// ---- who takes part ----

static bool isMoved(const Rect& rect) { return !rect.laid.once && rect.position != Vec2{}; }  // before its first layout
static bool isAnchored(const Rect& rect) {
    return rect.placed || isMoved(rect) || rect.anchorMin != Vec2{0.5f, 0.5f} || rect.anchorMax != Vec2{0.5f, 0.5f};
}

// Screens on a canvas lie over each other, each in the middle, unless they have an edge to stand at.
static bool lies(const Object& o) {
    auto edge = o.get<Placement>()->edge;
    if (edge.x || edge.y || !o.name().starts_with("ui")) return false;
    return o.parent() && o.parent()->get<Canvas>() && allAbove<Canvas>(o.parent()).size() == 1;
}

bool takesPart(const Object& child) { return child.isOn() && !isAnchored(child.rect) && !lies(child); }
static bool hasContent(const Object& o) { return std::ranges::any_of(o.children(), [](auto& child) { return takesPart(*child); }); }

// ---- sizes ----

constexpr float longestLine = 1000;  // of a text that may choose

static bool isScrolled(const Object& o) { return o.parent() && o.parent()->get<ScrollView>(); }

// Free space between a box's edge and what it holds.
static float padOf(const Object& o) {
    if (float chosen = o.get<Placement>()->pad; chosen >= 0) return chosen;
    if (isScrolled(o)) return 16;
    auto image = o.get<Image>();
    bool fills = o.rect.anchorMin == Vec2{0, 0} && o.rect.anchorMax == Vec2{1, 1};
    bool reachesTheEdge = o.get<Canvas>() || (fills && o.parent() && o.parent()->get<Canvas>());
    if (!image || image->sprite->empty()) return reachesTheEdge ? 24 : 0;  // from the screen's edge
    if (o.get<Control>()) return 14;
    auto frame = theme().frame(sprites().find(image->sprite).frame);
    return frame ? frame->pad : FrameStyle().pad;
}

static Vec2 ownSize(const Object& o, Vec2 room) {
    auto text = o.get<Text>();
    Vec2 words = text ? text->preferred(std::min(room.x, longestLine)) : Vec2{};
    constexpr float thumb = 96;  // nothing that is pressed is much smaller
    if (o.get<Button>()) return {words.x < 40 ? thumb : std::max(220.0f, words.x + 64), thumb};  // a single sign makes a square
    if (o.get<Toggle>()) return {std::max(160.0f, words.x + 64), 80};
    if (o.get<InputField>()) return {480, 80};
    if (o.get<Slider>()) return {360, 40};
    if (text) return words;
    return o.get<Image>() ? Vec2{96, 96} : Vec2{};
}

// In a direction in which nothing was chosen, the other one counts.
static Vec2 orElse(Vec2 chosen, Vec2 other) { return {chosen.x ? chosen.x : other.x, chosen.y ? chosen.y : other.y}; }

Vec2 chosenSize(const Object& o) { return orElse(o.rect.laid.fixed, o.get<Placement>()->size); }

// What it holds is measured in the size that was chosen for it, not in that of its surroundings.
static Vec2 roomIn(const Object& o, Vec2 room) { return orElse(chosenSize(o), room); }

namespace {

// What an element holds: a strip along each edge for what stands there, and the rest between them.
class Content {
public:
    explicit Content(const Object& o) : object_(o), pad_(padOf(o)) {
        auto place = o.get<Placement>();
        std::vector<Object*> rest;
        for (auto& child : o.children()) {
            if (!takesPart(*child)) continue;
            auto edge = child->get<Placement>()->edge;
            if (edge.x || edge.y) at(int(edge.x), int(edge.y)).parts.push_back({.object = child.get()});
            else rest.push_back(child.get());
        }
        for (int x : {-1, 0, 1})
            for (int y : {-1, 0, 1}) at(x, y).how = y ? Part::Row : Part::Column;
        isReading_ = place->lay == Lay::Reading;
        wide_ = !isReading_ || isScrolled(o);
        if (!rest.empty()) middle() = laid(place->lay, rest, place->columns, place->gap);
        if (isScrolled(o))  // a menu: its toggles stand one below the other
            for (auto& line : middle().parts)
                if (line.how == Part::Grid && line.parts[0].object->get<Toggle>()) line.columns = 1;
    }
    Vec2 grow() const { return grow_; }
    bool isTight() const { return tight_; }

    Vec2 measure(Vec2 room) {
        struct Level { Level() { ++depth; } ~Level() { --depth; } } level;
        measureIn(room);
        return size_ + Vec2{pad_, pad_} * 2;
    }

    // With the size that it asked for, it is measured in the same room as then: all sizes in it are known already.
    void place(Vec2 size, const Rect::Laid& asked) {
        measure(size == asked.natural ? roomIn(object_, asked.room) : size);
        inner_ = size - Vec2{pad_, pad_} * 2;
        fit_ = std::min({1.0f, inner_.x / std::max(size_.x, 1.0f), inner_.y / std::max(size_.y, 1.0f)});
        inner_ = inner_ / std::max(fit_, 0.01f);
        for (int y : {-1, 1}) placeStrip(y);
        Box box{{left_ - inner_.x / 2, bottom_ - inner_.y / 2}, inner_ - Vec2{left_ + right_, top_ + bottom_}};
        for (int x : {-1, 1}) {
            auto& side = at(x, 0);
            float high = side.grow.y > 0 ? box.size.y : side.size.y;
            side.place({{x < 0 ? -inner_.x / 2 : inner_.x / 2 - side.size.x, box.center().y - high / 2}, {side.size.x, high}}, fit_);
        }
        Vec2 own = box.size;
        if (!wide_ && grow_.x <= 0) own.x = std::min(own.x, middle().size.x);
        if (grow_.y <= 0) own.y = std::min(own.y, middle().size.y);
        middle().place({box.center() - own * 0.5f, own}, fit_);
    }

private:
    static constexpr float gap = 20;
    static inline int depth = 0;

    void measureIn(Vec2 room) {
        inner_ = room - Vec2{pad_, pad_} * 2;
        for (auto& part : parts_)
            if (&part != &middle()) part.measure(inner_);
        top_ = withGap(std::max({at(-1, 1).size.y, at(0, 1).size.y, at(1, 1).size.y}));
        bottom_ = withGap(std::max({at(-1, -1).size.y, at(0, -1).size.y, at(1, -1).size.y}));
        left_ = withGap(at(-1, 0).size.x);
        right_ = withGap(at(1, 0).size.x);
        Vec2 between = inner_ - Vec2{left_ + right_, top_ + bottom_};
        middle().measure(between);
        // Only the outermost tries several columns, or else the tries of all levels would multiply.
        if (depth == 1 && isReading_ && middle().size.y > between.y + 1 && !middle().grow.y) middle() = inColumns(middle(), between);
        size_ = {std::max({middle().size.x + left_ + right_, stripLength(1), stripLength(-1)}),
                 std::max({middle().size.y, at(-1, 0).size.y, at(1, 0).size.y}) + top_ + bottom_};
        for (auto& part : parts_) grow_ = {std::max(grow_.x, part.grow.x), std::max(grow_.y, part.grow.y)};
        tight_ = std::ranges::any_of(parts_, &Part::tight);
        bool tooWide = grow_.x > 0 && size_.x > inner_.x, tooHigh = grow_.y > 0 && size_.y > inner_.y;
        if (tooWide) size_.x = inner_.x;
        if (tooHigh) size_.y = inner_.y;
        tight_ |= tooWide || tooHigh;
    }

    Part& at(int x, int y) { return parts_[size_t(4 + x + 3 * y)]; }
    Part& middle() { return parts_[4]; }
    float withGap(float thick) const { return thick > 0 && !parts_[4].parts.empty() ? thick + gap : thick; }
    void placeStrip(int y) {
        auto &left = at(-1, y), &own = at(0, y), &right = at(1, y);
        float high = std::max({left.size.y, own.size.y, right.size.y}), low = y < 0 ? -inner_.y / 2 : inner_.y / 2 - high;
        left.place({{-inner_.x / 2, low}, {left.size.x, high}}, fit_);
        right.place({{inner_.x / 2 - right.size.x, low}, {right.size.x, high}}, fit_);
        float from = -own.size.x / 2, wide = own.size.x;
        if (own.grow.x > 0) {
            from = -inner_.x / 2 + (left.size.x > 0 ? left.size.x + gap : 0);
            wide = inner_.x / 2 - (right.size.x > 0 ? right.size.x + gap : 0) - from;
        }
        own.place({{from, low}, {wide, high}}, fit_);
    }
    float stripLength(int y) {  // of the strip at the top or bottom; what stands in its middle stays there
        float left = at(-1, y).size.x, own = at(0, y).size.x, right = at(1, y).size.x, side = std::max(left, right);
        if (own > 0) return own + (side > 0 ? 2 * (side + gap) : 0);
        return left + right + (left > 0 && right > 0 ? gap : 0);
    }

    const Object& object_;
    float pad_, fit_ = 1;
    bool tight_ = false;
    bool isReading_ = true;  // in reading order: nobody said how they should stand
    bool wide_ = false;      // they get the whole width, even what they don't need
    std::array<Part, 9> parts_;
    Vec2 inner_, size_, grow_;
    float top_ = 0, bottom_ = 0, left_ = 0, right_ = 0;
};

}  // namespace

static long pass = 1;  // a size that was measured in this pass isn't measured again

static bool isKnown(const Object& o, Vec2 room) {
    auto& laid = o.rect.laid;
    if ((o.stale() && laid.pass != pass) || o.rect.sizeDelta != laid.size) return false;
    return laid.room == room || (!laid.isTight && laid.natural.x <= room.x && laid.natural.y <= room.y);
}

Vec2 preferredSize(Object& o, Vec2 room) {
    auto& rect = o.rect;
    auto& laid = rect.laid;
    if (isKnown(o, room)) return laid.natural;
    Vec2 span = rect.anchorMax - rect.anchorMin;
    if (!span.x && rect.sizeDelta.x != laid.size.x) laid.fixed.x = rect.sizeDelta.x;  // by code, since the last time
    if (!span.y && rect.sizeDelta.y != laid.size.y) laid.fixed.y = rect.sizeDelta.y;
    laid.size = rect.sizeDelta;

    Vec2 size, inside = roomIn(o, room);
    laid.grow = {};
    if (auto arranger = o.get<Arranger>()) {
        size = arranger->preferred(inside);
        laid.grow = arranger->grows();
        laid.isTight = true;
    } else if (hasContent(o)) {
        Content content(o);
        size = content.measure(inside);
        laid.grow = content.grow();
        laid.isTight = content.isTight();
    } else {
        size = ownSize(o, inside);
        auto text = o.get<Text>();
        auto widest = [&] { return text->laidOut(inside.x - text->margins->left - text->margins->right).widest; };
        laid.isTight = text && inside.x < longestLine && widest() <= inside.x;
    }
    auto place = o.get<Placement>();
    size = orElse(chosenSize(o), {std::max(place->least->x, size.x), std::max(place->least->y, size.y)});
    if (place->edge.along > 0) (place->edge.y ? laid.grow.x : laid.grow.y) = 1;
    laid.grow = {std::max(laid.grow.x, place->grow->x), std::max(laid.grow.y, place->grow->y)};
    laid.room = room;
    laid.natural = size;
    laid.pass = pass;
    return size;
}

// ---- places ----

static void give(Object& o, Vec2 size) {
    o.rect.sizeDelta = o.rect.laid.size = size;
    o.rect.laid.once = true;
}

void stand(Object& o, const Box& box, float fit) {
    Vec2 home = (box.center() + (o.rect.pivot - Vec2{0.5f, 0.5f}) * box.size) * fit;
    o.rect.position += home - o.rect.laid.position;
    o.rect.laid.position = home;
    o.rect.fit = fit;
    give(o, box.size);
    arrangeIn(o, box.size);
}

static bool isScreen(Vec2 size) { return size.x >= screenSize.x && size.y >= screenSize.y; }

// One that code or the asset put somewhere, or that lies over the others: as large as it likes, or stretched between its anchors.
static void layAlone(Object& o, Vec2 parent) {
    auto& rect = o.rect;
    Vec2 span = rect.anchorMax - rect.anchorMin;
    bool window = o.get<PressStop>() && rect.anchorMin == Vec2{0.5f, 0.5f} && rect.anchorMax == rect.anchorMin;
    float margin = window ? 48 : 0;
    if (auto fitter = o.get<AspectFitter>()) {
        float wide = std::max(parent.x, parent.y * fitter->ratio);
        give(o, Vec2{wide, wide / fitter->ratio} - span * parent);
    } else if (span.x == 0 || span.y == 0) {
        Vec2 stretched = span * parent + rect.sizeDelta, room = parent - Vec2{margin, margin} * 2;
        Vec2 own = preferredSize(o, {span.x ? stretched.x : room.x, span.y ? stretched.y : room.y});
        if (window && !o.get<Placement>()->size->x) own.x = std::max(own.x, 560.0f);
        if (isScreen(parent) && !o.children().empty()) {  // what it holds shrinks rather than leave the screen
            Vec2 most = roomIn(o, room);
            own = {std::min(own.x, most.x), std::min(own.y, most.y)};
        }
        give(o, {span.x ? rect.sizeDelta.x : own.x, span.y ? rect.sizeDelta.y : own.y});
    }
    arrangeIn(o, span * parent + rect.sizeDelta);
}

void arrangeIn(Object& o, Vec2 size) {
    bool same = o.rect.laid.inner == size;
    if (!o.freshen() && same) return;
    o.rect.laid.inner = size;
    if (auto arranger = o.get<Arranger>()) return arranger->arrange(size);
    for (auto& child : o.children()) {
        if (!child->isOn() || takesPart(*child)) continue;
        if (isMoved(child->rect)) child->rect.placed = true;
        layAlone(*child, size);
    }
    if (hasContent(o)) Content(o).place(size, o.rect.laid);
}

Placement::Edge Placement::Edge::of(std::string_view where) {
    auto says = [&](const char* word) { return where.find(word) == std::string_view::npos ? 0.0f : 1.0f; };
    return {says("right") - says("left"), says("top") - says("bottom"), says("fill")};
}

// ---- whole screens ----

static void layOut(Object& o) {
    if (!o.isOn() || !o.stale()) return;
    if (auto canvas = o.get<Canvas>()) {
        Vec2 size = canvas->mode != Canvas::Mode::World ? ownRect(o).size : preferredSize(o, screenSize);
        give(o, size);
        return arrangeIn(o, size);
    }
    o.freshen();
    for (auto& child : o.children()) layOut(*child);
}

void layOutScreens() {
    static Vec2 before;
    bool resized = std::exchange(before, stage().input.screen) != before;
    ++pass;
    for (auto& scene : stage().scenes())
        for (auto& root : scene->roots) {
            if (resized)
                for (auto& canvas : allBelow<Canvas>(root.get())) canvas->touch();
            layOut(*root);
        }
}

void rebuildNow(Object* o) {
    if (!o) return;
    ++pass;
    if (isScrolled(*o)) return o->parent()->get<ScrollView>()->arrange(o->parent()->rect.laid.inner);
    Vec2 room = o->parent() ? o->parent()->rect.laid.inner : Vec2{};
    layAlone(*o, room == Vec2{} ? screenSize : room);
}

}  // namespace pelagor
