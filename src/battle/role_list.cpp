/*
 * Groups the roles of a camp by priority and width and sorts each group along x, so that a seeker
 * can search outward and stop early, and does so again when the counts of joins or shifts have
 * changed.
 */
#include "battle/role_list.h"

#include "battle/role.h"

namespace pelagor {

Vec3 RoleList::placeOf(const IRole& role) { return role.Position(); }
float RoleList::bodyOf(const IRole& role) {
    return role.BodyProxy ? role.BodyProxy->Radius * role.BodyProxy->Radius : 0;
}

void RoleList::NotePlaces() const {
    for (auto& sizes : sizes_)
        for (auto& size : sizes) size.places.clear();

    int number = 0;
    for (auto* role : items()) {
        if (!role) continue;
        shifts_ = role->Context.ShiftCount;
        Vec3 at = placeOf(*role);
        Place place{at.x, at.z, number++, role};
        // The number is already taken at this point, so those left out don't shift the numbers of
        // the others.
        if (!role->AsTarget.AcceptsAttacker()) continue;  // in a crowd most have as many as they take

        auto& sizes = sizes_[role->AsTarget.IsLowPriority];
        auto size = std::ranges::find(sizes, bodyOf(*role), &Size::body);
        if (size == sizes.end()) size = sizes.insert(size, {bodyOf(*role), {}});
        size->places.push_back(place);
    }

    for (auto& sizes : sizes_)
        for (auto& size : sizes) std::ranges::stable_sort(size.places, {}, &Place::x);
    noted_ = joined();
}

void RoleList::refresh(const IRole& seeker) const {
    if (noted_ != joined() || shifts_ != seeker.Context.ShiftCount) NotePlaces();
}

}  // namespace pelagor
