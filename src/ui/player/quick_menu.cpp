/*
 * Fills a menu of places and leads to the one that is pressed. Initial walks through the named
 * scenes, sets up the button that bears each name and then shows the menu itself. A closed scene
 * loses its cell, while one that needs a higher level stays visible, tinted and covered by a lock
 * that gives the reason.
 */
#include "ui/player/quick_menu.h"

#include "config/ui_limits.h"
#include "data/player_info.h"
#include "ui/player/display_names.h"
#include "ui/player/feature_lock.h"
#include "ui/tints.h"

namespace pelagor {

void UIMenu_QuickMenu::Initial() {
    ClosesOnPress();
    for (auto scene : ENUM_UISceneExtention::All()) setCell(scene);
    Show();
}

void UIMenu_QuickMenu::Show() {
    RootUI()->moveToFront();
    IUserInterface_Window::Show();
}

void UIMenu_QuickMenu::setCell(ENUM_UIScene scene) {
    auto button = findUi<Button>(RootUI(), ENUM_UISceneExtention::GetName(scene));
    // The layout decides which places it offers; a scene without a button here is passed over.
    if (!button) return;
    auto cell = button->object();
    auto limit = DataUI_PlayerInfo::GetUILimitPlayerLevel(int(scene));
    if (!limit || !limit->Open) return cell->setOn(false);

    on(button->OnClick, &UIMenu_QuickMenu::selectScene, scene);
    findUi<Text>(cell, "txtTitle")->text = ENUM_UISceneExtention::GetTitle(scene);
    // The cell's own handler is set even for a locked scene, so it is this lock, lying above, that
    // takes the press.
    CoverFeature(findUi<Button>(cell, "btn_Lock", Among::All), int(scene));

    Color tint = WhyLocked(int(scene)).empty() ? Color() : DisabledTint;
    for (auto& image : {findUi<Image>(cell, "img_Main"), cell->get<Image>()}) image->color = tint;
}

void UIMenu_QuickMenu::selectScene(ENUM_UIScene scene) {
    // The scene came by value, so it can still be used once the menu has been told to go.
    DestroyMe();
    UISystem_Scene::ChangeScene(scene);
}

}  // namespace pelagor
