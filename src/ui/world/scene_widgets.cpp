/*
 * Gives scene objects small behaviours that are independent of each other: turning with the
 * camera, trembling, starting an animation at a random point, switching effects by animator state,
 * and rescaling particles. The shake and the particles remember original values and work from
 * those, so that changes don't add up over frames or calls.
 */
#include "ui/world/scene_widgets.h"

#include "base/random.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/pictures/camera.h"

namespace pelagor {

void Billboard::update() {
    auto camera = mainCamera();
    if (camera) setWorldRotation(*object(), worldRotation(*camera->object()));
}

// ---- a shake ----

const Fields ObjectShake::fields{FIELDS(ObjectShake, shake_decay, shake_intensity)};

void ObjectShake::Shake() {
    // stopRoutines breaks off the old tremble before its own rest, so rest has to come next:
    // otherwise tremble would note a displaced pose as the origin.
    stopRoutines();
    rest();  // one that begins in another one ends at the same place
    start(tremble());
}

void Tool_Transform::Shake(Ref<Object> thing, float decay, float intensity) {
    // One component per object serves all its shakes, so a new shake can end the one before.
    auto shake = thing->getOrAdd<ObjectShake>();
    shake->shake_decay = decay;
    shake->shake_intensity = intensity;
    shake->Shake();
}

void ObjectShake::rest() {
    if (!origin_) return;
    object()->position = origin_->position;
    object()->rotation = origin_->rotation;
    origin_.reset();
}

Routine ObjectShake::tremble() {
    auto& o = *object();
    origin_ = {o.position, o.rotation};

    auto loss = [this] { return shake_decay * stage().frameTime(); };
    // The intensity falls steadily: 0.015 with a decay of 0.015625 per second lasts 0.96 seconds.
    // shake_decay has to be above 0, or the shake doesn't end by itself.
    for (float intensity = shake_intensity - loss(); intensity > 0; intensity -= loss()) {
        auto slip = [intensity] { return chance().between(-intensity, intensity); };
        Vec3 way = normal(Vec3{slip(), slip(), slip()}) * chance().between(0, intensity);
        auto& turn = origin_->rotation;
        o.position = origin_->position + way;
        // Each part strays from the remembered rotation by up to twice the intensity, not from the
        // last frame's, so the turn doesn't drift.
        o.rotation = {turn.x + 2 * slip(), turn.y + 2 * slip(), turn.z + 2 * slip(), turn.w + 2 * slip()};
        co_await nextFrame();
    }

    rest();
}

// ---- animations ----

void RandomLoopAnimator::started() {
    auto animator = object()->get<StateAnimator>();
    animator->play("Crow|Idle", chance().between(0, 1));
}

namespace {

struct Change {
    std::string_view state, child;
    bool shown;
};
// OpenIdle adds the second effect and leaves the first one on, so Close has to hide both.
constexpr Change monsterGate[] = {
    {"Base Layer.Open", "MPortal_Thunder_01", true},
    {"Base Layer.OpenIdle", "MPortal_Thunder_02", true},
    {"Base Layer.Close", "MPortal_Thunder_01", false},
    {"Base Layer.Close", "MPortal_Thunder_02", false},
};
// Here the effects replace each other: 01 while opening, 02 while open, 03 while closing, and none
// after CloseEvery.
constexpr Change door[] = {
    {"Base Layer.Open", "Transfer_01", true},
    {"Base Layer.OpenIdle", "Transfer_01", false},
    {"Base Layer.OpenIdle", "Transfer_02", true},
    {"Base Layer.Close", "Transfer_02", false},
    {"Base Layer.Close", "Transfer_03", true},
    {"Base Layer.CloseEvery", "Transfer_03", false},
};

// Reads the whole table, since a state may have several rows; a state without a row changes
// nothing.
void change(Object* gate, std::span<const Change> changes, std::string_view state) {
    for (auto& change : changes)
        if (change.state == state) findChild(gate, change.child, Among::All)->setOn(change.shown);
}

}  // namespace

void Animator_MonsterPortalCtrl::OnStateEnter(const std::string& path) { change(object(), monsterGate, path); }
void Animator_Portal_Door::OnStateEnter(const std::string& path) { change(object(), door, path); }

// ---- particles ----

void GetChild_EffectsSize::Initialization() {
    // Cleared so that a second call lists no effect twice. It takes the sizes as they are now, so
    // calling it after PS_Size would make scaled sizes the new originals.
    all_PS_.clear();
    for (auto& particles : allBelow<ParticleSystem>(object())) {
        auto effect = particles->object();
        all_PS_.push_back({effect, effect->scale});
    }
}

void GetChild_EffectsSize::PS_Size() {
    // Only the x scale counts: an effect remembered at 2 becomes 3 when the object is at 1.5.
    for (auto& effect : all_PS_) effect.object->scale = effect.scale * object()->scale.x;
}

}  // namespace pelagor
