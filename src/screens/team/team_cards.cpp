/*
 * Turns heroes and tricks into card data, and decides what becomes of a card that is dragged.
 * While it is in the air, ShowPlaces lights where it comes from and where it could go. At the end
 * DropCard puts it on a place of the bench, lets it fly back, or removes it from the team. Nothing
 * is remembered here between the calls: the lit places belong to the caller, and each decision is
 * made from the hits below the card.
 */
#include "screens/team/team_cards.h"

#include "config/all_tables.h"
#include "config/heroes/models.h"
#include "data/data_center.h"
#include "screens/team/team_bench.h"
#include "screens/team/team_toolbar.h"

namespace pelagor {

DataUI_TeamCard CardOf(const Data_Role& role) {
    DataUI_TeamCard card;
    card.Kind = CardKind::Role;
    card.ID = role.ID;
    card.Code = role.Code();
    card.Name = role.Name();
    card.Picture = Data().Tables.BasicModels.GetBustName(role.ModelCode());
    card.RoleClass = role.RoleClass();
    card.PhysicalProp = role.PhysicalProp();
    card.Star = role.Phase();
    // A recorded level below 1 shows as 1: 0 becomes 1, and 7 stays 7.
    card.Level = std::max(role.RecordCurrentLevel(), 1);
    card.MaxLevel = role.MaxLevel();
    card.Energy = role.Dispatch_NeedResources();
    return card;
}

DataUI_TeamCard CardOf(const Data_Skill& skill) {
    DataUI_TeamCard card;
    card.Kind = CardKind::Skill;
    card.ID = skill.ID;
    card.Code = skill.Code();
    card.Name = skill.Name();
    card.Picture = Data().Tables.BasicModels.GetIconName(skill.ModelCode());
    card.Level = skill.Record_CurrentLevel();
    card.MaxLevel = skill.BasicMaxLevel();
    return card;
}

Routine ShineBriefly(Ref<Object> frame, bool staysOn) {
    for (int times = 0; times < 3; ++times) {
        frame->setOn(true);
        co_await seconds(0.3);
        frame->setOn(false);
        co_await seconds(0.15);
    }
    // Each round ends switched off, and three of them take 1.35 seconds, so a frame that stays lit
    // is switched on once more.
    frame->setOn(staysOn);
}

Ref<Object> MakeFlyingCard(Canvas& canvas, const DataUI_TeamCard& card) {
    auto made = LoadScreen(canvas.object(), card.Kind == CardKind::Role ? "ui_Troop_RoleBase" : "ui_Troop_SkillBase");
    findUi<Image>(made, "img_Main")->sprite = card.Picture;
    return made;
}

void ShowPlaces(LitPlaces& lit, Object* from, const std::vector<Hit>& below, const DataUI_TeamCard& card) {
    // The old places go dark before the list is replaced, since afterwards nothing here would know
    // them.
    for (auto& each : lit) each->SetFocus(false);

    lit = allAbove<UI_TeamCard>(from);
    auto bench = FirstBelow<UIToolbar_TeamBench>(below);
    auto place = FirstBelow<UI_TeamCard>(below);
    // A card below counts only together with the bench, because cards in the lists have an index
    // too. The bench is asked for the kind that is dragged, so a trick held over a place looks for
    // that place's trick card.
    auto target = bench && place ? bench->Card(card.Kind, place->Index) : nullptr;
    if (target && target->IsOpen()) lit.push_back(target);

    for (auto& each : lit) each->SetFocus(true);
}

// Lays the card on the place below it, if there is one. False when it has to leave the team. A card that misses its
// place by a little flies back, and so does one above the bar beside the bench.
static bool staysInTeam(const DataUI_TeamCard& card, const std::vector<Hit>& below) {
    auto bench = FirstBelow<UIToolbar_TeamBench>(below);
    if (!bench) return FirstBelow<UIToolbar_Troop_Down>(below) != nullptr;

    auto place = FirstBelow<UI_TeamCard>(below);
    return !place || bench->Put(card, place->Index);
}

void DropCard(Object* from, const std::vector<Hit>& below, const DataUI_TeamCard& card) {
    auto home = allAbove<UIToolbar_TeamBench>(from);  // none for a card from a list
    // This call also does the putting, so it has to run even when the card comes from a list and
    // there is no home to remove it from.
    bool stays = staysInTeam(card, below);
    if (!stays && !home.empty()) home.front()->Remove(card);
}

}  // namespace pelagor
