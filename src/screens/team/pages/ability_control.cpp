/*
 * Turns a hero's values into distances from the centre, one for each corner, and hands them to the
 * polygons below this object. SetData pairs values with AbilityMaxTypes by position and ignores
 * what is left over on either side.
 */
#include "screens/team/pages/ability_control.h"

#include "ui/parts/strength_chart.h"

#include <algorithm>
#include <cmath>

namespace pelagor {

const Fields MonoUI_AbilityControl::DataUI_AbilityMaxType::fields{FIELDS(DataUI_AbilityMaxType, ValueType, MaxValue)};
const Fields MonoUI_AbilityControl::fields{
    FIELDS(MonoUI_AbilityControl, MaxRadius, PowValue, LineWidth, AbilityMaxTypes)};

float MonoUI_AbilityControl::radius(float value, const DataUI_AbilityMaxType& scale) const {
    if (value == 0) value = 1;
    if (scale.ValueType == DataUI_AbilityMaxType::Plain) return value * MaxRadius;
    if (scale.ValueType != DataUI_AbilityMaxType::Logarithmic) return 0;

    // With MaxValue 1000 a value of 10 gives 1/3. Values up to 1 give 0, the centre, and those
    // above MaxValue are cut to 1. MaxValue must be greater than 1, or the divisor isn't positive.
    float part = std::log(std::max(value, 1.0f)) / std::log(scale.MaxValue);
    return MaxRadius * std::pow(std::min(part, 1.0f), PowValue);
}

// The polygons lie on each other, and each one leaves a line of the one behind it.
void MonoUI_AbilityControl::SetData(const std::vector<float>& values) {
    std::vector<float> corners;
    size_t count = std::min(values.size(), AbilityMaxTypes.size());
    for (size_t i = 0; i < count; ++i) corners.push_back(radius(values[i], AbilityMaxTypes[i]));

    for (auto& polygon : allBelow<CanvansPolygon>(object())) {
        polygon->SetPolygon(corners);
        // Shrinks the corners for the next polygon only: with a LineWidth of 2, a corner at 50 is
        // followed by 48 and 46, and none goes below 0.
        for (float& corner : corners) corner = std::max(corner - LineWidth, 0.0f);
    }
}

}  // namespace pelagor
