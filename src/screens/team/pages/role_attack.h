// What a hero's strikes can do to those whom they hit, one kind with each star.
#pragma once
#include "engine/screens/scroll_view.h"
#include "screens/team/troop_rules.h"
#include "ui/items/skill_description.h"

namespace pelagor {

class UI_Troop_AttackDesc : public UI_Troop_SkillDesc {
public:
    static constexpr auto Asset = "ui_Troop_AttackDesc";
    void SetData(const TroopAttack& attack, int star);

private:
    Ref<Object> obj_Main = child("obj_Main");
    Ref<Object> obj_Lock = child("obj_Lock");
    Ref<Text> txt_LockTitle = child("txt_LockTitle");
    Ref<Image> img_BG = child("img_BG");
};

class UIMenu_Troop_RoleAttack : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_Troop_RoleAttack";
    void SetData(RoleRef role);
    void ChangeStar(int star);  // whose strike is marked

private:
    void showAttacks();

    RoleRef role_;
    int star_ = 0;
    Ref<Text> txt_Name = child("txt_Name");
    Ref<Text> txt_Probability = child("txt_Probability");
    Ref<ScrollView> scroll_Main = child("scroll_Main");
    std::vector<Ref<UI_Troop_AttackDesc>> cells_;
};

}  // namespace pelagor
