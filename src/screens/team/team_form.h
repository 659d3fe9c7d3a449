// The player's teams on three pages: the crew, their tricks, and the towers. Each panel is a screen of its own, tells
// what the player asks for, and is seen while its page is open.
#pragma once
#include "net/records_world.h"
#include "screens/team/card_list.h"
#include "screens/team/pages/role_info.h"
#include "screens/team/pages/skill_info.h"
#include "screens/team/showcase/showcase_camera.h"
#include "screens/team/team_bench.h"
#include "screens/team/team_toolbar.h"
#include "screens/team/towers/soul_stones.h"
#include "screens/team/towers/tower_cards.h"
#include "screens/team/towers/tower_info.h"
#include "screens/team/towers/tower_view.h"
#include "ui/player/common_top.h"

namespace pelagor {

enum class ENUM_MenuPage { None_, RolePage, SkillPage, BattleTowerPage };

class UIForm_TeamConfig : public IUserInterface {
public:
    static constexpr auto Asset = "uiForm_SoldierTeamConfig";

    Event<const FightCardAssemblly&> OnTeamConfirm;   // to be stored as it is
    Event<int> OnActivateTeam;                        // by its order
    Event<int, int> OnUpgradeLevel;                   // of a role, with so many of what it learns from
    Event<int> OnUpgradeStar;                         // from here on by ID
    Event<int> OnUpgradeTalent;
    Event<int> OnUpgradeSkill;
    Event<int> OnUpgradeTowerLevel;
    Event<int> OnUpgradeSoulStoneLevel;
    Event<int> OnJoinTower;

    void Initial() override;
    void ShowDefaultPage(Delegate<void()> callback);  // called when it is there
    void MenuPageEvent(bool on, ENUM_MenuPage page);
    void Change_Role_Skill();
    void RefreshTeam();                               // as it is stored

    // To be called when what the player asked for has come true.
    void UpgradeRoleLevelSucess();
    void UpgradeRoleStarSucess();
    void UpgradeRoleTalentSucess();
    void UpgradeSkillSucess();
    void RefreshAllTower();

private:
    template <class T> Ref<T> panel(ENUM_MenuPage page) {
        auto made = CreateScreen<T>(monoui_Center_);
        panels_.push_back({page, made});
        made->Hide();
        return made;
    }
    void initial_Pages();
    void initial_Details();
    void initial_Team();
    void initial_Towers();

    Ref<Toggle> toggleOf(ENUM_MenuPage page) const;
    Routine switchPage(ENUM_MenuPage old);
    void showPage(ENUM_MenuPage page);

    void changeTeamPage(int order);
    void refreshList();
    void focus(const DataUI_TeamCard& card);
    void showWhoFits(CardKind kind);
    void refreshAll();
    void refreshRole();

    struct Panel {
        ENUM_MenuPage page;
        Ref<IUserInterface> screen;
    };
    std::vector<Panel> panels_;
    Ref<AnimationStateController> camera_ = stage().findInScene("3DScene")->get<AnimationStateController>();
    ENUM_MenuPage activeMenuPage_ = ENUM_MenuPage::None_;
    int shownTeam_ = 0;  // its order, from 1 on
    Ref<Running> switching_;
    Delegate<void()> defaultPage_callback_;

    Ref<Object> monoui_Center_ = child("monoui_Center");
    Ref<Object> obj_Troop_Down_ = child("obj_Troop_Down");
    Ref<Mono_Animation_Window> monouiAn_Center_ = child("monoui_Center");
    Ref<Mono_Animation_Window> monouiAn_Down_ = child("monoui_Down");
    Ref<UIMenu_CommonTop_Style2> uiMenu_CommonTop_;
    Ref<UIToolbar_Troop_Down> uiToolbar_Troop_Down_;
    Ref<UIToolbar_TeamBench> uiToolbar_TeamBench_;
    Ref<UIMenu_Troop_RoleView> uiMenu_RoleView_;
    Ref<UIMenu_Troop_SkillView> uiMenu_SkillView_;
    Ref<UIMenu_Troop_RoleInfo> uiMenu_RoleInfo_;
    Ref<UIMenu_Troop_SkillInfo> uiMenu_SkillInfo_;
    Ref<UITollbar_BattleTowerView> uiToolbar_BattleTowerView_;
    Ref<UIToolbar_BattleTowerInfo> uiToolbar_BattleTowerInfo_;
    Ref<UIToolbar_BattleTowerCardList> uiToolbar_BattleTowerCardList_;
    Ref<UIToolbar_SoulStoneUpgrade> uiToolbar_SoulStoneUpgrade_;
};

}  // namespace pelagor
