/*
 * Collects what skills change at a number and applies the sum to it. Amounts and ratios add up
 * separately, value by value, so several lists can build on the same modifiers.
 */
#include "config/heroes/attribute_modifier.h"

#include "base/numbers.h"

namespace pelagor {

// What isn't an amount counts as a ratio here, though elsewhere only percentages do.
static bool isAmount(const TypedValueParams& entry) { return entry.Value.TypeCode == TypedValue::Amount; }

float AttributeModifier::Apply(const AttributeModifier* modifier, float value, float ratioBase, float min, float max) {
    // With Ratio 10, Flat 5 and a base of 200, a value of 200 becomes 225. The limits hold even
    // without a modifier.
    if (modifier) value += modifier->Delta(ratioBase);
    if (value < min) value = min;
    return value > max ? max : value;
}

void AttributeModifier::Add(const TypedValueParams& entry) {
    auto& part = isAmount(entry) ? Flat : Ratio;
    part = part.value_or(0) + entry.Value.Value;
}

void AttributeModifier::AddCode(const TypedValueParams& entry) {
    if (isAmount(entry)) Codes.insert(saturate<int>(entry.Value.Value));
}

void TypedValueGroupList::accumulate(const TypedValueList& values,
                                     void (AttributeModifier::*add)(const TypedValueParams&)) {
    // Only grows: a shorter list leaves the further modifiers as they were.
    if (size() < values.size()) resize(values.size());
    for (std::size_t i = 0; i < values.size(); ++i) {
        AttributeModifier& modifier = (*this)[i];
        (modifier.*add)(values[i]);
    }
}

}  // namespace pelagor
