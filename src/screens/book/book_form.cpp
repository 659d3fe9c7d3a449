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
    uiMenu_CommonTop_Style2_ = UIMenu_CommonTop_Style2::Create(page, page, 1, false, {Mall, Food, Wood, Mine});
    menu_Main_ = CreateScreen<UIMenu_Picture_Main>(object());
    on(menu_Main_->OnUpgrade, &UIForm_Picture::OnUpgrade);
    toolbar_Remove_ = CreateScreen<UIToolbar_Picture_Remove>(GetTopmostCanvas(object())->object());
    toolbar_Remove_->Hide();
    on(toolbar_Remove_->OnRemove, &UIForm_Picture::OnRemove);
    toolbar_Chapter_ = ScreenOver<ToggleStrip>(child("uiToolbar_Picture_Chapter").object);
    on(toolbar_Chapter_->OnSelect, &UIForm_Picture::onChapterEvent);
    auto explain = [this](int index) { UIWin_DialogSystem::Dialog_Center({refDatas_[std::size_t(index)].LockString}); };
    on(toolbar_Chapter_->OnLockedPress, explain);
}

void UIForm_Picture::ShowChapters() {
    refDatas_ = BuildAllPlayerDatas();
    std::vector<ToggleStrip::Entry> chapters;
    for (auto& chapter : refDatas_) chapters.push_back({int(chapters.size()), chapter.Name, chapter.CanUpgrade(), chapter.IsLock()});
    toolbar_Chapter_->SetData(chapters);
}

void UIForm_Picture::onChapterEvent(int index) {
    chapter_ = index;
    focus_ = 0;
    PlayInterface("page");
    for (auto& part : allBelow<Entrance>(object())) part->turn();
    showChapter();
}

void UIForm_Picture::RefreshData() {
    refDatas_ = BuildAllPlayerDatas();
    uiMenu_CommonTop_Style2_->RefreshResourcesCount();
    for (int index = 0; auto& chapter : refDatas_) toolbar_Chapter_->SetNew(index++, chapter.CanUpgrade());
    showChapter();
}

void UIForm_Picture::showChapter() {
    auto& chapter = refDatas_[std::size_t(chapter_)];
    int place = 0;
    FillCells(pictures_, uiToolbar_Picture_Select, chapter.Pictures, [&](UI_Cell_Picture_Select& cell, auto& picture) {
        cell.OnFocus = bind(this, &UIForm_Picture::onFocusEvent, place++);
        cell.SetToggleGroup(uiToolbar_Picture_Select->get<ToggleGroup>());
        cell.SetData(picture);
    });
    FillCells(groups_, scroll_Combination->content, chapter.CombinationGroups, [&](UI_Picture_CombinationGroup& cell, auto& group) {
        cell.OnAdd = bind(this, &UIForm_Picture::OnAdd);
        cell.OnRemove = bind(this, [this](auto& from, auto& taken) {
            toolbar_Remove_->SetData(from, taken);
            toolbar_Remove_->Show();
        });
        cell.SetData(group);
    });
    if (chapter.Pictures.empty() || pictures_.empty()) menu_Main_->SetData(nullptr);
    else pictures_[std::size_t(focus_)]->SetFocus();
}

void UIForm_Picture::onFocusEvent(int place) {
    focus_ = place;
    menu_Main_->SetData(refDatas_[std::size_t(chapter_)].Pictures[std::size_t(place)]);
}

}  // namespace pelagor
