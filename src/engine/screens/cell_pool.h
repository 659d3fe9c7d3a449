// Keeps objects that are often needed, hidden until they are taken: map markers, boxes, flying rewards.
#pragma once
#include "engine/objects/object.h"

#include <string>

namespace pelagor {

struct CellPool {
    // Hands out an active object; none without such an asset. The first call for an asset makes `atFirst` of them.
    static Ref<Object> take(const std::string& asset, int atFirst = 5, Object* parent = nullptr);
    static void give(Object* cell);                 // takes it back; one that no pool has made is destroyed
    static void release(const std::string& asset);  // destroys what it holds
};

}  // namespace pelagor
