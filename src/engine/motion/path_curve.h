// A smooth way through some points, which can be walked along. Distances and places are those of the world.
//
//     Vec3 next = path->pointAt(travelled, PathEnd::Stop);
#pragma once
#include "base/delegate.h"
#include "engine/objects/space.h"

#include <vector>

namespace pelagor {

enum class PathEnd { Loop, Reverse, Stop };  // what comes after the last point: the first one, the way back, or nothing

class PathCurve : public Component {
public:
    using BlankWhenNone = PathCurve;
    std::vector<Vec3> points;                // in its object's units
    bool closed = false;                     // leads from the last point to the first one
    static const Fields fields;
    Event<> OnChange;
    void changed();                          // after setting points or moving the object; tells the listeners

    float length() const;
    Vec3 pointAt(float distance, PathEnd end = PathEnd::Loop) const;
    Quat rotationAt(float distance, PathEnd end = PathEnd::Loop) const;  // looking along the way
    Vec3 pointAtTime(float part, PathEnd end = PathEnd::Loop) const { return pointAt(part * length(), end); }
    float closestDistance(Vec3 point) const;  // along the way, to where it comes nearest to the point
    float closestTime(Vec3 point) const { return length() > 0 ? closestDistance(point) / length() : 0; }

private:
    struct Stone { Vec3 at; float distance; };  // the way is straight from one to the next
    const std::vector<Stone>& stones() const;
    size_t before(float distance) const;
    float within(float distance, PathEnd end) const;
    mutable std::vector<Stone> stones_;
    mutable Frame frame_;
};

}  // namespace pelagor
