// The roles of a camp. They can be walked in their order, or from the nearest one on, which is what most of them want of each
// other: a battle of thousands stays quick.
#pragma once
#include "battle/linked_list.h"
#include "engine/objects/geometry.h"

#include <utility>
#include <vector>

namespace pelagor {

class IRole;

class RoleList : public PGLinkedList<IRole> {
public:
    // Remembers where everybody stands. It holds until somebody joins or is moved by force; walking is for the next frame.
    void NotePlaces() const;

    // Visits them to both sides, along x. The visitor gets a role, its number in the list and the least distance that it and all
    // behind it can have from the seeker, and says whether to go on to that side.
    template <class F> void ExecuteNearFirst(const IRole& seeker, F goesOn) const {
        refresh();
        auto [x, bodies] = seekerOf(seeker);
        std::size_t right = std::ranges::lower_bound(places_, x, {}, &Place::x) - places_.begin(), left = right;
        auto visit = [&](const Place& place) { return goesOn(*place.role, place.number, (place.x - x) * (place.x - x) - bodies); };
        while (right < places_.size() && visit(places_[right])) ++right;
        while (left > 0 && visit(places_[left - 1])) --left;
    }

private:
    struct Place {
        float x;
        int number;
        IRole* role;
    };
    void refresh() const;
    std::pair<float, float> seekerOf(const IRole& seeker) const;  // its x, and how much of a distance bodies can take

    mutable std::vector<Place> places_;
    mutable int shifts_ = -1;
    mutable float widest_ = 0;  // squared
    mutable std::size_t noted_ = 0;
};

}  // namespace pelagor
