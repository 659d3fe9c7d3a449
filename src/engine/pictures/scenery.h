// The time of the day that a scene has: its sky, its light and its haze. Without one it is evening. Beside a camera, it
// is only for what that camera shows.
//
//   "Scenery": { "with": { "Scenery": { "time": "noon", "hazeFrom": 40, "hazeTo": 300 } } }
#pragma once
#include "engine/objects/component.h"
#include "engine/pictures/landscape.h"
#include "engine/pictures/material.h"

#include <vector>

namespace pelagor {

struct Light {
    Vec3 sun;                 // the direction in which it stands
    Color glow, sky, ground;  // the sun's light, and what comes from above and below
    Color haze;               // what is far away fades into this
    Vec3 up{0, 1, 0};
};

struct Lighting {
    Light light;
    float hazeFrom = 0, hazeTo = INFINITY, shade = 1;
    Color rim{0, 0, 0};       // light along the edges
    Vec3 behind;              // where that light comes from
    float figures = 1;        // how much brighter those with an outline are
};

class Camera;

class Scenery : public Component {
public:
    Daytime time = Daytime::Evening;
    float hazeFrom = 40, hazeTo = 400;  // units from the camera
    float shade = 1;                    // how dark shadows are
    Color veil{0, 0, 0, 0};             // of rain or mist: lies over sky, haze and light by its alpha
    Color rim{0, 0, 0};                 // light on the edges of figures, from behind as the camera sees them
    float figures = 1;                  // how much brighter they are than their ground: by night they would drown in it
    static const Fields fields;

    Lighting lighting() const;  // it turns with its object
    void enabled() override;
    void disabled() override { std::erase(all_, this); }

private:
    friend Ref<Scenery> sceneryFor(const Camera& camera);
    static inline std::vector<Scenery*> all_;
};
Ref<Scenery> sceneryFor(const Camera& camera);  // its own, or else the one that came last

Material& skyMaterial();  // "_Rotation" turns the sky, in degrees

}  // namespace pelagor
