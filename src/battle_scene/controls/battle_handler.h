// The screen of a battle: sets the stage, counts down, and shows how the fight has ended.
// What needs a server goes to the scene's manager.
#pragma once
#include "battle_scene/controls/battle_form.h"
#include "battle_scene/map/last_blow.h"
#include "ui/scene/screen_handler.h"

namespace pelagor {

class MonoUI_BattleHandler : public SceneHandler<MonoUI_BattleHandler, BattleGameInfo> {
public:
    Event<> OnReturn, OnBattleAgain, OnAbstain, OnBattleNext;
    Event<Callback<>> OnBeginFight;
    Event<float> OnSpeeding;

    // For lessons. One that leads the battle calls StartGame when the count may begin.
    Delegate<bool()> OnCheckRestartTutorial;  // whether a lesson leads the battle
    Delegate<bool()> OnVictory;               // whether a lesson follows the victory
    void StartGame() { start(countdown()); }
    void MoveCamera(Vec3 position);
    bool IsFighting() const { return info_ && info_->Battle && info_->Battle->IsFighting(); }
    Ref<Object> GetSoliderObject() const { return form_->GetFirstSolider(); }

    static void RegisterParts();
    void SetupData(BattleGameInfo& info);
    void Release() override;
    void ShowResult(bool isVictory) { start(resultAfterLastBlow(isVictory)); }
    void ShowGameVictory();
    void ShowGameOver();
    void ShowUIError(DMServerResultStatus status);  // the player can only leave

private:
    void onBattleAgainEvent();
    void onBattleNextStageEvent();
    void paused(bool paused) override;
    Routine countdown();
    Routine resultAfterLastBlow(bool isVictory);
    void beginFight_Callback(DMServerResultStatus status);

    BattleGameInfo* info_ = nullptr;
    UISystem_Battle_Speed speed_;
    Ref<UIForm_Battle> form_;
    Ref<LastBlow> lastBlow_;
};

}  // namespace pelagor
