// The clock that all game rules read. It runs with the engine's, or with one that a test moves by hand.
#pragma once
#include <cstdint>

namespace pelagor {

// Where the clock gets its time from, in seconds. Without a bridge the clock stands at 0.
class IPGTimeBridge {
public:
    virtual ~IPGTimeBridge() = default;
    virtual float GetTime() const = 0;  // game time: it stands still while the game is paused
    virtual float GetRealtimeSinceStartup() const = 0;
    virtual float GetDeltaTime() const = 0;  // game time of the last frame
    virtual float GetFixedDeltaTime() const { return 0.02f; }  // of steps that don't follow the frames
    virtual float GetTimeScale() const = 0;
    virtual void SetTimeScale(float scale) = 0;
};

struct PGTime {
    static void SetTimeBridge(IPGTimeBridge* bridge);  // none takes it away again

    static float Time();
    static float RealtimeSinceStartup();
    static float SystemDeltaTime();
    static float RestrictDeltaTime();                 // a long frame counts as a tenth of a second
    static inline float InitSystemDeltaTime = 0;      // the frame time at the start of the game

    static float TimeScale();
    static inline bool IsPaused = false;              // follows the scale as it is set here
    static void SetTimeScale(float scale);
    static void ResetNormalTimeScale() { SetTimeScale(1); }
    static void FreezeTimeScale() { SetTimeScale(0); }
    static void SetTimeSpeed(float speedStep) { SetTimeScale(speedStep > 0 ? 1 + speedStep : 1); }

    static float CalcSystemTimeSpeed(float speed) { return speed; }
    static float CalcNextSystemTime(float realInterval) { return Time() + realInterval; }
    static bool CheckOverTime(float inTime) { return inTime < Time(); }
};

// Time-outs in milliseconds of real time. The count overflows after some weeks, but whatever is due within 24 days is
// still judged right.
std::int32_t CalcNextNowTime(std::int32_t millisecondInterval);
bool CheckOverNowTime(std::int32_t inMillisecond);

}  // namespace pelagor
