#include "screens/team/team_cards.h"

#include "config/all_tables.h"
#include "config/heroes/models.h"
#include "data/data_center.h"
#include "screens/team/team_bench.h"
#include "screens/team/team_toolbar.h"

namespace pelagor {

DataUI_TeamCard CardOf(const Data_Role& role) {
    return {{.ID = role.ID, .Code = role.Code(), .Name = role.Name(), .RoleClass = role.RoleClass(), .PhysicalProp = role.PhysicalProp(),
             .Star = role.Phase(), .Level = std::max(role.RecordCurrentLevel(), 1), .MaxLevel = role.MaxLevel(),
             .Picture = Data().Tables.BasicModels.GetBustName(role.ModelCode())},
            CardKind::Role, role.Dispatch_NeedResources()};
}

DataUI_TeamCard CardOf(const Data_Skill& skill) {
    return {{.ID = skill.ID, .Code = skill.Code(), .Name = skill.Name(), .Level = skill.Record_CurrentLevel(),
             .MaxLevel = skill.BasicMaxLevel(), .Picture = Data().Tables.BasicModels.GetIconName(skill.ModelCode())}, CardKind::Skill};
}

Routine ShineBriefly(Ref<Object> frame, bool staysOn) {
    for (int times = 0; times < 3; ++times) {
        frame->setOn(true);
        co_await seconds(0.3);
        frame->setOn(false);
        co_await seconds(0.15);
    }
    frame->setOn(staysOn);
}

Ref<Object> MakeFlyingCard(Canvas& canvas, const DataUI_TeamCard& card) {
    auto made = LoadScreen(canvas.object(), card.Kind == CardKind::Role ? "ui_Troop_RoleBase" : "ui_Troop_SkillBase");
    findUi<Image>(made, "img_Main")->sprite = card.Picture;
    return made;
}

void ShowPlaces(LitPlaces& lit, Object* from, const std::vector<Hit>& below, const DataUI_TeamCard& card) {
    for (auto& each : lit) each->SetFocus(false);
    lit = allAbove<UI_TeamCard>(from);
    auto bench = FirstBelow<UIToolbar_TeamBench>(below);
    auto place = FirstBelow<UI_TeamCard>(below);
    auto target = bench && place ? bench->Card(card.Kind, place->Index) : nullptr;
    if (target && (card.Kind == CardKind::Role || target->CanUse)) lit.push_back(target);
    for (auto& each : lit) each->SetFocus(true);
}

// A card that misses its place by a little flies back; only beside the bench, with all that lies on it, it leaves the team.
void DropCard(Object* from, const std::vector<Hit>& below, const DataUI_TeamCard& card) {
    auto home = allAbove<UIToolbar_TeamBench>(from);
    auto bench = FirstBelow<UIToolbar_TeamBench>(below);
    auto place = FirstBelow<UI_TeamCard>(below);
    bool stays = bench ? !place || bench->Put(card, place->Index) : bool(FirstBelow<UIToolbar_Troop_Down>(below));
    if (!stays && !home.empty()) home.front()->Remove(card);
}

}  // namespace pelagor
