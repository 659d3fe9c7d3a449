// The screen of the fairground. It hands what the player asks for to the scene's manager, and shows what came of it. It
// stays while a fight that began here lasts.
#pragma once
#include "requests/activities.h"
#include "screens/attic/attic_handler.h"
#include "screens/fairground/activity_form.h"
#include "ui/scene/screen_handler.h"

namespace pelagor {

struct ActivityGameInfo {};  // the screen asks the data center itself

class MonoUI_ActivityHandler : public SceneHandler<MonoUI_ActivityHandler, ActivityGameInfo> {
public:
    Event<const Data_Activity&, DataUI_Activity::Stage, Callback<>> OnLaunchStage;
    Event<int, Callback<SurvivalRanks>> OnRefreshRank;             // an activity's code
    Event<int, int, Callback<GainedThings>> OnReceiveScoreReward;  // its code, and for so many points
    Event<int, Callback<std::string>> OnGetStepMine_OldAreaID;

    Ref<MonoUI_StepMine_Handler> StepMine() const { return object()->getOrAdd<MonoUI_StepMine_Handler>(); }

    static void RegisterParts();
    void SetupData(ActivityGameInfo&);
    void Release() override;
    void Show() override;
    void Hide() override { object()->setOn(false); }

private:
    void onLaunchStageEvent(const DataUI_Activity& activity, const DataUI_Activity::Stage& stage);
    void onReceiveScoreRewardEvent(int activity, int score);
    void onRefreshTabDataEvent(const UIForm_Activity::Tab& tab, const Delegate<void()>& then);
    void onOpenRankEvent(const DataUI_Activity& activity);
    void updateRank();
    void onStartStepMimeGameEvent(const DataUI_Activity& activity);
    void onCreateStepMimeEvent();
    void onCloseStepMimeEvent(int waitingArea);

    Ref<UIForm_Activity> form_;
};

}  // namespace pelagor
