// What a trick does, what it will do on its next level, and what that takes.
#pragma once
#include "screens/team/pages/need_item.h"
#include "screens/team/pages/upgrade_effect.h"
#include "screens/team/showcase/skill_show.h"
#include "screens/team/troop_rules.h"
#include "ui/items/skill_description.h"

namespace pelagor {

class UIMenu_Troop_SkillInfo : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_Troop_SkillInfo";
    Event<int> OnUpgradeSkill;

    void Initial() override;
    void SetData(SkillRef skill);  // none: an empty panel
    void PlayUpgradeEffect();
    void Show() override;
    void Hide() override;

private:
    void upgradeEvent();
    void demonstrate();
    void allowPlay();
    void showSkill();
    void showNothing();

    SkillRef skill_;
    Ref<Text> txt_SkillName = child("txt_SkillName");
    Ref<Text> txt_Level = child("txt_Level");
    Ref<Text> txt_GetCondition = child("txt_GetCondition");
    Ref<UIToolbar_Troop_SkillDesc> current_;
    Ref<Button> btn_SkillShow = child("btn_SkillShow");
    Ref<UIObj_Troop_SkillShow> skillShow_;

    // The next level, and what it needs.
    Ref<Object> txtTitle_MaxLevel = child("txtTitle_MaxLevel");
    Ref<Object> obj_NextData = child("obj_NextData");
    Ref<UIToolbar_Troop_SkillDesc> next_;
    Ref<Object> group_UpgradeNeedItem = child("group_UpgradeNeedItem");
    NeedItems upgradeNeedItems_;
    Ref<Button> btn_Upgrade = child("btn_Upgrade");
    UpgradeEffect effect_;
};

}  // namespace pelagor
