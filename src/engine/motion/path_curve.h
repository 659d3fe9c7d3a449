// A curve that belongs to an object of the scene and moves with it.
//
//     Vec3 next = path->way().pointAt(travelled, PathEnd::Stop);   // in the world
#pragma once
#include "base/delegate.h"
#include "engine/motion/way.h"
#include "engine/objects/space.h"

namespace pelagor {

class PathCurve : public Component {
public:
    std::vector<Vec3> points;                // in its object's units
    bool closed = false;                     // leads from the last point to the first one
    static const Fields fields;
    Event<> OnChange;
    void changed();                          // after setting points; tells the listeners

    const Way& way() const;                  // in the world; without points it stays where the object is

private:
    mutable std::optional<Way> way_;
    mutable Transform transform_;
};

}  // namespace pelagor
