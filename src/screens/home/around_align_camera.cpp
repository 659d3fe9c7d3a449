/*
 * Moves a camera around a marked object by finger or wheel. mobileInput turns a frame's input into
 * differences, and lookHandler_SmoothDamp adds these to target angles and distance, lets the
 * current values follow and calls place. It therefore needs mobileInput to have run before it in
 * the frame. alignVeiwToTarget takes goals and limits from a mark, and ImmediateChangeToTarget
 * also jumps there.
 */
#include "screens/home/around_align_camera.h"

#include "engine/objects/object_files.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"

#include <numbers>

namespace pelagor {

const Fields AlignTarget::fields{FIELDS(AlignTarget, angles, distance, angleRangeV, angleRangeH, distanceRange)};
const Fields Ellipsoid::fields{FIELDS(Ellipsoid, Surface, MajorAxis, MinorAxis, HightAxis, Zenith, Azimuth)};
// The quoted names differ from the members' names, so the pairs are written out by hand.
const Fields AlignMark::fields{{"onClick", &AlignMark::OnClick},
                               {"alignTarget", &AlignMark::FirstView},
                               {"ellipsoid", &AlignMark::LookedAt}};
const Fields AroundAlignCamera::fields{
    FIELDS(AroundAlignCamera, Mark, pointerSensitivity, wheelSensitivity, MoveSmoothTime)};

// std::clamp requires that the lower bound isn't above the upper. A reversed range such as 5 to 2
// becomes 5 to 5 here and gives 5.
static float within(float value, Vec2 range) { return std::clamp(value, range.x, std::max(range.x, range.y)); }

// Slides Surface over an ellipsoid centred on the mark as the camera turns. At the first view's
// angles it sits at LookedAt's own Zenith and Azimuth. With Zenith 90 and a first view of 20, a
// camera at 30 gives a theta of 80 degrees.
void AlignMark::ChangePosition(float zenith, float azimuth) {
    if (!LookedAt.Surface) return;

    constexpr float radians = std::numbers::pi_v<float> / 180;
    float theta = (LookedAt.Zenith - (zenith - FirstView.angles.x)) * radians;
    float phi = (LookedAt.Azimuth - (azimuth - FirstView.angles.y)) * radians;
    Vec3 onSphere(std::sin(theta) * std::sin(phi), std::cos(theta), std::sin(theta) * std::cos(phi));
    // Theta 0 points straight up along HightAxis. At theta 90, phi 0 lies along z with MajorAxis
    // and phi 90 along x with MinorAxis. These are world directions; the mark's own rotation isn't
    // applied.
    Vec3 onSurface = onSphere * Vec3(LookedAt.MinorAxis, LookedAt.HightAxis, LookedAt.MajorAxis);
    setWorldPosition(*LookedAt.Surface, worldPosition(*object()) + onSurface);
}

// A gesture begins in the first frame in which the finger is beside all controls, and anew with each change of fingers.
void AroundAlignCamera::mobileInput() {
    auto& input = stage().input;
    auto& touches = input.touches;
    float unit = 1 / unitOf(input.screen);
    differInputPosition_ = {};
    differInputZoom_ = 0;

    // A frame in which the number of fingers changes gives no movement, so the view doesn't jump.
    // On a control fingers_ stays 0, and touches land in this branch again each frame until they
    // are clear of it.
    if (touches.size() != fingers_) {
        fingers_ = input.isOverControl ? 0 : touches.size();
    } else if (fingers_ == 1) {
        differInputPosition_ = touches[0].movement * unit;
    } else if (fingers_ == 2) {
        Vec2 apart = touches[1].position - touches[0].position;
        // Rebuilds the last frame's gap from the movements. Fingers now 100 apart that each moved
        // 10 outwards were 80 apart, so the zoom is 20 times unit.
        Vec2 before = apart - (touches[1].movement - touches[0].movement);
        differInputZoom_ = (length(apart) - length(before)) * unit;
    } else if (fingers_ == 0 && !input.isOverControl) {
        differInputZoom_ = input.wheel * Input::wheelNotch;
    }
}

void AroundAlignCamera::lookHandler_SmoothDamp() {
    if (differInputPosition_ != Vec2()) {
        Vec2 turn = differInputPosition_ * pointerSensitivity;
        // Only the targets are held within the limits; the current angles just follow them.
        targetAngles_.x = within(targetAngles_.x - turn.y, angleRangeV_);
        targetAngles_.y = within(targetAngles_.y - turn.x, angleRangeH_);
    }
    if (differInputZoom_ != 0) {
        float nearer = differInputZoom_ * wheelSensitivity;
        targetDistance_ = within(targetDistance_ - nearer, distanceRange_);
    }

    float dt = stage().frameTime();
    // Runs without input too, so the camera glides on to its target after the finger is lifted.
    currentAngles_ = damped(currentAngles_, targetAngles_, anglesVelocity_, MoveSmoothTime, dt);
    currentDistance_ = damped(currentDistance_, targetDistance_, distanceVelocity_, MoveSmoothTime, dt);
    place();
}

void AroundAlignCamera::place() {
    if (!target_) return;

    auto mark = target_->parent()->get<AlignMark>();
    // The mark moves its surface first, since the camera's position is measured from it. The
    // rotation must also be set before the position, because forward reads it.
    if (mark) mark->ChangePosition(currentAngles_.x, currentAngles_.y);
    setWorldRotation(*object(), Quat::euler(currentAngles_));
    setWorldPosition(*object(), worldPosition(*target_) - forward(*object()) * currentDistance_);
}

void AroundAlignCamera::alignVeiwToTarget(AlignMark& mark) {
    auto& aligned = mark.FirstView;
    // With the first view's own angles both differences are zero, which puts the surface back at
    // its starting point.
    mark.ChangePosition(aligned.angles.x, aligned.angles.y);

    // The mark's ranges are offsets from its first view: an angle of 30 with -10 to 20 allows 20
    // to 50.
    auto around = [](float middle, Vec2 range) { return Vec2(middle + range.x, middle + range.y); };
    angleRangeV_ = around(aligned.angles.x, aligned.angleRangeV);
    angleRangeH_ = around(aligned.angles.y, aligned.angleRangeH);
    distanceRange_ = around(aligned.distance, aligned.distanceRange);

    target_ = mark.LookedAt.Surface ? mark.LookedAt.Surface : mark.object();
    // Sets goals only. The current values stay, so the camera glides over unless
    // ImmediateChangeToTarget copies them.
    targetAngles_ = aligned.angles;
    targetDistance_ = aligned.distance;
}

void AroundAlignCamera::ImmediateChangeToTarget() {
    if (!Mark) return;

    alignVeiwToTarget(*Mark);
    currentAngles_ = targetAngles_;
    currentDistance_ = targetDistance_;
    place();
}

}  // namespace pelagor
