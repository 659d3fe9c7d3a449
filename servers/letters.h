// Letters with things in them.
#pragma once
#include "servers/player.h"

namespace pelagor {

void sendLetter(Player& player, int number, DateTime now);  // one of the tables'

// One of the servers' own: it needs a sender, a subject, the text and what is in it.
void writeLetter(Player& player, ToolMailInfoVo letter, DateTime now);
std::vector<PropertyTypeQtyVo> enclosed(const std::vector<Data_GainProperty>& things);

}  // namespace pelagor
