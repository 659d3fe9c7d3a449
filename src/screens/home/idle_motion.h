// Small motions of what lives on the island: sails that turn, boats that rise and sink, clouds that pass.
#pragma once
#include "engine/objects/object.h"

namespace pelagor {

class IdleMotion : public Component {
public:
    Vec3 move, swing;  // how far to either side: in units, and in degrees
    Vec3 spin;         // degrees a second
    float time = 6;    // of one way there and back
    float start = 0;   // in parts of `time`, so that neighbours differ
    static const Fields fields;

private:
    void created() override {
        position_ = object()->position;
        rotation_ = object()->rotation;
    }
    void animate() override;

    Vec3 position_;
    Quat rotation_;
};

// A board that can be read from everywhere, as large far away as near:
// 100 of its units are one of the scene, and look as large as 100 units of the screen.
class FacesCamera : public Component {
    void lateUpdate() override;
};

}  // namespace pelagor
