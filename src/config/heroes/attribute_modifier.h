// What skills change at one number of a role: an amount, a share of a base, or a set of codes.
// A skill's action brings one for each of its values.
#pragma once
#include "config/reading/typed_value.h"

#include <set>

namespace pelagor {

struct AttributeModifier {
    std::optional<float> Flat, Ratio;  // none until something is added; the ratio is in percent
    std::set<int> Codes;

    float Delta(float base) const { return Ratio.value_or(0) / 100 * base + Flat.value_or(0); }
    // The value with the modifier's change, if there is one, kept between the limits. NaN is no limit.
    static float Apply(const AttributeModifier* modifier, float value, float ratioBase, float min, float max);

    void Add(const TypedValueParams& entry);
    void AddCode(const TypedValueParams& entry);  // only an amount can be a code
};

struct TypedValueGroupList : std::vector<AttributeModifier> {
    void BuildAmounts(const TypedValueList& values) {
        clear();
        AccumulateAmounts(values);
    }
    void BuildCodes(const TypedValueList& values) {
        clear();
        AccumulateCodes(values);
    }
    void AccumulateAmounts(const TypedValueList& values) { accumulate(values, &AttributeModifier::Add); }
    void AccumulateCodes(const TypedValueList& values) { accumulate(values, &AttributeModifier::AddCode); }
    const AttributeModifier* ModifierAt(int index) const {
        return index >= 0 && std::size_t(index) < size() ? &(*this)[std::size_t(index)] : nullptr;
    }

private:
    void accumulate(const TypedValueList& values, void (AttributeModifier::*add)(const TypedValueParams&));
};

}  // namespace pelagor
