// What can be touched in a scene, by rays and by the player's finger.
//
//     if (Object* found = ray(eye, forward, 100).object) …
//
// "Collider": {} covers what its object and all below it show. Or it says itself where it is, in its object's units:
//
//     { "size": [2, 1, 2], "center": [0, 0.5, 0] }
//     { "radius": 1 }
//     { "points": [[0, 0], [1, 0], [0, 1]] }        // a flat one
#pragma once
#include "engine/objects/pointer.h"

#include <optional>

namespace pelagor {

struct Ray;

class Collider : public Component {
public:
    Vec3 center, size;
    float radius = 0;
    std::vector<Vec2> points;
    static const Fields fields;

    std::optional<float> meet(const Ray& ray) const;  // how far along it
    bool has(Vec2 point) const;                       // of a flat one: the world's x and y
    Bounds bounds() const;                            // in its object's units
    void enabled() override;
    void disabled() override;
};

// The nearest collider that the ray meets, as things stand at this moment. The mask has a bit for each layer.
Hit ray(Vec3 origin, Vec3 direction, float maxLength = INFINITY, int mask = -1);

// Stands on a camera's object, so that what this camera shows hears of the player's finger.
class SceneCaster : public Caster {
public:
    std::vector<Hit> hitsAt(Vec2 pixel) const;  // of what the camera draws, also into a texture
    void cast(Vec2 position, std::vector<Hit>& hits) const override;
};

}  // namespace pelagor
