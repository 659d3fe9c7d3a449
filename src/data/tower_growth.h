// Whether the player can give one of his towers its next level now.
#pragma once

namespace pelagor {

class Data_Role;

bool canUpgradeTower(const Data_Role& tower);

}  // namespace pelagor
