// What a hero is able to do: as a shape, or as a list with all numbers and what technologies and the like add to them.
#pragma once
#include "engine/screens/scroll_view.h"
#include "screens/team/pages/ability_control.h"
#include "screens/team/troop_rules.h"
#include "ui/items/skill_description.h"

namespace pelagor {

class RoleStrengths : public IUserInterface {
public:
    void Initial() override;
    void SetData(const RoleRef& role);

private:
    void abilityValuePage(bool asList);

    Ref<Object> obj_Image = child("obj_Image");
    Ref<Object> obj_Detail = child("obj_Detail");
    Ref<MonoUI_AbilityControl> monoUI_AbilityControl = child("monoUI_AbilityControl");
    Ref<ScrollView> scroll_Detail = child("scroll_Detail");
    Ref<Toggle> toogle_Ability = child("toogle_Ability");
    std::vector<Ref<UI_Troop_SkillDesc>> rows_;
};

}  // namespace pelagor
