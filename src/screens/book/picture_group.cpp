/*
 * Fills the places of a group and carries two wishes outward. A dropped picture goes from
 * CombinationEvent through the cell's OnAdd to that of the group, which adds the group's ID and
 * the place. A press on a filled place travels through OnRemove with the whole group and place,
 * since UIToolbar_Picture_Remove needs both in SetData before it can ask. The data itself isn't
 * changed here.
 */
#include "screens/book/picture_group.h"

#include "base/numbers.h"
#include "core/messages.h"
#include "screens/book/picture_cell.h"
#include "ui/cells.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/items/stars.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

void UI_Cell_Picture_Combination::SetData(const PicturePlace& place) {
    data_ = place;
    auto& picture = place.Data;
    img_Main->sprite = picture ? picture->Illu->Icon_Small() : "album place";
    img_Plus->setOn(!picture);
    // A press asks for removal, so the button is on only where a picture lies.
    btn_Root->setOn(bool(picture));
    // An empty place shows the stars it asks for, a filled one those of its picture.
    ShowStars(object(), picture ? picture->Illu->StarLevel() : place.Star, !picture);
}

void UI_Cell_Picture_Combination::CombinationEvent(const DataUI_Picture& picture) {
    // Equal stars are enough: a place that asks for 3 refuses a picture of 2 and takes one of 3.
    // Stars are checked before the place, so a weak picture on a taken place hears about its
    // stars.
    if (picture.Illu->StarLevel() < data_.Star) return UIWin_DialogSystem::Dialog_Center(Message::PlaceNeedsStars);
    if (data_.Data) return UIWin_DialogSystem::Dialog_Center(Message::PlaceIsTaken);
    PlayRecordingNamed(Message::CardDropSound);
    OnAdd(picture.Illu->ID);
}

void UI_Picture_CombinationGroup::SetData(const DataUI_Picture_Combination& group) {
    auto fill = [&](UI_Cell_Picture_Combination& cell, const PicturePlace& place) {
        // The handlers run long after this call, so they hold copies of the ID, the place and the
        // group instead of references.
        auto add = [this, id = group.ID, index = place.Index](int picture) { OnAdd(id, index, picture); };
        auto remove = [this, group, place] { OnRemove(group, place); };
        cell.SetData(place);
        // Assigned instead of added, so that a cell filled again answers for its new place alone.
        cell.OnAdd = bind(this, add);
        cell.OnRemove = bind(this, remove);
    };

    FillCells(cellList_, obj_Box, group.CombinationList, fill);
    txt_Effects->text = group.Effects;
    focusMain_->SetIsFocus(group.IsFillCombination);
}

void UIToolbar_Picture_Remove::Initial() {
    ClosesOnPress("btn_Cancel");
    onClick("btn_Remove", &UIToolbar_Picture_Remove::onRemoveEvent);
}

static void showNeed(const Ref<Object>& row, const Data_NeedThings& need) {
    auto thing = DataUI_GoodsItemAmount_Generater::BuildItem({.Code = need.Code});
    findUi<Image>(row, "img_Icon", Among::All)->sprite = thing ? thing->MainIcon : "";

    // Asked for this one need, so each row gets its own colour even if another thing is missing.
    bool isThere = MissingOf({need}).empty();
    auto count = findUi<Text>(row, "txt_Count", Among::All);
    count->text = "-" + groupedText(need.Quantity);
    count->color = Color::named(isThere ? "#ffde00" : "#ff5a4a");
}

// The place must hold a picture, as its icon is read without a check. Group and place are kept as
// copies for the press on the button.
void UIToolbar_Picture_Remove::SetData(const DataUI_Picture_Combination& group, const PicturePlace& place) {
    group_ = group;
    place_ = place;
    img_Icon->sprite = place.Data->Illu->Icon_Small();

    constexpr std::size_t rows = 3;
    for (std::size_t i = 0; i < rows; ++i) {
        auto row = findChild(object(), "obj_Resources_" + std::to_string(i), Among::All);
        bool isNeeded = i < group.RemoveNeedList.size();
        // Rows are switched both ways, since an earlier group may have needed more: with two
        // needs, row 2 goes off.
        row->setOn(isNeeded);
        if (isNeeded) showNeed(row, group.RemoveNeedList[i]);
    }
}

void UIToolbar_Picture_Remove::onRemoveEvent() {
    // Checked at the press, because the player's things may have changed while the window was
    // open.
    if (!group_.IsEnoughRemove()) return UIWin_DialogSystem::Dialog_Center(Message::GlueNeedsMore);
    Hide();
    OnRemove(group_.ID, place_.Index, place_.Data->Illu->ID);
}

}  // namespace pelagor
