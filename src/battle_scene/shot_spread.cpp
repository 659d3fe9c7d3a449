/*
 * Lists the curve, time limit and time factor as the component's fields.
 */
#include "battle_scene/shot_spread.h"

namespace pelagor {

const Fields ApplyShootMotion_Fire_involve::fields{
    FIELDS(ApplyShootMotion_Fire_involve, animationCurve, animCurv_max_time, _time_ratio)};

}  // namespace pelagor
