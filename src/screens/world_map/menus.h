// What opens over the map: a stage and the way into it, the chest of a line, and the gifts for an island's stars.
#pragma once
#include "screens/world_map/map_marks.h"
#include "ui/items/stage_info.h"

namespace pelagor {

class UIMenu_WorldMap_StageInfo : public UIMenu_StageInfo_Base {
public:
    static constexpr auto Asset = "uiMenu_WorldMap_StageInfo";
    void Initial() override;
    void SetData(Stage stage) override;

private:
    void OnStartChallengeEvent() override;
    void OnActionAddEvent() override;

    Ref<Image> img_StarFight[3] = {child("img_StarFight_1"), child("img_StarFight_2"), child("img_StarFight_3")};
};

class UIMenu_WorldMap_RewardView : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiMenu_WorldMap_RewardView";
    Event<Ref<Mono2D_MapReward>> OnReciveReward;  // the window has gone by then

    UIMenu_WorldMap_RewardView() { escapeHide_ = false; }
    void Initial() override;
    void SetData(Ref<Mono2D_MapReward> reward, const std::vector<DataUI_GoodsItemAmount>& items);

private:
    void onReceiveEvent();

    Ref<Mono2D_MapReward> uiReward_;
    std::vector<Ref<UI_Cell_StageInfo_Item>> cellList_;
    Ref<Object> obj_LayoutGroup = child("obj_LayoutGroup");
    Ref<Button> btn_Receive = child("btn_Receive");
    Ref<Text> txt_Receive = child("txt_Receive");
};

// One of the three gifts. Its bar begins where that of the one before ends.
class UI_WorldMap_StarReward : public IUserInterface {
public:
    Event<int> OnReceive;  // for so many stars

    void Initial() override;
    void SetData(const Data_WorldMap_StarRewards& reward, int frontStar, int currentSumStars);

private:
    int star_ = 0;
    Ref<UI_Cell_StageInfo_Item> ui_Goods_;
    Ref<Image> img_Progressbar = child("img_Progressbar");
    Ref<Button> btn_Receive = child("btn_Receive");
    Ref<Text> txt_Star = child("txt_Star"), txt_Receive = child("txt_Receive");
};

class UIMenu_WorldMap_StarView : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiMenu_WorldMap_StarView";
    Event<int> OnReciveStar;

    static constexpr std::size_t Places = 3;
    static bool CanShow(const Data_WorldMap_Area& area) { return area.StarRewards.size() == Places; }

    UIMenu_WorldMap_StarView() { escapeHide_ = false; }
    void Initial() override;
    void SetData(const Data_WorldMap_Area& area);  // closes the window when it can't show them

private:
    Ref<Text> txt_TotalProgress = child("txt_TotalProgress");
    Ref<UI_WorldMap_StarReward> ui_StarRewards_[Places];
};

}  // namespace pelagor
