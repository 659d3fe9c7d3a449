/*
 * Turns a flat list of children into a tree of parts, which are single objects, rows, columns and
 * grids, and then sizes and places that tree. measure() goes down with the room there is and adds
 * up sizes on the way back; place() goes down again and hands out boxes. Placing relies on the
 * size, cell, across and lead that measuring left in each part, so a tree is measured first, and
 * again whenever its room changes.
 */
#include "engine/screens/reading_order.h"

#include "engine/screens/controls.h"

#include <algorithm>
#include <cmath>

namespace pelagor {

// ---- what belongs together ----

namespace {

// The order counts: standsInRows() takes everything from Icon on.
enum class Role { Other, Field, Caption, Words, Icon, Button, Toggle, Card, Panel };

// The first test that fits decides, so a button with a picture and texts inside is still a button.
// An image whose children are all hidden or placed elsewhere counts as an icon.
Role roleOf(const Object& o) {
    if (o.get<Button>()) return Role::Button;
    if (o.get<Toggle>()) return Role::Toggle;
    if (o.get<Control>()) return Role::Field;
    if (o.get<Arranger>()) return Role::Other;

    bool holds = std::ranges::any_of(o.children(), [](auto& child) { return takesPart(*child); });
    if (o.get<Image>() && !holds) return Role::Icon;
    if (o.get<Image>()) return o.name().starts_with("ui_") ? Role::Card : Role::Panel;
    if (holds || !o.get<Text>()) return Role::Other;
    return o.name().starts_with("txtTitle_") ? Role::Caption : Role::Words;
}

bool standsInRows(Role role) { return role >= Role::Icon; }  // several of them stand side by side

class Reader {
public:
    void add(Object& o) {
        Role role = roleOf(o);
        Part one{.object = &o};
        bool joinsItsLike = standsInRows(role) && role == last_;
        // The group was opened by the first of its kind, so a second button lands in the grid of
        // the first, even when that grid stands behind a caption.
        if (joinsItsLike) {
            end().parts.push_back(one);
            return;
        }

        if (role == Role::Panel) one = {.how = Part::Row, .parts = {one}, .panels = true};
        else if (standsInRows(role)) one = {.how = Part::Grid, .parts = {one}};

        // Only an unbroken run of texts stays beside the picture; anything else in between ends
        // it.
        bool isBesidePicture = role == Role::Words && (last_ == Role::Icon || endsWithTexts_);
        if (isBesidePicture) addBesidePicture(one);
        else addLine(one, role);

        endsWithTexts_ = isBesidePicture;
        last_ = role;
    }
    Part whole() { return std::move(whole_); }

private:
    void addBesidePicture(const Part& text) {
        if (endsWithTexts_) {
            end().parts.push_back(text);
            return;
        }

        Part texts{.how = Part::Column, .parts = {text}, .gap = 6};
        Part& picture = end();
        // The group of pictures becomes the first part of a new row in its own place: an icon and
        // two texts end as a row of a grid and a column.
        picture = {.how = Part::Row, .parts = {picture, texts}};
    }

    void addLine(const Part& one, Role role) {
        auto& lines = whole_.parts;
        bool followsCaption = last_ == Role::Caption && role != Role::Caption;
        // A second field under one caption gets a line with an empty part where the caption would
        // be, so that both fields begin at the same distance from the left.
        bool sharesCaption = last_ == Role::Field && role == Role::Field && lines.back().caption;
        Part gap;

        if (followsCaption) lines.back().parts.push_back(one);
        else if (sharesCaption) lines.push_back({.how = Part::Row, .parts = {gap, one}, .caption = true});
        else if (role == Role::Caption) lines.push_back({.how = Part::Row, .parts = {one}, .caption = true});
        else lines.push_back(one);
    }

    // The innermost group that the last object stands in.
    Part& end() {
        Part* part = &whole_.parts.back();
        while (!part->parts.empty() && part->parts.back().how != Part::One) part = &part->parts.back();
        return *part;
    }

    Part whole_{.how = Part::Column};
    Role last_ = Role::Other;
    bool endsWithTexts_ = false;  // the last line, beside a picture
};

}  // namespace

Part inReadingOrder(const std::vector<Object*>& children) {
    Reader reader;
    for (auto* child : children) reader.add(*child);
    return reader.whole();
}

Part laid(Lay lay, const std::vector<Object*>& children, int columns, float gap) {
    // The entry for Reading is only a filler, as inReadingOrder() replaces the whole part.
    constexpr Part::How ways[] = {Part::Column, Part::Row, Part::Column, Part::Grid};  // in the order of Lay
    Part whole{.how = ways[size_t(lay)]};
    if (lay == Lay::Reading) whole = inReadingOrder(children);
    else for (auto* child : children) whole.parts.push_back({.object = child});

    whole.columns = columns;
    whole.full = lay == Lay::Grid;
    whole.gap = gap;
    return whole;
}

// Spreads the lines over as many columns as it takes when none is much higher than `high`.
static Part columnsOf(const Part& lines, float high) {
    Part row{.how = Part::Row, .gap = lines.gap * 2, .panels = true};
    float filled = 0;
    for (auto& line : lines.parts) {
        // With lines of 100, a gap of 20 and a height of 220, two lines share a column (120 + 100)
        // and the third starts another (240 + 100). The 1 absorbs rounding, and a line that is too
        // high by itself still gets a column.
        bool startsColumn = row.parts.empty() || filled + line.size.y > high + 1;
        if (startsColumn) {
            row.parts.push_back({.how = Part::Column, .gap = lines.gap});
            filled = 0;
        }

        row.parts.back().parts.push_back(line);
        filled += line.size.y + lines.gap;
    }
    return row;
}

Part inColumns(Part lines, Vec2 room) {
    constexpr int most = 4;
    for (int count = 2; count <= most; ++count) {
        float gaps = lines.gap * 2 * float(count - 1);
        // Lines are measured at the width of one column, since wrapped texts get higher there: a
        // room of 1000 with a gap of 20 gives two columns of 480.
        lines.measure({(room.x - gaps) / float(count), room.y});

        float step = std::max(lines.gap, 1.0f);
        // Begins with the height of evenly filled columns and adds a little until the lines need
        // no more than `count` of them. The step is at least 1, so the search also ends without a
        // gap.
        for (float high = lines.size.y / float(count); high <= room.y; high += step) {
            Part row = columnsOf(lines, high);
            if (int(row.parts.size()) > count) continue;

            row.measure(room);
            // Set after measure(), which clears it.
            row.tight = true;
            return row;
        }
    }

    // The attempts above left sizes for narrow columns.
    lines.measure(room);
    return lines;
}

// ---- sizes ----

static float& along(Vec2& v, bool down) { return down ? v.y : v.x; }
static float along(const Vec2& v, bool down) { return down ? v.y : v.x; }

static bool isControl(const Part& part) { return part.how == Part::One && part.object && part.object->get<Control>(); }
static bool isPicture(const Part& part) {
    if (part.how != Part::One) return false;
    return !part.object || (part.object->children().empty() && !part.object->get<Text>());
}
static bool hasOwnWidth(const Part& part) {  // that code or its file has chosen
    return part.how == Part::One && part.object && chosenSize(*part.object).x > 0;
}
static bool givesWay(const Part& part) {  // when a row is too long
    return part.how == Part::Grid ? part.parts.size() > 1 : !isControl(part) && !isPicture(part);
}

void Part::measure(Vec2 room) {
    size = grow = {};
    tight = false;
    if (how == One) measureOne(room);
    else if (how == Grid) measureGrid(room);
    else if (how == Row) measureRow(room);
    else measureColumn(room);
}

void Part::measureOne(Vec2 room) {
    if (!object) return;
    size = preferredSize(*object, room);
    grow = object->rect.laid.grow;
    tight = object->rect.laid.isTight;
}

void Part::measureColumn(Vec2 room) {
    // Comes first, because each row needs its lead to know what is left for its other parts.
    alignCaptions(room);
    for (auto& part : parts) part.measure(room);
    addUp();
}

// Each part gets an equal share; what doesn't need all of it leaves the rest to the others.
static void shareOut(std::vector<Part*> sharers, Vec2 room) {
    constexpr float narrowest = 80;
    while (!sharers.empty()) {
        float share = std::max(narrowest, room.x / float(sharers.size()));
        std::vector<Part*> wanting;
        for (auto* part : sharers) {
            // Three parts in 600 are tried at 200 each. If one is content with 100, the other two
            // are tried again at 250. Each round settles at least one part or ends the search;
            // because of the narrowest share, the row may still be longer than its room.
            part->measure({share, room.y});
            if (part->tight) wanting.push_back(part);
            else room.x -= part->size.x;
        }

        if (wanting.size() == sharers.size()) return;
        sharers = std::move(wanting);
    }
}

void Part::measureRow(Vec2 room) {
    float free = room.x - gap * float(parts.size() - 1);
    std::vector<Part*> sharers;
    for (auto& part : parts) {
        if (givesWay(part) && !leads(part)) {
            sharers.push_back(&part);
            continue;
        }
        part.measure(room);
        free -= leads(part) ? lead : part.size.x;
    }

    shareOut(sharers, {free, room.y});
    addUp();
}

bool Part::leads(const Part& part) const { return how == Row && lead > 0 && &part == &parts[0]; }

void Part::alignCaptions(Vec2 room) {
    // Captions of 80 and 120 both get a lead of 120, so what follows them lines up. An empty
    // caption measures 0 and takes the same lead.
    float widest = 0;
    for (auto& line : parts) {
        if (line.how != Row || !line.caption) continue;
        Part& caption = line.parts[0];
        caption.measure(room);
        widest = std::max(widest, caption.size.x);
    }

    for (auto& line : parts)
        if (line.caption) line.lead = widest;
}

void Part::addUp() {
    size = grow = {};
    bool down = how == Column;
    float sum = 0;
    for (auto& part : parts) {
        if (leads(part)) part.size.x = lead;

        bool isFirst = &part == &parts[0];
        sum += along(part.size, down);
        if (!isFirst) sum += gap;
        size = larger(size, part.size);
        grow = larger(grow, part.grow);
        tight |= part.tight;
    }
    // The loop has kept the largest size in both directions; along the line the sum replaces it.
    along(size, down) = sum;
}

void Part::measureGrid(Vec2 room) {
    if (parts.empty()) return;

    cell = {};
    for (auto& part : parts) {
        part.measure(room);
        cell = larger(cell, part.size);
        tight |= part.tight;
    }

    across = columns ? columns : fittingAcross(room.x);
    tight |= !columns && across < int(parts.size());
    float lines = std::ceil(float(parts.size()) / float(across));
    size = {float(across) * (cell.x + gap) - gap, lines * (cell.y + gap) - gap};
}

// Cells in a line: as many as there is room for, or so many that all lines are about equally long.
int Part::fittingAcross(float room) const {
    float count = float(parts.size());
    float most = std::max(1.0f, std::floor((room + gap) / (cell.x + gap)));
    if (full) return int(std::min(most, count));

    // Four cells where three would fit need two lines, and so stand two and two instead of three
    // and one.
    float lines = std::ceil(count / most);
    return int(std::ceil(count / lines));
}

// ---- places ----

static Box cut(const Box& box, float left, float top, Vec2 size) {  // of a box, from its upper left corner
    // Heights count upward from the lower left corner, so the distance from the top is taken off
    // the upper edge.
    return {{box.corner.x + left, box.corner.y + box.size.y - top - size.y}, size};
}

void Part::place(const Box& box, float fit) const {
    if (how == One) placeOne(box, fit);
    else if (how == Grid) placeGrid(box, fit);
    else placeLine(box, fit);
}

void Part::placeOne(const Box& box, float fit) const {
    if (!object) return;

    // These stay as large as measured, in the middle of their box, unless they grow; texts and
    // containers fill the box.
    bool keepsSize = isControl(*this) || isPicture(*this) || hasOwnWidth(*this);
    Vec2 filled = box.size;
    if (keepsSize && !grow.x) filled.x = std::min(filled.x, size.x);
    if (keepsSize && !grow.y) filled.y = std::min(filled.y, size.y);
    stand(*object, {box.center() - filled * 0.5f, filled}, fit);
}

void Part::placeGrid(const Box& box, float fit) const {
    bool isList = columns == 1;  // its cells are as wide as the box
    Vec2 each{isList ? box.size.x : cell.x, cell.y};
    float left = isList ? 0 : std::max(0.0f, (box.size.x - size.x) / 2);
    // In a box that is too small the grid begins at the upper left corner and runs over the other
    // edges.
    float top = std::max(0.0f, (box.size.y - size.y) / 2);

    for (int i = 0; i < int(parts.size()); ++i) {
        auto& part = parts[size_t(i)];
        int column = i % across, line = i / across;
        Box own = cut(box, left + float(column) * (cell.x + gap), top + float(line) * (cell.y + gap), each);
        // Goes past placeOne(), which would keep the control's own size: here all buttons of a
        // grid become equally large.
        if (isControl(part)) stand(*part.object, own, fit);
        else part.place(own, fit);
    }
}

// The parts that share the free room of a row equally when none of them grows: its texts.
std::vector<const Part*> Part::takers() const {
    std::vector<const Part*> all;
    if (how != Row || panels) return all;

    for (auto& part : parts) {
        bool mayWiden = givesWay(part) && !leads(part) && !hasOwnWidth(part);
        if (part.how != Grid && mayWiden) all.push_back(&part);
    }
    return all;
}

void Part::placeLine(const Box& box, float fit) const {
    bool down = how == Column;
    float free = along(box.size - size, down);
    // Free room is shared by growth times size: parts of 100 and 300 that both grow by 1 get 50
    // and 150 of a free 200. When room is missing, `free` is below 0 and they shrink in the same
    // proportion. The 1 lets an empty part grow too.
    auto weight = [&](const Part& part) { return along(part.grow, down) * std::max(1.0f, along(part.size, down)); };
    float weights = 0;
    for (auto& part : parts) weights += weight(part);

    bool nobodyGrows = weights == 0;
    auto takers = nobodyGrows ? this->takers() : std::vector<const Part*>();
    // Only a row in which nothing takes the free room moves to the middle. Columns begin at the
    // top, and rows with a caption at the left, or their captions would no longer line up.
    bool isCentered = nobodyGrows && !down && takers.empty() && !caption;
    float from = isCentered ? std::max(0.0f, free / 2) : 0;

    for (auto& part : parts) {
        float extra = weights > 0 ? free * weight(part) / weights : 0;
        if (std::ranges::count(takers, &part)) extra = free / float(takers.size());

        Vec2 own = box.size;
        along(own, down) = std::max(0.0f, along(part.size, down) + extra);
        // Panels side by side are as high as the row; other parts keep their height and stand in
        // its middle.
        if (!down && !panels && part.grow.y == 0) own.y = std::min(own.y, part.size.y);

        Vec2 at = down ? Vec2{0, from} : Vec2{from, (box.size.y - own.y) / 2};
        part.place(cut(box, at.x, at.y, own), fit);
        from += along(own, down) + gap;
    }
}

}  // namespace pelagor
