// The page of one building: who keeps it, and what one can do with it, on up to two tabs.
#pragma once
#include "engine/screens/entrance.h"
#include "screens/buildings/collect_panel.h"
#include "screens/buildings/info_panel.h"
#include "screens/buildings/research_panel.h"

namespace pelagor {

enum class ENUM_BuildingTab { Info, Collect, Research };

class UIMenu_Building : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_Building";
    Event<> OnUpgrade, OnSpeedUP;
    Event<int> OnCollect;   // so many units
    Event<int> OnResearch;  // of an idea, by ID

    explicit UIMenu_Building(const BuildingGameInfo* info = nullptr) : info_(info) {}
    void Initial() override;
    void SetData(const DataUI_BuildingInfo& info);
    const std::shared_ptr<Data_Building>& Building() const { return data_.Building; }
    Ref<Object> FindLockTechnology() const { return menu_BuildingResearch_->FindLockTechnology(); }

private:
    void offerTabs();
    void showTab();

    const BuildingGameInfo* info_;
    DataUI_BuildingInfo data_;
    Ref<ToggleStrip> tabs_;
    Ref<Text> txt_TitleName = child("txt_TitleName");
    Ref<Entrance> an_Building = child("an_Building");
    Ref<Object> obj_Figure = child("obj_Figure");
    Ref<Image> img_BuildingIcon = child("img_BuildingIcon"), img_Keeper = child("img_Keeper");
    Ref<UIMenu_BuildingInfo> menu_BuildingInfo_;
    Ref<UIMenu_BuildingCollect> menu_BuildingCollect_;
    Ref<UIMenu_BuildingResearch> menu_BuildingResearch_;
};

}  // namespace pelagor
