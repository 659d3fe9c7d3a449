// The fairground: its activities, and over them whatever one of them opens.
#pragma once
#include "screens/fairground/activity_menu.h"
#include "screens/fairground/activity_previews.h"
#include "screens/fairground/activity_ranks.h"
#include "screens/fairground/activity_top.h"

namespace pelagor {

class UIForm_Activity : public IUserInterface {
public:
    static constexpr auto Asset = "uiForm_Activity";
    using Tab = UIMenu_Activity_Menu::Tab;

    Event<DataUI_Activity, DataUI_Activity::Stage> OnStartChallenge;
    Event<DataUI_Activity> OnStartStepMimeGame, OnOpenRank;
    Event<int, int> OnReceiveScoreReward;  // the activity's code, and for so many points
    Event<Tab, Delegate<void()>> OnRefreshTabData;  // and what to do once all is known of it
    Event<> OnBackClick;                            // in the attic

    void Initial() override;
    void UpdateDatas(std::vector<Tab> tabs) { menu_Activity_Menu_->UpdateDatas(std::move(tabs)); }
    void RefreshData();
    void Release() override;

    // Show the attic over everything but the bar, and take it away again.
    void ChangeShowActivity_2() { changeLayer(ENUM_ActivityLayer::Activity02); }
    void ChangeHideActivity_2() { changeLayer(ENUM_ActivityLayer::Menu); }

    void ShowRank(const SurvivalRanks& ranks);  // opens the ranks, or refreshes the open ones
    const DataUI_Activity& SelectActivity() const { return selectActivity_; }
    bool IsRankOpen() const { return bool(menu_ActivityRank_); }

private:
    void enabled() override { schedule(&UIForm_Activity::RefreshData, 1, 1); }  // activities open and close meanwhile
    enum class ENUM_ActivityLayer { Menu, Activity02, Activity03_Rank };
    void changeLayer(ENUM_ActivityLayer layer);
    void onMenuSelectActivityEvent(const DataUI_Activity& activity);
    template <class Preview> Ref<Preview> addPreview(ENUM_ActivityType type, void (UIForm_Activity::*start)());
    auto& chosenPreview() { return menu_Activity_Preview_[selectActivity_.Activity().Category]; }
    void setPreviewData();

    void onStartActivity_1();
    void onStartActivity_2();
    void enterAttic();
    void onStartActivity_3() { OnOpenRank(selectActivity_); }
    void onStartChallengeEvent_3();
    void onBackClickEvent();
    void openRank();
    void closeRank();

    ENUM_ActivityLayer activityLayer_ = ENUM_ActivityLayer::Menu;
    DataUI_Activity selectActivity_;
    Ref<UIMenu_Activity_Menu> menu_Activity_Menu_;
    std::map<ENUM_ActivityType, Ref<UIMenu_Activity_Preview1>> menu_Activity_Preview_;
    Ref<UIMenu_Activity_Rank> menu_ActivityRank_;
    Ref<UIMenu_CommonTop_Activity> uiMenu_CommonTop_Activity_;
    Ref<Object> obj_MenuBg = child("obj_MenuBg"), obj_Preview = child("obj_Preview");
};

}  // namespace pelagor
