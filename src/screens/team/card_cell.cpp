/*
 * Draws one card of the team's lists and makes it draggable. The card itself is kept in the drag
 * component that Initial adds, and Data and IsFree read it from there, so Initial has to run
 * before SetData.
 */
#include "screens/team/card_cell.h"

#include "ui/items/new_faces.h"
#include "ui/items/role_card.h"
#include "ui/items/stars.h"
#include "ui/tints.h"

namespace pelagor {

void UI_Troop_Select::Initial() {
    drag_ = img_BG->object()->add<MonoUI_TeamCard_Drag<IMonoUI_DragWayCell_Bottom>>();
    drag_->Initial();
    onClick("img_BG", [this] { OnClick(index_); });
}

void UI_Troop_Select::SetData(int index, const DataUI_TeamCard& card, bool isInTeam) {
    index_ = index;
    drag_->Card = card;

    bool isRole = card.Kind == CardKind::Role;
    bool isOwn = card.ID > 0;
    img_Main->sprite = card.Picture;
    // A card that isn't owned is tinted: a hero at full alpha, a trick at 0.6.
    img_Main->color = isOwn ? Color() : DisabledTint.with(isRole ? 1 : 0.6f);
    txt_Level->text = std::to_string(card.Level);
    txt_Level->color = card.Level == card.MaxLevel ? LastLevelTint : Color();
    img_IsLock->setOn(!isOwn);
    img_IsFight->setOn(isInTeam);

    if (isRole) showRole(card);
    else findUi<Text>(object(), "txt_Name")->text = card.Name;
}

void UI_Troop_Select::SetFocus(bool isFocus) {
    // A shine that is still running would otherwise go on working on img_Focus after it has been
    // set here.
    shining_->stop();
    img_Focus->setOn(isFocus);
}

void UI_Troop_Select::showRole(const DataUI_TeamCard& card) {
    // Reads the mark that SetData has just set, so showRole must come after it. A hero in the team
    // isn't marked as new.
    bool isNew = !img_IsFight->isOn() && NewFaces::IsNew(card.Code);
    findChild(object(), "img_New", Among::All)->setOn(isNew);

    auto element = findUi<Image>(object(), "img_PhysicalProp");
    element->sprite = PropertySprite(card.PhysicalProp);

    bool isOwn = card.ID > 0;
    ShowStars(object(), card.Star, !isOwn);
}

}  // namespace pelagor
