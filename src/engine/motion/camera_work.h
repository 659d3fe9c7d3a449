// Camera work that is written down as keyframes: the camera looks at somebody while it rides along a path, things
// appear on the way, and time slows down where there is much to see. Each keyframe says how long the way to the next
// one takes; the last one is only where it ends.
//
//     { "Drive": { "with": { "LoadCameraAnimator": { "LoadAnimatorData": "Camera_Strike", "PathFollower": "Rail" },
//                            "LoadTimeScale": { "LoadAnimatorData": "Camera_Strike" } },
//                  "Rail": { "with": { "PathCurve": { "points": … },
//                                      "CameraPathFollower": { "pathCreator": "Drive" } } } } }
#pragma once
#include "engine/motion/easing.h"
#include "engine/motion/path_curve.h"
#include "engine/objects/stage.h"

#include <memory>

namespace pelagor {

struct KeyframeSpawn {
    std::string Template;            // an asset
    std::string Class;               // below which object of the scene it appears; empty: none
    bool ModelWorldAt = false;       // where the one stands who is looked at, and not at `world`
    Vec3 world, rotate, scale{1, 1, 1};
    static const Fields fields;
};

struct CameraSetting {
    float FrameTime = 1;             // in seconds of the game
    Easing Ease = Easing::QuadIn;
    float CameraDistanceTarget = 1;  // from the one who is looked at, 0, to the rail, 1
    bool MotLook = false;            // looks at TragetWorld instead
    Vec3 TragetWorld;
    bool EndShock = false;           // the blow falls when the next keyframe is reached
    float CameraSlideRailSpeed = 1;
    std::vector<KeyframeSpawn> Spawns;
    static const Fields fields;
};

struct SceneTimeScale {
    float FrameTime = 0;
    Easing Ease = Easing::QuadIn;
    float TimeScale = 1;             // above 0, as keyframes count the game's own time
    static const Fields fields;
};

struct SO_CameraAnimator {
    std::vector<CameraSetting> AnimatorCamera;
    std::vector<SceneTimeScale> PlayTimeScale;
    static const Fields fields;
};
float loadTime(const SO_CameraAnimator& work);  // until camera and time scale are both through

// Goes from keyframe to keyframe, and shows in each frame what lies between two of them.
template <class Keyframe> class KeyframePlayer : public Component {
public:
    std::string LoadAnimatorData;    // the name of the keyframes' file
    std::shared_ptr<const SO_CameraAnimator> loadWork() const {
        return stage().assets.load<SO_CameraAnimator>(LoadAnimatorData);
    }
    bool isPlaying() const { return !!running_; }

protected:
    int FrameID = 0;                 // the one that was reached last

    void play(std::vector<Keyframe> SO_CameraAnimator::*keyframes) {
        stop();
        auto work = loadWork();
        if (work && (*work.*keyframes).size() >= 2) running_ = start(run(work, *work.*keyframes));
    }
    void stop() { running_->stop(); }

    virtual void begin(const Keyframe&) {}
    virtual void show(const Keyframe& from, const Keyframe& to, float part) = 0;
    virtual void finish() = 0;

private:
    Routine run(std::shared_ptr<const SO_CameraAnimator> /*held*/, const std::vector<Keyframe>& keyframes) {
        for (; FrameID + 1 < std::ssize(keyframes); ++FrameID) {
            auto& from = keyframes[size_t(FrameID)];
            begin(from);
            for (float gone = 0; gone < from.FrameTime;) {
                gone += stage().frameTime();
                float part = easedPart(from.Ease, gone / from.FrameTime);
                show(from, keyframes[size_t(FrameID) + 1], part);
                co_await nextFrame();
            }
        }

        FrameID = 0;
        finish();
    }

    Ref<Running> running_;
};

// Rides along a path.
class CameraPathFollower : public Component {
public:
    Ref<PathCurve> pathCreator;
    PathEnd endOfPathInstruction = PathEnd::Loop;
    float speed = 5;
    float distanceTravelled = 0;
    static const Fields fields;

    void goStart();
    void update() override;

private:
    void place();
    void started() override;
};

class LoadCameraAnimator : public KeyframePlayer<CameraSetting> {
public:
    Ref<CameraPathFollower> PathFollower;
    Ref<Object> traget;              // who is looked at
    Ref<Object> AnimatorCamera;      // what is moved
    Vec3 OffsetValue;                // of what is looked at, and of what appears
    bool Effect = true;              // keyframes make things appear, which stay
    static const Fields fields;

    void GetAnumator();              // plays, from the first keyframe on
    void StopAnimator();

private:
    void begin(const CameraSetting& keyframe) override;
    void show(const CameraSetting& from, const CameraSetting& to, float part) override;
    void finish() override;
    void spawn(const KeyframeSpawn& spawn) const;
};

class LoadTimeScale : public KeyframePlayer<SceneTimeScale> {
public:
    static const Fields fields;
    void GetTimeScale();             // goes on where it was stopped
    void StopTimeScale();

private:
    void show(const SceneTimeScale& from, const SceneTimeScale& to, float part) override;
    void finish() override { stage().timeScale = 1; }
    void disabled() override { if (isPlaying()) StopTimeScale(); }  // or else the game would stay slow
};

}  // namespace pelagor
