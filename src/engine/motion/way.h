// A smooth way through some points, which can be walked along.
//
//     Vec3 next = way.pointAt(travelled, PathEnd::Stop);
#pragma once
#include "engine/objects/geometry.h"

#include <vector>

namespace pelagor {

enum class PathEnd { Loop, Reverse, Stop };  // what comes after the last point: the first one, the way back, or nothing

class Way {
public:
    Way() : Way(std::vector<Vec3>(1)) {}
    explicit Way(const std::vector<Vec3>& points, bool closed = false);  // at least one; closed: back to the first one

    float length() const { return stones_.back().distance; }
    Vec3 pointAt(float distance, PathEnd end = PathEnd::Loop) const;
    Quat rotationAt(float distance, PathEnd end = PathEnd::Loop) const;  // looking along the way

    // How far along the way it comes nearest to the point. For something that moves along the way, `near` is the last
    // answer: that is quicker, as only the surroundings are searched.
    float closestDistance(Vec3 point) const;
    float closestDistance(Vec3 point, float near) const;
    float closestTime(Vec3 point) const { return length() > 0 ? closestDistance(point) / length() : 0; }

private:
    struct Stone { Vec3 at; float distance; };  // the way is straight from one to the next
    struct Nearest { float distance = 0, far = INFINITY; };  // `far` is squared
    Nearest nearestAfter(size_t stone, Vec3 point) const;
    const Stone& before(float distance) const;
    float within(float distance, PathEnd end) const;

    std::vector<Stone> stones_;
};

}  // namespace pelagor
