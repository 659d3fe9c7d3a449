// What the cards of the team's screen show of a hero or a trick, and how they are carried from the lists to the team's
// places, between these, and out of the team.
#pragma once
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "engine/objects/stage.h"
#include "ui/items/role_card_data.h"
#include "ui/parts/drag_cell.h"

namespace pelagor {

class UI_TeamCard;
enum class CardKind { Role, Skill };
constexpr int AllCards = -1;  // where a lesson otherwise names one by its code or place

struct DataUI_TeamCard : DataUI_RoleCard {  // what isn't owned has no ID
    CardKind Kind = CardKind::Role;
    int Energy = 0;                         // that a hero costs in battle
};
DataUI_TeamCard CardOf(const Data_Role& role);
DataUI_TeamCard CardOf(const Data_Skill& skill);

Routine ShineBriefly(Ref<Object> frame, bool staysOn);  // to say that something can be done here

// What happens to a card in the air is up to the places below it. Lit are the place that it comes from, and the one
// that would take it.
Ref<Object> MakeFlyingCard(Canvas& canvas, const DataUI_TeamCard& card);
using LitPlaces = std::vector<Ref<UI_TeamCard>>;
void ShowPlaces(LitPlaces& lit, Object* from, const std::vector<Hit>& below, const DataUI_TeamCard& card);
void DropCard(Object* from, const std::vector<Hit>& below, const DataUI_TeamCard& card);

template <class Way> class MonoUI_TeamCard_Drag : public Way {
public:
    DataUI_TeamCard Card;  // that lies here

    MonoUI_TeamCard_Drag() { this->Offset = {0, 90}; }  // above the finger, so that its place can be seen

private:
    bool CanDarg() override {
        held_ = Card;  // the servers' answer may change Card while this one is dragged
        return held_.ID > 0;
    }
    void Build_DragCell() override { this->rect_DragCell = MakeFlyingCard(*this->canvas_, held_); }
    void Release_DragCell() override { stage().destroy(this->rect_DragCell); }
    void DragIngEvent() override {
        auto from = this->rect_DragCell ? this->object() : nullptr;
        ShowPlaces(lit_, from, this->results_, held_);
    }
    void DragEndEvent() override {
        ShowPlaces(lit_, nullptr, {}, held_);
        DropCard(this->object(), this->results_, held_);
    }

    DataUI_TeamCard held_;
    LitPlaces lit_;
};

}  // namespace pelagor
