// Keeps objects that are often needed, hidden until somebody takes them: map markers, boxes, flying rewards.
#pragma once
#include "base/delegate.h"
#include "engine/objects/object.h"

#include <string>

namespace pelagor {

struct CellPool {
    // Set by whoever knows where assets come from. Without it there are the built-in ones.
    static inline Delegate<Ref<Object>(const std::string&)> load;

    // An active one; none without such an asset.
    static Ref<Object> take(const std::string& asset, int atFirst = 5, Object* parent = nullptr);
    static void give(Object* cell);                 // back, whoever made it
    static void release(const std::string& asset);  // destroys what it holds
};

}  // namespace pelagor
