/*
 * Turns the description of a figure into pixels and paints them, keeping what was drawn. A sitter
 * gathers the meshes of the solid things and the posed model and measures them as the turned eye
 * sees them; from these bounds a crop gives middle and zoom, and the portrait is then laid over
 * its shadow, outlined, cut and faded. `paintFigure` looks for that picture under a key of name
 * and size, and falls back on the last size drawn while a new one isn't ready.
 */
#include "engine/pictures/figures.h"

#include "base/log.h"
#include "base/text.h"
#include "engine/motion/clip_player.h"
#include "engine/objects/object_files.h"
#include "engine/objects/stage.h"
#include "engine/pictures/portrait.h"
#include "engine/pictures/renderers.h"
#include "engine/pictures/retouch.h"
#include "engine/pictures/texture_atlas.h"

#include <cmath>
#include <unordered_map>

namespace pelagor {

const Fields Figure::fields{FIELDS(Figure, model, pose, solid, show, turn, view, ground, edge, fade)};

namespace {

// All that a figure consists of, and how much room it takes as the eye sees it.
class Sitter {
public:
    explicit Sitter(const Figure& figure) {
        // The figure stays where it is and the eye goes around it the opposite way, hence the
        // inverse. Without a turn the eye looks along -z, so that x grows to the left.
        Quat turn = (Quat::euler({figure.turn.y, 0, 0}) * Quat::euler({0, figure.turn.x, 0})).inverse();
        view = {.right = turn * Vec3(-1, 0, 0),
                .up = turn * Vec3(0, 1, 0),
                .forward = turn * Vec3(0, 0, -1),
                .perspective = false};

        // Adding also measures, through `view`, so the view has to be set by now. Its eye is still
        // at the origin: the bounds count from there, and `draw` moves the eye afterwards.
        add(figure.solid, {});
        if (!figure.model.empty()) addModel(figure.model, figure.pose);
    }

    std::vector<Solid> solids;
    View view;
    Bounds whole, head;

private:
    void addModel(const std::string& name, const std::string& pose) {
        auto asset = stage().assets.load<Object>(name);
        if (!asset) return logError("no model is called \"" + name + '"');

        // Posing moves the parts of the model, so it is done to a copy and the loaded asset stays
        // as it was.
        auto model = copyTree(*asset);
        if (!pose.empty()) putInPose(*model, pose);
        add(*model, {});
    }

    static void putInPose(Object& model, const std::string& pose) {
        auto words = split(pose, " ");
        auto* clip = clipNamed(words[0]);
        if (!clip) return;

        // "walk 0.2" shows the clip at 0.2 seconds; "walk" alone, or with something that is no
        // number, shows its start.
        float second = words.size() > 1 ? parseNumber<float>(words[1]).value_or(0) : 0;
        Puppet puppet(model);
        puppet.pose(*clip, second);
        puppet.show();
    }

    void add(const Object& o, const Transform& above) {
        if (isLeftOut(o)) return;

        Transform transform = transformBelow(above, o);
        // Solids from this index on come from this object and what hangs below it, so a hat that
        // is a child of the head counts as part of the head.
        size_t first = solids.size();
        if (auto solid = o.get<SolidRenderer>()) add(solid->shapes, transform);
        for (auto& child : o.children())
            if (child->isOn()) add(*child, transform);

        if (o.name() != "Head") return;
        for (auto& solid : std::span(solids).subspan(first)) head.add(seen(solid));
    }

    void add(const Shapes& shapes, const Transform& transform) {
        if (shapes.empty()) return;

        auto& mesh = shapes.mesh(Detail::Portrait);
        solids.push_back({&mesh, &mesh.materials, transform});
        whole.add(seen(solids.back()));
    }

    Bounds seen(const Solid& solid) const {
        Bounds bounds;
        for (auto& vertex : solid.mesh->vertices) bounds.add(view.own(solid.transform.at(vertex.at)));
        return bounds;
    }
};

// What the picture shows: its middle, and how many pixels a unit has.
struct Crop { Vec2 middle; float zoom; };

// From the hat down, as far as there is room.
Crop cropAtHead(const Figure& figure, const Sitter& sitter, Vec2 size, float line) {
    bool isNear = figure.show == Figure::Show::Head;
    Vec3 head = sitter.head.size();
    // The factors leave room around the head. One of 0.5 x 0.5 units in 100 x 100 pixels gets
    // min(100 / 0.55, 100 / 0.6) = 167 pixels a unit when near, and min(100 / 0.625, 100 / 0.85) =
    // 118 as a bust, which shows more below it.
    float zoom = std::min(size.x / (head.x * (isNear ? 1.1f : 1.25f)), size.y / (head.y * (isNear ? 1.2f : 1.7f)));

    float high = size.y / zoom;
    float above = (line + 0.05f * std::min(size.x, size.y)) / zoom;
    bool fits = sitter.whole.size().y < high;
    // A figure lower than the picture is centered. Of a higher one the top of the head is kept,
    // with the line and a twentieth of the shorter side above it, and the rest is cut off below.
    float middle = fits ? sitter.whole.center().y : sitter.head.high.y + above - high / 2;
    return {{sitter.head.center().x, middle}, zoom};
}

Crop cropAround(const Figure& figure, const Sitter& sitter, Vec2 size, float line) {
    Vec3 whole = sitter.whole.size();
    float floor = figure.ground ? 0.05f * size.y : 0;
    // Both sides keep room for the line and one more pixel. In 100 x 100 pixels with a line of 1.3
    // and a ground, a figure of 1 x 2 units gets min(95.4 / 1, 90.4 / 2) = 45.2.
    float zoom = std::min((size.x - 2 * line - 2) / whole.x, (size.y - 2 * line - 2 - floor) / whole.y);

    Vec2 middle = sitter.whole.center().xy();
    // Puts the lowest point just above the strip for the shadow: here (50 - 5 - 1.3) / 45.2 = 0.97
    // units below the middle, which is 6.3 pixels from the lower edge.
    if (figure.ground) middle.y = sitter.whole.low.y + (size.y / 2 - floor - line) / zoom;
    return {middle, zoom};
}

Crop cropOf(const Figure& figure, const Sitter& sitter, Vec2 size, float line) {
    if (figure.show == Figure::Show::Scene) return {figure.view.xy(), std::min(size.x, size.y) / figure.view.z};

    bool hasFace = sitter.head.size().y > 0.33f * sitter.whole.size().y;  // or else the face is on the body
    return figure.fillsFrame() && hasFace ? cropAtHead(figure, sitter, size, line)
                                          : cropAround(figure, sitter, size, line);
}

}  // namespace

Pixels Figure::draw(int width, int height, float corner) const {
    Sitter sitter(*this);
    Vec2 size{float(width), float(height)};
    // The line grows with the root of the size: at an edge of 1 it is 1.3 pixels for a side of
    // 100, and 2.6 for one of 400.
    float line = edge * 0.13f * std::sqrt(std::min(size.x, size.y));
    auto [middle, zoom] = cropOf(*this, sitter, size, line);

    View& view = sitter.view;
    // The eye stands one unit before the nearest point, so that the whole figure lies in front of
    // it. Without perspective this distance doesn't change the size.
    view.eye = view.right * middle.x + view.up * middle.y + view.forward * (sitter.whole.low.z - 1);
    view.middle = size / 2;
    view.zoom = zoom;
    auto drawn = drawPortrait(sitter.solids, view, size);

    Pixels picture(width, height);
    if (ground) {
        // The shadow lies below the origin, not below the middle of the bounds. Projected places
        // count upwards and pixels downwards, so y is turned over.
        Vec2 feet = view.project(view.own({})).xy();
        float wide = (sitter.whole.size().x * 0.3f + 0.3f) * zoom;
        layShadow(picture, {feet.x, size.y - feet.y}, wide);
    }
    // The figure has to come after its shadow to cover it, and the corners after both, or else
    // shadow and line would stick out of them.
    layOutlined(picture, drawn, line);
    if (fillsFrame()) cutCorners(picture, corner);
    if (fade > 0) fadeOutwards(picture, fade);
    return picture;
}

// Under which name each figure was drawn last. While a new size is being made, that one is stretched.
struct LastSizes : std::unordered_map<std::string, std::string> {};

static const TextureRegion* lastSize(const std::string& figure, Vec2 size) {
    auto* known = onCard<TextureAtlas>().find(onCard<LastSizes>()[figure]);
    if (!known) return nullptr;

    constexpr float likeness = 0.1f;  // of their shapes
    // Compares width to height: 200 x 100 may be stretched to 100 x 50, as 2 * 0.5 - 1 is 0, but
    // not to 100 x 60, where 0.2 is too much.
    bool isAlike = std::abs(float(known->width) / float(known->height) * size.y / size.x - 1) < likeness;
    return isAlike ? known : nullptr;
}

// Whether a scene can be drawn now. Scenes consist of so much that another thread makes their meshes; until then the
// painter shows what was there before.
static bool isPrepared(const Painter& painter, const Figure& figure, const std::string& key) {
    if (painter.shows() == Painter::Shows::Still) return true;
    return onCard<TextureAtlas>().find(key) || figure.solid.hasMesh(Detail::Portrait);
}

static void recolor(Pixels& picture, const Material& material) {
    for (auto& pixel : picture.data) pixel = pack(material.seen(unpack(pixel)));
}

void paintFigure(Painter& painter, const std::string& name, const Figure& figure, const Box& box, float corner,
                 Tint tint, const Material* material) {
    int width = int(box.size.x), height = int(box.size.y);
    if (width < 2 || height < 2) return;

    auto look = "figure " + name;
    if (material) look += " " + material->shader + std::to_string(material->get<float>("_Hue"));
    // Size and whole pixels of the corner are in the key, as in "figure flag 64x48/7", but not
    // what the figure consists of: different figures need different names.
    auto key = look + " " + std::to_string(width) + "x" + std::to_string(height) + "/" + std::to_string(int(corner));
    bool isScene = figure.show == Figure::Show::Scene;
    if (isScene && !isPrepared(painter, figure, key)) return painter.await();

    auto draw = [&] {
        auto picture = figure.draw(width, height, corner);
        if (material) recolor(picture, *material);
        return picture;
    };
    Vec2 size{float(width), float(height)};
    auto* picture = isScene ? &painter.kept(key, draw) : painter.keptSoon(key, draw);
    // `look` has no size in it, so the next size of the same figure finds this one. With neither a
    // new nor a similar picture, nothing is painted this time.
    if (picture) onCard<LastSizes>()[look] = key;
    else picture = lastSize(look, size);
    if (!picture) return;

    Vec2 place = onPixel(box.center() - size / 2);
    painter.copy(*picture, {{}, picture->size()}, {place, size}, tint);
}

}  // namespace pelagor
