// Turns a model slowly from side to side, so that it can be seen all round.
#pragma once
#include "engine/objects/component.h"
#include "engine/objects/geometry.h"

namespace pelagor {

class Mono_SwingModelHandler : public Component {
public:
    Vec3 FromRotation{0, 180, 0};  // in which it rests
    float SwingAngleY = 45;        // to each side
    static const Fields fields;

    void SwingModel();             // from where it stands, also in the middle of a swing
    void StopSwing();              // back to its rest, and this component goes
    void update() override;

private:
    float time_ = -1;              // below 0 it doesn't swing
    float angle_ = 0, from_ = 0;
};

}  // namespace pelagor
