/*
 * Keeps count of a role's attackers and hands out the places around it in random order. The count
 * is copied to the role's AsTarget at each change. Attackers and places are kept apart, so one can
 * have a place without being counted.
 */
#include "battle/behaviour/attackers.h"

#include "battle/role.h"

#include <numeric>

namespace pelagor {

void Attackers::Add(const IRole& attacker) {
    attackers_.insert(attacker.InstanceID);
    role_.AsTarget.AttackerCount = Count();
}

void Attackers::Remove(const IRole& attacker) {
    attackers_.erase(attacker.InstanceID);
    role_.AsTarget.AttackerCount = Count();

    // A place can be there even if Add was never called for this attacker.
    auto place = places_.find(attacker.InstanceID);
    if (place == places_.end()) return;
    freePlaces_.push_back(place->second);
    places_.erase(place);
}

static std::vector<int> shuffledPlaces(Random& chance) {
    std::vector<int> places(PlacesAround);
    std::iota(places.begin(), places.end(), 0);
    for (auto& place : places) std::swap(place, places[std::size_t(chance.below(0, PlacesAround))]);
    return places;
}

int Attackers::PlaceOf(const IRole& attacker) {
    auto known = places_.find(attacker.InstanceID);
    if (known != places_.end()) return known->second;

    // Once all places are given out a new round begins, so more attackers than PlacesAround share
    // places.
    if (freePlaces_.empty()) freePlaces_ = shuffledPlaces(role_.Context.Chance);
    int place = freePlaces_.back();
    freePlaces_.pop_back();
    Move(attacker, place);
    return place;
}

void Attackers::Move(const IRole& attacker, int place) { places_[attacker.InstanceID] = place; }

}  // namespace pelagor
