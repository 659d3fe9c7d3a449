// The roles of a camp. They can be walked in their order, or from the nearest one on, which is what most of them want of each
// other: a battle of thousands stays quick.
#pragma once
#include "battle/linked_list.h"
#include "engine/objects/geometry.h"

#include <vector>

namespace pelagor {

class IRole;

class RoleList : public PGLinkedList<IRole> {
public:
    // Remembers where everybody stands. It holds until somebody joins or is moved by force; walking is for the next frame.
    void NotePlaces() const;

    // Visits those of high or low priority that may be nearer to the seeker than `farthest`, which the visitor can bring closer: it
    // gets a role, its number in the list and the distance between their bodies.
    template <class F> void ExecuteNearFirst(const IRole& seeker, bool isLowPriority, const float& farthest, F visit) const {
        refresh();
        Place own = placeOf(seeker, 0);
        auto& places = places_[isLowPriority];
        std::size_t right = std::ranges::lower_bound(places, own.x, {}, &Place::x) - places.begin(), left = right;
        auto look = [&](const Place& place) __attribute__((always_inline)) {
            float aside = (place.x - own.x) * (place.x - own.x), along = (place.z - own.z) * (place.z - own.z);
            if (aside - own.body - widest_ > farthest) return false;  // and so are all behind it
            float distance = aside + along - own.body - place.body;
            if (distance <= farthest) visit(*place.role, place.number, distance);
            return true;
        };
        while (right < places.size() && look(places[right])) ++right;
        while (left > 0 && look(places[left - 1])) --left;
    }

private:
    struct Place {
        float x, z, body;  // body: its radius, squared
        int number;
        IRole* role;
    };
    void refresh() const;
    static Place placeOf(const IRole& role, int number);

    mutable std::vector<Place> places_[2];  // by priority, along x
    mutable int shifts_ = -1;
    mutable float widest_ = 0;              // body
    mutable std::size_t noted_ = 0;
};

}  // namespace pelagor
