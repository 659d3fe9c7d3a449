// Lets the game's clock run with the stage, as it does while the game is played.
#pragma once
#include "core/clock.h"
#include "engine/objects/stage.h"

namespace pelagor {

struct PGEngineTimeBridge : IPGTimeBridge {
    float GetTime() const override { return float(stage().gameTime()); }
    float GetRealtimeSinceStartup() const override { return float(stage().realTime()); }
    float GetDeltaTime() const override { return stage().frameTime(); }
    float GetTimeScale() const override { return stage().timeScale; }
    void SetTimeScale(float scale) override { stage().timeScale = scale; }
};

}  // namespace pelagor
