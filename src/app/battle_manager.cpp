#include "app/battle_manager.h"

#include "core/clock.h"
#include "ui/player_power.h"
#include "ui/scene/scene_state_controller.h"
#include "ui/server_bridge.h"

namespace pelagor {

void BattleGameManager::Initial() {
    IUIGameManager::Initial();
    info_.Open(params_, this);
}

void BattleGameManager::Update() {
    if (info_.Battle && !isLeaving_) stepBattle(*info_.Battle, PGTime::SystemDeltaTime());
}

void BattleGameManager::Release() {
    isLeaving_ = true;
    PGTime::ResetNormalTimeScale();
    IUIGameManager::Release();
}

void BattleGameManager::SetHandlerEvent(MonoUI_BattleHandler& handler) {
    handler.OnBeginFight += bind(this, &BattleGameManager::BeginFight);
    handler.OnSpeeding += bind(this, &BattleGameManager::ChangeFightSpeed);
    handler.OnAbstain += bind(this, [this] { info_.Battle->InformServerGameOver(); });
    handler.OnReturn += [] { BattleStageLauncher::Leave(); };
    handler.OnBattleAgain += [] { BattleStageLauncher::PrepairRebattleLaunchStage(); };
    handler.OnBattleNext += bind(this, [this] { BattleStageLauncher::PrepairNextStage(info_.GetNextStage()); });
}

// ---- its begin ----

void BattleGameManager::BeginFight(const Callback<>& done) {
    auto told = [done](bool begun) { done({begun, DMServerResultStatus::Succeeded}); };
    info_.Battle->BeginFight(info_.GetStage()->ID, Data_PlayerPowerInfo::GetCombatPower().Power(), bind(this, told));
}

Callback<> BattleGameManager::begun(Delegate<void(bool)> done) {
    return bind(this, [this, done](DMServerResultStatus status) {
        done(status.Success);
        if (!status.Success) handler_->ShowUIError(status);
    });
}

void BattleGameManager::StartFight(int stage, int power, int activityCode, Delegate<void(bool)> done) {
    DMServerHandler::StartFight(stage, power, activityCode, begun(done));
}

void BattleGameManager::StartStepMineFight(int game, int position, int power, Delegate<void(bool)> done) {
    DMServerHandler::StartFightStepMineMonsterStage(game, position, power, begun(done));
}

// ---- its speed ----

// Without an agreement on its first speed no battle goes on; later it stays as fast as it was.
void BattleGameManager::ChangeFightSpeed(float speed, const Callback<>& done) {
    DMServerHandler::ChangeFightSpeed(speed, bind(this, [this, done](DMServerResultStatus status, const DMServerHandler::SpeedChange& change) {
        if (status.Success) {
            PGTime::SetTimeScale(change.Speed);
            info_.Battle->SetGameTime(change.GameTime);
            hasBegun_ = true;
        } else if (hasBegun_) UI_DMServerHandler::ConnectAfter(status);
        else handler_->ShowUIError(status);
        done(status);
    }));
}

// ---- its end ----

void BattleGameManager::EndFight(const BattleResult& result) {
    PGTime::ResetNormalTimeScale();
    DMServerHandler::FoughtStage fight{result.Victory, result.Seconds, result.DeathsCount, result.DispatchedCount, result.ActivityCode};
    DMServerHandler::EndFight(fight, bind(this, [this, fight](DMServerResultStatus status, const DMServerHandler::FightGains& gains) {
        if (!status.Success) return handler_->ShowUIError(status);
        info_.SetGainParams(gains);
        fight.Victory ? handler_->ShowGameVictory() : handler_->ShowGameOver();
    }));
}

// ---- its states ----

struct SceneState_Rebattle : ISceneState {
    Struct_BattleParams Params;
    explicit SceneState_Rebattle(const Struct_BattleParams& params) : Params(params) {
        SceneName = "Rebattle";
        ProgressBarVisable = false;
    }
    void StateBegin() override { Mono_SceneStateController::Instance->SetState(SceneState_Battle(Params, false)); }
};

std::shared_ptr<ISceneState> SceneState_Battle(const Struct_BattleParams& params, bool isAgain) {
    if (isAgain) return std::make_shared<SceneState_Rebattle>(params);
    return std::make_shared<IUISceneState<BattleGameManager>>("Battle", params);
}

}  // namespace pelagor
