#include "battle/role_list.h"

#include "battle/role.h"

namespace pelagor {

RoleList::Place RoleList::placeOf(const IRole& role, int number) {
    float radius = role.BodyProxy ? role.BodyProxy->Radius : 0;
    return {role.Position().x, role.Position().z, radius * radius, number, const_cast<IRole*>(&role)};
}

void RoleList::NotePlaces() const {
    for (auto& places : places_) places.clear();
    widest_ = 0;
    int number = 0;
    for (auto* role : items()) {
        if (!role) continue;
        shifts_ = role->Context.ShiftCount;
        auto place = placeOf(*role, number++);
        widest_ = std::max(widest_, place.body);
        places_[role->AsTarget.isLowPriority].push_back(place);
    }
    for (auto& places : places_) std::ranges::stable_sort(places, {}, &Place::x);
    noted_ = joined();
}

void RoleList::refresh() const {
    auto& places = places_[places_[0].empty()];
    bool isCurrent = noted_ == joined() && (places.empty() || shifts_ == places.front().role->Context.ShiftCount);
    if (!isCurrent) NotePlaces();
}

}  // namespace pelagor
