// What the chosen battle tower is able to do, what its next level brings and needs, or how the player can get it.
#pragma once
#include "screens/team/towers/tower_rules.h"
#include "ui/user_interface.h"

#include <array>

namespace pelagor {

class UICellSoulStone : public IUserInterface {
public:
    void Initial() override;
    void SetData(const TowerTrick& trick);

private:
    void showDescription();

    TowerTrick trick_;
    Ref<Image> img_Bg = child("img_Bg"), img_SoulStoneIcon = child("img_SoulStoneIcon");
    Ref<Object> img_Lock = child("img_Lock");
    Ref<Text> txt_SoulStoneLevel = child("txt_SoulStoneLevel");
};

class UIToolbar_BattleTowerInfo : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_BattleTowerInfo";
    Event<int> OnUpgradeTowerLevel;
    Event<RoleRef> OnShowSoulStoneUpgradeFrame;  // of the tower

    void Initial() override;
    void UpdateData(RoleRef tower);

private:
    void showLevel();
    void showTricks();
    void upgradeLevelEvent();

    RoleRef tower_;
    Ref<Object> obj_Data = child("obj_Data"), obj_GetCondition = child("obj_GetCondition"), obj_Upgrade = child("obj_Upgrade"),
                img_LevelCanUpgrade = child("img_LevelCanUpgrade"), img_SoulStoneCanUpgrade = child("img_SoulStoneCanUpgrade"),
                txtTitle_IsMaxLevel = child("txtTitle_IsMaxLevel");
    Ref<Text> txt_Level = child("txt_Level"), txt_Name = child("txt_Name"), txt_Description = child("txt_Description"),
              txt_CurrentHp = child("txt_CurrentHp"), txt_NextHp = child("txt_NextHp"), txt_GetCondition = child("txt_GetCondition"),
              txt_LimitPlayerLevel = child("txt_LimitPlayerLevel"), txt_NeedResourcesCount = child("txt_NeedResourcesCount"),
              txt_MaxLevel = child("txt_MaxLevel");
    Ref<Image> img_ResourcesIcon = child("img_ResourcesIcon");
    Ref<Button> btn_UpgradeLevel_Tower = child("btn_UpgradeLevel_Tower"), btn_UpgradeSoulStone = child("btn_UpgradeSoulStone");
    std::array<Ref<UICellSoulStone>, 4> ui_SoulStones;
};

}  // namespace pelagor
