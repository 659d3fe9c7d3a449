#include "engine/screens/reading_order.h"

#include "engine/screens/controls.h"

#include <algorithm>
#include <cmath>

namespace pelagor {

// ---- what belongs together ----

namespace {

enum class Role { Other, Field, Caption, Words, Icon, Button, Toggle, Card, Panel };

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
        if (standsInRows(role)) {
            if (role == last_) {
                end().parts.push_back(one);
                return;
            }
            one = {.how = role == Role::Panel ? Part::Row : Part::Grid, .parts = {one}, .panels = role == Role::Panel};
        }
        bool besidePicture = role == Role::Words && (last_ == Role::Icon || texts_);
        if (besidePicture) {
            if (texts_) end().parts.push_back(one);
            else end() = {.how = Part::Row, .parts = {end(), {.how = Part::Column, .parts = {one}, .gap = 6}}};
        } else if (last_ == Role::Caption && role != Role::Caption) {
            whole_.parts.back().parts.push_back(one);
        } else if (role == Role::Field && last_ == Role::Field && whole_.parts.back().caption) {  // belongs to the same caption
            whole_.parts.push_back({.how = Part::Row, .parts = {{}, one}, .caption = true});
        } else if (role == Role::Caption) {
            whole_.parts.push_back({.how = Part::Row, .parts = {one}, .caption = true});
        } else {
            whole_.parts.push_back(one);
        }
        texts_ = besidePicture;
        last_ = role;
    }
    Part whole() { return std::move(whole_); }

private:
    // The innermost group that the last object stands in.
    Part& end() {
        Part* part = &whole_.parts.back();
        while (!part->parts.empty() && part->parts.back().how != Part::One) part = &part->parts.back();
        return *part;
    }

    Part whole_{.how = Part::Column};
    Role last_ = Role::Other;
    bool texts_ = false;  // the last line ends with texts beside a picture
};

}  // namespace

Part inReadingOrder(const std::vector<Object*>& children) {
    Reader reader;
    for (auto* child : children) reader.add(*child);
    return reader.whole();
}

Part laid(Lay lay, const std::vector<Object*>& children, int columns, float gap) {
    constexpr Part::How ways[] = {Part::Column, Part::Row, Part::Column, Part::Grid};  // in the order of Lay
    Part whole{.how = ways[size_t(lay)]};
    if (lay == Lay::Reading) whole = inReadingOrder(children);
    else for (auto* child : children) whole.parts.push_back({.object = child});
    whole.columns = columns;
    whole.full = lay == Lay::Grid;
    whole.gap = gap;
    return whole;
}

Part inColumns(Part lines, Vec2 room) {
    for (int count = 2; count <= 4; ++count) {
        lines.measure({(room.x - lines.gap * 2 * float(count - 1)) / float(count), room.y});
        float high = lines.size.y / float(count);
        while (high <= room.y) {
            Part row{.how = Part::Row, .gap = lines.gap * 2, .panels = true};
            float filled = 0;
            for (auto& line : lines.parts) {
                if (row.parts.empty() || filled + line.size.y > high + 1) {
                    row.parts.push_back({.how = Part::Column, .gap = lines.gap});
                    filled = 0;
                }
                row.parts.back().parts.push_back(line);
                filled += line.size.y + lines.gap;
            }
            if (int(row.parts.size()) <= count) {
                row.measure(room);
                row.tight = true;
                return row;
            }
            high += std::max(lines.gap, 1.0f);
        }
    }
    lines.measure(room);
    return lines;
}

// ---- sizes ----

static float& along(Vec2& v, bool down) { return down ? v.y : v.x; }
static float along(const Vec2& v, bool down) { return down ? v.y : v.x; }
static Vec2 larger(Vec2 a, Vec2 b) { return {std::max(a.x, b.x), std::max(a.y, b.y)}; }

static bool isControl(const Part& part) { return part.how == Part::One && part.object && part.object->get<Control>(); }
static bool isPicture(const Part& part) {
    return part.how == Part::One && (!part.object || (part.object->children().empty() && !part.object->get<Text>()));
}
static bool hasOwnWidth(const Part& part) {  // somebody chose it
    return part.how == Part::One && part.object && chosenSize(*part.object).x > 0;
}
static bool givesWay(const Part& part) {  // when a row is too long
    return part.how == Part::Grid ? part.parts.size() > 1 : !isControl(part) && !isPicture(part);
}

void Part::measure(Vec2 room) {
    size = grow = {};
    tight = false;
    if (how == One) {
        if (!object) return;
        size = preferredSize(*object, room);
        grow = object->rect.laid.grow;
        tight = object->rect.laid.isTight;
    } else if (how == Grid) {
        measureGrid(room);
    } else if (how == Row) {
        measureRow(room);
    } else {
        alignCaptions(room);
        for (auto& part : parts) part.measure(room);
        addUp();
    }
}

// Each part gets an equal share; what doesn't need all of it leaves the rest to the others.
void Part::measureRow(Vec2 room) {
    float free = room.x - gap * float(parts.size() - 1);
    std::vector<Part*> soft;
    for (auto& part : parts) {
        if (givesWay(part) && !leads(part)) {
            soft.push_back(&part);
            continue;
        }
        part.measure(room);
        free -= leads(part) ? lead : part.size.x;
    }
    while (!soft.empty()) {
        float share = std::max(80.0f, free / float(soft.size()));
        std::vector<Part*> wanting;
        for (auto* part : soft) {
            part->measure({share, room.y});
            if (part->tight) wanting.push_back(part);
            else free -= part->size.x;
        }
        if (wanting.size() == soft.size()) break;
        soft = std::move(wanting);
    }
    addUp();
}

bool Part::leads(const Part& part) const { return how == Row && lead > 0 && &part == &parts[0]; }

void Part::alignCaptions(Vec2 room) {
    float widest = 0;
    for (auto& part : parts)
        if (part.how == Row && part.caption) {
            part.parts[0].measure(room);
            widest = std::max(widest, part.parts[0].size.x);
        }
    for (auto& part : parts)
        if (part.caption) part.lead = widest;
}

void Part::addUp() {
    size = grow = {};
    bool down = how == Column;
    for (auto& part : parts) {
        if (leads(part)) part.size.x = lead;
        float sum = along(size, down) + along(part.size, down) + (&part == &parts[0] ? 0 : gap);
        size = larger(size, part.size);
        grow = larger(grow, part.grow);
        along(size, down) = sum;
        tight |= part.tight;
    }
}

void Part::measureGrid(Vec2 room) {
    if (parts.empty()) return;
    cell = {};
    for (auto& part : parts) {
        part.measure(room);
        cell = larger(cell, part.size);
        tight |= part.tight;
    }
    float count = float(parts.size()), fit = std::max(1.0f, std::floor((room.x + gap) / (cell.x + gap)));
    across = int(full ? std::min(fit, count) : std::ceil(count / std::ceil(count / fit)));
    if (columns) across = columns;
    tight |= !columns && across < int(parts.size());
    size = {float(across) * (cell.x + gap) - gap, std::ceil(count / float(across)) * (cell.y + gap) - gap};
}

// ---- places ----

static Box cut(const Box& box, float left, float top, Vec2 size) {  // of a box, from its upper left corner
    return {{box.corner.x + left, box.corner.y + box.size.y - top - size.y}, size};
}

void Part::place(const Box& box, float fit) const {
    if (how == One) {
        if (!object) return;
        bool keepsSize = isControl(*this) || isPicture(*this) || hasOwnWidth(*this);
        Vec2 filled = box.size;
        if (keepsSize && !grow.x) filled.x = std::min(filled.x, size.x);
        if (keepsSize && !grow.y) filled.y = std::min(filled.y, size.y);
        stand(*object, {box.center() - filled * 0.5f, filled}, fit);
    } else if (how == Grid) {
        Vec2 each{columns == 1 ? box.size.x : cell.x, cell.y};
        float left = columns == 1 ? 0 : std::max(0.0f, (box.size.x - size.x) / 2), top = std::max(0.0f, (box.size.y - size.y) / 2);
        for (int i = 0; i < int(parts.size()); ++i) {
            Box own = cut(box, left + float(i % across) * (cell.x + gap), top + float(i / across) * (cell.y + gap), each);
            if (isControl(parts[size_t(i)])) stand(*parts[size_t(i)].object, own, fit);
            else parts[size_t(i)].place(own, fit);
        }
    } else {
        placeLine(box, fit);
    }
}

// Who shares the free room of a row in which nobody grows: its texts, all alike.
std::vector<const Part*> Part::takers() const {
    std::vector<const Part*> all;
    if (how == Row && !panels)
        for (auto& part : parts)
            if (part.how != Grid && givesWay(part) && !leads(part) && !hasOwnWidth(part)) all.push_back(&part);
    return all;
}

void Part::placeLine(const Box& box, float fit) const {
    bool down = how == Column;
    float free = along(box.size - size, down), shares = 0, from = 0;
    auto share = [&](const Part& part) { return along(part.grow, down) * std::max(1.0f, along(part.size, down)); };
    for (auto& part : parts) shares += share(part);
    auto takers = shares == 0 ? this->takers() : std::vector<const Part*>();
    if (shares == 0 && !down && takers.empty() && !caption) from = std::max(0.0f, free / 2);
    for (auto& part : parts) {
        Vec2 own = box.size;
        float extra = shares > 0 ? free * share(part) / shares : 0;
        if (std::ranges::count(takers, &part)) extra = free / float(takers.size());
        along(own, down) = std::max(0.0f, along(part.size, down) + extra);
        if (!down && !panels && part.grow.y == 0) own.y = std::min(own.y, part.size.y);
        Vec2 at = down ? Vec2{0, from} : Vec2{from, (box.size.y - own.y) / 2};
        part.place(cut(box, at.x, at.y, own), fit);
        from += along(own, down) + gap;
    }
}

}  // namespace pelagor
