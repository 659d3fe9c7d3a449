// What the chosen battle tower is able to do, what its next level brings and needs, or how the player can get it.
#pragma once
#include "screens/team/towers/tower_rules.h"
#include "ui/user_interface.h"

#include <array>

namespace pelagor {

// One small picture of a trick with its level. It has no Asset of its own, because the panel lays
// it over children that it already has.
class UICellSoulStone : public IUserInterface {
public:
    void Initial() override;
    void SetData(const TowerTrick& trick);

private:
    void explain();

    // A copy, kept so that explain can still name the trick after SetData has returned.
    TowerTrick trick_;
    Ref<Image> img_Bg = child("img_Bg");
    Ref<Image> img_SoulStoneIcon = child("img_SoulStoneIcon");
    Ref<Object> img_Lock = child("img_Lock");
    Ref<Text> txt_SoulStoneLevel = child("txt_SoulStoneLevel");
};

class UIToolbar_BattleTowerInfo : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_BattleTowerInfo";
    Event<int> OnUpgradeTowerLevel;
    Event<RoleRef> OnShowSoulStoneUpgradeFrame;  // of the tower

    void Initial() override;
    // Has to be called again after an upgrade, as nothing here watches the tower. Null hides the
    // data.
    void UpdateData(RoleRef tower);

private:
    void showLevel();
    void showUpgrade();
    void showTricks();
    void upgradeLevelEvent();

    // Null until the first UpdateData, and again after one with null, so the handlers of both
    // buttons check it.
    RoleRef tower_;
    Ref<Object> obj_Data = child("obj_Data");
    Ref<Text> txt_Name = child("txt_Name");
    Ref<Text> txt_Description = child("txt_Description");
    Ref<Text> txt_Level = child("txt_Level");
    Ref<Text> txt_MaxLevel = child("txt_MaxLevel");
    Ref<Text> txt_CurrentHp = child("txt_CurrentHp");
    Ref<Object> txtTitle_IsMaxLevel = child("txtTitle_IsMaxLevel");
    Ref<Object> obj_GetCondition = child("obj_GetCondition");
    Ref<Text> txt_GetCondition = child("txt_GetCondition");

    // The next level, and what it needs.
    Ref<Object> obj_Upgrade = child("obj_Upgrade");
    // Written only when there is a next level; otherwise it keeps its former text.
    Ref<Text> txt_NextHp = child("txt_NextHp");
    Ref<Text> txt_LimitPlayerLevel = child("txt_LimitPlayerLevel");
    Ref<Image> img_ResourcesIcon = child("img_ResourcesIcon");
    Ref<Text> txt_NeedResourcesCount = child("txt_NeedResourcesCount");
    Ref<Button> btn_UpgradeLevel_Tower = child("btn_UpgradeLevel_Tower");
    Ref<Object> img_LevelCanUpgrade = child("img_LevelCanUpgrade");

    // Its tricks.
    std::array<Ref<UICellSoulStone>, 4> ui_SoulStones;
    Ref<Button> btn_UpgradeSoulStone = child("btn_UpgradeSoulStone");
    // Goes by all of the tower's tricks, including those that have no cell here.
    Ref<Object> img_SoulStoneCanUpgrade = child("img_SoulStoneCanUpgrade");
};

}  // namespace pelagor
