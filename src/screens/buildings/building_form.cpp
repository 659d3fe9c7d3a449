/*
 * Keeps a strip of pages and a single menu that shows the building of the selected page. Whether a
 * page can be entered is decided in whyClosed, where an empty text means yes: OpenPage, the locks
 * in Refresh and the answer to a press on a locked page all go by it. Refresh reads its data anew
 * from info_.
 */
#include "screens/buildings/building_form.h"

#include "config/ui_limits.h"
#include "core/messages.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/player/feature_lock.h"

#include <algorithm>

namespace pelagor {

using enum ENUM_UIScene;

struct BuildingPage {
    ENUM_UIScene scene;  // whose row of UILimits opens the page
    ENUM_BuildingCodeType building;
    const char* toggle;
};
// The scene's number is also the page's number in the strip, so what the strip selects or reports
// can be turned back into a building.
constexpr BuildingPage pages[] = {
    {Building_Center, ENUM_BuildingCodeType::ControlCenter, "toggle_Page_Center"},
    {Building_Wood, ENUM_BuildingCodeType::Sawmill, "toggle_Page_Wood"},
    {Building_Food, ENUM_BuildingCodeType::Farm, "toggle_Page_Food"},
    {Building_Mine, ENUM_BuildingCodeType::Mine, "toggle_Page_Mine"},
    {Building_Research, ENUM_BuildingCodeType::ResearchCenter, "toggle_Page_Research"},
};
static auto buildingOf(int scene) {
    // Takes only scenes that the table holds, because the found row is read at once.
    return std::ranges::find(pages, ENUM_UIScene(scene), &BuildingPage::scene)->building;
}

void UIForm_Building::Initial() {
    using enum ENUM_UIResourcesType;
    auto root = object()->parent();
    uiMenu_CommonTop_Style2_ = UIMenu_CommonTop_Style2::Create(root, {Mall, Wood, Food, Mine});
    // Made before the strip's events are bound, since Refresh fills this menu.
    menu_Building_ = CreateScreen<UIMenu_Building>(object(), info_);

    pages_ = ScreenOver<ToggleStrip>(child("obj_Pages").object);
    for (auto& page : pages) pages_->Use({{int(page.scene), page.toggle}});
    on(pages_->OnSelect, [this](int) { Refresh(); });
    on(pages_->OnLockedPress, [this](int page) { UIWin_DialogSystem::Dialog_Center({whyClosed(ENUM_UIScene(page))}); });
}

std::string UIForm_Building::whyClosed(ENUM_UIScene page) const {
    // An inactive building is named first, even if a lock holds too.
    if (!info_->GetBuildingActive(buildingOf(int(page)))) return PGGameMessage::GetMessage(Message::ClosedForNow);
    return WhyLocked(int(page));
}

bool UIForm_Building::OpenPage(ENUM_UIScene building) {
    // A refusal leaves the selected page as it was.
    if (!whyClosed(building).empty()) return false;
    pages_->Select(int(building));
    return true;
}

void UIForm_Building::Refresh() {
    for (auto& page : pages) {
        auto limit = info_->GetUILimitPlayerLevel(int(page.scene));
        // A page without a limit, or with one that isn't open, is inactive. An active page can
        // still be locked, and a press on it then tells why.
        pages_->SetActive(int(page.scene), limit && limit->Open);
        pages_->SetLocked(int(page.scene), !whyClosed(page.scene).empty());
    }

    auto shown = BuildInfoData(*info_, buildingOf(pages_->Selected()));
    if (shown.Building) menu_Building_->SetData(shown);  // there is none while the player signs in anew
    uiMenu_CommonTop_Style2_->RefreshResourcesCount();
}

}  // namespace pelagor
