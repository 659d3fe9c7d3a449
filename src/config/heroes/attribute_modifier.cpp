#include "config/heroes/attribute_modifier.h"

#include "base/numbers.h"

namespace pelagor {

constexpr int amount = 1;  // every other kind counts as a ratio here, though elsewhere only kind 0 is one

float AttributeModifier::Apply(const AttributeModifier* modifier, float value, float ratioBase, float min, float max) {
    if (modifier) value += modifier->Delta(ratioBase);
    if (value < min) value = min;
    return value > max ? max : value;
}

void AttributeModifier::Add(const TypedValueParams& entry) {
    auto& part = entry.Value.TypeCode == amount ? Flat : Ratio;
    part = part.value_or(0) + entry.Value.Value;
}

void AttributeModifier::AddCode(const TypedValueParams& entry) {
    if (entry.Value.TypeCode == amount) Codes.insert(saturate<int>(entry.Value.Value));
}

void TypedValueGroupList::accumulate(const TypedValueList& values, void (AttributeModifier::*add)(const TypedValueParams&)) {
    if (size() < values.size()) resize(values.size());
    for (std::size_t i = 0; i < values.size(); ++i) ((*this)[i].*add)(values[i]);
}

}  // namespace pelagor
