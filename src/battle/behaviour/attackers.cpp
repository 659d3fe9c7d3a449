#include "battle/behaviour/attackers.h"

#include "battle/role.h"

namespace pelagor {

void Attackers::Add(const IRole& attacker) {
    attackers_.insert(attacker.InstanceID);
    role_.AsTarget.AttackerCount = Count();
}

void Attackers::Remove(const IRole& attacker) {
    attackers_.erase(attacker.InstanceID);
    role_.AsTarget.AttackerCount = Count();
    auto place = places_.find(attacker.InstanceID);
    if (place == places_.end()) return;
    freePlaces_.push_back(place->second);
    places_.erase(place);
}

int Attackers::PlaceOf(const IRole& attacker) {
    if (auto known = places_.find(attacker.InstanceID); known != places_.end()) return known->second;
    if (freePlaces_.empty()) {
        freePlaces_ = {0, 1, 2, 3, 4, 5, 6, 7};
        for (auto& place : freePlaces_) std::swap(place, freePlaces_[std::size_t(role_.Context.Chance.below(0, 8))]);
    }
    int place = freePlaces_.back();
    freePlaces_.pop_back();
    return places_[attacker.InstanceID] = place;
}

void Attackers::Move(const IRole& attacker, int place) { places_[attacker.InstanceID] = place; }

}  // namespace pelagor
