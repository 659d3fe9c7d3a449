// A go through the attic, on top of the fairground: asks what lies under each plank, and knows when it can't go on.
//
//     attic->StartStepMineGame(activity, area);  // a new go, or the one that waits there
//     attic->InitialUIMenu(form);                // after OnStarted
#pragma once
#include "config/attic/game_info.h"
#include "requests/attic.h"
#include "screens/attic/attic_menu.h"
#include "screens/attic/second_chance.h"

namespace pelagor {

class MonoUI_StepMine_Handler : public Component {
public:
    using Activity = std::shared_ptr<Data_Activity>;
    using Area = std::shared_ptr<Data_Activity_Area>;
    Event<int, std::string, Callback<StartedStepMine>> OnStartStepMineGame;  // the activity's code, the area's number
    Event<int, int, Callback<OpenedStepMineCell>> OnOpenCell;                // from here on: the go, and the plank
    Event<int, int, Callback<StepMineStair>> OnNewLayer;
    Event<const Data_Activity&, std::shared_ptr<Data_WorldMap_Stage>, int, int, Callback<>> OnBattleMonster;
    Event<int, Callback<>> OnExitGame;

    Event<> OnStarted;   // the attic can be shown
    Event<int> OnClose;  // the player leaves; the area where his go waits, or 0

    void StartStepMineGame(const Activity& activity, const Area& area);
    void InitialUIMenu(Object* parent);
    void OnBackClickEvent();
    void EndMonsterBattle();  // the player comes back from a fight
    void Release();

private:
    using Cell = DataUI_StepMine_Cell;
    void onOpenCellClickEvent(const Cell& cell);
    Routine ie_CellAnEnd();
    void onSpCellClickEvent(const Cell& cell);
    void goDown(int position);
    void fight(int position, StageNumbers numbers);

    bool isOver() const { return game_.GameInfo.LastLayerEnd || game_.GameInfo.Current_HP <= 0; }
    bool showEnd();  // tells the player, if it is over
    void sayThatItIsDone();
    void offerSecondChance();
    void createSecondChance();
    void playAdsEvent();
    void exitGame();
    Routine leaveAttic(int waitingArea = 0);

    Activity activity_;
    Area area_;
    DataUI_StepMine_AllGameInfo game_;
    GainedThings gains_;  // of the last plank, until all of it has been seen
    Ref<UIMenu_StepMine> menu_;
    Ref<UIMenu_StepMine_AdsInfo> secondChance_;
};

}  // namespace pelagor
