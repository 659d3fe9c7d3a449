// How far a building has grown, what the next level brings and takes, and how long the work on it lasts.
#pragma once
#include "engine/screens/scroll_view.h"
#include "screens/buildings/requirements.h"

namespace pelagor {

class UIMenu_BuildingInfo : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_BuildingInfo";
    Event<> OnUpgrade, OnSpeedUP;

    void Initial() override;
    void SetData(const DataUI_BuildingInfo& info);

private:
    void showTime();
    void onUpgradeEvent();

    DataUI_BuildingInfo data_;
    Ref<Text> txt_Introduction = child("txt_Introduction"), txt_UpgradeEffect = child("txt_UpgradeEffect");
    Ref<Text> txt_BuildingLV = child("txt_BuildingLV"), txt_Time = child("txt_Time");
    Ref<Button> btn_SpeedUP = child("btn_SpeedUP"), btn_Upgrade = child("btn_Upgrade");
    Ref<ScrollView> scroll_Requirement = child("scroll_Requirement");
    Ref<Object> obj_Time = child("obj_Time"), obj_Next = child("obj_Next"), txtTitle_Max = child("txtTitle_Max");
    std::vector<Ref<UI_Building_Requirement>> ui_requirements;
};

}  // namespace pelagor
