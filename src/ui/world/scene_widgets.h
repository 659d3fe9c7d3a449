// Small parts that give things of a scene one behaviour each.
#pragma once
#include "engine/motion/state_animator.h"
#include "engine/objects/component.h"
#include "engine/objects/geometry.h"
#include "engine/pictures/veils.h"

#include <optional>
#include <string>
#include <vector>

namespace pelagor {

// Spare: faces as the camera does.
class Billboard : public Component {
public:
    void update() override;
};

// Marks where a camera may stand.
class CameraPoint : public Component {
public:
    static inline Ref<CameraPoint> Instance;  // the last one
    void created() override { Instance = this; }
};

// Shakes its object for a moment, such as a heap of scrap: see Tool_Transform.
class ObjectShake : public Component {
public:
    float shake_decay = 0.015625f;  // of the intensity, in each second
    float shake_intensity = 0.015f;
    static const Fields fields;
    void Shake();

private:
    Routine tremble();
    void rest();
    void disabled() override {
        stopRoutines();  // they would go on where only this component is switched off
        rest();
    }
    struct Pose { Vec3 position; Quat rotation; };
    std::optional<Pose> origin_;  // while it shakes
};
struct Tool_Transform { static void Shake(Ref<Object> thing, float decay, float intensity); };

// Spare: crows that sit side by side don't move in step.
class RandomLoopAnimator : public Component {
public:
    void started() override;
};

// Spare: gates show the effects of the state they are in.
class Animator_MonsterPortalCtrl : public Component, public IStateListener {
public:
    void OnStateEnter(const std::string& path) override;
};
// Spare: the same for the doors of portals.
class Animator_Portal_Door : public Component, public IStateListener {
public:
    void OnStateEnter(const std::string& path) override;
};

// Spare: particles below it grow along when it is scaled.
class GetChild_EffectsSize : public Component {
public:
    void Initialization();  // remembers how large they are
    void PS_Size();

private:
    struct Effect { Ref<Object> object; Vec3 scale; };
    std::vector<Effect> all_PS_;
};

}  // namespace pelagor
