// Leads a battle: runs it, carries what it asks to the servers, and opens the way out of it.
#pragma once
#include "battle_scene/controls/battle_handler.h"

namespace pelagor {

class BattleGameManager : public IUIGameManager<BattleGameInfo, MonoUI_BattleHandler>, IBattleServer {
public:
    void Initial() override;
    void Update() override;
    void Release() override;

private:
    void SetHandlerEvent(MonoUI_BattleHandler& handler) override;
    void beginWithPower(const Callback<>& done);
    void setSpeed(float speed);
    void tellSpeed();
    void hearOfSpeed(float speed, DMServerResultStatus status, int seconds);  // that the fight has lasted

    void StartFight(int power, Delegate<void(bool)> done) override;
    void EndFight(const BattleResult& result) override;
    Callback<> begun(Delegate<void(bool)> done);
    void askForEnd(const DMServerHandler::FoughtStage& fight);
    void hearOfEnd(const DMServerHandler::FoughtStage& fight, DMServerResultStatus status,
                   const DMServerHandler::FightGains& gains);
    void showStormOver();

    bool isLeaving_ = false;       // the battle stands still from then on
    bool isTellingSpeed_ = false;  // to the servers
};

}  // namespace pelagor
