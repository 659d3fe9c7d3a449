/*
 * Passes every question about time to the one bridge that is set, or to a stopped clock, so that
 * the pointer is never null. The bridge isn't owned and must live until another replaces it.
 */
#include "core/clock.h"

namespace pelagor {
namespace {

struct StoppedClock : IPGTimeBridge {
    float GetTime() const override { return 0; }
    float GetRealtimeSinceStartup() const override { return 0; }
    float GetDeltaTime() const override { return 0; }
    float GetTimeScale() const override { return 1; }
    void SetTimeScale(float) override {}
} stopped;

IPGTimeBridge* bridge = &stopped;

std::uint32_t nowMillisecond() {
    double seconds = bridge->GetRealtimeSinceStartup();
    // By way of 64 bits the count wraps round at 2^32; a float beyond that range can't be
    // converted directly.
    return std::uint32_t(std::int64_t(seconds * 1000));
}

}  // namespace

void PGTime::SetTimeBridge(IPGTimeBridge* next) {
    bridge = next ? next : &stopped;
    InitSystemDeltaTime = bridge->GetDeltaTime();
}

float PGTime::Time() { return bridge->GetTime(); }
float PGTime::RealtimeSinceStartup() { return bridge->GetRealtimeSinceStartup(); }
float PGTime::SystemDeltaTime() { return bridge->GetDeltaTime(); }
float PGTime::RestrictDeltaTime() { return SystemDeltaTime() > 0.15f ? 0.1f : SystemDeltaTime(); }
float PGTime::TimeScale() { return bridge->GetTimeScale(); }

void PGTime::SetTimeScale(float scale) {
    bridge->SetTimeScale(scale);
    // Read back from the bridge, since the stopped clock ignores what it is told.
    IsPaused = bridge->GetTimeScale() == 0;
}

std::int32_t CalcNextNowTime(std::int32_t interval) { return std::int32_t(nowMillisecond() + std::uint32_t(interval)); }
// The signed difference survives the wrap: due at 4294967290 and now at 4 gives 10, so it is over.
bool CheckOverNowTime(std::int32_t due) { return std::int32_t(nowMillisecond() - std::uint32_t(due)) > 0; }

}  // namespace pelagor
