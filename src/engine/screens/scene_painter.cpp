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

// Whether a camera shows things of this layer.
bool shows(const Camera& camera, int layer) { return camera.cullingMask >> layer & 1; }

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
        if (things.size() > crowd) simplifySmallThings();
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

    void simplifySmallThings() {
        for (auto& [renderer, solid, layer] : things) {
            bool isSmall = !layer && length(solid.mesh->bounds.size()) < 2;
            if (isSmall && hasMesh(renderer->shapes, Detail::Crowd)) solid.mesh = &renderer->shapes.mesh(Detail::Crowd);
        }
    }

    void add(Object& o, const Transform& above) {
        if (isLeftOut(o)) return;
        Transform transform = transformBelow(above, o);
        if (transform.element) return;  // the screen's own part

        bool isFlat = false;
        for (auto& component : o.components()) {
            if (!component->running()) continue;
            if (auto* solid = as<SolidRenderer>(*component)) add(*solid, transform, o.layer);
            else if (auto* veil = as<Veil>(*component)) mists.push_back({veil, transform, o.layer});
            else if (as<Graphic>(*component)) isFlat = true;
        }
        if (isFlat) flats.push_back({&o, transform});

        for (auto& child : o.children())
            if (child->isOn()) add(*child, transform);
    }

    void add(const SolidRenderer& renderer, const Transform& transform, int layer) {
        auto detail = detailOf(layer);
        if (!hasMesh(renderer.shapes, detail)) return painter_.await();

        Solid solid{&renderer.shapes.mesh(detail), &renderer.shownMaterials(), transform};
        things.push_back({&renderer, solid, layer});
    }

    Painter& painter_;
};

// `scale`: pixels of the picture for each one that the camera counts.
RenderPass passOf(const Camera& camera, const Gathering& all, Vec2 size, float scale) {
    View view = camera.view();
    view.zoom *= scale;
    view.middle = view.middle * scale;
    Box part{camera.pixels().corner * scale, camera.pixels().size * scale};

    std::vector<Solid> solids;
    for (auto& thing : all.things)
        if (shows(camera, thing.layer)) solids.push_back(thing.solid);

    Lighting lighting = sceneryFor(camera)->lighting();
    lighting.behind = normal(view.right * 0.3f + view.up * 0.5f + view.forward * 0.8f);

    RenderPass pass(solids, {view, camera.nearest, camera.farthest, size, part}, lighting);
    for (auto& mist : all.mists)
        if (shows(camera, mist.layer)) mist.veil->weave(pass.veils, mist.transform, view.right, view.up);
    return pass;
}

// ---- the sky ----

struct Sky {
    std::shared_ptr<Texture> texture;
    int rows = 0;  // that are drawn
};
struct Skies : std::map<std::pair<Daytime, std::string>, Sky> {};  // by their veil

// The sky in a texture as large as the screen, since its grain would show otherwise.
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

    auto scenery = sceneryFor(camera);
    auto sky = skyOn(painter, size, scenery->time, scenery->veil);
    float turned = worldRotation(*camera.object()).euler().y - skyMaterial().get<float>("_Rotation");
    float pixels = std::floor(std::fmod(turned / 360, 1.0f) * 6 * size.x);
    return {{}, sky, pixels / size.x};
}

void paintSky(Painter& painter) {
    auto sky = skyOn(painter, painter.size(), Daytime::Evening, {0, 0, 0, 0});
    Vec2 size{float(sky->width), float(sky->height)};
    painter.copy({sky, sky->width, sky->height, {}, {1 / size.x, 1 / size.y}}, {{}, size}, {{}, painter.size()});
}

// ---- how finely scenes are drawn ----

// A card that is only imitated has enough to do in the window; any other has its limits, and in a large window four
// times as many pixels would take gigabytes.
float scaleOf(Vec2 window) {
    constexpr float enough = 4096;
    float side = std::max(window.x, window.y);
    float longest = std::min(std::max(side, enough), float(RenderTarget::longestSide()));

    float wanted = std::max(quality.renderScale, 0.5f);
    float most = cardIsImitated() ? 1 : 2;
    return std::min({wanted, most, longest / side});
}
int samplesOf(const Painter& painter) {
    if (painter.shows() == Painter::Shows::Still) return 4;
    return cardIsImitated() ? 1 : std::min(quality.antiAliasing, 4);
}

// ---- pictures and texts of a scene ----

Element elementIn(const View& view, Object* object, const Transform& transform) {
    Vec3 own = view.own(transform.position);
    auto way = [&](Vec3 unit) {  // how far one pixel of its own leads on the screen
        Vec3 end = view.own(transform.position + transform.rotation * (unit * transform.scale));
        return (view.project(end) - view.project(own)).xy() / pixelsPerUnit;
    };
    Element element{.object = object, .at = view.project(own).xy(), .right = way({1, 0, 0}), .up = way({0, 1, 0})};

    float size = length(element.up);
    float tilt = length(element.up - Vec2{0, size}) + length(element.right - Vec2{size, 0});
    bool isUpright = tilt < size * 0.02f;
    if (isUpright) {  // exactly: texts are sharp then
        element.up = {0, size};
        element.right = {size, 0};
    }

    auto sprite = object->get<SpriteRenderer>();
    Vec2 extent = sprite ? sprite->extent() * pixelsPerUnit : object->rect.sizeDelta;
    if (extent == Vec2()) extent = object->get<Text>()->preferred(INFINITY);
    element.rect = {extent * object->rect.pivot * -1, extent};
    return element;
}

// From back to front.
void drawFlats(Painter& painter, const Camera& camera, const std::vector<Gathering::Flat>& all) {
    struct Seen { int order; float nearness; Element element; };
    std::vector<Seen> flats;
    View view = camera.view();
    for (auto& [object, transform] : all) {
        float far = view.own(transform.position).z;
        if (far < camera.nearest || !shows(camera, object->layer)) continue;

        Element element = elementIn(view, object, transform);
        element.clip = camera.pixels();
        auto sprite = object->get<SpriteRenderer>();
        flats.push_back({sprite ? sprite->order : 0, -far, element});
    }

    std::ranges::stable_sort(flats, {}, [](auto& flat) { return std::pair(flat.order, flat.nearness); });
    for (auto& flat : flats) paintElement(painter, flat.element);
}

// ---- what the cameras show ----

// What all cameras of the screen show together.
struct ScenePicture : CameraPicture {
    using CameraPicture::CameraPicture;
    Ref<Scene> place = stage().activeScene();
};

// Draws what cameras show on images, not on the screen.
void fillTextures(Painter& painter, const Gathering& all) {
    for (auto* camera : cameras()) {
        if (camera->overlay || !camera->texture) continue;

        Vec2 size{float(camera->texture->width), float(camera->texture->height)};
        std::vector<RenderPass> passes{passOf(*camera, all, size, 1)};
        passes.front().backdrop = backdropOf(painter, *camera, size);
        camera->texture->take(std::move(passes));
    }
}

// From back to front, each with its stack over it.
std::vector<Ref<Camera>> camerasOfTheScreen() {
    std::vector<Ref<Camera>> bases;
    for (auto* camera : cameras())
        if (!camera->overlay && !camera->texture) bases.push_back(camera);
    std::ranges::stable_sort(bases, {}, [](auto& camera) { return camera->depth; });

    std::vector<Ref<Camera>> shown;
    for (auto& base : bases) {
        shown.push_back(base);
        std::ranges::copy_if(base->stack, std::back_inserter(shown), [](auto& camera) { return camera->running(); });
    }
    return shown;
}

// What these cameras show together: the last picture, if it will do. None while something in it is still being made.
const ScenePicture* pictureOf(const std::vector<Ref<Camera>>& shown, const Gathering& all, Painter& painter,
                              bool mayBeLast) {
    float scale = scaleOf(painter.size());
    int width = int(std::floor(painter.size().x * scale)), height = int(std::floor(painter.size().y * scale));
    int samples = samplesOf(painter);

    static std::unique_ptr<ScenePicture> last;
    bool fits = last && last->width == width && last->height == height && last->samples == samples;
    bool isOfThisPlace = fits && last->isThere() && last->place == stage().activeScene();
    if (mayBeLast && isOfThisPlace) return last.get();

    if (shown.size() > 1) all.holdMeshes();
    std::vector<RenderPass> passes;
    for (auto& camera : shown) passes.push_back(passOf(*camera, all, {float(width), float(height)}, scale));
    passes.front().backdrop = backdropOf(painter, *shown.front(), painter.size());
    if (painter.lacks()) return nullptr;

    if (!fits) last = std::make_unique<ScenePicture>(width, height, samples);
    last->place = stage().activeScene();
    last->take(std::move(passes));
    return last.get();
}

}  // namespace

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

    bool mayBeLast = standStill && painter.shows() == Painter::Shows::Motion;
    auto* picture = pictureOf(shown, all, painter, mayBeLast);
    if (!picture) return;

    Vec2 size{float(picture->width), float(picture->height)};
    painter.copy(picture->picture(), {{}, size}, {{}, painter.size()});
    for (auto& camera : shown) drawFlats(painter, *camera, all.flats);
}

void registerScene() {
    REGISTER(Camera, SceneCaster, Collider, SolidRenderer, SpriteRenderer, ClipPlayer, StateAnimator, Armature, Actor,
             PathCurve, CameraPathFollower, LoadCameraAnimator, LoadTimeScale, AudioSource, Scenery, ParticleSystem,
             LineRenderer, TrailRenderer, RawImage);
}

}  // namespace pelagor
