// Some skills make one role of several: a leader claims members, they walk to it and are absorbed.
#pragma once
#include <vector>

namespace pelagor {

class IRole;

struct MergeParty {
    IRole* Leader = nullptr;         // to whom this role walks
    std::vector<IRole*> Members;     // who walk to this role
    double ReservedUntil = 0;        // another role has claimed this one, and should call it soon
    bool IsLocked = false;           // it leads or follows: it casts nothing, and only death changes its state
    int Skill = -1;                  // the cast that makes them one
};

}  // namespace pelagor
