// The trades of heroes and monsters: how players call them, and the sign that stands for each.
#pragma once
#include "core/messages.h"

#include <iterator>

namespace pelagor {

struct Trade {
    Message name;
    const char* sign;
};
inline constexpr Trade trades[] = {  // by the number of the role's class
    {Message::Fighters, "11_btn_FighterIcon"}, {Message::Assassins, "11_btn_AssassinIcon"}, {Message::Strikers, "11_btn_StrikerIcon"},
    {Message::Archers, "11_btn_ArcherIcon"},   {Message::Wizards, "11_btn_WizardIcon"},     {Message::Guardians, "11_btn_GuardanIcon"}};

inline const Trade* tradeOf(int roleClass) {  // none of a boss
    return std::size_t(roleClass) < std::size(trades) ? &trades[roleClass] : nullptr;
}

}  // namespace pelagor
