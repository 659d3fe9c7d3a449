// How a hero grows: his level, his strengths, his next star.
#pragma once
#include "screens/team/pages/level_chooser.h"
#include "screens/team/pages/role_strengths.h"
#include "screens/team/pages/upgrade_effect.h"

namespace pelagor {

// The page asks but doesn't carry out: whoever listens to its events does the upgrade, hands in
// the role anew through SetData and then calls the matching Play method.
class UIMenu_Troop_RoleAbility : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_Troop_RoleAbility";
    Event<int, int> OnUpgradeLevel;  // of a role, with so many of ExpItemCode
    Event<int> OnUpgradeStar;

    void Initial() override;
    void SetData(RoleRef role);
    // The number is read from role_ at the time of the call, so the risen role must have been set
    // before, or the effect shows the old level. There has to be a role.
    void PlayUpgradeLevelEffect() {
        levelEffect_.Play(RootUI(), "uiEffect_Troop_LevelUp", role_->RecordCurrentLevel());
    }
    void PlayUpgradeStarEffect() { starEffect_.Play(RootUI(), "uiEffect_Troop_StarUp", role_->Phase()); }

private:
    void showName();
    void showLevel();
    void showStarNeeds();
    void onUpgradeLevelEvent();
    void onUpgradeStarEvent();

    // Empty until the first SetData with somebody in it.
    RoleRef role_;
    Ref<Text> txt_Name = child("txt_Name");
    Ref<RoleStrengths> strengths_;

    // His level.
    Ref<Text> txt_Level = child("txt_Level");
    Ref<Text> txt_Exp = child("txt_Exp");
    Ref<Image> img_ExpMask = child("img_ExpMask");
    Ref<Image> img_IsMaxLevel = child("img_IsMaxLevel");
    Ref<Text> txtTitle_MaxLevel = child("txtTitle_MaxLevel");
    Ref<Button> btn_UpgradeLevel = child("btn_UpgradeLevel");
    // Not a child of the layout like the texts, but a screen that Initial creates; it is empty
    // before that.
    Ref<UIToolbar_ChouseQuantity_TroopExp> chooser_;
    UpgradeEffect levelEffect_;

    // His next star.
    Ref<Object> txtTitle_MaxStar = child("txtTitle_MaxStar");
    Ref<Object> obj_StarUpgradeNeed = child("obj_StarUpgradeNeed");
    Ref<Button> btn_UpgradeStar = child("btn_UpgradeStar");
    NeedItems upgradeNeedItems_;
    UpgradeEffect starEffect_;
};

}  // namespace pelagor
