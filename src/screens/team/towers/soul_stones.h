// The window for the tricks of a battle tower: what each does now and on its next level, and what that needs.
#pragma once
#include "engine/screens/scroll_view.h"
#include "screens/team/towers/tower_rules.h"
#include "ui/items/skill_description.h"

namespace pelagor {

class UI_SoulStoneUpgrade : public IUserInterface {
public:
    static constexpr auto Asset = "ui_SoulStoneUpgrade";
    Event<int> OnUpgrade;

    void Initial() override;
    void SetData(const TowerTrick& trick, bool isNext);  // with a golden button for the one to improve next

private:
    void showName();
    void showLevel();
    void showLimit();
    void showNextLevel();
    void upgradeEvent();

    TowerTrick trick_;
    Ref<Image> img_MainIcon = child("img_MainIcon");
    Ref<Image> img_SoulStoneBG = child("img_SoulStoneBG");
    Ref<Object> img_Lock = child("img_Lock");
    Ref<Object> img_CanUpgrade = child("img_CanUpgrade");
    Ref<Object> img_BattleTowerNextUpIcon = child("img_BattleTowerNextUpIcon");
    Ref<Text> txt_Name = child("txt_Name");
    Ref<Text> txt_Level = child("txt_Level");
    Ref<Button> btn_Upgrade = child("btn_Upgrade");
    Ref<ScrollView> scroll_Center = child("scroll_Center");

    // What it does now, and on its next level, or why there is none.
    Ref<UIToolbar_Troop_SkillDesc_SoulStone> skillDesc_CurrentEffect;
    Ref<UIToolbar_Troop_SkillDesc_SoulStone> skillDesc_NextEffect;
    Ref<Text> txtTitle_CurrentEffect = child("txtTitle_CurrentEffect");
    Ref<Text> txtTitle_NextEffect = child("txtTitle_NextEffect");
    Ref<Text> txtTitle_IsMaxLevel = child("txtTitle_IsMaxLevel");

    // What that needs.
    Ref<Object> obj_UpgradeNeed = child("obj_UpgradeNeed");
    Ref<Text> txt_LimitPlayerLevel = child("txt_LimitPlayerLevel");
    Ref<Image> img_RrsourceIcon = child("img_RrsourceIcon");
    Ref<Text> txt_NeedResourcesCount = child("txt_NeedResourcesCount");
    Ref<Image> img_SecondIcon = child("img_SecondIcon");
    Ref<Text> txt_SecondCount = child("txt_SecondCount");
};

class UIToolbar_SoulStoneUpgrade : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiToolbar_SoulStoneUpgrade";
    Event<int> OnUpgrade;  // of a skill

    void Initial() override { ClosesOnPress(); }
    void SetDataAndShow(RoleRef tower);
    void Refresh();  // after a trick has been improved; nothing while it is closed

private:
    RoleRef tower_;
    Ref<Object> img_LayoutBG = child("img_LayoutBG");
    std::vector<Ref<UI_SoulStoneUpgrade>> cells_;
};

}  // namespace pelagor
