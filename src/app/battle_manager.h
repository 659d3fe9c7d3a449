// Leads a battle: runs it, carries what it asks to the servers, and opens the way out of it.
#pragma once
#include "battle_scene/controls/battle_handler.h"

namespace pelagor {

class BattleGameManager : public IUIGameManager<BattleGameInfo, MonoUI_BattleHandler>, IBattleServer {
public:
    explicit BattleGameManager(const Struct_BattleParams& params) : params_(params) {}
    void Initial() override;
    void Update() override;
    void Release() override;
    BattleGameInfo& Info() { return info_; }

private:
    void SetHandlerEvent(MonoUI_BattleHandler& handler) override;
    void BeginFight(const Callback<>& done);
    void ChangeFightSpeed(float speed, const Callback<>& done);

    void StartFight(int stage, int power, int activityCode, Delegate<void(bool)> done) override;
    void StartStepMineFight(int game, int position, int power, Delegate<void(bool)> done) override;
    void EndFight(const BattleResult& result) override;
    Callback<> begun(Delegate<void(bool)> done);
    void AskForEnd(const DMServerHandler::FoughtStage& fight);
    void OfferToAskAgain(const DMServerHandler::FoughtStage& fight, int message);

    Struct_BattleParams params_;
    bool isLeaving_ = false;     // the battle stands from then on
    bool hasBegun_ = false;      // and runs at the speed that the player likes
};

// The battle, or first an empty scene that it replaces: one that is fought again begins afresh.
std::shared_ptr<ISceneState> SceneState_Battle(const Struct_BattleParams& params, bool isAgain);

}  // namespace pelagor
