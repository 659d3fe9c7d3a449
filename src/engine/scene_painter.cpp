/*
 * Paints the scenes on the processor: sky first, then the solid things of each camera into one
 * picture, and at last the flat pictures and texts over it with the painter. A Gathering walks the
 * objects once for all cameras. For each camera ScenePainter lights the corners of the meshes,
 * hands their triangles to the shadows and, clipped and projected, to the raster, which finishes
 * with the shadows complete. The gathered pointers and frames hold for one call of paintScenes
 * only, as long as the objects don't change.
 */
#include "engine/scene_painter.h"

#include "engine/camera.h"
#include "engine/canvases.h"
#include "engine/landscape.h"
#include "engine/painter.h"
#include "engine/raster.h"
#include "engine/renderers.h"
#include "engine/screen_painter.h"
#include "engine/space.h"
#include "engine/sprites.h"
#include "engine/stage.h"

#include <algorithm>

namespace pelagor {

namespace {

struct Light {
    Vec3 sun = normal({0.62f, 0.72f, -0.42f});  // where it stands
    Color glow{0.98f, 0.78f, 0.55f}, sky{0.50f, 0.52f, 0.70f}, ground{0.44f, 0.33f, 0.38f}, haze{0.62f, 0.56f, 0.74f};
    float hazeFrom = 30, hazeTo = 400;
};

// What stands in the scene at this moment, each with its place.
class Gathering {
public:
    // The layer is kept beside the frame because each camera tests it against its own mask.
    struct Solid { const SolidRenderer* renderer; Frame frame; int layer; };
    std::vector<Solid> solids;
    struct Sheet { Object* object; Frame frame; };  // with pictures or texts
    std::vector<Sheet> sheets;

    Gathering() {
        for (auto& scene : stage().scenes())
            for (auto& root : scene->roots) if (root->isOn()) add(*root, {});
    }

private:
    void add(Object& o, const Frame& above) {
        Frame frame = frameBelow(above, o);
        // An object whose frame has an element is left out here with all its children.
        if (frame.element) return;
        bool flat = false;
        for (auto& component : o.components()) {
            if (!component->running()) continue;
            if (auto* solid = dynamic_cast<const SolidRenderer*>(component.get())) solids.push_back({solid, frame, o.layer});
            // An object with several graphics still becomes one sheet.
            flat |= bool(dynamic_cast<const Graphic*>(component.get()));
        }
        if (flat) sheets.push_back({&o, frame});
        for (auto& child : o.children()) if (child->isOn()) add(*child, frame);
    }
};

class ScenePainter {
public:
    explicit ScenePainter(Pixels& picture) : picture_(picture) {}

    void draw(const Camera& camera, const Gathering& all) {
        // The extra hundredth keeps the nearness of a flat view above 0 at the far end: there 1 -
        // 1 / 1.01 is about 0.01.
        view_ = camera.view(), nearest_ = camera.nearest, farthest_ = camera.farthest * 1.01f;
        Bounds area;
        // The shadows need the bounds of all shown solids before the first triangle. The mask has
        // one bit for each layer: 5 shows layers 0 and 2.
        for (auto& solid : all.solids) if (camera.cullingMask >> solid.layer & 1) area.add(placed(solid.renderer->ownBounds(), solid.frame));
        shadows_.begin(light_.sun, area);
        raster_.begin(picture_);
        for (auto& solid : all.solids) if (camera.cullingMask >> solid.layer & 1) draw(solid);
        // Only now has every solid given its triangles to the shadows; before that, some shadows
        // would be missing.
        raster_.finish(sunlight());
    }

private:
    struct Seen { Vec3 at, own; Color color; };  // a mesh's corner: in the world, and as the camera sees it

    Sunlight sunlight() const {
        // The size of a pixel at distance 1, or at any distance in a flat view. With zoom 500 and
        // the middle at x 400, pixel is 0.002 and left is -0.8. The picture counts downwards,
        // hence the height in top and the minus in y.
        float pixel = 1 / view_.zoom, left = -view_.middle.x * pixel, top = (float(picture_.height) - view_.middle.y) * pixel;
        Vec3 corner = view_.right * left + view_.up * top, x = view_.right * pixel, y = view_.up * -pixel;
        // In a deep view each pixel has its own direction from one eye; in a flat one each has its
        // own start and all share the direction. The last two values match the nearness that flat
        // gives its corners: 1 / distance, or 1 - distance / farthest_.
        if (view_.deep) return {&shadows_, shadows_.along(view_.forward + corner), shadows_.along(x), shadows_.along(y), shadows_.from(view_.eye), true, 0};
        return {&shadows_, shadows_.from(view_.eye + corner), shadows_.along(x), shadows_.along(y), shadows_.along(view_.forward), false, farthest_};
    }

    void draw(const Gathering::Solid& solid) {
        auto& mesh = solid.renderer->shapes.mesh();
        // The object's axes, turned and scaled once, so that a corner takes only three products
        // and a sum.
        Vec3 x = solid.frame.rotation * Vec3(solid.frame.scale.x, 0, 0), y = solid.frame.rotation * Vec3(0, solid.frame.scale.y, 0),
             z = solid.frame.rotation * Vec3(0, 0, solid.frame.scale.z);
        tints_.clear();
        // In the order of the renderer's materials, because a corner names its material by index.
        for (auto& material : solid.renderer->shownMaterials())
            tints_.push_back(material->get<Color>("_BaseColor", {}) * material->get<Color>("_EmissionColor", {}));
        seen_.clear();
        for (auto& corner : mesh.corners) {
            Vec3 at = solid.frame.position + x * corner.at.x + y * corner.at.y + z * corner.at.z;
            Vec3 facing = normal(x * corner.normal.x + y * corner.normal.y + z * corner.normal.z);
            seen_.push_back({at, view_.own(at), lit(tints_[size_t(corner.material)] * corner.shade, facing, at)});
        }
        for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
            auto &a = seen_[size_t(mesh.triangles[i])], &b = seen_[size_t(mesh.triangles[i + 1])], &c = seen_[size_t(mesh.triangles[i + 2])];
            // Before clipping and before the test for the back: what is behind the camera or
            // turned away from it still throws a shadow.
            shadows_.triangle(a.at, b.at, c.at);
            draw(a, b, c);
        }
    }

    Color lit(Color tint, Vec3 facing, Vec3 at) const {
        // A face turned up gets the sky's light, one turned down the ground's, a wall half of
        // each. Without the limit at 0 the sun would darken what is turned away from it.
        float up = facing.y * 0.5f + 0.5f, sun = std::max(0.0f, dot(facing, light_.sun));
        Color light = light_.ground * (1 - up) + light_.sky * up + light_.glow * sun;
        float far = std::clamp((length(at - view_.eye) - light_.hazeFrom) / (light_.hazeTo - light_.hazeFrom), 0.0f, 1.0f);
        // Alpha is no opacity here but the sun's share of the light, measured in green. A wall
        // with sun 0.5 has 0.425 + 0.39, a share of about 0.48. Haze takes the share away too: at
        // distance 215 half of it, from 400 on all.
        return blend(tint * light, light_.haze, far).with(light_.glow.g * sun / light.g * (1 - far));
    }

    void draw(const Seen& a, const Seen& b, const Seen& c) {
        const Seen* corners[] = {&a, &b, &c};
        int in = 0;
        // A deep view divides by the distance, so corners nearer than nearest_ must go before the
        // projection.
        for (auto* s : corners) in += s->own.z >= nearest_;
        if (in == 0) return;
        if (in == 3) return flat(a, b, c);
        std::vector<Seen> rest;  // what stands before the eye
        // Walks around the edges and adds a corner where one crosses the limit. One corner inside
        // leaves three, two leave four, in their old order, so the test for the back still holds.
        for (int i = 0; i < 3; ++i) {
            auto &p = *corners[i], &q = *corners[(i + 1) % 3];
            if (p.own.z >= nearest_) rest.push_back(p);
            if ((p.own.z >= nearest_) == (q.own.z >= nearest_)) continue;
            // The two distances lie on different sides of the limit and so differ. With nearest_
            // 0.5 and an edge from 0.2 to 1.7, part is 0.3 / 1.5 = 0.2.
            float part = (nearest_ - p.own.z) / (q.own.z - p.own.z);
            // The new corner has no place in the world; light and shadows are done with it by now.
            rest.push_back({{}, blend(p.own, q.own, part), blend(p.color, q.color, part)});
        }
        for (size_t i = 2; i < rest.size(); ++i) flat(rest[0], rest[i - 1], rest[i]);
    }

    void flat(const Seen& a, const Seen& b, const Seen& c) {
        auto corner = [&](const Seen& s) {
            Vec3 at = view_.project(s.own);
            return Raster::Corner{{at.x, float(picture_.height) - at.y}, view_.deep ? 1 / s.own.z : 1 - s.own.z / farthest_, s.color};
        };
        auto p = corner(a), q = corner(b), r = corner(c);
        // Front faces run clockwise in the picture, which gives a positive area with y down.
        // Triangles without any area go too.
        if ((q.at.x - p.at.x) * (r.at.y - p.at.y) - (q.at.y - p.at.y) * (r.at.x - p.at.x) <= 0) return;  // seen from behind
        raster_.triangle(p, q, r);
    }

    Pixels& picture_;
    Raster raster_;
    Shadows shadows_;
    Light light_;
    View view_;
    float nearest_ = 0, farthest_ = 0;
    std::vector<Color> tints_;
    std::vector<Seen> seen_;
};

// The pictures and texts of a scene, from back to front.
void drawSheets(Painter& painter, const Camera& camera, const std::vector<Gathering::Sheet>& sheets) {
    struct Flat { int order; float far; Element element; };
    std::vector<Flat> flats;
    View view = camera.view();
    for (auto& [object, frame] : sheets) {
        Vec3 own = view.own(frame.position);
        // A sheet is judged by its origin alone: it is shown whole or not at all.
        if (own.z < camera.nearest || !(camera.cullingMask >> object->layer & 1)) continue;
        auto way = [&](Vec3 unit) {  // of a pixel of its own
            return (view.project(view.own(frame.position + frame.rotation * (unit * frame.scale))) - view.project(own)).xy() / pixelsPerUnit;
        };
        Element element{.object = object, .at = view.project(own).xy(), .right = way({1, 0, 0}), .up = way({0, 1, 0})};
        float size = length(element.up);
        // A sheet that is almost upright is made exactly so, or tiny slants would remain from the
        // projection. At size 1, deviations of 0.005 in each direction sum to 0.01, below the
        // limit of 0.02.
        if (length(element.up - Vec2{0, size}) + length(element.right - Vec2{size, 0}) < size * 0.02f) element.up = {0, size}, element.right = {size, 0};
        auto sprite = object->get<SpriteRenderer>();
        Vec2 extent = sprite ? sprite->extent() * pixelsPerUnit : object->rect.sizeDelta;
        // Without a size of its own, a text takes what it needs with no limit to its width. What
        // comes here must have a Text.
        if (extent == Vec2()) extent = object->get<Text>()->preferred(INFINITY);
        // Puts the pivot at the origin: an extent of 200 by 100 with pivot 0.5, 0.5 starts at
        // -100, -50.
        element.rect = {extent * object->rect.pivot * -1, extent};
        element.clip = camera.pixels();
        flats.push_back({sprite ? sprite->order : 0, -own.z, element});
    }
    // The sprite's order counts before the distance, and texts have order 0. far is negative, so
    // the farthest comes first; equal ones stay as they were gathered.
    std::ranges::stable_sort(flats, {}, [](auto& f) { return std::pair(f.order, f.far); });
    for (auto& flat : flats) paintElement(painter, flat.element);
}

}  // namespace

bool paintScenes(Painter& painter) {
    std::vector<Ref<Camera>> cameras;
    for (auto& camera : stage().allOfKind<Camera>()) if (camera->running() && !camera->overlay && !camera->texture) cameras.push_back(camera);
    if (cameras.empty()) return false;
    // Cameras of greater depth come later and draw over the others.
    std::ranges::stable_sort(cameras, {}, [](auto& c) { return c->depth; });

    Vec2 size = painter.size();
    // Kept between calls: the sky is drawn again only for a new size, and each call starts from a
    // copy of it.
    static Pixels sky, picture;
    if (picture.width != int(size.x) || picture.height != int(size.y)) sky = drawSky(int(size.x), int(size.y), Daytime::Evening);
    picture = sky;
    Gathering all;
    ScenePainter scene(picture);
    for (auto& camera : cameras) scene.draw(*camera, all);
    // The solids of all cameras are shown before the first sheet, so sheets lie over them.
    painter.show(picture, {{}, size});
    for (auto& camera : cameras) drawSheets(painter, *camera, all.sheets);
    return true;
}

}  // namespace pelagor
