/*
 * Holds the pages about one hero together and shows the one whose tab is on. SetData passes the
 * role to the pages and to the figure beside them, and their upgrade events go straight on to this
 * menu's own events. Toggles lead to changePageEvent, which decides what is visible and how the
 * figure acts.
 */
#include "screens/team/pages/role_info.h"

namespace pelagor {

using enum UIMenu_Troop_RoleInfo::ENUM_RoleMark;

void UIMenu_Troop_RoleInfo::Initial() {
    Object* pages = child("obj_Pages").object;
    roleShow_ = CreateScreen<UI_Troop_RoleShow>(RootUI());
    ability_ = CreateScreen<UIMenu_Troop_RoleAbility>(pages);
    talent_ = CreateScreen<UIMenu_Troop_RoleTalent>(pages);
    attack_ = CreateScreen<UIMenu_Troop_RoleAttack>(pages);
    // Attributes has no menu here, so its tab hides these three.
    menus_ = {{Ability, ability_}, {Talent, talent_}, {Attack, attack_}};

    on(ability_->OnUpgradeLevel, &UIMenu_Troop_RoleInfo::OnUpgradeLevel);
    on(ability_->OnUpgradeStar, &UIMenu_Troop_RoleInfo::OnUpgradeStar);
    on(talent_->OnUpgradeTalent, &UIMenu_Troop_RoleInfo::OnUpgradeTalent);
    // The star picked at the figure decides which strike the attack page marks.
    on(roleShow_->OnChangeStar, [this](int star) { attack_->ChangeStar(star); });

    useTabs();
    changePageEvent(true, Ability);
}

void UIMenu_Troop_RoleInfo::useTabs() {
    constexpr std::pair<ENUM_RoleMark, const char*> tabs[] = {
        {Ability, "toggle_Ability"},
        {Talent, "toggle_Talent"},
        {Attack, "toggle_Attack"},
        {Attributes, "toggle_Attributes"},
    };
    for (auto [mark, name] : tabs) {
        auto toggle = findUi<Toggle>(RootUI(), name);
        if (!toggle) continue;

        toggles_[mark] = toggle;
        on(toggle->OnChange, [this, mark](bool on) { changePageEvent(on, mark); });
    }
}

void UIMenu_Troop_RoleInfo::changePageEvent(bool on, ENUM_RoleMark mark) {
    // The toggle that goes off reports a change too; the page is chosen by the one that goes on.
    if (!on) return;

    currentRoleMark_ = mark;
    for (auto& [of, menu] : menus_) menu->SetVisible(of == mark);

    roleShow_->SetAction(mark == Attack ? Action::Attack2 : Action::Attack1);
    roleShow_->SetVisible(mark == Ability || mark == Attack);
}

void UIMenu_Troop_RoleInfo::ShowDefaultMark() {
    toggles_[Ability]->set(true);
    changePageEvent(true, Ability);  // a toggle that was on already tells nothing
}

void UIMenu_Troop_RoleInfo::SetData(RoleRef role) {
    // exchange gives back the former role, so this is true when there was none before. Later calls
    // refresh the contents and leave the open tab alone.
    bool isFirst = !std::exchange(role_, std::move(role));
    if (isFirst) Show();  // before it is filled: parts of hidden pages aren't found

    ability_->SetData(role_);
    talent_->SetData(role_);
    attack_->SetData(role_);
    roleShow_->SetData(role_);
}

void UIMenu_Troop_RoleInfo::Show() {
    if (!role_) return;
    IUserInterface::Show();
    ShowDefaultMark();
}

void UIMenu_Troop_RoleInfo::Hide() {
    IUserInterface::Hide();
    // The figure hangs on the root and not under obj_Pages, and is hidden by its own call. Show
    // brings it back by way of changePageEvent.
    roleShow_->Hide();
}

}  // namespace pelagor
