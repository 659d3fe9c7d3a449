// What an activity is about, beside the list: when, for whom, what may be found there, and the way in.
#pragma once
#include "screens/fairground/activity_records.h"
#include "ui/items/goods_cells.h"

namespace pelagor {

class UIMenu_Activity_Preview1 : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_Activity_Preview1";
    Event<> OnStartActivity;

    void Initial() override;
    virtual void SetData(const DataUI_Activity& activity);

protected:
    void OnStartActivityEvent();
    Ref<Button> btn_Start = child("btn_Start");

private:
    void showRewards(const DataUI_Activity::Stage& stage);

    DataUI_Activity data_;
    Ref<UI_Cell_StageInfo_Item_WorldMap> ui_Rewards_[5];
    Ref<Image> img_Scene = child("img_Scene");
    Ref<Text> txt_DayTime = child("txt_DayTime"), txt_Level = child("txt_Level");
    Ref<Text> txt_Description = child("txt_Description");
};

// One of the three gifts for what was found in the attic. Its bar begins where that of the one before ends.
class UI_Activity_Preview2_Item : public IUserInterface {
public:
    Event<int> OnReceive;  // for so many points

    void Initial() override;
    void SetData(const Data_StepMineRewardPoint& reward, int frontDataScore, int currentSumScore);

private:
    void onClickEvent();
    void onLongClickEvent();

    int score_ = 0;
    bool isAvailable_ = false;
    std::optional<DataUI_GoodsItemAmount> item_;
    Ref<Image> img_Property = child("img_Property"), img_Icon = child("img_Icon");
    Ref<Image> img_Progressbar = child("img_Progressbar");
    Ref<Object> img_ReceiveIcon = child("img_ReceiveIcon"), img_New = child("img_New");
    Ref<Text> txt_RewardData = child("txt_RewardData"), txt_Count = child("txt_Count");
};

// The attic.
class UIMenu_Activity_Preview2 : public UIMenu_Activity_Preview1 {
public:
    static constexpr auto Asset = "uiMenu_Activity_Preview2";
    Event<int> OnReceive;

    void Initial() override;
    void SetData(const DataUI_Activity& activity) override;

private:
    void setRewardData(const Data_Activity& activity);

    Ref<UI_Activity_Preview2_Item> rewardItem_[3];
    Ref<Text> txt_TotalScore = child("txt_TotalScore");
    Ref<Object> btn_Playing = child("btn_Playing");
};

// The storm. Its ranks can be seen while it rests.
class UIMenu_Activity_Preview3 : public UIMenu_Activity_Preview1 {
public:
    static constexpr auto Asset = "uiMenu_Activity_Preview3";
    void SetData(const DataUI_Activity& activity) override;
};

}  // namespace pelagor
