// Who would like to fight but isn't in the team, though it has room. None: everybody has a place.
#pragma once
#include <memory>

namespace pelagor {

class Data_Role;

std::shared_ptr<Data_Role> waitingHero();

}  // namespace pelagor
