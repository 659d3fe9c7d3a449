// The screen of the home island.
// It hands what the player does there to the scene's manager, and keeps notices running by.
#pragma once
#include "requests/island.h"
#include "screens/home/home_info.h"
#include "screens/home/home_lessons.h"
#include "screens/home/test_stage.h"
#include "ui/scene/screen_handler.h"

namespace pelagor {

class MonoUI_HomeHandler : public SceneHandler<MonoUI_HomeHandler, HomeGameInfo>, public IUI_TeachingHandler_Home {
public:
    static constexpr float UpdateEmergentMessageTime = 60;  // seconds between two questions for new notices

    Event<ENUM_BuildingCodeType, int, Farm::Collected> OnCollect;
    Event<const std::string&, int, Callback<GainedThings>> OnExchange;
    Event<StageNumbers, Callback<>> OnLaunchStage, OnLaunchPlayerFightStage;
    Event<int, Callback<>> OnLaunchSpecifiedStage;  // by its prepared team

    static void RegisterParts();
    MonoUI_HomeHandler() { backQuits_ = true; }
    void SetupData(HomeGameInfo& info);
    void Show() override;
    void Hide() override { object()->setOn(false); }
    void SetCameraMoveEnable(bool enabled) { islandCtrl_->SetCameraMoveEnable(enabled); }
    void RefreshTop() { islandCtrl_->RefreshCommonTopToolbarInfo(); }

private:
    void update() override;
    Routine ie_SetupData();
    void buildData_UILimit();
    void locateSceneObjects();
    void initialTestStage();
    bool getBuildingIsNew(ENUM_UIScene scene);

    void showEmergentMessage();
    void updateEmergent();
    void loadNewEmergentMessage_CallBack(DMServerResultStatus status, const int& newOnes);

    const HomeGameInfo* info_ = nullptr;
    Ref<UITool_TestStage> tool_TestStage_;
    UILimitCollection uiLimitCollection_;
};

}  // namespace pelagor
