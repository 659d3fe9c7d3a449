// How fast the battle runs, and whether it stands. The server has to agree each time; until then nobody can ask again.
//
//     speed.PauseGame(true, bind(this, &UIForm_Battle::ShowOption));   // once it stands
#pragma once
#include "requests/battle.h"

namespace pelagor {

class UISystem_Battle_Speed : public Living {
public:
    UISystem_Battle_Speed();

    Delegate<void(float, Callback<>)> OnSpeeding;  // asks the server
    Event<bool> OnEnableButton;                    // false while an answer is awaited
    Event<> OnStaysPaused;                         // though it was to go on

    int CurrentSpeedStep() const { return step_; } // 0, or 1 when the player wants it fast
    void ChangeSpeedStep(int step);
    void PauseGame(bool pauses, Delegate<void()> done);
    void SetDefaultSpeed(Delegate<void()> done);   // as the player's settings have it

private:
    float usualSpeed() const { return step_ == 1 ? 1.5f : 1; }
    void change(float speed, Delegate<void()> done);
    void onChanged(DMServerResultStatus status);

    int step_, agreedStep_;                        // agreed: by the server
    Delegate<void()> done_;
};

}  // namespace pelagor
