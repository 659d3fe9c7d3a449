// The board of ideas: one craft at a time, what the chosen idea does, and the window in which it is researched further.
#pragma once
#include "screens/buildings/research_window.h"
#include "ui/parts/focus.h"
#include "ui/parts/toggle_strip.h"

namespace pelagor {

class UI_Building_Technology : public IUserInterface {
public:
    static constexpr auto Asset = "ui_Building_Technology";
    Event<> OnClick;

    void Initial() override;
    void SetToggleGroup(Ref<ToggleGroup> group) { toggle_Main->group = group; }
    void SetData(const std::optional<DataUI_Building_Technology>& data);  // none: an empty place
    void SetFocus();

private:
    Ref<Toggle> toggle_Main = object()->get<Toggle>();
    Ref<ToggleFocusLockMain> focusLockMain_ = object()->get<ToggleFocusLockMain>();
    Ref<Image> img_Icon = child("img_Icon"), img_Sheet = child("img_Sheet");
    Ref<Text> txt_Level = child("txt_Level"), txt_Name = child("txt_Name");
    Ref<Text> txt_LockNum = findUi<Text>(object(), "txt_LockNum", Among::All);  // it is hidden at first
};

class UIMenu_BuildingResearch : public IUserInterface {
public:
    static constexpr auto Asset = "uiMenu_BuildingResearch";
    Event<int> OnResearch;  // of an idea, by ID

    explicit UIMenu_BuildingResearch(const BuildingGameInfo* info = nullptr) : info_(info) {}
    void Initial() override;
    void Show() override;
    void Refresh();
    Ref<Object> FindLockTechnology() const;  // the first one on the board, or none

private:
    void onTabEvent(int group);
    void onCellClickEvent(int place);
    void showFocusCellSimple();

    const BuildingGameInfo* info_;
    std::vector<DataUI_Building_Technology> data_;  // of the chosen craft
    int focus_ = 0;                                 // on the board
    Ref<ToggleStrip> tabs_;
    Ref<Object> obj_TechnologyBox = child("obj_TechnologyBox"), obj_Text = child("obj_Text");
    std::vector<Ref<UI_Building_Technology>> cells_;
    Ref<Text> txt_Level = child("txt_Level"), txt_Name = child("txt_Name"), txt_Progress = child("txt_Progress");
    Ref<Text> txt_CurrentEffect = child("txt_CurrentEffect"), txt_UnlockCondition = child("txt_UnlockCondition");
    Ref<Button> btn_Research = child("btn_Research");
    Ref<Object> txtTitle_Max = child("txtTitle_Max");
    Ref<UIToolbar_BuildingResearch> uiToolbar_;
};

}  // namespace pelagor
