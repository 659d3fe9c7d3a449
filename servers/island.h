// The island's buildings, and what ideas and pictures add to things.
#pragma once
#include "config/heroes/enhance.h"
#include "servers/call.h"

namespace pelagor {

double workLeft(const EntityVo& building, DateTime now);  // seconds until it may grow again

struct Hurried {
    EntityVo* building = nullptr;  // none is being worked on
    int portions = 0;              // that were needed
};
// Shortens the work on this building by portions of so many seconds: as many as it needs, but no more than `portions`.
// The number 0 stands for the building with most work left.
Hurried hurry(Player& player, int building, int seconds, int portions, DateTime now);

// A thing that enhancements may be aimed at: by its group, its kind within the group, its code or its number.
struct Aim {
    ENUM_PGGroupType group;
    int kind = 0, code = 0, id = 0;
};
EnhanceSetsList enhancementsOf(const Player& player, Rules& rules, const Aim& aim);

}  // namespace pelagor
