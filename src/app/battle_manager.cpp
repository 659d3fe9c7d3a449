/*
 * Stands between the battle, its screen and the servers. Update steps the battle until Release,
 * and the battle asks for its start and end through StartFight and EndFight. Requests go out with
 * a bound method that takes the answer: begun, hearOfSpeed or hearOfEnd. Speed changes have a loop
 * of their own, guarded by isTellingSpeed_, so that one request at a time is under way.
 */
#include "app/battle_manager.h"

#include "base/main_thread.h"
#include "core/clock.h"
#include "core/messages.h"
#include "requests/activities.h"
#include "ui/dialogs/connect_hold.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/player/player_power.h"

namespace pelagor {

void BattleGameManager::Initial() {
    IUIGameManager::Initial();
    // Entry comes before Open, as the requests to the servers name the fight by it.
    info_.Entry = BattleStageLauncher::Entry();
    info_.Open(this);
}

void BattleGameManager::Update() {
    if (info_.Battle && !isLeaving_) StepBattle(*info_.Battle, PGTime::SystemDeltaTime());
}

void BattleGameManager::Release() {
    // Set before the time scale is reset: a setSpeed that still comes in then turns back and can't
    // undo the reset.
    isLeaving_ = true;
    PGTime::ResetNormalTimeScale();
    IUIGameManager::Release();
}

void BattleGameManager::SetHandlerEvent(MonoUI_BattleHandler& handler) {
    handler.OnBeginFight += bind(this, &BattleGameManager::beginWithPower);
    handler.OnSpeeding += bind(this, &BattleGameManager::setSpeed);
    handler.OnAbstain += bind(this, [this] { info_.Battle->InformServerGameOver(); });
    handler.OnReturn += &BattleStageLauncher::Leave;
    handler.OnBattleAgain += &BattleStageLauncher::PrepairRebattleLaunchStage;
    handler.OnBattleNext += bind(this, [this] { BattleStageLauncher::PrepairNextStage(info_.GetNextStage()); });
}

// ---- the start of a fight ----

void BattleGameManager::beginWithPower(const Callback<>& done) {
    // Only the success flag tells how it went. The code is Succeeded either way, since begun()
    // shows the error itself.
    auto told = [done](bool begun) { done({begun, DMServerResultStatus::Succeeded}); };
    info_.Battle->BeginFight(Data_PlayerPowerInfo::GetCombatPower().Power(), bind(this, told));
}

// Without an answer a general text will do: a fight that never began costs nothing.
Callback<> BattleGameManager::begun(Delegate<void(bool)> done) {
    return bind(this, [this, done](DMServerResultStatus status) {
        MonoUI_ConnectHold::Instance()->HideConnect();
        // The battle hears first, because setSpeed below turns back unless the fight is on.
        done(status.Success);
        // Passes the present speed, so the game's pace stays as it is.
        setSpeed(PGTime::TimeScale());  // tells the servers that their answer has come, so that they keep the price
        if (status.Success) return;

        bool isUnanswered = UI_DMServerHandler::IsUnanswered(status);
        handler_->ShowUIError(isUnanswered ? DMServerResultStatus() : status);
    });
}

void BattleGameManager::StartFight(int power, Delegate<void(bool)> done) {
    // -1 means the fight isn't one of these. Either request takes the same arguments and answers
    // the same way.
    bool isInTheAttic = info_.Entry->StepMineGame != -1;
    auto ask = isInTheAttic ? DMServerHandler::StartFightStepMineMonsterStage : DMServerHandler::StartFight;
    MonoUI_ConnectHold::Instance()->ShowConnect();
    ask(info_.Entry, power, begun(done));
}

// ---- the speed of a fight ----

// The speed changes at once. The servers are told as soon as they can be reached, and then only of the latest one.
void BattleGameManager::setSpeed(float speed) {
    bool isOver = isLeaving_ || !info_.Battle->IsFighting();
    if (isOver) return;  // a window that paused it may close later than the fight ends
    PGTime::SetTimeScale(speed);
    // exchange sets the flag and gives its old value, so only the first change sends. If the speed
    // goes to 2 and then to 3 before the answer, 3 is merely set here, and hearOfSpeed finds that
    // it differs from 2 and sends it.
    if (!std::exchange(isTellingSpeed_, true)) tellSpeed();
}

void BattleGameManager::tellSpeed() {
    if (!info_.Battle->IsFighting()) return;
    // Read at the time of sending, so a later try carries the latest speed. It is also bound to
    // the answer, for comparing what was told with what holds by then.
    float speed = PGTime::TimeScale();
    DMServerHandler::ChangeFightSpeed(*info_.Entry, speed, bind(this, &BattleGameManager::hearOfSpeed, speed));
}

void BattleGameManager::hearOfSpeed(float speed, DMServerResultStatus status, int seconds) {
    if (!info_.Battle->IsFighting()) return;
    if (UI_DMServerHandler::IsUnanswered(status)) {
        constexpr int untilNextTry = 3000;
        // The flag stays set while waiting, so a change in between doesn't start a second round of
        // requests.
        after(untilNextTry, bind(this, &BattleGameManager::tellSpeed));
        return;
    }
    // Returns with the flag still set, so no more speeds are told for this fight.
    if (status.ResultCode == int(ErrorMsgCode::FIGHT_Not_found_fight_record)) return handler_->ShowUIError(status);

    if (status.Success) info_.Battle->SetGameTime(seconds);
    // Any other refusal isn't repeated for the same speed. Only a speed changed in the meantime is
    // sent.
    isTellingSpeed_ = PGTime::TimeScale() != speed;
    if (isTellingSpeed_) tellSpeed();
}

// ---- the end of a fight ----

void BattleGameManager::EndFight(const BattleResult& result) {
    // The speed chosen for the fight must not carry over into what follows it.
    PGTime::ResetNormalTimeScale();
    askForEnd({result.Victory, result.Seconds, result.DeathsCount, result.DispatchedCount});
}

// The player can't leave before the answer is there.
void BattleGameManager::askForEnd(const DMServerHandler::FoughtStage& fight) {
    constexpr float untilAnswered = INFINITY;
    auto hold = MonoUI_ConnectHold::Instance();
    hold->ShowConnect(hold->WaitShowConnectTime, untilAnswered);
    // The fight is bound to the answer, so that asking again sends the same result.
    DMServerHandler::EndFight(info_.Entry, fight, bind(this, &BattleGameManager::hearOfEnd, fight));
}

void BattleGameManager::hearOfEnd(const DMServerHandler::FoughtStage& fight, DMServerResultStatus status,
                                  const DMServerHandler::FightGains& gains) {
    // Done before any branch, since askForEnd put the hold up without a time limit and each way on
    // needs the screen.
    MonoUI_ConnectHold::Instance()->HideConnect();
    constexpr int cantBeWritten = int(ErrorMsgCode::SERVER_WAIT_OPEN);
    bool isUnanswered = UI_DMServerHandler::IsUnanswered(status);
    if (isUnanswered || status.ResultCode == cantBeWritten) {  // the servers may have counted the fight
        // The text for a refusal lies at Message::Refused plus the code. Without an answer there
        // is no code to go by, hence a message of its own.
        auto why = isUnanswered ? Message::NoWordFromHome : Message::Refused + cantBeWritten;
        return UI_DMServerHandler::OfferToAskAgain(why, bind(this, &BattleGameManager::askForEnd, fight));
    }
    // Other refusals are final: the error is shown, but no result and no gains.
    if (!status.Success) return handler_->ShowUIError(status);

    // The gains are stored before either way on, so they are there when the result is shown.
    info_.SetGainParams(gains);
    if (info_.IsStorm()) showStormOver();
    else handler_->ShowResult(fight.Victory);
}

void BattleGameManager::showStormOver() {
    // A storm's result waits for the ranks, which bring the player's best time. The status isn't
    // looked at, so the result comes up whatever the answer was.
    auto show = [this](DMServerResultStatus, const SurvivalRanks& ranks) {
        MonoUI_ConnectHold::Instance()->HideConnect();
        info_.BestTime = ranks.PlayerSurvivalTime;
        // A storm is never shown as a victory; what counts is the time.
        handler_->ShowResult(false);
    };

    MonoUI_ConnectHold::Instance()->ShowConnect();
    DMServerHandler::GetSurvivalRankList(info_.Entry->ActivityCode, bind(this, show));
}

}  // namespace pelagor
