// All battle towers side by side, the player's own and those still to be had. One of them is chosen.
#pragma once
#include "engine/screens/scroll_view.h"
#include "screens/team/troop_rules.h"
#include "ui/user_interface.h"

namespace pelagor {

class UI_BattleTowerCard : public IUserInterface {
public:
    static constexpr auto Asset = "ui_BattleTowerCard";
    Event<UI_BattleTowerCard&> OnChouse;
    Event<int> OnAdd;  // the tower, to the active team

    void Initial() override;
    void UpdateData(RoleRef tower);
    void SetToggleGroup(Ref<ToggleGroup> group) { toggle_Main->group = group; }
    void SetFocus();  // chooses the card again, so that all panels show its tower anew
    const RoleRef& Tower() const { return tower_; }

private:
    void chouseEvent(bool on);
    void showFocus(bool on);

    RoleRef tower_;
    Ref<Toggle> toggle_Main = child("toggle_Main");
    Ref<Object> btn_BattleAdd = child("btn_BattleAdd");
    Ref<Object> img_IsBattle = child("img_IsBattle");
    Ref<Object> img_CanUpgrade = child("img_CanUpgrade");
    Ref<Object> img_Lock = child("img_Lock");
    Ref<Image> img_MainIcon = child("img_MainIcon");
    Ref<Text> txt_Level = child("txt_Level");
};

class UIToolbar_BattleTowerCardList : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_BattleTowerCardList";
    Event<RoleRef> OnChouseTower;
    Event<int> OnJoinTower;

    void SetData(const std::vector<RoleRef>& towers);
    void SetFocus(int index = -1);  // the card with this index, or else the present one again
    void RefreshAllTower();
    RoleRef FocusTower() const;

private:
    void chouseEvent(UI_BattleTowerCard& card);

    int focusIndex_ = 0;
    Ref<ScrollView> scrolll_Main = child("scrolll_Main");
    std::vector<Ref<UI_BattleTowerCard>> cells_;
};

}  // namespace pelagor
