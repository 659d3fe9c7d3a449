/*
 * Keeps the team's places and shows them as two decks of cards, heroes and tricks. team_ holds the
 * truth and the cards are a picture of it: Put and Remove change the IDs there, settleTeam closes
 * the gaps, showTeam fills the cards again, and then OnDataChanged tells the others. SetData shows
 * a team without raising that event. Initial has to make the cards before a team can be shown.
 */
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
    // The card's data lives in this drag component, so neither Data() nor SetData() can be used
    // before Initial.
    drag_ = img_BG_->object()->add<MonoUI_TeamCard_Drag<IMonoUI_DragWayCell_All>>();
    drag_->Initial();
    onClick(img_BG_->object()->name(), &UI_TeamCard::clickEvent);
}

void UI_TeamCard::clickEvent() {
    if (Data().ID > 0) return OnClick(Data());
    // An empty place for a trick without a hero stays silent. An open one shines and asks for a
    // card.
    if (!IsOpen()) return;

    // Stops a shining that is still running, so that two of them don't switch the same frame.
    SetFocus(false);
    shining_ = start(ShineBriefly(img_Focus_->object(), false));
    OnFreeClick();
}

void UI_TeamCard::SetFocus(bool isFocus) {
    shining_->stop();
    img_Focus_->object()->setOn(isFocus);
}

void UI_TeamCard::SetData(const DataUI_TeamCard& card, bool isManned) {
    drag_->Card = card;
    isManned_ = isManned;

    // Both cards of a place without a hero are tinted, but only the trick is closed by it: see
    // IsOpen().
    img_BG_->color = isManned ? Color() : DisabledTint;
    img_Main_->object()->setOn(card.ID > 0);
    img_Main_->sprite = card.Picture;
    if (Kind == Role) showRole(card);
}

void UI_TeamCard::showRole(const DataUI_TeamCard& card) {
    bool isAny = card.ID > 0;
    for (auto part : {"img_Energy", "txt_Energy"}) findChild(object(), part, Among::All)->setOn(isAny);
    findUi<Text>(object(), "txt_Energy", Among::All)->text = std::to_string(card.Energy);

    auto element = findUi<Image>(object(), "img_PhysicalProp", Among::All);
    element->object()->setOn(isAny);
    element->sprite = PropertySprite(card.PhysicalProp);
}

void UI_TeamCard::SetEnabled(bool isEnabled) {
    img_BG_->object()->get<Button>()->setOn(isEnabled);
    drag_->setOn(isEnabled);
}

void UI_TeamCard::RotateAnimation(bool show, bool front) {
    // With the heroes in front, they are shown at (-40, 15) and leave to (-75, 50), while the
    // tricks go from (25, -5) to (60, -40). HideDecks turns the flag round for that.
    Vec2 shown = front ? Vec2{-40, 15} : Vec2{25, -5};
    Vec2 hidden = front ? Vec2{60, -40} : Vec2{-75, 50};
    constexpr float seconds = 0.4f;

    auto motion = img_BG_->object()->getOrAdd<Mono_Animation>();
    // Pages may change faster than the motion ends, and an older motion would pull the card
    // elsewhere.
    motion->StopAllAnimation();
    if (show) motion->Change_UIPosition(shown, seconds, Easing::QuadOut);
    else motion->Change_UIPosition(hidden, seconds, Easing::Linear);
}

// ---- the bench ----

void UIToolbar_TeamBench::Initial() {
    object()->add<PressStop>();  // so that it is hit between the cards, too

    int places = Data().Tables.BasicGlobalParams.GetTeamCellCount();
    for (auto kind : {Role, Skill})
        for (int place = 0; place < places; ++place) addCard(kind, place);
}

void UIToolbar_TeamBench::addCard(CardKind kind, int place) {
    auto made = LoadScreen(deck(kind), kind == Role ? "ui_RoleCard" : "ui_Troop_SkillCard");
    auto card = ScreenOver<UI_TeamCard>(made, kind, place);
    on(card->OnClick, &UIToolbar_TeamBench::OnCellSelected);
    on(card->OnFreeClick, [this, kind] { OnFreePlace(kind); });
    // Places are added in rising order, so a card's position in the list equals its Index. Card()
    // relies on this.
    cards_[int(kind)].push_back(card);
}

Ref<Object> UIToolbar_TeamBench::deck(CardKind kind) const {
    return child(kind == Role ? "uiToolbar_RoleCardList" : "uiToolbar_Troop_SkillCardList");
}

Ref<UI_TeamCard> UIToolbar_TeamBench::Card(CardKind kind, int place) const {
    auto& cards = cards_[int(kind)];
    // With 3 cards, places -1 and 3 both give null.
    bool isThere = place >= 0 && place < int(cards.size());
    return isThere ? cards[std::size_t(place)] : nullptr;
}

void UIToolbar_TeamBench::moveDeck(CardKind kind, bool show, bool front) {
    for (auto& card : cards_[int(kind)]) card->RotateAnimation(show, front);
}

void UIToolbar_TeamBench::ShowDecks(CardKind front) {
    front_ = front;
    deck(front)->moveToFront();
    for (auto kind : {Role, Skill}) {
        moveDeck(kind, true, kind == front);
        for (auto& card : cards_[int(kind)]) card->SetEnabled(kind == front);
    }
}

// The cards that lay in front go behind, and the other way round.
void UIToolbar_TeamBench::HideDecks() {
    for (auto kind : {Role, Skill}) moveDeck(kind, false, kind != front_);
}

bool UIToolbar_TeamBench::SetDefaultSelect(CardKind kind) {
    auto& cards = cards_[int(kind)];
    auto first = std::ranges::find_if(cards, [](auto& card) { return card->Data().ID > 0; });
    if (first == cards.end()) return false;

    // Raises the same event as a tap on the card, so listeners need no second way.
    OnCellSelected((*first)->Data());
    return true;
}

void UIToolbar_TeamBench::SetCanPut(CardKind kind, int place) {
    for (auto& card : cards_[int(kind)]) card->SetCanPut(place == AllCards || card->Index == place);
}

// ---- who lies where ----

constexpr int nobody = -1;

// Says which of the two IDs a kind of card stands for, so that Put and Remove serve both.
static int FightCardSet::* idOf(CardKind kind) {
    return kind == Role ? &FightCardSet::RoleID : &FightCardSet::SkillID;
}

template <class Thing> static DataUI_TeamCard cardOrBlank(const std::shared_ptr<Thing>& thing) {
    return thing ? CardOf(*thing) : DataUI_TeamCard();
}

void UIToolbar_TeamBench::SetData(FightCardAssemblly team) {
    team_ = std::move(team);
    showTeam();
}

void UIToolbar_TeamBench::showTeam() {
    for (int place = 0; auto& set : team_.Sets) {
        auto role = Data().PlayerSoldiers.GetRole(set.RoleID);
        auto skill = Data().PlayerSkills.GetSkill(set.SkillID);
        // Decided by whether the player's hero is found, not by the ID alone. An ID that finds
        // nobody closes the trick's place, too.
        bool isManned = role != nullptr;
        Card(Role, place)->SetData(cardOrBlank(role), isManned);
        Card(Skill, place)->SetData(cardOrBlank(skill), isManned);
        ++place;
    }
}

bool UIToolbar_TeamBench::Put(const DataUI_TeamCard& card, int place) {
    // The place has to be one of the bench's, as the card isn't checked for null.
    if (!Card(card.Kind, place)->IsOpen()) return false;

    auto& cards = cards_[int(card.Kind)];
    // Compared by Code and not by ID, so a card whose Code already lies in the team moves that one
    // instead of being laid a second time.
    auto isSame = [&](auto& other) { return other->Data().ID > 0 && other->Data().Code == card.Code; };
    auto same = std::ranges::find_if(cards, isSame);
    bool isInTeam = same != cards.end();
    // Dropped where it already lies: a success, but without sound or event.
    if (isInTeam && (*same)->Index == place) return true;

    if (isInTeam) changePlaces(card.Kind, (*same)->Index, place);
    else team_.Sets.at(std::size_t(place)).*idOf(card.Kind) = card.ID;

    PlayRecordingNamed(Message::CardDropSound);
    settleTeam();
    return true;
}

void UIToolbar_TeamBench::changePlaces(CardKind kind, int from, int to) {
    auto& one = team_.Sets.at(std::size_t(from));
    auto& other = team_.Sets.at(std::size_t(to));
    // From A with a and B with b, moving hero A gives B with b and A with a. Moving trick a gives
    // A with b and B with a.
    if (kind == Role) std::swap(one.RoleID, other.RoleID);
    std::swap(one.SkillID, other.SkillID);  // a hero takes his trick along
}

void UIToolbar_TeamBench::Remove(const DataUI_TeamCard& card) {
    auto id = idOf(card.Kind);
    auto place = std::ranges::find(team_.Sets, card.ID, id);
    if (place == team_.Sets.end()) return;
    (*place).*id = nobody;
    settleTeam();
}

// The heroes move up, and a trick whose hero has gone stays behind.
void UIToolbar_TeamBench::settleTeam() {
    auto& sets = team_.Sets;
    // Stable, so the heroes keep their order, and what it returns is the tail without heroes. If
    // heroes 7, 8, 9 carry tricks 1, 2, 3 and 8 is removed, 7 and 9 remain with 1 and 3, and the
    // last place loses trick 2.
    auto free = std::ranges::stable_partition(sets, [](auto& place) { return place.RoleID > 0; });
    for (auto& place : free) place.SkillID = nobody;
    for (int order = 0; auto& place : sets) place.Order = order++;

    // Shown before the event, so that listeners who ask for a card find the new team.
    showTeam();
    OnDataChanged(team_);
}

}  // namespace pelagor
