// What a component is, for all that each frame asks of everything on the stage. dynamic_cast says the same, but would take a
// third of the frame; here it is asked only once for each class.
//
//     if (auto* solid = as<SolidRenderer>(*component)) …
//     if (auto* image = partOf<Image>(object)) …
#pragma once
#include "engine/objects/object.h"

#include <optional>
#include <typeinfo>
#include <unordered_map>

namespace pelagor {

template <class T> T* as(Component& component) {
    static std::unordered_map<const std::type_info*, std::optional<std::ptrdiff_t>> places;  // of the T within it
    auto* begin = reinterpret_cast<char*>(&component);
    auto [at, isNew] = places.try_emplace(&typeid(component));
    if (isNew)
        if (auto* found = dynamic_cast<T*>(&component)) at->second = reinterpret_cast<char*>(found) - begin;
    return at->second ? reinterpret_cast<T*>(begin + *at->second) : nullptr;
}

// The first one, as Object::get finds it.
template <class T> T* partOf(const Object& object) {
    for (auto& component : object.components())
        if (auto* found = as<T>(*component)) return found;
    return nullptr;
}

}  // namespace pelagor
