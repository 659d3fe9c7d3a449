/*
 * Fills a menu of places, closes it on a press of the background or the close button, and changes
 * to the scene that is chosen. Initial sets up the cells and then calls Show, which also brings
 * the menu to the front. SetCell compares the player's level with the scene's limit once, so a
 * menu that is already open keeps its locks after a new level.
 */
#include "ui/quick_menu.h"

#include "base/text.h"
#include "config/tables.h"
#include "data/player_info.h"
#include "ui/dialog_system.h"
#include "ui/display_names.h"

namespace pelagor {

void UIMenu_QuickMenu::Initial() {
    on(RootUI()->get<Button>()->OnClick, &IUserInterface::DestroyMe);
    onClick("btn_Close", &IUserInterface::DestroyMe);
    for (auto scene : ENUM_UISceneExtention::All()) SetCell(scene);
    Show();
}

void UIMenu_QuickMenu::Show() {
    RootUI()->moveToFront();
    IUserInterface_Window::Show();
}

void UIMenu_QuickMenu::SetCell(ENUM_UIScene scene) {
    auto button = findUi<Button>(RootUI(), ENUM_UISceneExtention::GetName(scene));
    if (!button) return;
    auto cell = button->object();
    auto limit = DataUI_PlayerInfo::GetUILimitPlayerLevel(int(scene));
    // A scene without a limit row, or with one that isn't open, vanishes from the menu; one that
    // merely needs a higher level stays with a lock.
    if (!limit || !limit->Open) return cell->setOn(false);

    on(button->OnClick, &UIMenu_QuickMenu::SelectScene, scene);
    findUi<Text>(cell, "txtTitle")->text = ENUM_UISceneExtention::GetTitle(scene);
    // Reaching the level opens the scene: with a limit of 20, level 19 is locked and level 20
    // isn't.
    bool isLocked = DataUI_PlayerInfo::PlayerLevel() < limit->PlayerLevel;
    // The lock may be switched off in the layout, so it needs the search that finds inactive
    // objects too.
    auto lock = findUiInactive<Button>(cell, "btn_Lock");
    lock->object()->setOn(isLocked);
    // The level is copied into the handler, which runs long after the limit found here has gone
    // out of scope.
    auto tellLevel = [level = limit->PlayerLevel] { UIWin_DialogSystem::Dialog_Center({fill(PGGameMessage::GetMessage(2000022), {std::to_string(level)})}); };
    if (isLocked) on(lock->OnClick, tellLevel);
    for (auto& image : {findUi<Image>(cell, "img_Main"), cell->get<Image>()}) image->color = isLocked ? Color{0.5f, 0.5f, 0.5f} : Color();
}

void UIMenu_QuickMenu::SelectScene(ENUM_UIScene scene) {
    DestroyMe();
    UISystem_Scene::ChangeScene(scene);
}

}  // namespace pelagor
