/*
 * Lets lessons steer the screen by finding its panels below the form and passing on what should be
 * seen, pressed or dragged. The panels are looked up anew at each call, so nothing is kept here
 * except the form itself. That form has to exist before any of these methods is called.
 */
#include "screens/team/team_lessons.h"

#include "screens/team/card_cell.h"
#include "ui/rectangles.h"

namespace pelagor {

template <class T> Ref<T> IUI_TeachingHandler_Troop::part() const { return getBelow<T>(form_->object(), Among::All); }
Ref<UIMenu_Troop_RoleView> IUI_TeachingHandler_Troop::heroes() const { return part<UIMenu_Troop_RoleView>(); }
Ref<UIMenu_Troop_SkillView> IUI_TeachingHandler_Troop::tricks() const { return part<UIMenu_Troop_SkillView>(); }
Ref<UIToolbar_TeamBench> IUI_TeachingHandler_Troop::bench() const { return part<UIToolbar_TeamBench>(); }

// ---- what is out of reach ----

void IUI_TeachingHandler_Troop::SetBlocksRaycasts(bool blocks) {
    setReach(part<UIMenu_Troop_RoleInfo>()->object(), blocks);
    // The list has a switch of its own, apart from the panels that setReach covers.
    heroes()->SetRaycastTool(blocks);
}

void IUI_TeachingHandler_Troop::SetBlocksRaycasts_Skill(bool blocks) {
    setReach(part<UIMenu_Troop_SkillInfo>()->object(), blocks);
}

void IUI_TeachingHandler_Troop::setReach(Object* details, bool isInReach) {
    auto pages = findChild(form_->object(), "Troop_Page", Among::All);
    auto teams = part<UIToolbar_Troop_Down>()->object();
    // The namespace is needed: the member of the same name hides the free function, and takes only
    // one argument.
    for (Object* panel : {pages.get(), teams.get(), details}) pelagor::SetBlocksRaycasts(panel, isInReach);
}

void IUI_TeachingHandler_Troop::SetReturn(bool reacts) {
    // The bar is searched for from the form's parent, because the form creates it beside itself
    // and not below.
    auto bar = getBelow<UIMenu_CommonTop_Style2>(form_->object()->parent());
    pelagor::SetBlocksRaycasts(bar->object(), reacts);
}

// False holds the list still, and true lets it scroll again.
void IUI_TeachingHandler_Troop::CloseStaticDrag(bool scrolls) { heroes()->SetCanScroll(scrolls); }
void IUI_TeachingHandler_Troop::CloseStaticDrag_Skill(bool scrolls) { tricks()->SetCanScroll(scrolls); }

// ---- in the lists ----

template <class List> static Ref<Object> cellOf(const Ref<List>& list, int code) {
    // The selection has to come first, since SelectCell then gives the cell that was just found.
    return list->SelectFocusByCode(code) ? list->SelectCell()->object() : nullptr;
}

Ref<Object> IUI_TeachingHandler_Troop::FindSolider(int code) { return cellOf(heroes(), code); }
Ref<Object> IUI_TeachingHandler_Troop::FindSkill(int code) { return cellOf(tricks(), code); }
void IUI_TeachingHandler_Troop::SetRoleCanDrag(int code) { heroes()->SetRaycast(code); }
void IUI_TeachingHandler_Troop::SetSkillCanDrag(int code) { tricks()->SetRaycast(code); }

// ---- in the team ----

Ref<Object> IUI_TeachingHandler_Troop::GetRolePut(int place) {
    // The place has to exist, as the card is used without a check.
    return bench()->Card(CardKind::Role, place)->object();
}

Ref<Object> IUI_TeachingHandler_Troop::GetSkillPut(int place) {
    return bench()->Card(CardKind::Skill, place)->object();
}

void IUI_TeachingHandler_Troop::SetRoleCanPut(int place) { bench()->SetCanPut(CardKind::Role, place); }
void IUI_TeachingHandler_Troop::SetSkillCanPut(int place) { bench()->SetCanPut(CardKind::Skill, place); }

int IUI_TeachingHandler_Troop::FreePlace(CardKind kind) const {
    auto places = bench();
    // The loop ends where the bench has no further card. If place 0 is taken, 1 is closed and 2 is
    // open and empty, the answer is 2.
    for (int place = 0; auto card = places->Card(kind, place); ++place)
        if (card->Data().ID <= 0 && card->IsOpen()) return place;
    return -1;
}

}  // namespace pelagor
