// The camera of the team's screen. It glides from page to page, and may go on a drive of its own while a hero strikes.
//
//     camera->ChageCamera(nullptr);                                  // before the hero
//     camera->SetDataRole(role->ModelCode(), target, false);
//     camera->PlayAttack1(ended, strike);
#pragma once
#include "engine/motion/easing.h"
#include "engine/objects/object.h"

#include <memory>
#include <optional>

namespace pelagor {

class LoadCameraAnimator;
struct SO_CameraAnimator;

// How the camera looks at somebody of size 2, and of size 1: in degrees.
struct LensCenter {
    Vec3 Max, min;
    static const Fields fields;
};

// Where the camera stands before some models, and how it sees them strike.
struct CameraPathEntry {
    std::vector<std::string> intKey;                // the models: "12-01-0003"
    Vec3 idleCameraWorld, Attack2BaseCameraWorld;   // for their first attack, and for the second one
    LensCenter Attack1_LensCenter, Attack2_LensCenter;
    float defaultRotate = 0;                        // in which they show the second one, in degrees
    std::string ObjFile;                            // the drive along which it is seen; none: the camera stays
    static const Fields fields;
};

struct SO_AnimationData {
    std::vector<CameraPathEntry> ModelFile;         // the first one is for all models that aren't named
    Easing MoveEasing = Easing::Linear;
    float IdelEasingTime = 1;                       // of a glide, in seconds
    float AddAbilityTime = 0;                       // before the next attack
    bool AddAniTime = true;                         // which waits for the end of the motion, too
    bool AllFieldOfView = false;                    // sees everybody with the FieldOfView below, in degrees
    float FieldOfView = 60;
    bool IdleCamerIdenticalBool = false;            // the camera stands where the drive begins
    float LookatSmooth = 1;                         // and is turned so far from straight ahead, 0, to the hero, 1
    bool IdleCameraAnimationBool = false;           // glides there before the drive begins
    static const Fields fields;
};

class AnimationStateController : public Component {
public:
    using End = Delegate<void()>;                   // called once the attack is over, but not when it was broken off
    using PlayModel = Delegate<float()>;            // begins it, and says how many seconds it takes

    std::string Data;                               // the name of the SO_AnimationData
    Ref<Object> IdleCamera, IdleCameraParent;       // the camera, and in whose units it stands before the hero
    Ref<Object> ModelSize_ViewObject;               // whom the player makes larger
    float shake_intensity = 0.01f, shake_decay = 0.001f;  // in units, and what it loses in a second
    static const Fields fields;

    void ChageCamera(Object* view);                 // to stand where that does; none: before the hero
    float SetDataRole(int roleModelCode, Object* target, bool specialAttack);  // says in which angle he shows best
    void PlayAttack1(const End& end, const PlayModel& playModel);
    void PlayAttack2(const End& end, const PlayModel& playModel);
    void PlayIdel();                                // ends whatever is going on

private:
    struct Pose {
        Vec3 position;
        Quat rotation;
    };
    static Pose poseOf(const Object& object);
    Pose poseForRole() const;
    Pose goal() const;
    std::optional<Pose> poseAtDrive() const;
    const CameraPathEntry& entryOf(int roleModelCode) const;
    void glide();                                   // from here to wherever the camera belongs by now
    Routine approach(End end, PlayModel playModel);
    void drive(const End& end, const PlayModel& playModel);
    Routine delayAction(float delay, End end);
    Routine shakeTimeLine(std::shared_ptr<const SO_CameraAnimator> work);
    void created() override;
    void started() override;
    void lateUpdate() override;

    std::shared_ptr<const SO_AnimationData> data_ = std::make_shared<SO_AnimationData>();
    const CameraPathEntry* entry_ = nullptr;
    bool isSpecial_ = false;                        // somebody shows the second attack, or will
    bool isApproaching_ = false;                    // glides to where the drive begins
    Ref<Object> view_;
    Ref<Object> traget_;
    Ref<LoadCameraAnimator> drive_;
    std::optional<Pose> atDrive_;                   // where the drive begins, if the camera goes there first
    Pose from_;                                     // where its glide began
    float gone_ = 1;                                // so much of it is over, from 0 to 1
    float temp_shake_intensity_ = 0;
};

}  // namespace pelagor
