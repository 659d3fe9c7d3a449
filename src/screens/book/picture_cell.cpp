/*
 * Shows a picture in the row and lets it be dragged into a group. UI_Cell_Picture_Select gives its
 * picture to the drag part, which keeps it as held_ when CanDarg is asked, draws the flying copy
 * from it and hands it to the place below at the end. CanDarg has to come first, since the other
 * two steps read held_.
 */
#include "screens/book/picture_cell.h"

#include "base/numbers.h"
#include "engine/pictures/material.h"
#include "screens/book/picture_group.h"
#include "ui/items/stars.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

void ShowLevel(const Ref<Text>& text, const DataUI_Picture& picture) {
    text->text = numberText(picture.Illu->CurrentLevel());
    text->color = Color::named(picture.IsMaxLevel() ? "#c02a10" : "onButton");
}

std::shared_ptr<Material> InkOf(const DataUI_Picture& picture) {
    // Null for the others takes the sepia off a cell that showed a pale picture before.
    return picture.IsPale() ? stage().assets.load<Material>("UISepiaMaterial") : nullptr;
}

void UI_Cell_Picture::SetData(const DataUI_Picture& picture) {
    img_Main->sprite = picture.Illu->Icon_Small();
    ShowStars(object(), picture.Illu->StarLevel());
}

bool MonoUI_Cell_Picture_Select::CanDarg() {
    held_ = Data;
    return held_->CanDrag();
}

void MonoUI_Cell_Picture_Select::Build_DragCell() {
    auto copy = CreateNewScreen<UI_Cell_Picture>(canvas_->object());
    copy->SetData(*held_);
    rect_DragCell = copy->object();
}

void MonoUI_Cell_Picture_Select::DragEndEvent() {
    // If no place lies below, the drag ends without any request.
    if (auto place = FirstBelow<UI_Cell_Picture_Combination>(results_)) place->CombinationEvent(*held_);
}

void UI_Cell_Picture_Select::Initial() {
    drag_ = object()->add<MonoUI_Cell_Picture_Select>();
    drag_->Initial();
    // A toggle that is switched off changes too, but only the newly chosen one reports the focus.
    on(toggle_Main->OnChange, [this](bool isChosen) { if (isChosen) OnFocus(); });
}

void UI_Cell_Picture_Select::SetData(const PictureRef& picture) {
    auto& illu = *picture->Illu;
    // The drag part is made in Initial, which therefore has to run before this.
    drag_->Data = picture;
    img_Main->sprite = illu.Icon_Small();
    img_Main->material = img_LevelBG->material = InkOf(*picture);
    ShowLevel(txt_Level, *picture);
    ShowStars(object(), illu.StarLevel(), picture->IsPale());
    img_IsNew->setOn(CanUpgrade(illu));
    img_Used->setOn(picture->IsUsed);
}

void UI_Cell_Picture_Select::SetFocus() {
    SilentControls silent;
    toggle_Main->setAgain();
}

}  // namespace pelagor
