#include "screens/team/team_lessons.h"

#include "screens/team/card_cell.h"
#include "ui/rectangles.h"

namespace pelagor {

template <class T> Ref<T> IUI_TeachingHandler_Troop::part() const { return getBelow<T>(form_->object(), Among::All); }

static void block(const std::vector<Ref<Object>>& panels, bool blocks) { for (auto& panel : panels) SetBlocksRaycasts(panel, blocks); }

void IUI_TeachingHandler_Troop::SetBlocksRaycasts(bool blocks) {
    block({findChild(form_->object(), "Troop_Page", Among::All), part<UIToolbar_Troop_Down>()->object(),
           part<UIMenu_Troop_RoleInfo>()->object()},
          blocks);
    part<UIMenu_Troop_RoleView>()->SetRaycastTool(blocks);
}

void IUI_TeachingHandler_Troop::SetBlocksRaycasts_Skill(bool blocks) {
    block({findChild(form_->object(), "Troop_Page", Among::All), part<UIToolbar_Troop_Down>()->object(),
           part<UIMenu_Troop_SkillInfo>()->object()},
          blocks);
}

void IUI_TeachingHandler_Troop::SetReturn(bool reacts) {
    pelagor::SetBlocksRaycasts(getBelow<UIMenu_CommonTop_Style2>(form_->object()->parent())->object(), reacts);
}

void IUI_TeachingHandler_Troop::CloseStaticDrag(bool scrolls) { part<UIMenu_Troop_RoleView>()->SetCanScroll(scrolls); }
void IUI_TeachingHandler_Troop::CloseStaticDrag_Skill(bool scrolls) { part<UIMenu_Troop_SkillView>()->SetCanScroll(scrolls); }

template <class List> static Ref<Object> cellOf(const Ref<List>& list, int code) {
    return list->SelectFocusByCode(code) ? list->SelectCell()->object() : nullptr;
}
Ref<Object> IUI_TeachingHandler_Troop::FindSolider(int code) { return cellOf(part<UIMenu_Troop_RoleView>(), code); }
Ref<Object> IUI_TeachingHandler_Troop::FindSkill(int code) { return cellOf(part<UIMenu_Troop_SkillView>(), code); }
void IUI_TeachingHandler_Troop::SetRoleCanDrag(int code) { part<UIMenu_Troop_RoleView>()->SetRaycast(code); }
void IUI_TeachingHandler_Troop::SetSkillCanDrag(int code) { part<UIMenu_Troop_SkillView>()->SetRaycast(code); }

Ref<Object> IUI_TeachingHandler_Troop::GetRolePut(int place) { return part<UIToolbar_TeamBench>()->Card(CardKind::Role, place)->object(); }
Ref<Object> IUI_TeachingHandler_Troop::GetSkillPut(int place) {
    return part<UIToolbar_TeamBench>()->Card(CardKind::Skill, place)->object();
}
int IUI_TeachingHandler_Troop::FreePlace(CardKind kind) const {
    auto bench = part<UIToolbar_TeamBench>();
    for (int place = 0; auto card = bench->Card(kind, place); ++place)
        if (card->Data().ID <= 0 && (kind == CardKind::Role || card->CanUse)) return place;
    return -1;
}
void IUI_TeachingHandler_Troop::SetRoleCanPut(int place) { part<UIToolbar_TeamBench>()->SetCanPut(CardKind::Role, place); }
void IUI_TeachingHandler_Troop::SetSkillCanPut(int place) { part<UIToolbar_TeamBench>()->SetCanPut(CardKind::Skill, place); }

}  // namespace pelagor
