#include "battle/role_list.h"

#include "battle/role.h"

namespace pelagor {

RoleList::Place RoleList::placeOf(const IRole& role, int number) {
    float radius = role.BodyProxy ? role.BodyProxy->Radius : 0;
    return {role.Position().x, role.Position().z, radius * radius, number, const_cast<IRole*>(&role)};
}

void RoleList::NotePlaces() const {
    places_.clear();
    widest_ = 0;
    for (auto* role : items()) {
        if (!role || !role->BodyProxy) continue;
        places_.push_back(placeOf(*role, int(places_.size())));
        widest_ = std::max(widest_, places_.back().body);
    }
    std::ranges::stable_sort(places_, {}, &Place::x);
    noted_ = joined();
    shifts_ = places_.empty() ? -1 : places_.front().role->Context.ShiftCount;
}

void RoleList::refresh() const {
    bool isCurrent = noted_ == joined() && (places_.empty() || shifts_ == places_.front().role->Context.ShiftCount);
    if (!isCurrent) NotePlaces();
}

}  // namespace pelagor
