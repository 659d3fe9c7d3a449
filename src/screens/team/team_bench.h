// The places of the team shown. In each lie two cards: a hero, and the trick that goes along. Those of the present page
// lie in front, the others peep out behind them.
#pragma once
#include "net/records_world.h"
#include "screens/team/team_cards.h"
#include "ui/parts/animation.h"
#include "ui/user_interface.h"

namespace pelagor {

class UI_TeamCard : public IUserInterface {
public:
    const CardKind Kind;
    const int Index;  // of its place
    Event<const DataUI_TeamCard&> OnClick;
    Event<> OnFreeClick;

    explicit UI_TeamCard(CardKind kind = CardKind::Role, int index = -1);
    void Initial() override;
    const DataUI_TeamCard& Data() const { return drag_->Card; }
    void SetData(const DataUI_TeamCard& card, bool isManned);  // whether there is a hero in its place
    bool IsOpen() const { return Kind == CardKind::Role || isManned_; }  // a trick needs a hero who takes it along
    void SetFocus(bool isFocus);
    void SetEnabled(bool isEnabled);
    void SetCanPut(bool canPut) { img_BG_->catchesPointers = canPut; }  // lets touches through otherwise
    void RotateAnimation(bool show, bool front);

private:
    void disabled() override { SetFocus(false); }  // or an empty place that shines would come back framed
    void clickEvent();
    void showRole(const DataUI_TeamCard& card);  // what he costs, and his element

    bool isManned_ = false;
    Ref<Running> shining_;
    Ref<Image> img_BG_;
    Ref<Image> img_Main_;
    Ref<Image> img_Focus_ = child("img_Focus");
    Ref<MonoUI_TeamCard_Drag<IMonoUI_DragWayCell_All>> drag_;
};

class UIToolbar_TeamBench : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_TeamBench";
    Event<const FightCardAssemblly&> OnDataChanged;
    Event<const DataUI_TeamCard&> OnCellSelected;
    Event<CardKind> OnFreePlace;  // is pressed, and waits for such a card

    void Initial() override;
    void SetData(FightCardAssemblly team);     // of as many places as there are cards
    bool SetDefaultSelect(CardKind kind);      // the first one; false when there is none
    void ShowDecks(CardKind front);            // only that one reacts
    void HideDecks();
    Ref<UI_TeamCard> Card(CardKind kind, int place) const;
    void SetCanPut(CardKind kind, int place);  // on this place only, or on AllCards

    // Lays a card on a place. One that is in the team already changes places with the one that lies there.
    bool Put(const DataUI_TeamCard& card, int place);  // false where a trick finds no hero
    void Remove(const DataUI_TeamCard& card);

private:
    Ref<Object> deck(CardKind kind) const;
    void addCard(CardKind kind, int place);
    void moveDeck(CardKind kind, bool show, bool front);
    void showTeam();
    void changePlaces(CardKind kind, int from, int to);
    void settleTeam();

    CardKind front_ = CardKind::Role;
    FightCardAssemblly team_;
    std::vector<Ref<UI_TeamCard>> cards_[2];
};

}  // namespace pelagor
