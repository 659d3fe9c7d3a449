// On the model of a shot whose parts spread: how far they are from its middle, by the seconds since it began.
#pragma once
#include "engine/motion/easing.h"
#include "engine/objects/component.h"

#include <limits>

namespace pelagor {

class ApplyShootMotion_Fire_involve : public Component {
public:
    Curve animationCurve;
    float animCurv_max_time = std::numeric_limits<float>::infinity();  // from then on they keep their distance
    float _time_ratio = 1;
    static const Fields fields;

    float Get_evaluation_val(float ratio, float time) const {
        return valueAt(animationCurve, std::min(animCurv_max_time, _time_ratio * time)) * ratio;
    }
};

}  // namespace pelagor
