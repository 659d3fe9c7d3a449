// How long something still waits, in the one unit that matters.
#pragma once
#include <string>

namespace pelagor {

std::string TimeLeftText(float seconds);       // "2 d", "24 h", "59 min 7 s"
std::string ShortTimeLeftText(float seconds);  // for cells: "2 days", "24 hours", "59:07"

}  // namespace pelagor
