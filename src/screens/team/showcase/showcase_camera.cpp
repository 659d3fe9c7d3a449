/*
 * Moves one camera between resting places, the start of a drive and the drive itself. Whoever
 * changes where it belongs calls glide(), which notes where it is now; lateUpdate() then blends
 * from there to goal(), asked anew in each frame. SetDataRole picks the entry that the attacks
 * use, so it comes before them. Attacks run as routines, and PlayIdel() stops these and brings the
 * camera back, which is why the public calls that change something begin with it.
 */
#include "screens/team/showcase/showcase_camera.h"

#include "base/random.h"
#include "core/clock.h"
#include "core/code_text.h"
#include "engine/motion/camera_work.h"
#include "engine/motion/path_curve.h"
#include "engine/objects/object_files.h"
#include "engine/objects/space.h"
#include "engine/pictures/camera.h"

namespace pelagor {

const Fields LensCenter::fields{FIELDS(LensCenter, Max, min)};
const Fields CameraPathEntry::fields{FIELDS(CameraPathEntry, intKey, idleCameraWorld, Attack2BaseCameraWorld,
                                            Attack1_LensCenter, Attack2_LensCenter, defaultRotate, ObjFile)};
const Fields SO_AnimationData::fields{FIELDS(SO_AnimationData, ModelFile, MoveEasing, IdelEasingTime, AddAbilityTime,
                                             AddAniTime, AllFieldOfView, FieldOfView, IdleCamerIdenticalBool,
                                             LookatSmooth, IdleCameraAnimationBool)};
const Fields AnimationStateController::fields{FIELDS(AnimationStateController, Data, IdleCamera, IdleCameraParent,
                                                     ModelSize_ViewObject, shake_intensity, shake_decay)};

void AnimationStateController::created() {
    // If nothing can be loaded, the default data stays, so data_ is never null. entry_ points into
    // data_ and has to be set after it.
    if (auto data = stage().assets.load<SO_AnimationData>(Data)) data_ = data;
    entry_ = &entryOf(0);
}

void AnimationStateController::started() {
    if (data_->AllFieldOfView) IdleCamera->get<Camera>()->fieldOfView = data_->FieldOfView;
}

const CameraPathEntry& AnimationStateController::entryOf(int roleModelCode) const {
    // The result lies in data_ or in this static object, never in a temporary, so SetDataRole may
    // keep its address and compare it.
    static const CameraPathEntry none;
    auto isOfModel = [roleModelCode](auto& code) { return CodeDataToInt(code) == roleModelCode; };
    for (auto& entry : data_->ModelFile)
        if (std::ranges::any_of(entry.intKey, isOfModel)) return entry;
    return data_->ModelFile.empty() ? none : data_->ModelFile.front();
}

// ---- where the camera stands ----

AnimationStateController::Pose AnimationStateController::poseOf(const Object& object) {
    return {worldPosition(object), worldRotation(object)};
}

// The larger the hero, the higher the camera looks, so that his head stays in the picture.
AnimationStateController::Pose AnimationStateController::poseForRole() const {
    if (data_->IdleCamerIdenticalBool && atDrive_) return *atDrive_;

    auto& place = isSpecial_ ? entry_->Attack2BaseCameraWorld : entry_->idleCameraWorld;
    auto& lens = isSpecial_ ? entry_->Attack2_LensCenter : entry_->Attack1_LensCenter;
    // Size 1 gives min, size 2 gives Max. Between angles of 0 and 10 degrees, a hero of size 1.5
    // is seen at 5.
    Vec3 angles = blend(lens.min, lens.Max, ModelSize_ViewObject->scale.x - 1);
    Transform transform = transformOf(*IdleCameraParent);
    return {transform.at(place), transform.rotation * Quat::euler(angles)};
}

std::optional<AnimationStateController::Pose> AnimationStateController::poseAtDrive() const {
    if (!data_->IdleCamerIdenticalBool && !data_->IdleCameraAnimationBool) return {};

    auto path = stage().assets.load<Object>(entry_->ObjFile);
    auto curve = path ? path->get<PathCurve>() : nullptr;
    bool isAny = curve && !curve->points.empty();
    if (!isAny || !traget_) return {};

    // The point is read from the asset without making an object. It counts in the units of
    // IdleCameraParent, because drive() hangs the path there.
    Vec3 position = transformOf(*IdleCameraParent).at(curve->points.front());
    Quat aim = Quat::look(worldPosition(*traget_) - position);
    return Pose{position, Quat::blend(worldRotation(*object()), aim, data_->LookatSmooth)};
}

void AnimationStateController::glide() {
    from_ = poseOf(*IdleCamera);
    gone_ = 0;
}

AnimationStateController::Pose AnimationStateController::goal() const {
    if (drive_) return poseOf(*drive_->AnimatorCamera);
    // atDrive_ is surely filled here: PlayAttack2 starts the approach only when it is, and
    // SetDataRole ends an approach before changing it.
    if (isApproaching_) return *atDrive_;
    return view_ ? poseOf(*view_) : poseForRole();
}

void AnimationStateController::lateUpdate() {
    float time = stage().frameTime();
    // The lower bound keeps an easing time of 0 from dividing by zero. With 1 second and frames of
    // 0.02, a glide takes 50 frames.
    gone_ = std::min(1.0f, gone_ + time / std::max(data_->IdelEasingTime, 0.1f));
    // A shock of 0.01 that loses 0.001 in a second needs 10 seconds to fade.
    temp_shake_intensity_ = std::max(0.0f, temp_shake_intensity_ - shake_decay * time);

    Pose to = goal();
    float part = easedPart(data_->MoveEasing, gone_);
    auto shaken = [this] { return chance().between(-temp_shake_intensity_, temp_shake_intensity_); };
    Vec3 shake(shaken(), shaken(), shaken());
    setWorldPosition(*IdleCamera, blend(from_.position, to.position, part) + shake);
    setWorldRotation(*IdleCamera, Quat::blend(from_.rotation, to.rotation, part));
}

void AnimationStateController::ChageCamera(Object* view) {
    if (view_ == view) return;
    PlayIdel();
    glide();
    view_ = view;
}

float AnimationStateController::SetDataRole(int roleModelCode, Object* target, bool specialAttack) {
    PlayIdel();

    auto* entry = &entryOf(roleModelCode);
    // Compared before the fields are overwritten. Heroes who share an entry and a kind of attack
    // don't start a new glide.
    bool standsElsewhere = entry != entry_ || specialAttack != isSpecial_;
    traget_ = target;
    entry_ = entry;
    isSpecial_ = specialAttack;
    atDrive_ = poseAtDrive();

    if (standsElsewhere) glide();
    return specialAttack ? entry_->defaultRotate : 0;
}

// ---- while somebody strikes ----

void AnimationStateController::PlayAttack1(const End& end, const PlayModel& playModel) {
    PlayIdel();
    float length = playModel();
    // A motion of 2 seconds with AddAbilityTime 0.5 ends after 2.5, or after 0.5 when AddAniTime
    // is off. The motion itself has begun already.
    float waits = (data_->AddAniTime ? length : 0) + data_->AddAbilityTime;
    start(delayAction(waits, end));
}

void AnimationStateController::PlayAttack2(const End& end, const PlayModel& playModel) {
    PlayIdel();
    if (data_->IdleCameraAnimationBool && atDrive_) start(approach(end, playModel));
    else drive(end, playModel);
}

// Both delegates are taken by value, since the routine goes on after the caller's references may
// have died. The hero doesn't strike until the camera has had its time to arrive.
Routine AnimationStateController::approach(End end, PlayModel playModel) {
    isApproaching_ = true;
    glide();
    co_await seconds(data_->IdelEasingTime);
    isApproaching_ = false;
    drive(end, playModel);
}

void AnimationStateController::drive(const End& end, const PlayModel& playModel) {
    auto path = stage().instantiate(entry_->ObjFile, IdleCameraParent);
    // Without a path or its work the hero still strikes and end is still called, but the camera
    // stays. A path already made is then destroyed by the PlayIdel() in PlayAttack1.
    if (!path) return PlayAttack1(end, playModel);

    drive_ = path->get<LoadCameraAnimator>();
    auto work = drive_->loadWork();
    if (!work) return PlayAttack1(end, playModel);

    drive_->traget = traget_;
    drive_->GetAnumator();
    path->get<LoadTimeScale>()->GetTimeScale();
    glide();

    playModel();
    start(shakeTimeLine(work));
    // The length that playModel() gives isn't used: here the drive decides when the attack is
    // over.
    start(delayAction(loadTime(*work), end));
}

Routine AnimationStateController::delayAction(float delay, End end) {
    co_await seconds(delay);
    // Comes before end(), or it would break off whatever end() starts.
    PlayIdel();
    end();
}

Routine AnimationStateController::shakeTimeLine(std::shared_ptr<const SO_CameraAnimator> work) {
    for (auto& keyframe : work->AnimatorCamera) {
        // The times are waited one after another, so they are gaps: 0.5 and then 0.3 put the
        // second keyframe at 0.8 seconds.
        co_await seconds(keyframe.FrameTime);
        if (keyframe.EndShock) temp_shake_intensity_ = shake_intensity;
    }
}

void AnimationStateController::PlayIdel() {
    stopRoutines();
    PGTime::ResetNormalTimeScale();
    // A glide between resting places goes on undisturbed. A new one is needed only when the camera
    // was on a drive or on its way there.
    if (!drive_ && !isApproaching_) return;

    isApproaching_ = false;
    glide();
    if (drive_) stage().destroy(drive_->object());
}

}  // namespace pelagor
