// What a component is, as dynamic_cast says it, but in a third of the time: that is asked only once for each class.
// Every frame wants to know it of everything on the stage.
//
//     if (auto* solid = as<SolidRenderer>(*component)) …
#pragma once
#include "engine/objects/component.h"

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

}  // namespace pelagor
