#include "battle/role_list.h"

#include "battle/role.h"

namespace pelagor {

void RoleList::NotePlaces() const {
    places_.clear();
    widest_ = 0;
    for (auto* role : items()) {
        if (!role || !role->BodyProxy) continue;
        places_.push_back({role->Position().x, int(places_.size()), role});
        widest_ = std::max(widest_, role->BodyProxy->Radius * role->BodyProxy->Radius);
    }
    std::ranges::stable_sort(places_, {}, &Place::x);
    noted_ = joined();
    shifts_ = places_.empty() ? -1 : places_.front().role->Context.ShiftCount;
}

std::pair<float, float> RoleList::seekerOf(const IRole& seeker) const {
    float own = seeker.BodyProxy ? seeker.BodyProxy->Radius : 0;
    return {seeker.Position().x, own * own + widest_};
}

void RoleList::refresh() const {
    bool isCurrent = noted_ == joined() && (places_.empty() || shifts_ == places_.front().role->Context.ShiftCount);
    if (!isCurrent) NotePlaces();
}

}  // namespace pelagor
