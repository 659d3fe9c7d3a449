#include "engine/screens/scene_painter.h"

#include "engine/motion/actor.h"
#include "engine/motion/armature.h"
#include "engine/motion/camera_work.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/state_animator.h"
#include "engine/objects/collider.h"
#include "engine/objects/object_files.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/pictures/camera.h"
#include "engine/pictures/camera_picture.h"
#include "engine/pictures/meshes.h"
#include "engine/pictures/painter.h"
#include "engine/pictures/quality.h"
#include "engine/pictures/renderers.h"
#include "engine/pictures/scenery.h"
#include "engine/pictures/sprites.h"
#include "engine/pictures/veils.h"
#include "engine/screens/canvases.h"
#include "engine/screens/raw_image.h"
#include "engine/screens/screen_painter.h"
#include "engine/screens/sprite_renderer.h"
#include "engine/sound/audio_source.h"

#include <algorithm>
#include <map>

namespace pelagor {

namespace {

// What stands in the scene at this moment, each with its place.
class Gathering {
public:
    struct Thing { const SolidRenderer* renderer; Solid solid; int layer; };
    std::vector<Thing> things;
    struct Flat { Object* object; Transform transform; };  // a picture or a text
    std::vector<Flat> flats;
    struct Mist { const Veil* veil; Transform transform; int layer; };
    std::vector<Mist> mists;

    explicit Gathering(Painter& painter) : painter_(painter) {
        for (auto& scene : stage().scenes())
            for (auto& root : scene->roots)
                if (root->isOn()) add(*root, {});
        constexpr size_t crowd = 600;  // a hundred figures have so many parts
        if (things.size() <= crowd) return;
        for (auto& [renderer, solid, layer] : things)
            if (!layer && length(solid.mesh->bounds.size()) < 2 && hasMesh(renderer->shapes, Detail::Crowd))
                solid.mesh = &renderer->shapes.mesh(Detail::Crowd);
    }

    // For several cameras at once: should the second one need room on the card, the meshes of the first would be gone.
    void holdMeshes() const {
        std::vector<const Mesh*> meshes;
        for (auto& thing : things) meshes.push_back(thing.solid.mesh);
        std::ranges::sort(meshes);
        meshes.erase(std::unique(meshes.begin(), meshes.end()), meshes.end());
        onCard<Meshes>().hold(meshes);
    }

private:
    // A figure that is shown by itself has a layer of its own, and is seen close up.
    static Detail detailOf(int layer) { return layer ? Detail::Portrait : Detail::Scene; }
    bool hasMesh(const Shapes& shapes, Detail detail) const {  // a still picture waits for it
        return painter_.shows() == Painter::Shows::Still || shapes.hasMesh(detail);
    }

    void add(Object& o, const Transform& above) {
        if (isLeftOut(o)) return;
        Transform transform = transformBelow(above, o);
        if (transform.element) return;  // the screen's own part
        bool flat = false;
        for (auto& component : o.components()) {
            if (!component->running()) continue;
            if (auto* solid = as<SolidRenderer>(*component)) {
                add(*solid, transform, o.layer);
            } else if (auto* veil = as<Veil>(*component)) {
                mists.push_back({veil, transform, o.layer});
            } else {
                flat |= bool(as<Graphic>(*component));
            }
        }
        if (flat) flats.push_back({&o, transform});
        for (auto& child : o.children())
            if (child->isOn()) add(*child, transform);
    }

    void add(const SolidRenderer& solid, const Transform& transform, int layer) {
        auto detail = detailOf(layer);
        if (!hasMesh(solid.shapes, detail)) return painter_.await();
        things.push_back({&solid, {&solid.shapes.mesh(detail), &solid.shownMaterials(), transform}, layer});
    }

    Painter& painter_;
};

// `scale`: pixels of the picture for each one that the camera counts.
RenderPass passOf(const Camera& camera, const Gathering& all, Vec2 size, float scale) {
    View view = camera.view();
    view.zoom *= scale;
    view.middle = view.middle * scale;
    std::vector<Solid> solids;
    for (auto& thing : all.things)
        if (camera.cullingMask >> thing.layer & 1) solids.push_back(thing.solid);
    Box part{camera.pixels().corner * scale, camera.pixels().size * scale};
    Lighting lighting = sceneryFor(camera)->lighting();
    lighting.behind = normal(view.right * 0.3f + view.up * 0.5f + view.forward * 0.8f);
    RenderPass pass(solids, {view, camera.nearest, camera.farthest, size, part}, lighting);
    for (auto& mist : all.mists)
        if (camera.cullingMask >> mist.layer & 1) mist.veil->weave(pass.veils, mist.transform, view.right, view.up);
    return pass;
}

struct Sky {
    std::shared_ptr<Texture> texture;
    int rows = 0;  // that are drawn
};
struct Skies : std::map<std::pair<Daytime, std::string>, Sky> {};  // by their veil

// As large as the screen, since its grain would show otherwise.
std::shared_ptr<const Texture> skyOn(Painter& painter, Vec2 size, Daytime time, Color veil) {
    int width = int(size.x), height = int(size.y);
    auto& [texture, rows] = onCard<Skies>()[{time, veil.text()}];
    if (!texture || texture->width != width || texture->height != height) {
        texture = std::make_shared<Texture>(width, height);
        rows = 0;
    }
    auto drawMore = [&] {
        int to = std::min(rows + 40, height);
        texture->set(drawSkyRows(width, height, time, veil, rows, to), 0, rows);
        rows = to;
    };
    while (rows < height && painter.make(drawMore)) {}
    return texture;
}

// The sky turns with the camera. Every other copy of it is mirrored, so that there is no seam.
RenderPass::Backdrop backdropOf(Painter& painter, const Camera& camera, Vec2 size) {
    if (camera.background.a > 0 || camera.texture) return {camera.background, {}, 0};
    float turned = worldRotation(*camera.object()).euler().y - skyMaterial().get<float>("_Rotation");
    auto scenery = sceneryFor(camera);
    return {{}, skyOn(painter, size, scenery->time, scenery->veil), std::floor(std::fmod(turned / 360, 1.0f) * 6 * size.x) / size.x};
}

// How finely scenes are drawn. A card that is only imitated has enough to do in the window; any other has its limits, and in a
// large window four times as many pixels would take gigabytes.
float scaleOf(Vec2 window) {
    constexpr float enough = 4096;
    float side = std::max(window.x, window.y), longest = std::min(std::max(side, enough), float(RenderTarget::longestSide()));
    return std::min({std::max(quality.renderScale, 0.5f), cardIsImitated() ? 1.0f : 2.0f, longest / side});
}
int samplesOf(const Painter& painter) {
    if (painter.shows() == Painter::Shows::Still) return 4;
    return cardIsImitated() ? 1 : std::min(quality.antiAliasing, 4);
}

// The pictures and texts of a scene, from back to front.
void drawFlats(Painter& painter, const Camera& camera, const std::vector<Gathering::Flat>& all) {
    struct Seen { int order; float far; Element element; };
    std::vector<Seen> flats;
    View view = camera.view();
    for (auto& [object, transform] : all) {
        Vec3 own = view.own(transform.position);
        if (own.z < camera.nearest || !(camera.cullingMask >> object->layer & 1)) continue;
        auto way = [&](Vec3 unit) {  // of a pixel of its own
            Vec3 end = view.own(transform.position + transform.rotation * (unit * transform.scale));
            return (view.project(end) - view.project(own)).xy() / pixelsPerUnit;
        };
        Element element{.object = object, .at = view.project(own).xy(), .right = way({1, 0, 0}), .up = way({0, 1, 0})};
        float size = length(element.up);
        bool upright = length(element.up - Vec2{0, size}) + length(element.right - Vec2{size, 0}) < size * 0.02f;
        if (upright) {  // exactly: texts are sharp then
            element.up = {0, size};
            element.right = {size, 0};
        }
        auto sprite = object->get<SpriteRenderer>();
        Vec2 extent = sprite ? sprite->extent() * pixelsPerUnit : object->rect.sizeDelta;
        if (extent == Vec2()) extent = object->get<Text>()->preferred(INFINITY);
        element.rect = {extent * object->rect.pivot * -1, extent};
        element.clip = camera.pixels();
        flats.push_back({sprite ? sprite->order : 0, -own.z, element});
    }
    std::ranges::stable_sort(flats, {}, [](auto& f) { return std::pair(f.order, f.far); });
    for (auto& flat : flats) paintElement(painter, flat.element);
}

}  // namespace

static void paintSky(Painter& painter) {
    auto sky = skyOn(painter, painter.size(), Daytime::Evening, {0, 0, 0, 0});
    Vec2 size{float(sky->width), float(sky->height)};
    painter.copy({sky, sky->width, sky->height, {}, {1 / size.x, 1 / size.y}}, {{}, size}, {{}, painter.size()});
}

// What all cameras together show on the screen.
struct ScenePicture : CameraPicture {
    using CameraPicture::CameraPicture;
    Ref<Scene> place = stage().activeScene();
};

// Of cameras that draw for images, not for the screen.
static void fillTextures(Painter& painter, const Gathering& all) {
    for (auto* camera : cameras()) {
        if (camera->overlay || !camera->texture) continue;
        Vec2 size{float(camera->texture->width), float(camera->texture->height)};
        std::vector<RenderPass> passes{passOf(*camera, all, size, 1)};
        passes.front().backdrop = backdropOf(painter, *camera, size);
        camera->texture->take(std::move(passes));
    }
}

// From back to front, each with its stack over it.
static std::vector<Ref<Camera>> camerasOfTheScreen() {
    std::vector<Ref<Camera>> bases, shown;
    for (auto* camera : cameras())
        if (!camera->overlay && !camera->texture) bases.push_back(camera);
    std::ranges::stable_sort(bases, {}, [](auto& camera) { return camera->depth; });
    for (auto& base : bases) {
        shown.push_back(base);
        std::ranges::copy_if(base->stack, std::back_inserter(shown), [](auto& camera) { return camera->running(); });
    }
    return shown;
}

void paintScenes(Painter& painter, bool standStill) {
    Gathering all(painter);
    if (painter.lacks()) {  // the sky comes along while another thread makes the meshes
        for (auto* camera : cameras())
            if (!camera->texture) backdropOf(painter, *camera, painter.size());
        return;
    }
    fillTextures(painter, all);
    auto shown = camerasOfTheScreen();
    if (shown.empty()) return paintSky(painter);

    float scale = scaleOf(painter.size());
    Vec2 size{std::floor(painter.size().x * scale), std::floor(painter.size().y * scale)};
    static std::unique_ptr<ScenePicture> picture;
    int width = int(size.x), height = int(size.y), samples = samplesOf(painter);
    bool fits = picture && picture->width == width && picture->height == height && picture->samples == samples;
    bool isKept = fits && painter.shows() == Painter::Shows::Motion && picture->isThere() && picture->place == stage().activeScene();
    if (!isKept || !standStill) {
        std::vector<RenderPass> passes;
        if (shown.size() > 1) all.holdMeshes();
        for (auto& camera : shown) passes.push_back(passOf(*camera, all, size, scale));
        passes.front().backdrop = backdropOf(painter, *shown.front(), painter.size());
        if (painter.lacks()) return;
        if (!fits) picture = std::make_unique<ScenePicture>(width, height, samples);
        picture->place = stage().activeScene();
        picture->take(std::move(passes));
    }
    painter.copy(picture->picture(), {{}, size}, {{}, painter.size()});
    for (auto& camera : shown) drawFlats(painter, *camera, all.flats);
}

void registerScene() {
    REGISTER(Camera, SceneCaster, Collider, MeshRenderer, SkinnedMeshRenderer, SpriteRenderer, ClipPlayer, StateAnimator, Armature, Actor,
             PathCurve, CameraPathFollower, LoadCameraAnimator, LoadTimeScale, AudioSource, Scenery, ParticleSystem, LineRenderer,
             TrailRenderer, RawImage);
}

}  // namespace pelagor
