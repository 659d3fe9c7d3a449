// The camera that goes around the island: one finger turns it, two fingers or the wheel bring it nearer.
#pragma once
#include "engine/objects/object.h"
#include "ui/parts/simple_click.h"

namespace pelagor {

class AroundAlignCamera;

// The view that the camera takes at first, and how far it may leave it.
struct AlignTarget {
    Vec3 angles;  // in degrees: pitch, yaw, roll
    float distance = 0;

    // Least and most, around that view.
    Vec2 angleRangeV, angleRangeH;
    Vec2 distanceRange;
    static const Fields fields;
};

// The point that the camera looks at slides over this surface as the view turns.
struct Ellipsoid {
    Ref<Object> Surface;  // what is moved there; none: the mark itself is looked at
    float MajorAxis = 0, MinorAxis = 0, HightAxis = 0;  // along z, x and y
    float Zenith = 0, Azimuth = 0;  // of the point in the first view, in degrees
    static const Fields fields;
};

class AlignMark : public SimpleClick {
public:
    AlignTarget FirstView;
    Ellipsoid LookedAt;
    static const Fields fields;
    void ChangePosition(float zenith, float azimuth);  // for these angles of the camera
};

class AroundAlignCamera : public Component {
public:
    Ref<AlignMark> Mark;
    float pointerSensitivity = 10;         // degrees for each unit of the reference screen
    float wheelSensitivity = 10;           // distance for each such unit between two fingers
    float MoveSmoothTime = 0.2f;
    static const Fields fields;

    Vec3 CurrentAngles() const { return currentAngles_; }
    Vec3 TargetAngles() const { return targetAngles_; }
    float CurrentDistance() const { return currentDistance_; }
    void ImmediateChangeToTarget();

private:
    void started() override { ImmediateChangeToTarget(); }
    void update() override { mobileInput(); }
    void lateUpdate() override { lookHandler_SmoothDamp(); }
    void mobileInput();
    void lookHandler_SmoothDamp();
    void alignVeiwToTarget(AlignMark& mark);
    void place();

    Ref<Object> target_;
    Vec2 angleRangeV_{-90, 90}, angleRangeH_{-90, 90}, distanceRange_{1, 10};
    Vec3 currentAngles_, targetAngles_, anglesVelocity_;
    float currentDistance_ = 0, targetDistance_ = 0, distanceVelocity_ = 0;
    Vec2 differInputPosition_;             // of this frame
    float differInputZoom_ = 0;
    size_t fingers_ = 0;                   // of the gesture that runs
};

}  // namespace pelagor
