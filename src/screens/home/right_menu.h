// The column of buttons at the right of the home screen: to the exchange, mail, backpack, store and settings.
#pragma once
#include "screens/home/signage.h"
#include "ui/scene/navigation.h"
#include "ui/user_interface.h"

#include <map>

namespace pelagor {

using UILimitCollection = std::map<ENUM_UIScene, DataUI_Home_Building>;

// One entry of the column: an icon, a name, a lock and a mark. While it is locked, ShowNew keeps
// the mark off even for something new.
class UI_Home_MenuItem_Right : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Home_MenuItem_Right";
    Event<ENUM_UIScene> OnSceneClick;
    // Sent with the click, and the key by which the toolbar finds the entry's limit and its mark.
    ENUM_UIScene BuildingType{};

    void Initial() override;
    void SetData(ENUM_UIScene scene);
    void ShowNew(bool isNew) { img_New->object()->setOn(levelUnLock_ && isNew); }
    // Leaves the mark as it is, so ShowNew has to follow for the mark to fit the new state.
    void SetLevelUnLock(bool unlocked);

private:
    Ref<Image> img_MainIcon = child("img_MainIcon"), img_New = child("img_New"), img_Lock = child("img_Lock");
    Ref<Text> txt_Name = child("txt_Name");
    bool levelUnLock_ = true;
};

class UIToolbar_Home_RightMenu : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_Home_RightMenu";
    Event<ENUM_UIScene> OnSceneClick;
    // Asked once for each entry in every RefreshNew, so it must be set before the first one.
    Delegate<bool(ENUM_UIScene)> GetIsNew;

    void Initial() override;
    void RefreshNew();
    // Call RefreshNew afterwards, as the marks do not follow the locks by themselves.
    void Set_UILimitCollection(const UILimitCollection& collection);
    Ref<Object> GetBackpack() const;  // its button

private:
    // Filled by Initial, in the order of its list; until then the other methods find no entries.
    std::vector<Ref<UI_Home_MenuItem_Right>> cells_;
};

}  // namespace pelagor
