/*
 * Paints the scenes without the card, into pictures in memory, and puts the result on the screen's
 * painter. paintScenes() gathers what is switched on once for all cameras; a ScenePainter then
 * takes one camera at a time, lights the corners of the meshes, and feeds their triangles both to
 * the shadows and to the raster, which joins the two at the end. Cameras with a texture fill that,
 * while the others share one picture, drawn from the lowest depth up. Flat pictures and texts
 * follow last, straight on the painter. The gathering holds plain pointers, so the scenes must not
 * change until painting is over.
 */
#include "engine/pictures/scene_painter.h"

#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/pictures/camera.h"
#include "engine/pictures/painter.h"
#include "engine/pictures/quality.h"
#include "engine/pictures/raster.h"
#include "engine/pictures/renderers.h"
#include "engine/pictures/scenery.h"
#include "engine/pictures/screen_painter.h"
#include "engine/pictures/sprites.h"
#include "engine/pictures/veils.h"
#include "engine/screens/canvases.h"

#include <algorithm>

namespace pelagor {

namespace {

// What stands in the scene at this moment, each with its place.
class Gathering {
public:
    struct Solid { const SolidRenderer* renderer; Frame frame; int layer; };
    std::vector<Solid> solids;
    struct Sheet { Object* object; Frame frame; };  // with pictures or texts
    std::vector<Sheet> sheets;
    struct Mist { const Veil* veil; Frame frame; int layer; };
    std::vector<Mist> mists;

    Gathering() {
        for (auto& scene : stage().scenes())
            for (auto& root : scene->roots) if (root->isOn()) add(*root, {});
    }

private:
    void add(Object& o, const Frame& above) {
        Frame frame = frameBelow(above, o);
        // What lies on a screen ends the walk, along with its children: it has no place in the
        // world.
        if (frame.element) return;
        bool flat = false;
        for (auto& component : o.components()) {
            if (!component->running()) continue;
            if (auto* solid = dynamic_cast<const SolidRenderer*>(component.get())) solids.push_back({solid, frame, o.layer});
            else if (auto* veil = dynamic_cast<const Veil*>(component.get())) mists.push_back({veil, frame, o.layer});
            else flat |= bool(dynamic_cast<const Graphic*>(component.get()));
        }
        if (flat) sheets.push_back({&o, frame});
        for (auto& child : o.children()) if (child->isOn()) add(*child, frame);
    }
};

float sceneScale() { return std::clamp(quality.renderScale, 0.5f, 1.0f); }

class ScenePainter {
public:
    explicit ScenePainter(const Gathering& all) : all_(all) {}

    void draw(const Camera& camera, Pixels& picture) {
        picture_ = &picture;
        float scale = camera.texture ? 1 : sceneScale();
        view_ = camera.view(), view_.zoom *= scale, view_.middle = view_.middle * scale;
        // The little extra keeps the nearness in onPicture() above zero for what stands right at
        // the limit: 1 - 1 / 1.01 is about 0.01.
        nearest_ = camera.nearest, farthest_ = camera.farthest * 1.01f;
        shadows_.begin(light_.sun, shadowed(camera));
        Box part{camera.pixels().corner * scale, camera.pixels().size * scale};
        // Cameras count pixels from below, pictures from above: in a height of 600, a part that
        // begins at 100 and is 200 high has its top row at 300.
        raster_.begin(picture, {{part.corner.x, float(picture.height) - part.corner.y - part.size.y}, part.size});
        for (auto& solid : all_.solids) if (camera.cullingMask >> solid.layer & 1) draw(solid);
        for (auto& mist : all_.mists) if (camera.cullingMask >> mist.layer & 1) draw(mist);
        // Shadows can be looked up only now, when every solid thing of this camera has been added
        // to them.
        raster_.finish(sunlight());
    }

private:
    struct Tinted { Color color; float glow; };
    struct Seen { Vec3 at, own; Color color; };  // a mesh's corner: in the world, and as the camera sees it

    // Where most things stand. What is far off, such as clouds, goes without shadows, so that the rest has finer ones.
    Bounds shadowed(const Camera& camera) const {
        Bounds all;
        Vec3 sum, squares;
        float count = 0;
        for (auto& solid : all_.solids) {
            Bounds bounds = placed(solid.renderer->ownBounds(), solid.frame);
            Vec3 middle = bounds.center(), size = bounds.size();
            if (!(camera.cullingMask >> solid.layer & 1) || size.y <= 0.02f * size.x) continue;  // the ground throws none
            all.add(bounds);
            float weight = float(solid.renderer->shapes.mesh().triangles.size());
            // Weighted by triangles, so detailed things draw the shadows towards them. A box of
            // that size has a variance of size * size / 12 about its middle.
            sum += middle * weight, squares += (middle * middle + size * size / 12) * weight, count += weight;
        }
        if (count == 0) return all;
        Vec3 mean = sum / count, spread = squares / count - mean * mean;
        Vec3 reach = Vec3(std::sqrt(spread.x), std::sqrt(spread.y), std::sqrt(spread.z)) * 2.4f, low = mean - reach, high = mean + reach;
        return {{std::max(all.low.x, low.x), std::max(all.low.y, low.y), std::max(all.low.z, low.z)},
                {std::min(all.high.x, high.x), std::min(all.high.y, high.y), std::min(all.high.z, high.z)}};
    }

    Sunlight sunlight() const {
        float pixel = 1 / view_.zoom, left = -view_.middle.x * pixel, top = (float(picture_->height) - view_.middle.y) * pixel;
        // The way from the middle of the view to the top left corner of the picture, then the
        // steps to the next pixel and the next row. With a zoom of 300 and the middle at 600, the
        // left border is 2 units aside.
        Vec3 corner = view_.right * left + view_.up * top, x = view_.right * pixel, y = view_.up * -pixel;
        Vec3 across = shadows_.along(x), down = shadows_.along(y);
        // In perspective the rays share the eye and differ in direction; otherwise they share the
        // direction and differ in where they start.
        if (view_.deep) return {&shadows_, shadows_.along(view_.forward + corner), across, down, shadows_.from(view_.eye), true, 0};
        return {&shadows_, shadows_.from(view_.eye + corner), across, down, shadows_.along(view_.forward), false, farthest_};
    }

    void draw(const Gathering::Solid& solid) {
        auto& mesh = solid.renderer->shapes.mesh();
        Vec3 x = solid.frame.rotation * Vec3(solid.frame.scale.x, 0, 0), y = solid.frame.rotation * Vec3(0, solid.frame.scale.y, 0),
             z = solid.frame.rotation * Vec3(0, 0, solid.frame.scale.z);
        tints_.clear();
        for (auto& material : solid.renderer->shownMaterials())
            tints_.push_back({material->get<Color>("_BaseColor") * material->get<Color>("_EmissionColor"), material->get<float>("_Glow")});
        seen_.clear();
        for (auto& corner : mesh.corners) {
            Vec3 at = solid.frame.position + x * corner.at.x + y * corner.at.y + z * corner.at.z;
            Vec3 facing = normal(x * corner.normal.x + y * corner.normal.y + z * corner.normal.z);
            // Corners are placed and lit once, however many triangles share them. Their material
            // is an index into the tints, so the renderer must show at least as many materials as
            // the mesh refers to.
            seen_.push_back({at, view_.own(at), lit(tints_[size_t(corner.material)], corner.shade, facing, at)});
        }
        for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
            auto &a = seen_[size_t(mesh.triangles[i])], &b = seen_[size_t(mesh.triangles[i + 1])], &c = seen_[size_t(mesh.triangles[i + 2])];
            // Comes before any clipping or culling, since things behind the camera or turned away
            // from it still throw shadows.
            shadows_.triangle(a.at, b.at, c.at);
            draw(a, b, c);
        }
    }

    void draw(const Gathering::Mist& mist) {
        woven_.clear();
        mist.veil->weave(woven_, mist.frame, view_.right, view_.up);
        auto corner = [&](const Veil::Corner& c) { return onPicture({c.at, view_.own(c.at), c.color}); };
        for (size_t i = 0; i + 2 < woven_.size(); i += 3) {
            auto a = corner(woven_[i]), b = corner(woven_[i + 1]), c = corner(woven_[i + 2]);
            // In perspective a nearness below zero means behind the eye. Such a triangle is left
            // out whole, not cut as those of solid things are.
            if (std::min({a.near, b.near, c.near}) > 0) raster_.veil(a, b, c);
        }
    }

    Raster::Corner onPicture(const Seen& s) const {
        Vec3 at = view_.project(s.own);
        // Nearness grows towards the camera in both cases. In perspective it is 1 / distance,
        // which changes evenly across a flat surface on the picture; without it, the distance
        // itself does.
        return {{at.x, float(picture_->height) - at.y}, view_.deep ? 1 / s.own.z : 1 - s.own.z / farthest_, s.color};
    }

    Color lit(const Tinted& tint, float shade, Vec3 facing, Vec3 at) const {
        float up = facing.y * 0.5f + 0.5f, sun = std::max(0.0f, dot(facing, light_.sun));
        Color light = blend((light_.ground * (1 - up) + light_.sky * up + light_.glow * sun) * shade, Color(), tint.glow);
        float far = std::clamp((length(at - view_.eye) - hazeFrom_) / (hazeTo_ - hazeFrom_), 0.0f, 1.0f);
        // The alpha is no opacity but the sun's share of the light, measured in green. If the sun
        // gives 0.6 of a total of 1, it is 0.6; halfway into the haze 0.3 is left, and a full glow
        // leaves none.
        return blend(tint.color * light, light_.haze, far).with(light_.glow.g * sun * shade / light.g * (1 - far) * (1 - tint.glow));
    }

    void draw(const Seen& a, const Seen& b, const Seen& c) {
        const Seen* corners[] = {&a, &b, &c};
        int in = 0;
        for (auto* s : corners) in += s->own.z >= nearest_;
        if (in == 0) return;
        if (in == 3) return flat(a, b, c);
        std::vector<Seen> rest;  // what stands before the eye
        for (int i = 0; i < 3; ++i) {
            auto &p = *corners[i], &q = *corners[(i + 1) % 3];
            if (p.own.z >= nearest_) rest.push_back(p);
            if ((p.own.z >= nearest_) == (q.own.z >= nearest_)) continue;
            // Where the side crosses the near limit: from -0.3 to 0.5 with the limit at 0.1, this
            // is 0.4 / 0.8 = 0.5, the middle.
            float part = (nearest_ - p.own.z) / (q.own.z - p.own.z);
            // The place in the world can stay empty: only the shadows need it, and they already
            // have the uncut triangle.
            rest.push_back({{}, blend(p.own, q.own, part), blend(p.color, q.color, part)});
        }
        // Cutting leaves three or four corners in their old order, so a fan from the first covers
        // them and still faces the same way.
        for (size_t i = 2; i < rest.size(); ++i) flat(rest[0], rest[i - 1], rest[i]);
    }

    void flat(const Seen& a, const Seen& b, const Seen& c) {
        auto p = onPicture(a), q = onPicture(b), r = onPicture(c);
        if ((q.at.x - p.at.x) * (r.at.y - p.at.y) - (q.at.y - p.at.y) * (r.at.x - p.at.x) <= 0) return;  // seen from behind
        raster_.triangle(p, q, r);
    }

    const Gathering& all_;
    Pixels* picture_ = nullptr;
    // Shared by all painters of this kind, so two of them can't draw at the same time.
    static inline Raster raster_;    // these keep their memory from picture to picture
    static inline Shadows shadows_;
    Ref<Scenery> scenery_ = scenery();
    // Refers into the scenery, so `scenery_` must be declared above it: members are set up in that
    // order.
    const Light& light_ = scenery_->light();
    View view_;
    float nearest_ = 0, farthest_ = 0, hazeFrom_ = scenery_->hazeFrom, hazeTo_ = scenery_->hazeTo;
    std::vector<Tinted> tints_;
    std::vector<Seen> seen_;
    std::vector<Veil::Corner> woven_;
};

// The pictures and texts of a scene, from back to front.
void drawSheets(Painter& painter, const Camera& camera, const std::vector<Gathering::Sheet>& sheets) {
    struct Flat { int order; float far; Element element; };
    std::vector<Flat> flats;
    View view = camera.view();
    for (auto& [object, frame] : sheets) {
        Vec3 own = view.own(frame.position);
        if (own.z < camera.nearest || !(camera.cullingMask >> object->layer & 1)) continue;
        auto way = [&](Vec3 unit) {  // of a pixel of its own
            return (view.project(view.own(frame.position + frame.rotation * (unit * frame.scale))) - view.project(own)).xy() / pixelsPerUnit;
        };
        Element element{.object = object, .at = view.project(own).xy(), .right = way({1, 0, 0}), .up = way({0, 1, 0})};
        float size = length(element.up);
        bool upright = length(element.up - Vec2{0, size}) + length(element.right - Vec2{size, 0}) < size * 0.02f;
        // Within two percent of upright, the small tilt left by the projection is dropped.
        if (upright) element.up = {0, size}, element.right = {size, 0};  // exactly: texts are sharp then
        auto sprite = object->get<SpriteRenderer>();
        Vec2 extent = sprite ? sprite->extent() * pixelsPerUnit : object->rect.sizeDelta;
        // Without a sprite or a size of its own, the object must have a Text, which is then
        // measured without a limit to its width.
        if (extent == Vec2()) extent = object->get<Text>()->preferred(INFINITY);
        element.rect = {extent * object->rect.pivot * -1, extent};
        element.clip = camera.pixels();
        flats.push_back({sprite ? sprite->order : 0, -own.z, element});
    }
    // The order decides first; within it the negative distance puts the farthest first, and equals
    // stay as they were gathered.
    std::ranges::stable_sort(flats, {}, [](auto& f) { return std::pair(f.order, f.far); });
    for (auto& flat : flats) paintElement(painter, flat.element);
}

}  // namespace

// The sky goes round with the camera. It is painted twice as wide as the picture, the second half being the first one's
// mirror image, so that it has no seam.
static void layBackdrop(const Camera& camera, Pixels& picture) {
    if (camera.background.a > 0 || camera.texture) {
        std::ranges::fill(picture.data, pack(camera.background));
        return;
    }
    int width = picture.width, height = picture.height;
    static Pixels sky;
    static Daytime time;
    if (sky.width != 2 * width || sky.height != height || time != scenery()->time) {
        auto half = drawSky(width, height, time = scenery()->time);
        sky = Pixels(2 * width, height);
        for (int y = 0; y < height; ++y) {
            auto* row = &half.at(0, y);
            // std::copy() returns where it ended, and the mirrored row goes on from there: a b c
            // becomes a b c c b a.
            std::reverse_copy(row, row + width, std::copy(row, row + width, &sky.at(0, y)));
        }
    }
    float turned = worldRotation(*camera.object()).euler().y - skyMaterial().get<float>("_Rotation");
    // A full turn moves by six widths, three times through the doubled sky, and so ends where it
    // began. At a width of 1000, 90 degrees give 1500: the row takes columns 1500 to 1999, then 0
    // to 499. fmod() keeps the sign, hence the correction below.
    int shift = int(std::fmod(turned / 360, 1.0f) * 6 * float(width)) % (2 * width);
    if (shift < 0) shift += 2 * width;
    for (int y = 0; y < height; ++y) {
        int first = std::min(width, 2 * width - shift);
        std::copy_n(&sky.at(shift % (2 * width), y), first, &picture.at(0, y));
        std::copy_n(&sky.at(0, y), width - first, &picture.at(0, y) + first);
    }
}

bool paintScenes(Painter& painter) {
    std::vector<Ref<Camera>> cameras;
    Gathering all;
    ScenePainter scene(all);
    for (auto& camera : stage().allOfKind<Camera>()) {
        if (!camera->running() || camera->overlay) continue;
        if (!camera->texture) cameras.push_back(camera);
        else layBackdrop(*camera, *camera->texture), scene.draw(*camera, *camera->texture);
    }
    if (cameras.empty()) return false;
    std::ranges::stable_sort(cameras, {}, [](auto& c) { return c->depth; });

    int width = int(painter.size().x * sceneScale()), height = int(painter.size().y * sceneScale());
    static Pixels picture;
    if (picture.width != width || picture.height != height) picture = Pixels(width, height);
    layBackdrop(*cameras.front(), picture);
    for (size_t i = 0; i < cameras.size(); ++i) {
        auto above = cameras[i]->stack;
        // Puts the stacked cameras right behind their own and moves `i` past them: A with C on its
        // stack, then B, becomes A, C, B. Stacks of stacked cameras are therefore not followed.
        for (auto& camera : above) if (camera->running()) cameras.insert(cameras.begin() + long(++i), camera);
    }
    for (auto& camera : cameras) scene.draw(*camera, picture);
    painter.show(picture, {{}, painter.size()});
    // Drawn at the painter's full size after the picture was stretched over it, so texts stay
    // sharp at a low render scale, and solid things don't cover them.
    for (auto& camera : cameras) drawSheets(painter, *camera, all.sheets);
    return true;
}

}  // namespace pelagor
