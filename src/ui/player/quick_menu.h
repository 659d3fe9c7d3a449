// The way from any screen to any other one: a button for each place, named as the place is.
#pragma once
#include "ui/scene/navigation.h"
#include "ui/user_interface.h"

namespace pelagor {

class UIMenu_QuickMenu : public IUserInterface_Window {
public:
    static constexpr auto Asset = "uiMenu_QuickMenu";
    UIMenu_QuickMenu() { escapeHide_ = false; }
    void Initial() override;
    void Show() override;

private:
    void setCell(ENUM_UIScene scene);
    void selectScene(ENUM_UIScene scene);
};

}  // namespace pelagor
