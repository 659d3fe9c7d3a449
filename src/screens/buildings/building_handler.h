// The screen of the island's buildings.
// It hands what the player asks for to the scene's manager, and shows what came of it.
#pragma once
#include "requests/island.h"
#include "screens/buildings/building_form.h"
#include "ui/scene/screen_handler.h"

namespace pelagor {

class MonoUI_BuildingHandler : public SceneHandler<MonoUI_BuildingHandler, BuildingGameInfo> {
public:
    Event<int, Callback<>> OnUpgrade, OnSpeedUP;  // of a building, by ID
    Event<int, Callback<>> OnResearch;            // of an idea, likewise
    Event<ENUM_BuildingCodeType, int, Callback<DMServerHandler::Harvested>> OnCollect;

    void SetupData(BuildingGameInfo& info);
    void OpenPage(const OpenedAs& opened) { form_->OpenPage(opened.Scene); }  // while the screen is open already
    Ref<Object> FindLockTechnology() const { return form_->Menu()->FindLockTechnology(); }  // for lessons

private:
    Routine ie_SetupData();
    void setForm();
    void refreshForm() { form_->Refresh(); }
    void onUpgradeEvent();
    void onSpeedUPEvent();
    void speedUP(int building);
    void onCollectEvent(int count);
    void onResearchEvent(int id);

    const BuildingGameInfo* info_ = nullptr;
    Ref<UIForm_Building> form_;
};

}  // namespace pelagor
