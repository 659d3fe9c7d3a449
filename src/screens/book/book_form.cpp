/*
 * Runs the picture book's screen: a strip of chapters, the pictures of the open one, its
 * combination groups, and a menu for the picture in focus. ShowChapters loads the data and fills
 * the strip; a selection there leads through onChapterEvent to showChapter. After a change
 * RefreshData loads everything anew and keeps chapter and focus. Both are plain positions in
 * refDatas_, so they hold only while the order of the data stays the same.
 */
#include "screens/book/book_form.h"

#include "engine/screens/entrance.h"
#include "ui/cells.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/rectangles.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

void UIForm_Picture::Initial() {
    using enum ENUM_UIResourcesType;
    auto page = object()->parent();
    uiMenu_CommonTop_Style2_ = UIMenu_CommonTop_Style2::Create(page, {Mall, Food, Wood, Mine});

    menu_Main_ = CreateScreen<UIMenu_Picture_Main>(object());
    on(menu_Main_->OnUpgrade, &UIForm_Picture::OnUpgrade);

    toolbar_Remove_ = CreateScreen<UIToolbar_Picture_Remove>(GetTopmostCanvas(object())->object());
    // Stays hidden until a group asks for a removal, in showGroups.
    toolbar_Remove_->Hide();
    on(toolbar_Remove_->OnRemove, &UIForm_Picture::OnRemove);

    toolbar_Chapter_ = ScreenOver<ToggleStrip>(child("uiToolbar_Picture_Chapter").object);
    on(toolbar_Chapter_->OnSelect, &UIForm_Picture::onChapterEvent);
    // The text is looked up at the press, so it comes from the data loaded last.
    auto explain = [this](int index) { UIWin_DialogSystem::Dialog_Center({refDatas_[std::size_t(index)].LockString}); };
    on(toolbar_Chapter_->OnLockedPress, explain);
}

void UIForm_Picture::ShowChapters() {
    refDatas_ = BuildAllPlayerDatas();

    std::vector<ToggleStrip::Entry> marks;
    for (auto& chapter : refDatas_) {
        // The strip hands this number back on a press, where it serves as the index into
        // refDatas_.
        int index = int(marks.size());
        marks.push_back({index, chapter.Name, chapter.CanUpgrade(), chapter.IsLock()});
    }
    toolbar_Chapter_->SetData(marks);
}

void UIForm_Picture::onChapterEvent(int index) {
    chapter_ = index;
    // The old place may not exist in the new chapter: place 8 of nine pictures would lie beyond
    // the end of four.
    focus_ = 0;
    PlayInterface("page");
    for (auto& part : allBelow<Entrance>(object())) part->turn();
    showChapter();
}

void UIForm_Picture::RefreshData() {
    refDatas_ = BuildAllPlayerDatas();
    uiMenu_CommonTop_Style2_->RefreshResourcesCount();
    // Only the marks are renewed; filling the strip again with SetData isn't needed for that.
    for (int index = 0; auto& chapter : refDatas_) toolbar_Chapter_->SetNew(index++, chapter.CanUpgrade());
    showChapter();
}

void UIForm_Picture::showChapter() {
    auto& chapter = refDatas_[std::size_t(chapter_)];
    showPictures(chapter.Pictures);
    showGroups(chapter.CombinationGroups);

    // With nothing to focus the menu has to be emptied here, or it would keep the picture of the
    // chapter before.
    if (chapter.Pictures.empty() || pictures_.empty()) menu_Main_->SetData(nullptr);
    else pictures_[std::size_t(focus_)]->SetFocus();
}

void UIForm_Picture::showPictures(const std::vector<PictureRef>& pictures) {
    int place = 0;
    auto fill = [&](UI_Cell_Picture_Select& cell, const PictureRef& picture) {
        // Binds the value from before the increase: the first cell filled reports 0, the next 1.
        cell.OnFocus = bind(this, &UIForm_Picture::onFocusEvent, place++);
        cell.SetToggleGroup(uiToolbar_Picture_Select->get<ToggleGroup>());
        cell.SetData(picture);
    };
    FillCells(pictures_, uiToolbar_Picture_Select, pictures, fill);
}

void UIForm_Picture::showGroups(const std::vector<DataUI_Picture_Combination>& groups) {
    // Captures nothing but `this`, since the cells keep it after this method has returned and a
    // captured local would be gone by then.
    auto askToRemove = [this](const DataUI_Picture_Combination& group, const PicturePlace& place) {
        toolbar_Remove_->SetData(group, place);
        toolbar_Remove_->Show();
    };

    auto fill = [&](UI_Picture_CombinationGroup& cell, const DataUI_Picture_Combination& group) {
        cell.OnAdd = bind(this, &UIForm_Picture::OnAdd);
        cell.OnRemove = bind(this, askToRemove);
        cell.SetData(group);
    };
    FillCells(groups_, scroll_Combination->content, groups, fill);
}

void UIForm_Picture::onFocusEvent(int place) {
    // Remembered so that showChapter can return to the same picture after a refresh.
    focus_ = place;
    menu_Main_->SetData(refDatas_[std::size_t(chapter_)].Pictures[std::size_t(place)]);
}

}  // namespace pelagor
