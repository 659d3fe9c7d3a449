// A hero who isn't in the active team, though it has room for one. None when the team is full or has them all.
#pragma once
#include <memory>

namespace pelagor {

class Data_Role;

std::shared_ptr<Data_Role> WaitingHero();

}  // namespace pelagor
