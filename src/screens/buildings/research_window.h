// One idea that can still grow: what it does now and on its next level, and what that takes.
#pragma once
#include "engine/screens/scroll_view.h"
#include "screens/buildings/requirements.h"

namespace pelagor {

class UIToolbar_BuildingResearch : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiToolbar_BuildingResearch";
    Event<int> OnResearch;  // by ID

    void Initial() override;
    void SetData(const DataUI_Building_Technology& data);

private:
    void onResearchEvent();

    std::shared_ptr<Data_Tech> tech_;
    Ref<Image> img_Icon = child("img_Icon");
    Ref<Text> txt_Level = child("txt_Level"), txt_Name = child("txt_Name");
    Ref<Text> txt_CurrentEffect = child("txt_CurrentEffect"), txt_NextEffect = child("txt_NextEffect");
    Ref<Button> btn_StartResearch = child("btn_StartResearch");
    Ref<ScrollView> scroll_Requirement = child("scroll_Requirement");
    std::vector<Ref<UI_Building_Requirement>> ui_requirements;
};

}  // namespace pelagor
