// The bar along the top of a screen: what there is of each resource, what it is for and where to get more. On the
// island it also shows who the player is, on all other screens the way back.
#pragma once
#include "ui/dialogs/dialog_button.h"
#include "ui/player/player_panel.h"
#include "ui/player/resources_row.h"

namespace pelagor {

class Mono_Animation_Window;

struct StorePage {
    ENUM_UIResourcesType Type;
    int Kind, Tab;
};
const StorePage* StorePageOf(ENUM_UIResourcesType type);  // where it is sold; none for what isn't

class UIMenu_CommonTop : public IUserInterface {
public:
    Event<ENUM_UIResourcesType, int> OnListenCountChange;  // with what there is, at each refresh
    Event<ENUM_UIResourcesType> OnResourcesAdd;            // takes the place of the offer to buy some

    // The types may come in any order: all bars show them in the same one.
    explicit UIMenu_CommonTop(std::vector<ENUM_UIResourcesType> resourcesTypes);
    virtual void RefreshResourcesCount();
    Ref<Object> GetCounter(ENUM_UIResourcesType type) const {  // none if it isn't shown
        return uiTool_Resources_->GetCounter(type);
    }

protected:
    struct Count {
        int Now = 0, Max = 0;
        MonoUI_TxtNumber::Subject Of = 0;
    };
    virtual Count CountOf(ENUM_UIResourcesType type) const;
    void Initial_Tool_Resources();
    virtual void OnCellClickEvent(ENUM_UIResourcesType type);
    virtual void OnResourcesAddEvent_Callback(ENUM_DialogButtonType button);
    virtual void OnStayLongClickEvent(bool begins, ENUM_UIResourcesType type, Ref<Object> cell);

    Ref<UITool_Resources> uiTool_Resources_;
    std::vector<ENUM_UIResourcesType> uiResourcesTypes_;

private:
    ENUM_UIResourcesType resourcesAddType_{};  // whose offer is open
};

// The bar on the island, with who the player is.
class UIMenu_CommonTop_Style1 : public UIMenu_CommonTop {
public:
    static constexpr auto Asset = "uiMenu_CommonTop_Style1";
    explicit UIMenu_CommonTop_Style1(std::vector<ENUM_UIResourcesType> resourcesTypes = {})
        : UIMenu_CommonTop(std::move(resourcesTypes)) {}
    void Initial() override;
    void RefreshData();

private:
    Ref<UIMenu_UserCommonInfo> uiMenu_UserCommonInfo_;
};

struct TopBarPlace {
    int SiblingIndex = 1;     // over the page, which mostly is the first there
    bool WaitsAbove = false;  // out of sight until the player pulls it in
};

// The bar on all other screens, with the way back:
//
//     UIMenu_CommonTop_Style2::Create(canvas, {Mall, Food, Wood, Mine});
//     UIMenu_CommonTop_Style2::Create(canvas, {Action, Mall}, {.WaitsAbove = true});
class UIMenu_CommonTop_Style2 : public UIMenu_CommonTop {
public:
    static constexpr auto Asset = "uiMenu_CommonTop_Style2";
    template <class Bar = UIMenu_CommonTop_Style2>
    static Ref<Bar> Create(Object* canvas, std::vector<ENUM_UIResourcesType> resourcesTypes, TopBarPlace place = {}) {
        auto bar = CreateScreen<Bar>(canvas, std::move(resourcesTypes));
        if (bar) bar->standAt(place);
        return bar;
    }
    explicit UIMenu_CommonTop_Style2(std::vector<ENUM_UIResourcesType> resourcesTypes = {})
        : UIMenu_CommonTop(std::move(resourcesTypes)) {}

    void Initial() override;
    void RefreshResourcesCount() override;
    void SetSiblingIndex(int index) { RootUI()->moveTo(index); }
    void SetPushHide(bool useHide);
    bool BarIsVisible = true;

protected:
    virtual void OnBackClickEvent();
    virtual void OnMenuClickEvent();

private:
    void standAt(TopBarPlace place);
    void onPushClickEvent();

    Ref<Image> img_MenuBg = child("img_MenuBg");
    Ref<Mono_Animation_Window> barAnimation_;
    Ref<Text> txt_PlayerLevel = child("txt_PlayerLevel");
};

}  // namespace pelagor
