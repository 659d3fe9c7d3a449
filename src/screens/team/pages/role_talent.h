// A hero's talents. They come with his stars and are practised one by one.
#pragma once
#include "engine/screens/scroll_view.h"
#include "screens/team/pages/need_item.h"
#include "screens/team/pages/upgrade_effect.h"
#include "screens/team/troop_rules.h"
#include "ui/items/skill_description.h"

namespace pelagor {

class UI_Troop_Talent : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Troop_Talent";
    Event<int> OnUpgradeTalent;

    void Initial() override;
    void SetData(const TroopTalent& talent);

private:
    void showIcon(bool isOwned);
    void showUpgrade();
    void showNextDesc(bool on) { obj_NextInfo->setOn(on); }
    void upgradeEvent();

    TroopTalent talent_;
    Ref<Image> img_MainIcon = child("img_MainIcon");
    Ref<Image> img_Level = child("img_Level");
    Ref<Text> txt_Level = child("txt_Level");
    Ref<Text> txt_Name = child("txt_Name");
    Ref<Object> img_Lock = child("img_Lock");
    Ref<Text> txtTitle_Lock = child("txtTitle_Lock");
    Ref<UIToolbar_Troop_SkillDesc> current_;

    // The next level, and what it needs.
    Ref<Toggle> toggle_ShowNext = child("toggle_ShowNext");  // stays as it is when the cell shows another talent
    Ref<Object> obj_NextInfo = child("obj_NextInfo");
    Ref<UIToolbar_Troop_SkillDesc> next_;
    Ref<Object> txtTitle_MaxLevel = child("txtTitle_MaxLevel");
    Ref<Object> obj_CurrentUpgradeNeed = child("obj_CurrentUpgradeNeed");
    Ref<Object> UpgradeNeedGroup = child("UpgradeNeedGroup");
    NeedItems upgradeNeedItems_;
    Ref<Text> txtTitle_LockUpgrade = child("txtTitle_LockUpgrade");
    Ref<Button> btn_Upgrade = child("btn_Upgrade");
};

class UIMenu_Troop_RoleTalent : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_Troop_RoleTalent";
    Event<int> OnUpgradeTalent;

    void SetData(const RoleRef& role);
    void PlayUpgradeTalentEffect();

private:
    void upgradeEvent(int talent);

    int upgradeID_ = 0;  // of the talent that was asked for last
    Ref<ScrollView> scroll_Main = child("scroll_Main");
    std::vector<Ref<UI_Troop_Talent>> cells_;
    UpgradeEffect effect_;
};

}  // namespace pelagor
