// The picture book: a bookmark for each chapter, the open page with the chapter's pictures below it, and the groups of
// pictures that get along.
#pragma once
#include "engine/screens/scroll_view.h"
#include "screens/book/picture_cell.h"
#include "screens/book/picture_group.h"
#include "screens/book/picture_page.h"
#include "ui/parts/toggle_strip.h"
#include "ui/player/common_top.h"

namespace pelagor {

class UIForm_Picture : public IUserInterface {
public:
    static constexpr auto Asset = "uiForm_Picture";
    Event<int, int, int> OnAdd, OnRemove;  // a group, its place from 0 on, a picture
    Event<const Data_Illu&> OnUpgrade;

    void Initial() override;
    void ShowChapters();
    void RefreshData();  // after an answer

private:
    void onChapterEvent(int index);
    void onFocusEvent(int place);
    void showChapter();
    void showPictures(const std::vector<PictureRef>& pictures);
    void showGroups(const std::vector<DataUI_Picture_Combination>& groups);

    std::vector<DataUI_Picture_Chapter> refDatas_;
    int chapter_ = 0, focus_ = 0;  // the focused picture's place in the row
    Ref<UIMenu_CommonTop_Style2> uiMenu_CommonTop_Style2_;
    Ref<ToggleStrip> toolbar_Chapter_;
    Ref<UIMenu_Picture_Main> menu_Main_;
    Ref<UIToolbar_Picture_Remove> toolbar_Remove_;
    Ref<Object> uiToolbar_Picture_Select = child("uiToolbar_Picture_Select");
    Ref<ScrollView> scroll_Combination = child("scroll_Combination");
    std::vector<Ref<UI_Cell_Picture_Select>> pictures_;
    std::vector<Ref<UI_Picture_CombinationGroup>> groups_;
};

}  // namespace pelagor
