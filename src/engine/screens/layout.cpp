#include "engine/screens/layout.h"

#include "base/json.h"
#include "base/numbers.h"
#include "base/text.h"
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
const Fields Placement::fields{
    {"size", &Placement::size}, {"least", &Placement::least}, {"lay", &Placement::lay},
    {"columns", &Placement::columns}, {"gap", &Placement::gap}, {"pad", &Placement::pad},
    {"grow", &Placement::grow}, {"edge", &Placement::edge}, {"body", &Placement::body},
};
const Fields AspectFitter::fields{{"ratio", &AspectFitter::ratio}};

// ---- who takes part ----

static bool isMoved(const Rect& rect) { return !rect.laid.once && rect.position != Vec2{}; }  // before its first layout
static bool isInMiddle(const Rect& rect) {
    constexpr Vec2 middle{0.5f, 0.5f};
    return rect.anchorMin == middle && rect.anchorMax == middle;
}
static bool isAnchored(const Rect& rect) { return rect.placed || isMoved(rect) || !isInMiddle(rect); }

// Screens on a canvas lie over each other, each in the middle, unless they have an edge to stand at.
static bool lies(const Object& o) {
    auto edge = o.get<Placement>()->edge;
    if (edge.x || edge.y || !o.name().starts_with("ui")) return false;
    return o.parent() && o.parent()->get<Canvas>() && allAbove<Canvas>(o.parent()).size() == 1;
}

bool takesPart(const Object& child) { return child.isOn() && !isAnchored(child.rect) && !lies(child); }
static bool hasContent(const Object& o) {
    return std::ranges::any_of(o.children(), [](auto& child) { return takesPart(*child); });
}

// ---- sizes ----

constexpr float longestLine = 1000;  // of a text that may choose

static bool isScrolled(const Object& o) { return o.parent() && o.parent()->get<ScrollView>(); }

static bool reachesScreenEdge(const Object& o) {
    if (o.get<Canvas>()) return true;
    bool fillsParent = o.rect.anchorMin == Vec2{0, 0} && o.rect.anchorMax == Vec2{1, 1};
    return fillsParent && o.parent() && o.parent()->get<Canvas>();
}

// Free space between a box's edge and what it holds.
static float padOf(const Object& o) {
    float chosen = o.get<Placement>()->pad;
    if (chosen >= 0) return chosen;
    if (isScrolled(o)) return 16;

    auto image = o.get<Image>();
    bool isBare = !image || image->sprite->empty();
    if (isBare) return reachesScreenEdge(o) ? 24 : 0;
    if (o.get<Control>()) return 14;

    auto frame = theme().frame(sprites().find(image->sprite).frame);
    return frame ? frame->pad : FrameStyle().pad;
}

static Vec2 sizeOfButton(Vec2 words) {
    constexpr float thumb = 96;  // nothing that is pressed is much smaller
    bool isSign = words.x < 40;
    return {isSign ? thumb : std::max(220.0f, words.x + 64), thumb};
}

static Vec2 ownSize(const Object& o, Vec2 room) {
    auto text = o.get<Text>();
    Vec2 words = text ? text->preferred(std::min(room.x, longestLine)) : Vec2{};

    if (o.get<Button>()) return sizeOfButton(words);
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
        isReading_ = place->lay == Lay::Reading;
        isWide_ = !isReading_ || isScrolled(o);

        for (int x : {-1, 0, 1})
            for (int y : {-1, 0, 1}) at(x, y).how = y ? Part::Row : Part::Column;
        auto others = fillEdges();
        if (!others.empty()) middle() = laid(place->lay, others, place->columns, place->gap);
        if (isScrolled(o)) stackToggles();
    }
    Vec2 grow() const { return grow_; }
    bool isTight() const { return isTight_; }

    Vec2 measure(Vec2 room) {
        struct Level { Level() { ++depth; } ~Level() { --depth; } } level;
        inner_ = room - Vec2{pad_, pad_} * 2;
        measureEdges();
        measureMiddle();
        addUp();
        return size_ + Vec2{pad_, pad_} * 2;
    }

    // An object that gets the size that it asked for is measured in the same room as then, because all sizes in it are
    // known already.
    void place(Vec2 size, const Rect::Laid& asked) {
        Vec2 room = size == asked.natural ? roomIn(object_, asked.room) : size;
        measure(room);

        inner_ = size - Vec2{pad_, pad_} * 2;
        fit_ = std::min({1.0f, inner_.x / std::max(size_.x, 1.0f), inner_.y / std::max(size_.y, 1.0f)});
        inner_ = inner_ / std::max(fit_, 0.01f);

        for (int y : {-1, 1}) placeStrip(y);
        Box between{{left_ - inner_.x / 2, bottom_ - inner_.y / 2}, roomBetween()};
        for (int x : {-1, 1}) placeSide(x, between);
        placeMiddle(between);
    }

private:
    static constexpr float gap = 20;
    static inline int depth = 0;

    Part& at(int x, int y) { return parts_[size_t(4 + x + 3 * y)]; }  // -1 is left and bottom, 0 the middle
    Part& middle() { return at(0, 0); }
    Vec2 roomBetween() const { return inner_ - Vec2{left_ + right_, top_ + bottom_}; }

    std::vector<Object*> fillEdges() {  // and returns what is left for the middle
        std::vector<Object*> others;
        for (auto& child : object_.children()) {
            if (!takesPart(*child)) continue;

            auto edge = child->get<Placement>()->edge;
            if (edge.x || edge.y) at(int(edge.x), int(edge.y)).parts.push_back({.object = child.get()});
            else others.push_back(child.get());
        }
        return others;
    }

    void stackToggles() {  // in a menu that scrolls they stand one below the other
        for (auto& line : middle().parts) {
            bool holdsToggles = line.how == Part::Grid && line.parts[0].object->get<Toggle>();
            if (holdsToggles) line.columns = 1;
        }
    }

    // ---- sizes ----

    void measureEdges() {
        for (auto& part : parts_)
            if (&part != &middle()) part.measure(inner_);

        top_ = withGap(stripHeight(1));
        bottom_ = withGap(stripHeight(-1));
        left_ = withGap(at(-1, 0).size.x);
        right_ = withGap(at(1, 0).size.x);
    }

    void measureMiddle() {
        Vec2 room = roomBetween();
        middle().measure(room);

        // Only the outermost tries several columns, or else the tries of all levels would multiply.
        bool isTooHigh = middle().size.y > room.y + 1 && !middle().grow.y;
        if (depth == 1 && isReading_ && isTooHigh) middle() = inColumns(middle(), room);
    }

    void addUp() {
        size_.x = std::max({middle().size.x + left_ + right_, stripLength(1), stripLength(-1)});
        size_.y = std::max({middle().size.y, at(-1, 0).size.y, at(1, 0).size.y}) + top_ + bottom_;
        for (auto& part : parts_) grow_ = larger(grow_, part.grow);

        // What takes the room that is left makes do with little, too.
        bool isTooWide = grow_.x > 0 && size_.x > inner_.x;
        bool isTooHigh = grow_.y > 0 && size_.y > inner_.y;
        if (isTooWide) size_.x = inner_.x;
        if (isTooHigh) size_.y = inner_.y;
        isTight_ = isTooWide || isTooHigh || std::ranges::any_of(parts_, &Part::tight);
    }

    // How much room a strip takes: a gap comes with it if there is anything in the middle.
    float withGap(float thick) { return thick > 0 && !middle().parts.empty() ? thick + gap : thick; }

    // Of the strip at the top or bottom.
    float stripHeight(int y) { return std::max({at(-1, y).size.y, at(0, y).size.y, at(1, y).size.y}); }
    float stripLength(int y) {
        float left = at(-1, y).size.x, right = at(1, y).size.x;
        float own = at(0, y).size.x;  // this stays in the middle
        float wider = std::max(left, right);

        if (own > 0) return own + (wider > 0 ? 2 * (wider + gap) : 0);
        return left + right + (left > 0 && right > 0 ? gap : 0);
    }

    // ---- places ----

    void placeStrip(int y) {
        auto &left = at(-1, y), &right = at(1, y);
        float high = stripHeight(y);
        float low = y < 0 ? -inner_.y / 2 : inner_.y / 2 - high;
        left.place({{-inner_.x / 2, low}, {left.size.x, high}}, fit_);
        right.place({{inner_.x / 2 - right.size.x, low}, {right.size.x, high}}, fit_);

        auto& own = at(0, y);
        float from = -own.size.x / 2, wide = own.size.x;
        if (own.grow.x > 0) {
            auto taken = [](const Part& corner) { return corner.size.x > 0 ? corner.size.x + gap : 0; };
            from = -inner_.x / 2 + taken(left);
            wide = inner_.x / 2 - taken(right) - from;
        }
        own.place({{from, low}, {wide, high}}, fit_);
    }

    void placeSide(int x, const Box& between) {
        auto& side = at(x, 0);
        float left = x < 0 ? -inner_.x / 2 : inner_.x / 2 - side.size.x;
        float high = side.grow.y > 0 ? between.size.y : side.size.y;
        side.place({{left, between.center().y - high / 2}, {side.size.x, high}}, fit_);
    }

    void placeMiddle(const Box& between) {
        Vec2 size = between.size;
        if (!isWide_ && grow_.x <= 0) size.x = std::min(size.x, middle().size.x);
        if (grow_.y <= 0) size.y = std::min(size.y, middle().size.y);
        middle().place({between.center() - size * 0.5f, size}, fit_);
    }

    const Object& object_;
    float pad_, fit_ = 1;
    bool isTight_ = false;
    bool isReading_ = true;  // the children stand in reading order, as nothing else was chosen
    bool isWide_ = false;    // they get the whole width, even what they don't need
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

// A size that isn't the one given last was chosen by code.
static void noteChosenSize(Rect& rect) {
    auto& laid = rect.laid;
    Vec2 span = rect.anchorMax - rect.anchorMin;
    if (!span.x && rect.sizeDelta.x != laid.size.x) laid.fixed.x = rect.sizeDelta.x;
    if (!span.y && rect.sizeDelta.y != laid.size.y) laid.fixed.y = rect.sizeDelta.y;
    laid.size = rect.sizeDelta;
}

// Whether its lines would break elsewhere with more room.
static bool isBroken(const Text& text, float room) {
    float inside = room - text.margins->left - text.margins->right;
    return room < longestLine && text.laidOut(inside).widest <= room;
}

static Vec2 measured(Object& o, Vec2 room) {
    auto& laid = o.rect.laid;
    laid.grow = {};
    if (auto arranger = o.get<Arranger>()) {
        Vec2 size = arranger->preferred(room);
        laid.grow = arranger->grows();
        laid.isTight = true;
        return size;
    }
    if (hasContent(o)) {
        Content content(o);
        Vec2 size = content.measure(room);
        laid.grow = content.grow();
        laid.isTight = content.isTight();
        return size;
    }

    Vec2 size = ownSize(o, room);
    auto text = o.get<Text>();
    laid.isTight = text && isBroken(*text, room.x);
    return size;
}

Vec2 preferredSize(Object& o, Vec2 room) {
    auto& laid = o.rect.laid;
    if (isKnown(o, room)) return laid.natural;

    noteChosenSize(o.rect);
    Vec2 size = measured(o, roomIn(o, room));

    auto place = o.get<Placement>();
    auto& edge = place->edge;
    float& growsAlongEdge = edge.y ? laid.grow.x : laid.grow.y;
    if (edge.along > 0) growsAlongEdge = 1;
    laid.grow = larger(laid.grow, place->grow);
    laid.natural = orElse(chosenSize(o), larger(place->least, size));
    laid.room = room;
    laid.pass = pass;
    return laid.natural;
}

// ---- places ----

static void give(Object& o, Vec2 size) {
    o.rect.sizeDelta = size;
    o.rect.laid.size = size;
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

static Vec2 sizeAlone(Object& o, Vec2 parent) {
    bool isWindow = o.get<PressStop>() && isInMiddle(o.rect);
    float margin = isWindow ? 48 : 0;
    Vec2 room = parent - Vec2{margin, margin} * 2;
    Vec2 span = o.rect.anchorMax - o.rect.anchorMin;
    Vec2 stretched = span * parent + o.rect.sizeDelta;
    Vec2 size = preferredSize(o, {span.x ? stretched.x : room.x, span.y ? stretched.y : room.y});

    constexpr float narrowest = 560;
    if (isWindow && !o.get<Placement>()->size->x) size.x = std::max(size.x, narrowest);
    if (!isScreen(parent) || o.children().empty()) return size;

    Vec2 most = roomIn(o, room);  // what it holds shrinks rather than leave the screen
    return {std::min(size.x, most.x), std::min(size.y, most.y)};
}

// Lays out an element that code or the asset put somewhere, or that lies over the others: as large as it likes, or
// stretched between its anchors.
static void layAlone(Object& o, Vec2 parent) {
    auto& rect = o.rect;
    Vec2 span = rect.anchorMax - rect.anchorMin;
    if (auto fitter = o.get<AspectFitter>()) {
        float wide = std::max(parent.x, parent.y * fitter->ratio);
        Vec2 covering{wide, wide / fitter->ratio};
        give(o, covering - span * parent);
    } else if (span.x == 0 || span.y == 0) {
        Vec2 size = sizeAlone(o, parent);
        give(o, {span.x ? rect.sizeDelta.x : size.x, span.y ? rect.sizeDelta.y : size.y});
    }

    arrangeIn(o, span * parent + rect.sizeDelta);
}

void arrangeIn(Object& o, Vec2 size) {
    bool isSameSize = o.rect.laid.inner == size;
    bool wasStale = o.freshen();
    if (!wasStale && isSameSize) return;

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
    constexpr std::string_view known[] = {"left", "right", "top", "bottom", "fill", "center"};
    auto words = split(where, " ");
    for (auto& word : words) {
        bool isKnown = std::ranges::count(known, word) || parseNumber<float>(word);
        if (!isKnown) throw DataError("not a place: " + std::string(where));
    }

    auto says = [&](std::string_view word) { return float(std::ranges::count(words, word)); };
    return {says("right") - says("left"), says("top") - says("bottom"), says("fill")};
}

// ---- whole screens ----

static void layOut(Object& o) {
    if (!o.isOn() || !o.stale()) return;

    if (auto canvas = o.get<Canvas>()) {
        bool isInWorld = canvas->mode == Canvas::Mode::World;
        Vec2 size = isInWorld ? preferredSize(o, screenSize) : ownRect(o).size;
        give(o, size);
        return arrangeIn(o, size);
    }

    o.freshen();
    for (auto& child : o.children()) layOut(*child);
}

static void touchAllCanvases() {
    for (auto& scene : stage().scenes())
        for (auto& root : scene->roots)
            for (auto& canvas : allBelow<Canvas>(root.get())) canvas->touch();
}

void layOutScreens() {
    static Vec2 before;
    Vec2 screen = stage().input.screen;
    if (screen != before) touchAllCanvases();
    before = screen;

    ++pass;
    for (auto& scene : stage().scenes())
        for (auto& root : scene->roots) layOut(*root);
}

void rebuildNow(Object* o) {
    if (!o) return;

    ++pass;
    if (isScrolled(*o)) {
        auto parent = o->parent();
        return parent->get<ScrollView>()->arrange(parent->rect.laid.inner);
    }

    Vec2 room = o->parent() ? o->parent()->rect.laid.inner : Vec2{};
    layAlone(*o, room == Vec2{} ? screenSize : room);
}

}  // namespace pelagor
