#include "engine/pictures/renderers.h"

#include "engine/motion/actor.h"
#include "engine/motion/armature.h"
#include "engine/motion/camera_work.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/state_animator.h"
#include "engine/objects/collider.h"
#include "engine/pictures/camera.h"
#include "engine/pictures/raw_image.h"
#include "engine/pictures/scenery.h"
#include "engine/pictures/sprites.h"
#include "engine/pictures/trees.h"
#include "engine/pictures/veils.h"
#include "engine/sound/audio_source.h"

namespace pelagor {

const Fields SolidRenderer::fields{{"solid", &SolidRenderer::shapes}};
const Fields SpriteRenderer::fields{FIELDS(SpriteRenderer, sprite, color, size, order)};

Renderer::Materials& Renderer::materials() {
    if (own_.empty())
        for (auto& material : sharedMaterials()) own_.push_back(std::make_shared<Material>(*material));
    return own_;
}

Vec2 SpriteRenderer::extent() const { return size == Vec2() ? sprites().find(sprite).native / pixelsPerUnit : size; }

const Renderer::Materials& SpriteRenderer::sharedMaterials() const {
    static const Materials plain{std::make_shared<Material>()};
    return plain;
}

Bounds SpriteRenderer::ownBounds() const {
    Vec2 low = object()->rect.pivot * extent() * -1;
    return {low, low + extent()};
}

void outline(Object& figure, Color color) {
    for (auto& solid : allBelow<SolidRenderer>(&figure, Among::All))
        if (auto& materials = solid->materials(); !materials.empty()) materials.front()->set("_OutlineColor", color);
}

void registerScene() {
    REGISTER(Camera, SceneCaster, Collider, MeshRenderer, SkinnedMeshRenderer, SpriteRenderer, ClipPlayer, StateAnimator, Armature, Actor,
             PathCurve, CameraPathFollower, LoadCameraAnimator, LoadTimeScale, AudioSource, Scenery, ParticleSystem, LineRenderer,
             TrailRenderer, RawImage);
}

}  // namespace pelagor
