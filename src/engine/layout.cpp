/*
 * Computes sizes from the bottom up and places from the top down. preferredSize() asks the
 * children, linesOf() sets them in lines and columnsOf() stacks the lines in columns; arrange()
 * then does the same for the real room, shrinks what is too big and goes on into each child.
 * layOut() starts this for a stale root, rebuildNow() for a single object. Objects placed by hand
 * or lying on a canvas stay out of the lines.
 */
#include "engine/layout.h"

#include "engine/controls.h"
#include "engine/object.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace pelagor {

constexpr float gap = 20, pad = 32, widest = 1400;

// ---- sizes ----

// Windows on a canvas lie over each other, each in the middle; all else stands in reading order.
static bool lies(const Object& o) { return o.name().starts_with("ui") && o.parent()->get<Canvas>(); }
// Both measuring and arranging ask this, so the two agree on which children take up room.
static bool flows(const Object& o) { return o.isOn() && !o.rect.placed && !lies(o); }

// sizes[i] belongs to objects[i]; size is the whole line with its gaps.
struct Line { std::vector<Object*> objects; std::vector<Vec2> sizes; Vec2 size; };

// Neighbours that are both Button or both Toggle share a line, a Lead takes the next object onto
// its own, and Alone starts a new line unless a Lead or a row precedes it.
enum class Role { Alone, Button, Toggle, Lead };
// Button and Toggle are asked first, so one that also has an Image doesn't count as a Lead.
static Role roleOf(const Object& o) {
    if (o.get<Button>()) return Role::Button;
    if (o.get<Toggle>()) return Role::Toggle;
    bool lead = o.children().empty() && (o.name().starts_with("txtTitle_") || (o.get<Image>() && !o.get<InputField>()));
    return lead ? Role::Lead : Role::Alone;
}

static std::vector<Line> linesOf(Object& o, float maxWidth) {
    std::vector<Line> lines;
    auto place = o.get<Place>();
    bool row = place && place->row;
    Role last = Role::Alone;
    for (auto& child : o.children()) {
        if (!flows(*child)) continue;
        Vec2 size = preferredSize(*child, maxWidth);
        Role role = roleOf(*child);
        // Width limits even a row. With maxWidth 600, a title of 200 and a field of 300 need 200 +
        // 20 + 300 = 520 and share a line; another 100 in a row would make 640 and starts a new
        // one.
        bool joins = !lines.empty() && (row || last == Role::Lead || (role == last && role != Role::Alone)) &&
                     lines.back().size.x + gap + size.x <= maxWidth;
        if (!joins) lines.emplace_back();
        auto& line = lines.back();
        line.size = {line.size.x + size.x + (joins ? gap : 0), std::max(line.size.y, size.y)};
        line.objects.push_back(child.get());
        line.sizes.push_back(size);
        last = role;
    }
    return lines;
}

// column[i] is the column of lines[i], and widths has one entry per column.
struct Columns { std::vector<Line> lines; std::vector<int> column; std::vector<float> widths; Vec2 size; };

static Columns columnsOf(Object& o, float maxWidth, float maxHeight) {
    Columns c{linesOf(o, maxWidth), {}, {}, {}};
    float y = 0;
    for (auto& line : c.lines) {
        // With maxHeight 200 and lines of 72, the second ends at 92 + 72 = 164 and fits; the third
        // would end at 184 + 72 = 256 and opens a new column.
        if (c.widths.empty() || y + line.size.y > maxHeight) { c.widths.push_back(0); y = 0; }
        c.column.push_back(static_cast<int>(c.widths.size()) - 1);
        c.widths.back() = std::max(c.widths.back(), line.size.x);
        y += line.size.y + gap;
        c.size.y = std::max(c.size.y, y - gap);
    }
    for (float w : c.widths) c.size.x += w + (c.size.x > 0 ? 2 * gap : 0);
    return c;
}

static float topOf(const Object& o) { auto place = o.get<Place>(); return place ? place->top : pad; }

// The first rule that applies wins: a size set in Place, then the children that flow, then the
// kind of control. Image comes last of the kinds, as the others may carry one too.
Vec2 preferredSize(Object& o, float maxWidth) {
    if (auto place = o.get<Place>(); place && place->size != Vec2{}) return place->size;
    bool holds = std::any_of(o.children().begin(), o.children().end(), [](auto& c) { return flows(*c); });
    if (holds) {
        bool panel = bool(o.get<Image>());
        Vec2 inner = columnsOf(o, maxWidth - 2 * pad, screenSize.y - 4 * pad).size;
        return panel ? inner + Vec2{2 * pad, topOf(o) + pad} : inner;
    }
    auto text = o.get<Text>();
    Vec2 size = text ? text->preferred(maxWidth) : Vec2{};
    // A text 100 wide gives 164 and is raised to 180; one of 150 gives 214.
    if (o.get<Button>()) return {size.x < 40 ? 72 : std::max(180.0f, size.x + 2 * pad), 72};  // a single sign makes a square
    if (o.get<InputField>()) return {480, 64};
    if (o.get<Toggle>()) return {size.x + 72, 56};
    if (o.get<Image>()) return {96, 96};
    return size;
}

// ---- places ----

static void stand(Object& o, Vec2 topLeft, Vec2 size) {
    // Layout counts y down from the top and the rect counts it up, hence the minus: {40, 100}
    // becomes {40, -100}.
    o.rect.anchorMin = o.rect.anchorMax = {0, 1};
    o.rect.pivot = {0, 1};
    o.rect.position = {topLeft.x, -topLeft.y};
    o.rect.sizeDelta = size;
}

static void arrange(Object& o, Vec2 size) {
    // Children outside the lines are arranged within the whole size. One whose anchors differ
    // stretches with its parent, so its sizeDelta is left alone.
    for (auto& child : o.children()) {
        if (!child->isOn() || flows(*child)) continue;
        bool fills = child->rect.anchorMin != child->rect.anchorMax;
        if (!fills) child->rect.sizeDelta = preferredSize(*child, widest);
        arrange(*child, child->rect.in({{}, size}).size);
    }
    bool panel = bool(o.get<Image>());
    float margin = panel ? pad : 0, top = panel ? topOf(o) : 0;
    auto c = columnsOf(o, std::min(size.x, widest) - 2 * margin, size.y - top - margin);
    // Also keeps the divisions below from a content size of zero when nothing flows.
    if (c.lines.empty()) return;
    // Never enlarges. Content of 1000 by 900 in a room of 1000 by 600 gets 600 / 900, about 0.67,
    // in both directions.
    float shrink = std::min({1.0f, (size.x - 2 * margin) / c.size.x, (size.y - top - margin) / c.size.y});
    Vec2 at{(size.x - c.size.x * shrink) / 2, top + (size.y - top - margin - c.size.y * shrink) / 2};
    float y = at.y, x = at.x;
    for (size_t i = 0; i < c.lines.size(); ++i) {
        // A new column begins right of the last one, two gaps further, and at the top again.
        if (i && c.column[i] != c.column[i - 1]) { x += (c.widths[static_cast<size_t>(c.column[i - 1])] + 2 * gap) * shrink; y = at.y; }
        auto& line = c.lines[i];
        auto text = line.objects.front()->get<Text>();
        // The first object decides for its line: only a text that isn't centred keeps it at the
        // column's left edge.
        bool centred = !text || text->align == Align::Center;
        float dx = centred ? (c.widths[static_cast<size_t>(c.column[i])] - line.size.x) / 2 * shrink : 0;
        for (size_t k = 0; k < line.objects.size(); ++k) {
            Vec2 s = line.sizes[k];
            // Only the position is shrunk here. The size stays full and rect.fit carries the
            // scale, so the children are arranged in the unshrunk size.
            stand(*line.objects[k], {x + dx, y + (line.size.y - s.y) / 2 * shrink}, s);
            line.objects[k]->rect.fit = shrink;
            arrange(*line.objects[k], s);
            dx += (s.x + gap) * shrink;
        }
        y += (line.size.y + gap) * shrink;
    }
}

// Looks for words anywhere in the text, and a direction not named means the middle: "top left"
// gives {0, 1}, "bottom" {0.5, 0}. The pivot equals the anchor, so the object's own corner meets
// that of its parent.
void placeAt(Object& o, std::string_view where) {
    auto says = [&](const char* word) { return where.find(word) != std::string_view::npos; };
    o.rect.placed = true;
    if (says("fill")) { o.rect.anchorMin = {0, 0}; o.rect.anchorMax = {1, 1}; return; }
    Vec2 at{says("left") ? 0.0f : says("right") ? 1.0f : 0.5f, says("bottom") ? 0.0f : says("top") ? 1.0f : 0.5f};
    o.rect.anchorMin = o.rect.anchorMax = o.rect.pivot = at;
}

// Marking it as placed takes it out of the lines; otherwise the next arrange() would overwrite the
// position.
void moveTo(Object& o, Vec2 position) { o.rect.placed = true; o.rect.position = position; }

void layOut(Object& root) {
    if (!root.isOn() || !root.stale_) return;
    root.rect.anchorMin = {0, 0};
    root.rect.anchorMax = {1, 1};
    arrange(root, screenSize);
    // Cleared only after arranging, and only among active objects.
    eachBelow(&root, Among::Active, [](Object& o) { o.stale_ = false; });
}

// Works whether or not the object is stale, and gives it its preferred size first, since arrange()
// sets only what is below it.
void rebuildNow(Object* o) { if (o) { o->rect.sizeDelta = preferredSize(*o, widest); arrange(*o, o->rect.sizeDelta); } }

}  // namespace pelagor
