// The roles of a camp. They can be visited in their order, or from the nearest one on. Fighters look for each other in
// the second way, so that a battle of thousands stays quick.
#pragma once
#include "battle/linked_list.h"
#include "engine/objects/geometry.h"

#include <vector>

namespace pelagor {

class IRole;

class RoleList : public PGLinkedList<IRole> {
public:
    // Notes where those stand who can take one more attacker. This holds until somebody joins or is moved by force;
    // ordinary steps are seen in the next frame.
    void NotePlaces() const;

    // Visits those of high or low priority that aren't farther from the seeker than `farthest`. `visit` gets a role,
    // its number in the list and the distance between their bodies, and may lower `farthest`.
    template <class F>
    void ExecuteNearFirst(const IRole& seeker, bool isLowPriority, const float& farthest, F visit) const {
        refresh(seeker);
        Vec3 from = placeOf(seeker);
        for (auto& [body, places] : sizes_[isLowPriority]) {
            float bodies = bodyOf(seeker) + body;
            auto look = [&](const Place& place) __attribute__((always_inline)) {
                float aside = (place.x - from.x) * (place.x - from.x);
                if (aside - bodies > farthest) return false;  // and so are all behind it

                float along = (place.z - from.z) * (place.z - from.z);
                float distance = aside + along - bodies;
                if (distance <= farthest) visit(*place.role, place.number, distance);
                return true;
            };

            std::size_t right = std::ranges::lower_bound(places, from.x, {}, &Place::x) - places.begin();
            std::size_t left = right;
            while (right < places.size() && look(places[right])) ++right;
            while (left > 0 && look(places[left - 1])) --left;
        }
    }

private:
    struct Place {
        float x, z;
        int number;
        IRole* role;
    };
    struct Size {
        float body;                 // its radius, squared
        std::vector<Place> places;  // of all who are as wide, along x
    };

    void refresh(const IRole& seeker) const;
    static Vec3 placeOf(const IRole& role);
    static float bodyOf(const IRole& role);

    mutable std::vector<Size> sizes_[2];  // by priority
    mutable int shifts_ = -1;
    mutable std::size_t noted_ = 0;
};

}  // namespace pelagor
