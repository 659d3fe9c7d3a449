// How fast the battle runs, and whether it stands.
#pragma once
#include "base/delegate.h"

namespace pelagor {

class UISystem_Battle_Speed : public Living {
public:
    UISystem_Battle_Speed();

    Delegate<void(float)> OnSpeeding;

    int CurrentSpeedStep() const { return step_; }  // 0, or 1 when the player wants it fast
    void ChangeSpeedStep(int step);
    void PauseGame(bool pauses) { OnSpeeding(pauses ? 0 : usualSpeed()); }
    void SetDefaultSpeed() { if (step_) OnSpeeding(usualSpeed()); }  // as the player's settings have it

private:
    float usualSpeed() const { return step_ == 1 ? 1.5f : 1; }

    int step_;
};

}  // namespace pelagor
