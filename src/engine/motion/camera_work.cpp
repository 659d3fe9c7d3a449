/*
 * Moves a camera and the game's speed from keyframe to keyframe. The player of the keyframes calls
 * begin() when it sets out from one, show() in each frame on the way and finish() after the last.
 * Meanwhile the follower rides along its path at the speed that show() sets, and the camera stands
 * between it and the one looked at.
 */
#include "engine/motion/camera_work.h"

#include "engine/objects/object_files.h"

namespace pelagor {

const Fields KeyframeSpawn::fields{FIELDS(KeyframeSpawn, Template, Class, ModelWorldAt, world, rotate, scale)};
const Fields CameraSetting::fields{
    {"FrameTime", &CameraSetting::FrameTime},
    {"Easing", &CameraSetting::Ease},
    {"CameraDistanceTarget", &CameraSetting::CameraDistanceTarget},
    {"MotLook", &CameraSetting::MotLook},
    {"TragetWorld", &CameraSetting::TragetWorld},
    {"EndShock", &CameraSetting::EndShock},
    {"CameraSlideRailSpeed", &CameraSetting::CameraSlideRailSpeed},
    {"Spawns", &CameraSetting::Spawns}};
const Fields SceneTimeScale::fields{
    {"FrameTime", &SceneTimeScale::FrameTime},
    {"Easing", &SceneTimeScale::Ease},
    {"TimeScale", &SceneTimeScale::TimeScale}};
const Fields SO_CameraAnimator::fields{FIELDS(SO_CameraAnimator, AnimatorCamera, PlayTimeScale)};
const Fields CameraPathFollower::fields{FIELDS(CameraPathFollower, pathCreator, endOfPathInstruction, speed)};
const Fields LoadCameraAnimator::fields{
    FIELDS(LoadCameraAnimator, LoadAnimatorData, PathFollower, traget, AnimatorCamera, Effect)};
const Fields LoadTimeScale::fields{FIELDS(LoadTimeScale, LoadAnimatorData)};

template <class Keyframe> static float length(const std::vector<Keyframe>& keyframes) {
    float sum = 0;
    // The last keyframe is left out, as nothing follows it: times of 1, 2 and 5 make 3 seconds.
    // Adding 1 to the index, not taking 1 from the size, keeps an empty list from wrapping round.
    for (size_t i = 0; i + 1 < keyframes.size(); ++i) sum += keyframes[i].FrameTime;
    return sum;
}

float loadTime(const SO_CameraAnimator& work) {
    return std::max(length(work.AnimatorCamera), length(work.PlayTimeScale));
}

// ---- the rail ----

void CameraPathFollower::started() {
    on(pathCreator->OnChange, [this] {
        Vec3 place = worldPosition(*object());
        // On a changed path the old distance may mean another place, so the ride goes on from the
        // point nearest to where the object stands.
        distanceTravelled = pathCreator->way().closestDistance(place);
    });
}

void CameraPathFollower::goStart() {
    distanceTravelled = 0;
    place();
}

void CameraPathFollower::update() {
    distanceTravelled += speed * stage().frameTime();
    place();
}

void CameraPathFollower::place() {
    if (!pathCreator) return;
    Vec3 point = pathCreator->way().pointAt(distanceTravelled, endOfPathInstruction);
    setWorldPosition(*object(), point);
    Quat rotation = pathCreator->way().rotationAt(distanceTravelled, endOfPathInstruction);
    setWorldRotation(*object(), rotation);
}

// ---- the camera ----

void LoadCameraAnimator::GetAnumator() {
    // Sets FrameID back to 0, without which play() would go on from the keyframe reached last.
    StopAnimator();
    PathFollower->goStart();
    play(&SO_CameraAnimator::AnimatorCamera);
}

void LoadCameraAnimator::StopAnimator() {
    stop();
    FrameID = 0;
}

void LoadCameraAnimator::begin(const CameraSetting& keyframe) {
    PathFollower->setOn(true);
    if (Effect)
        for (auto& each : keyframe.Spawns) spawn(each);
}

void LoadCameraAnimator::show(const CameraSetting& from, const CameraSetting& to, float part) {
    PathFollower->speed = blend(from.CameraSlideRailSpeed, to.CameraSlideRailSpeed, part);

    Vec3 target = worldPosition(*traget);
    Vec3 rail = worldPosition(*PathFollower->object());
    float distance = blend(from.CameraDistanceTarget, to.CameraDistanceTarget, part);
    // With distances of 0.5 and 1, halfway between the keyframes gives 0.75: three quarters of the
    // way from the one looked at to the rail.
    setWorldPosition(*AnimatorCamera, blend(target, rail, distance));

    // The keyframe being left decides for the whole way; if it looks at a point, the next one's
    // TragetWorld is blended in whatever its own MotLook says.
    Vec3 seen = from.MotLook ? blend(from.TragetWorld, to.TragetWorld, part) : target;
    lookAt(*AnimatorCamera, seen + OffsetValue);
}

void LoadCameraAnimator::finish() {
    PathFollower->goStart();
    PathFollower->setOn(false);
}

void LoadCameraAnimator::spawn(const KeyframeSpawn& spawn) const {
    auto parent = spawn.Class.empty() ? Ref<Object>() : stage().findInScene(spawn.Class);
    auto made = stage().instantiate(spawn.Template, parent);
    if (!made) return;

    // Without ModelWorldAt the position counts from the parent, if Class found one.
    if (spawn.ModelWorldAt) setWorldPosition(*made, worldPosition(*traget) + OffsetValue);
    else setLocalPosition(*made, spawn.world + OffsetValue);
    turn(*made, spawn.rotate);
    made->scale = spawn.scale;
}

// ---- slow motion ----

void LoadTimeScale::GetTimeScale() { play(&SO_CameraAnimator::PlayTimeScale); }

void LoadTimeScale::StopTimeScale() {
    // FrameID stays, so GetTimeScale() later begins that keyframe anew, not from the middle of it.
    stop();
    finish();
}

void LoadTimeScale::show(const SceneTimeScale& from, const SceneTimeScale& to, float part) {
    stage().timeScale = blend(from.TimeScale, to.TimeScale, part);
}

}  // namespace pelagor
