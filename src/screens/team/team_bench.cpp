#include "screens/team/team_bench.h"

#include "config/all_tables.h"
#include "config/global_params.h"
#include "core/messages.h"
#include "data/data_center.h"
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "engine/screens/controls.h"
#include "ui/items/role_card.h"
#include "ui/sounds/ui_sounds.h"
#include "ui/tints.h"

#include <algorithm>

namespace pelagor {

using enum CardKind;

// ---- a card ----

UI_TeamCard::UI_TeamCard(CardKind kind, int index)
    : Kind(kind),
      Index(index),
      img_BG_(child(kind == Role ? "img_ChaterBg" : "img_BG")),
      img_Main_(child(kind == Role ? "img_Chacter" : "img_Main")) {}

void UI_TeamCard::Initial() {
    SetFocus(false);
    drag_ = img_BG_->object()->add<MonoUI_TeamCard_Drag<IMonoUI_DragWayCell_All>>();
    drag_->Initial();
    onClick(img_BG_->object()->name(), &UI_TeamCard::clickEvent);
}

// A trick can't lie where no hero takes it along.
void UI_TeamCard::clickEvent() {
    if (Data().ID > 0) return OnClick(Data());
    if (Kind == Skill && !CanUse) return;
    SetFocus(false);
    shining_ = start(ShineBriefly(img_Focus_->object(), false));
    OnFreeClick();
}

void UI_TeamCard::SetFocus(bool isFocus) {
    shining_->stop();
    img_Focus_->object()->setOn(isFocus);
}

void UI_TeamCard::SetData(const DataUI_TeamCard& card, bool canUse) {
    drag_->Card = card;
    CanUse = canUse;
    img_BG_->color = canUse ? Color() : DisabledTint;
    img_Main_->object()->setOn(card.ID > 0);
    img_Main_->sprite = card.Picture;
    if (Kind == Skill) return;
    for (auto part : {"img_Energy", "txt_Energy"}) findChild(object(), part, Among::All)->setOn(card.ID > 0);
    findUi<Text>(object(), "txt_Energy", Among::All)->text = std::to_string(card.Energy);
    auto element = findUi<Image>(object(), "img_PhysicalProp", Among::All);
    element->object()->setOn(card.ID > 0);
    element->sprite = PropertySprite(card.PhysicalProp);
}

void UI_TeamCard::SetEnabled(bool isEnabled) {
    img_BG_->object()->get<Button>()->setOn(isEnabled);
    drag_->setOn(isEnabled);
}

void UI_TeamCard::RotateAnimation(bool show, bool front) {
    constexpr Vec2 places[2][2] = {{{-75, 50}, {60, -40}}, {{25, -5}, {-40, 15}}};
    auto motion = img_BG_->object()->getOrAdd<Mono_Animation>();
    motion->StopAllAnimation();
    motion->Change_UIPosition(places[show][front], 0.4f, show ? Easing::QuadOut : Easing::Linear);
}

// ---- the bench ----

static int FightCardSet::* idOf(CardKind kind) { return kind == Role ? &FightCardSet::RoleID : &FightCardSet::SkillID; }

void UIToolbar_TeamBench::Initial() {
    object()->add<PressStop>();  // so that it is hit between the cards, too
    int places = Data().Tables.BasicGlobalParams.GetTeamCellCount();
    for (auto kind : {Role, Skill})
        for (int place = 0; place < places; ++place) {
            auto card = ScreenOver<UI_TeamCard>(LoadScreen(deck(kind), kind == Role ? "ui_RoleCard" : "ui_Troop_SkillCard"), kind, place);
            on(card->OnClick, &UIToolbar_TeamBench::OnCellSelected);
            on(card->OnFreeClick, [this, kind] { OnFreePlace(kind); });
            cards_[int(kind)].push_back(card);
        }
}

Ref<Object> UIToolbar_TeamBench::deck(CardKind kind) const {
    return child(kind == Role ? "uiToolbar_RoleCardList" : "uiToolbar_Troop_SkillCardList");
}

Ref<UI_TeamCard> UIToolbar_TeamBench::Card(CardKind kind, int place) const {
    auto& cards = cards_[int(kind)];
    return place >= 0 && std::size_t(place) < cards.size() ? cards[std::size_t(place)] : nullptr;
}

void UIToolbar_TeamBench::rotateAnimation(CardKind kind, bool show, bool front) {
    for (auto& card : cards_[int(kind)]) card->RotateAnimation(show, front);
}

void UIToolbar_TeamBench::ShowDecks(CardKind front) {
    front_ = front;
    deck(front)->moveToFront();
    for (auto kind : {Role, Skill}) {
        rotateAnimation(kind, true, kind == front);
        for (auto& card : cards_[int(kind)]) card->SetEnabled(kind == front);
    }
}

// Whoever lay in front goes behind, and the other way round.
void UIToolbar_TeamBench::HideDecks() { for (auto kind : {Role, Skill}) rotateAnimation(kind, false, kind != front_); }

bool UIToolbar_TeamBench::SetDefaultSelect(CardKind kind) {
    auto& cards = cards_[int(kind)];
    auto first = std::ranges::find_if(cards, [](auto& card) { return card->Data().ID > 0; });
    if (first == cards.end()) return false;
    OnCellSelected((*first)->Data());
    return true;
}

void UIToolbar_TeamBench::SetCanPut(CardKind kind, int place) {
    for (auto& card : cards_[int(kind)]) card->SetCanPut(place == -1 || card->Index == place);
}

// ---- who lies where ----

void UIToolbar_TeamBench::SetData(FightCardAssemblly team) {
    team_ = std::move(team);
    show();
}

void UIToolbar_TeamBench::show() {
    for (std::size_t place = 0; place < team_.Sets.size(); ++place) {
        auto role = Data().PlayerSoldiers.GetRole(team_.Sets[place].RoleID);
        auto skill = Data().PlayerSkills.GetSkill(team_.Sets[place].SkillID);
        Card(Role, int(place))->SetData(role ? CardOf(*role) : DataUI_TeamCard(), bool(role));
        Card(Skill, int(place))->SetData(skill ? CardOf(*skill) : DataUI_TeamCard(), bool(role));
    }
}

bool UIToolbar_TeamBench::Put(const DataUI_TeamCard& card, int place) {
    if (card.Kind == Skill && !Card(Skill, place)->CanUse) return false;
    auto& target = team_.Sets.at(std::size_t(place));
    auto& cards = cards_[int(card.Kind)];
    auto same = std::ranges::find_if(cards, [&](auto& other) { return other->Data().ID > 0 && other->Data().Code == card.Code; });
    auto id = idOf(card.Kind);
    if (same == cards.end()) {
        target.*id = card.ID;
    } else {
        auto& other = team_.Sets.at(std::size_t((*same)->Index));
        if (&other == &target) return true;
        std::swap(other.*id, target.*id);
        if (card.Kind == Role) std::swap(other.SkillID, target.SkillID);  // which goes along
    }
    PlayRecordingNamed(Message::CardDropSound);
    changed();
    return true;
}

void UIToolbar_TeamBench::Remove(const DataUI_TeamCard& card) {
    auto id = idOf(card.Kind);
    auto place = std::ranges::find(team_.Sets, card.ID, id);
    if (place == team_.Sets.end()) return;
    (*place).*id = -1;
    changed();
}

// The heroes move up, and a trick whose hero has gone stays behind.
void UIToolbar_TeamBench::changed() {
    auto& sets = team_.Sets;
    auto free = std::ranges::stable_partition(sets, [](auto& place) { return place.RoleID > 0; });
    for (auto& place : free) place.SkillID = -1;
    for (int order = 0; auto& place : sets) place.Order = order++;
    show();
    OnDataChanged(team_);
}

}  // namespace pelagor
