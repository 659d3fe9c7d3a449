/*
 * Builds one entry for each scene of a fixed list and passes their clicks up through the toolbar's
 * own event. Limits and marks arrive separately: Set_UILimitCollection locks or unlocks entries,
 * and RefreshNew then asks GetIsNew for each. That order matters, since a mark depends on the lock
 * at the time it is set.
 */
#include "screens/home/right_menu.h"

#include "ui/player/display_names.h"
#include "ui/tints.h"

namespace pelagor {

void UI_Home_MenuItem_Right::Initial() {
    // BuildingType is read at the click, so it may be set after this binding.
    object()->get<Button>()->OnClick += bind(this, [this] { OnSceneClick(BuildingType); });
    SetLevelUnLock(true);
}

void UI_Home_MenuItem_Right::SetData(ENUM_UIScene scene) {
    BuildingType = scene;
    img_MainIcon->sprite = std::string(ENUM_UISceneExtention::GetSprite(scene));
    txt_Name->text = ENUM_UISceneExtention::GetTitle(scene);
    object()->rename(std::string("ui_Home_MenuItem_").append(ENUM_UISceneExtention::GetName(scene)));
}

// Changes the look and the flag that ShowNew reads. Clicks on a locked entry still go out.
void UI_Home_MenuItem_Right::SetLevelUnLock(bool unlocked) {
    levelUnLock_ = unlocked;
    img_Lock->object()->setOn(!unlocked);
    img_MainIcon->color = unlocked ? Color() : DisabledTint;
}

void UIToolbar_Home_RightMenu::Initial() {
    using enum ENUM_UIScene;
    for (auto scene : {Exchange, Mail, Backpack, Store, Setting}) {
        auto cell = cells_.emplace_back(CreateNewScreen<UI_Home_MenuItem_Right>(object()));
        cell->SetData(scene);
        cell->OnSceneClick += bind(this, [this](ENUM_UIScene clicked) { OnSceneClick(clicked); });
    }
}

void UIToolbar_Home_RightMenu::RefreshNew() {
    for (auto& cell : cells_) cell->ShowNew(GetIsNew(cell->BuildingType));
}

void UIToolbar_Home_RightMenu::Set_UILimitCollection(const UILimitCollection& collection) {
    for (auto& cell : cells_) {
        auto limit = collection.find(cell->BuildingType);
        // An entry that the collection lacks keeps its state, which is unlocked after Initial.
        if (limit != collection.end()) cell->SetLevelUnLock(limit->second.Unlocked());
    }
}

Ref<Object> UIToolbar_Home_RightMenu::GetBackpack() const {
    for (auto& cell : cells_)
        if (cell->BuildingType == ENUM_UIScene::Backpack) return cell->object();
    // Reached when the entries have not been built yet.
    return {};
}

}  // namespace pelagor
