// What players pay with, where it goes what they gain, and how they and their heroes grow. All operations take these ways.
#pragma once
#include "config/trade/upgrade_needs.h"
#include "servers/asked.h"

#include <algorithm>

namespace pelagor {

using Things = std::vector<Data_NeedThings>;

int kindCode(const EntityVo& entity);                      // 14010005 of "14-01-0005"
std::string codeText(int code);                            // 14010005 is "14-01-0005"
std::string& attribute(EntityVo& entity, int number);      // StuffAttr::Amount is "14-03-0000"
int numberOf(const EntityVo& entity, int attribute);       // 0 without it

template <class List> auto* withId(List& things, int id) {
    auto at = std::ranges::find(things, id, [](auto& thing) { return thing.ID; });
    return at == things.end() ? nullptr : &*at;
}
template <class List> int nextId(const List& things) {
    int last = 0;
    for (auto& thing : things) last = std::max(last, thing.ID);
    return last + 1;
}
// Somebody else's things don't exist.
template <class List> auto& owned(List& things, int id, ErrorMsgCode none) {
    if (auto* thing = withId(things, id)) return *thing;
    throw Refusal{none};
}

int amountOf(const Player& player, int code);              // of goods or stuff

// All of it, or none: then the player is too poor. What is left comes back.
void afford(const Player& player, const Things& things, ErrorMsgCode poor);
std::vector<PropertyQtyVo> pay(Player& player, const Things& things, ErrorMsgCode poor);
PropertyQtyVo useUp(Player& player, int stack, int amount, ErrorMsgCode poor);  // of this one, though there may be more of the same goods

struct Gains {
    std::vector<GainPropertyVo> Things;         // as the player reads them
    std::vector<EntityVo> Entities;             // what the player has now
    std::vector<TempBagEntityVo> TemporaryBag;  // what found no room
};
Gains gain(Player& player, Rules& rules, const Things& things);

std::vector<int> skillsOf(const EntityVo& role);           // their ids
EntityVo withSkills(const Player& player, EntityVo role);  // as the client wants to hear of a new one
void learnTalents(Player& player, Rules& rules, EntityVo& soldier);  // and strikes, that its phase has

// Points become levels as far as the tables and, for heroes, the player's level let them.
GainPlayerPointVo teachPlayer(Player& player, Rules& rules, int points);
GainSoldierPointVo teachSoldier(const Player& player, Rules& rules, EntityVo& soldier, int points);

}  // namespace pelagor
