// How players pay and gain, and how they and their heroes grow. All operations do it by these functions.
#pragma once
#include "config/trade/needs.h"
#include "servers/call.h"

#include <algorithm>

namespace pelagor {

int kindCode(const EntityVo& entity);                    // 14010005 of "14-01-0005"
std::string codeText(int code);                          // 14010005 is "14-01-0005"
std::string& attribute(EntityVo& entity, int number);    // StuffAttr::Amount is "14-03-0000"
int numberOf(const EntityVo& entity, int attribute);     // 0 without it
DateTime dateOf(const EntityVo& entity, int attribute);  // the first day of year 1 without it
void setDate(EntityVo& entity, int attribute, DateTime date);

template <class List> auto* withId(List& things, int id) {
    auto at = std::ranges::find(things, id, [](auto& thing) { return thing.ID; });
    return at == things.end() ? nullptr : &*at;
}

int nextId(Player& player);  // no two things of a player ever have the same, whatever they are
template <class Thing> Thing& add(Player& player, std::vector<Thing> Player::*list, int code) {
    Thing thing;
    thing.ID = nextId(player);
    thing.TypeCode = codeText(code);
    return (player.*list).emplace_back(std::move(thing));
}

// What belongs to somebody else is refused like what doesn't exist.
template <class List> auto& owned(List& things, int id, ErrorMsgCode none) {
    if (auto* thing = withId(things, id)) return *thing;
    throw Refusal{none};
}

// Islands of other versions may have things that these tables don't know.
template <class T> T& known(const std::shared_ptr<T>& entry, ErrorMsgCode none) {
    if (entry) return *entry;
    throw Refusal{none};
}

int amountOf(const Player& player, int code);              // of goods or stuff
EntityVo& stuffOf(Player& player, int code);               // with an amount of 0 if there was none
EntityVo& addStuff(Player& player, int code, int amount);  // a negative amount is taken away

// Both refuse with `poor` when the player lacks some of the things. pay() takes them, and gives what is left of each.
void afford(const Player& player, const Things& things, ErrorMsgCode poor);
std::vector<PropertyQtyVo> pay(Player& player, const Things& things, ErrorMsgCode poor);

// Takes goods from this stack only, though there may be more of the same kind.
PropertyQtyVo useUp(Player& player, int stack, int amount, ErrorMsgCode poor);

Gains gain(Player& player, World& world, const Things& things);

// Refused when the backpack has no room for all: for answers that can't tell of the temporary bag.
Gains gainIfItFits(Player& player, World& world, const Things& things);

// Each kind once: what many bags or letters bring is told in a few words.
Things together(const Things& things);

std::vector<int> skillsOf(const EntityVo& role);           // their ids
EntityVo withSkills(const Player& player, EntityVo role);  // as the client wants to hear of a new one
void learnTalents(Player& player, Rules& rules, EntityVo& soldier);  // and strikes, that its phase has

// Points become levels as far as the tables and, for heroes, the player's level let them.
GainPlayerPointVo teachPlayer(Player& player, Rules& rules, int points);
GainSoldierPointVo teachSoldier(const Player& player, Rules& rules, EntityVo& soldier, int points);

}  // namespace pelagor
