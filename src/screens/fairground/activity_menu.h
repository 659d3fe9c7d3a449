// What the fairground has: a tab for each activity, and the ways into the chosen one.
// Those that are closed now are dark.
#pragma once
#include "engine/screens/recycling_list.h"
#include "screens/fairground/activity_records.h"
#include "ui/parts/toggle_strip.h"

namespace pelagor {

class MonoUI_Activity_Menu : public IUserInterface {
public:
    Event<DataUI_Activity> OnClick;

    void Initial() override;
    void SetData(const DataUI_Activity& activity, bool isFocused);

private:
    DataUI_Activity data_;
    std::vector<std::pair<Ref<Graphic>, Color>> parts_;  // with the colours that they have while it is open
    Ref<Image> img_Scene = child("img_Scene");
    Ref<Object> img_Focus = child("img_Focus"), img_Hint = child("img_Hint");
    Ref<Text> txt_Name = child("txt_Name"), txt_Time = child("txt_Time"), txt_Level = child("txt_Level");
};

class UIMenu_Activity_Menu : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_Activity_Menu";
    using Tab = std::shared_ptr<DataUI_Activity_Tab>;

    Event<Tab> OnSelectTab;
    Event<DataUI_Activity> OnSelectActivity;

    void Initial() override;
    void UpdateDatas(std::vector<Tab> tabs);  // selects the first one
    void RefreshMenu();

private:
    void onSelectTabEvent(const Tab& tab);
    void onLockEvent(int tab);
    void onCellClickEvent(const DataUI_Activity& activity);
    void provideDataEvent(Object* object, int index);

    std::vector<Tab> datas_;
    std::vector<DataUI_Activity> activitieList_;
    std::shared_ptr<Data_Activity_Area> selected_;
    Ref<ToggleStrip> menuTabs_;
    Ref<RecyclingList> Scroll_Main = child("Scroll_Main");
};

}  // namespace pelagor
