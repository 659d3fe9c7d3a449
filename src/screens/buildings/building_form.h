// All buildings of the island, a page for each.
#pragma once
#include "screens/buildings/building_menu.h"
#include "ui/player/common_top.h"

namespace pelagor {

class UIForm_Building : public IUserInterface {
public:
    static constexpr auto Asset = "uiForm_Building";

    explicit UIForm_Building(const BuildingGameInfo* info = nullptr) : info_(info) {}
    void Initial() override;
    bool OpenPage(ENUM_UIScene building);  // false for one that the player can't enter yet
    void Refresh();

    Ref<UIMenu_Building> Menu() const { return menu_Building_; }

private:
    std::string whyClosed(ENUM_UIScene page) const;

    const BuildingGameInfo* info_;
    Ref<ToggleStrip> pages_;
    Ref<UIMenu_Building> menu_Building_;
    Ref<UIMenu_CommonTop_Style2> uiMenu_CommonTop_Style2_;
};

}  // namespace pelagor
