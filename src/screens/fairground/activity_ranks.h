// Who stood longest in the storm this week, what it brings them, and the way out into it.
#pragma once
#include "engine/screens/scroll_view.h"
#include "requests/activities.h"
#include "screens/fairground/activity_records.h"
#include "ui/items/goods_cells.h"

namespace pelagor {

// The first three have a medal, all others a number.
class RankRow : public IUserInterface {
protected:
    // Both ends count. A player's row passes its rank twice, a prize row the two ends of its
    // range.
    void ShowRanks(int first, int last);

private:
    // Private, so that the rows below can set picture and number only together, through ShowRanks.
    Ref<Image> img_Rank = child("img_Rank");
    Ref<Text> txt_Rank = child("txt_Rank");
};

class MonoUI_Activity_RankDetail : public RankRow {
public:
    static constexpr auto Asset = "ui_Activity_RankDetail";
    void SetData(const PlayerSurvivalRankVo& rank);

private:
    Ref<Text> txt_PlayerName = child("txt_PlayerName"), txt_SurvivalTime = child("txt_SurvivalTime");
};

// Adds just an asset of its own; the filling is inherited from UI_Cell_Home_AdsItem.
class UI_Activity_RankRewardItem : public UI_Cell_Home_AdsItem {
public:
    static constexpr auto Asset = "ui_Activity_RankRewardItem";
};

class MonoUI_Activity_RankReward : public RankRow {
public:
    static constexpr auto Asset = "ui_Activity_RankReward";
    void SetData(const Data_SurvivalRankRewardRank& reward);

private:
    // Kept between calls, as FillCells gets the same list each time the row is filled.
    std::vector<Ref<UI_Activity_RankRewardItem>> ui_Cells_;
    Ref<Object> obj_RewardGroup = child("obj_RewardGroup");
};

class UIToolbar_Activity_RankReward : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiToolbar_Activity_RankReward";
    UIToolbar_Activity_RankReward() { escapeHide_ = false; }
    void Initial() override { ClosesOnPress(); }
    // Fills the rows and then shows the window itself, so the caller needs no Show.
    void SetData(const std::vector<Data_SurvivalRankRewardRank>& rewards);

private:
    std::vector<Ref<MonoUI_Activity_RankReward>> cells_;
    Ref<ScrollView> Scroll_Main = child("Scroll_Main");
};

class UIMenu_Activity_Rank : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_Activity_Rank";
    // Passes on the press of btn_Challenge as it is; free goes and tickets aren't looked at in
    // this class.
    Event<> OnStartChallenge;

    void Initial() override;
    void SetData(const DataUI_Activity& activity);
    // Expects -1 as PlayerRank for a player without a rank. It doesn't read the activity, so it
    // can be called again whenever new ranks arrive.
    void UpdateRank(const SurvivalRanks& ranks);

private:
    void onRankRewardEvent();

    // A copy, whose shared pointers keep the tab and the area alive while the menu is there. The
    // prize window takes its list from here.
    DataUI_Activity activityData_;
    std::vector<Ref<MonoUI_Activity_RankDetail>> cells_;
    Ref<Image> img_Scene = child("img_Scene");
    Ref<Text> txt_ActivityName = child("txt_ActivityName"), txt_Description = child("txt_Description");
    Ref<Text> txt_PlayerRank = child("txt_PlayerRank"), txt_SurvivalTime = child("txt_SurvivalTime");
    Ref<ScrollView> Scroll_Main = child("Scroll_Main");
    Ref<Button> btn_Challenge = child("btn_Challenge");
};

}  // namespace pelagor
