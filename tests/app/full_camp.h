// What somebody owns who has played for years: 200 heroes and 300 tricks.
#pragma once

namespace pelagor {

void fillCamp();

}  // namespace pelagor
