// The trades of heroes and monsters: how players call them, and the sign that stands for each.
#pragma once
#include "core/messages.h"

#include <iterator>

namespace pelagor {

struct Trade {
    Message Name;
    const char* Sign;
};
inline constexpr Trade Trades[] = {  // by the number of the role's class
    {Message::Fighter, "11_btn_FighterIcon"},
    {Message::Assassin, "11_btn_AssassinIcon"},
    {Message::Striker, "11_btn_StrikerIcon"},
    {Message::Archer, "11_btn_ArcherIcon"},
    {Message::Wizard, "11_btn_WizardIcon"},
    {Message::Guardian, "11_btn_GuardanIcon"},
};

inline const Trade* TradeOf(int roleClass) {  // none for a boss
    return std::size_t(roleClass) < std::size(Trades) ? &Trades[roleClass] : nullptr;
}

}  // namespace pelagor
