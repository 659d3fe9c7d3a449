// Everything about one hero: how he grows, his talents, his strikes.
#pragma once
#include "screens/team/pages/role_ability.h"
#include "screens/team/pages/role_attack.h"
#include "screens/team/pages/role_talent.h"
#include "screens/team/showcase/role_show.h"

#include <map>

namespace pelagor {

class UIMenu_Troop_RoleInfo : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_Troop_RoleInfo";
    enum class ENUM_RoleMark { Ability, Talent, Attack, Attributes };

    Event<int, int> OnUpgradeLevel;  // of a role, with so many of ExpItemCode
    Event<int> OnUpgradeStar;        // of a role
    Event<int> OnUpgradeTalent;      // of a skill

    void Initial() override;
    void SetData(RoleRef role);
    void Refresh() { if (role_) SetData(CurrentSelfOf(role_)); }  // his prices may have changed
    const RoleRef& Data() const { return role_; }
    void ShowDefaultMark();
    void Show() override;  // once there is somebody to tell about
    void Hide() override;
    ENUM_RoleMark CurrentRoleMark() const { return currentRoleMark_; }

    // To be called when what the player asked for has come true.
    void PlayUpgradeLevelEffect() { ability_->PlayUpgradeLevelEffect(); }
    void PlayUpgradeStarEffect() { ability_->PlayUpgradeStarEffect(); }
    void PlayUpgradeTalentEffect() { talent_->PlayUpgradeTalentEffect(); }

private:
    void useTabs();
    void changePageEvent(bool on, ENUM_RoleMark mark);

    RoleRef role_;
    ENUM_RoleMark currentRoleMark_ = ENUM_RoleMark::Ability;
    std::map<ENUM_RoleMark, Ref<Toggle>> toggles_;
    std::map<ENUM_RoleMark, Ref<IUserInterface>> menus_;
    Ref<UI_Troop_RoleShow> roleShow_;
    Ref<UIMenu_Troop_RoleAbility> ability_;
    Ref<UIMenu_Troop_RoleTalent> talent_;
    Ref<UIMenu_Troop_RoleAttack> attack_;
};

}  // namespace pelagor
