#include "screens/team/team_form.h"

#include "engine/objects/stage.h"
#include "engine/pictures/camera.h"
#include "ui/feature_lock.h"
#include "ui/hold_screen.h"
#include "ui/ui_sounds.h"

#include <algorithm>

namespace pelagor {

using enum ENUM_MenuPage;

struct Page {
    ENUM_MenuPage page;
    const char* toggle;
    int lock;           // what opens it
    const char* stage;  // where its figures stand
};
constexpr Page pages[] = {
    {RolePage, "toggle_Role", 20, "UIObj_Troop_RoleShow"},
    {SkillPage, "toggle_Skill", 27, "UIObj_Troop_SkillShow"},
    {BattleTowerPage, "toggle_Tower", 21, "UIObj_Troop_BattleTowerShow"},
};
static const Page& find(ENUM_MenuPage page) { return *std::ranges::find(pages, page, &Page::page); }

void UIForm_TeamConfig::Initial() {
    using enum ENUM_UIResourcesType;
    uiMenu_CommonTop_ = UIMenu_CommonTop_Style2::Create(object()->parent(), object()->parent(), 1, true, {Mall, Food, Wood, Mine});
    Initial_Pages();
}

void UIForm_TeamConfig::Initial_Pages() {
    for (auto& page : pages) {
        auto toggle = toggleOf(page.page);
        on(toggle->OnChange, [this, page = page.page](bool on) { MenuPageEvent(on, page); });
        lockFeature(toggle, page.lock);
    }
}

Ref<Toggle> UIForm_TeamConfig::toggleOf(ENUM_MenuPage page) const { return child(find(page).toggle); }

// ---- from page to page ----

void UIForm_TeamConfig::ShowDefaultPage(Delegate<void()> callback) {
    DefaultPage_callback_ = std::move(callback);
    toggleOf(RolePage)->set(true);
}

void UIForm_TeamConfig::MenuPageEvent(bool on, ENUM_MenuPage page) {
    if (!on || page == activeMenuPage_) return;
    switching_->stop();
    switching_ = start(SwitchPage(std::exchange(activeMenuPage_, page)));
}

void UIForm_TeamConfig::Change_Role_Skill() {
    if (activeMenuPage_ == SkillPage) toggleOf(RolePage)->set(true);
    else if (activeMenuPage_ == RolePage) toggleOf(SkillPage)->set(true);
}

// While a page comes, nothing can be pressed and nothing clicks. That ends with the switch, however it ends.
struct Held {
    Ref<UIWin_HoldScreen> screen = UIWin_HoldScreen::Instance();
    Held() {
        screen->Show();
        ENUM_UIAudio_Effect_Extention::CanPlay = false;
    }
    ~Held() {
        screen->Hide();
        ENUM_UIAudio_Effect_Extention::CanPlay = true;
    }
};

Routine UIForm_TeamConfig::SwitchPage(ENUM_MenuPage old) {
    float time = object()->get<Mono_Animation_Window>()->SpendTime;
    {
        Held held;
        bool benchStays = old != BattleTowerPage && activeMenuPage_ != BattleTowerPage;
        monouiAn_Center_->HideWindow();
        if (!benchStays) monouiAn_Down_->HideWindow();
        co_await seconds(time);
        ShowPage(activeMenuPage_);
        monouiAn_Center_->ShowWindow();
        if (!benchStays) monouiAn_Down_->ShowWindow();
        co_await seconds(time);
    }
    std::exchange(DefaultPage_callback_, {})();
}

void UIForm_TeamConfig::ShowPage(ENUM_MenuPage page) {
    obj_Troop_Down_->setOn(page != BattleTowerPage);
    for (auto& panel : panels_) {
        if (panel.page == page) panel.screen->Show();
        else panel.screen->Hide();
    }
    if (auto camera = mainCamera()) camera->object()->setParent(findChild(stage().findAnywhere(find(page).stage), "View"));
}

// ---- what has come true ----

void UIForm_TeamConfig::UpgradeRoleLevelSucess() { uiMenu_CommonTop_->RefreshResourcesCount(); }
void UIForm_TeamConfig::UpgradeRoleStarSucess() { uiMenu_CommonTop_->RefreshResourcesCount(); }
void UIForm_TeamConfig::UpgradeRoleTalentSucess() { uiMenu_CommonTop_->RefreshResourcesCount(); }
void UIForm_TeamConfig::UpgradeSkillSucess() { uiMenu_CommonTop_->RefreshResourcesCount(); }
void UIForm_TeamConfig::RefreshAllTower() { uiMenu_CommonTop_->RefreshResourcesCount(); }

}  // namespace pelagor
