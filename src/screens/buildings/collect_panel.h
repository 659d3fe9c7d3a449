// What a building has in store, unit by unit. The player may leave some of them where they are.
#pragma once
#include "screens/buildings/building_records.h"
#include "ui/user_interface.h"

#include <set>

namespace pelagor {

class UI_Building_Collect : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Building_Collect";
    Event<> OnClick;

    void Initial() override { on(btn_Collect->OnClick, &UI_Building_Collect::OnClick); }
    void SetData(const std::string& icon, float part, bool isLeftOut);  // `part` of the unit has grown

private:
    Ref<Button> btn_Collect = child("btn_Collect");
    Ref<Image> img_Collect = child("btn_Collect"), img_Base = child("img_Base");
    Ref<Object> img_Effect = child("img_Effect");  // at the top of what has grown
};

class UIMenu_BuildingCollect : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_BuildingCollect";
    Event<int> OnCollect;  // so many units

    void Initial() override;
    void SetData(const std::shared_ptr<Data_Building>& building);  // that makes something

private:
    void showStore();
    void showPlaces(int places, float units);
    void showProduction();
    void showWillCollectCount();
    void onCellEvent(int index);
    int willCollectCount() const { return ready_ - int(leftOut_.size()); }
    int sumProduction() const;

    std::shared_ptr<Data_Building> building_;
    std::int64_t since_ = 0;  // when the building began to make what is ready
    int ready_ = 0;
    std::set<int> leftOut_;
    std::vector<Ref<UI_Building_Collect>> collectCells_;
    Ref<Button> btn_Collect = child("btn_Collect");
    Ref<Object> obj_CollectBox = child("obj_CollectBox");
    Ref<Object> txtTitle_Countdown = child("txtTitle_Countdown"), txtTitle_Finished = child("txtTitle_Finished");
    Ref<Image> img_CollectBarMask = child("img_CollectBarMask"), img_LevelBarMask = child("img_LevelBarMask");
    Ref<Image> img_What = child("img_What");
    Ref<Text> txt_Countdown = child("txt_Countdown"), txt_BuildingLV = child("txt_BuildingLV");
    Ref<Text> txt_WillCollectCount = child("txt_WillCollectCount"), txt_BtnCollect = child("txt_BtnCollect");
};

}  // namespace pelagor
