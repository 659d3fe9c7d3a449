// A clock that a test moves by hand. It is the game's clock while it lives.
#pragma once
#include "core/clock.h"

namespace pelagor {

struct TestClock : IPGTimeBridge {
    float now = 0, realNow = 0, frame = 1 / 60.f, scale = 1;

    TestClock() { PGTime::SetTimeBridge(this); }
    ~TestClock() override { PGTime::SetTimeBridge(nullptr); }
    void pass(float seconds) {
        now += seconds * scale;
        realNow += seconds;
    }

    float GetTime() const override { return now; }
    float GetRealtimeSinceStartup() const override { return realNow; }
    float GetDeltaTime() const override { return frame; }
    float GetTimeScale() const override { return scale; }
    void SetTimeScale(float next) override { scale = next; }
};

}  // namespace pelagor
