#include "config/reading/typed_value.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/fixed_texts.h"

namespace pelagor {

float TypedValue::ResolveClamped(float addend, float base, float min, float max) const {
    float value = Resolve(base) + addend;
    if (value < min) value = min;
    return value > max ? max : value;
}

std::string TypedValue::Text() const { return numberText(Value) + (TypeCode == 0 ? "%" : ""); }

TypedValueParams TypedValueParams::Parse(std::string_view text, std::span<const float> scriptValues) {
    std::string number(trim(text));
    TypedValueParams params{-1, {std::erase(number, PercentageMark) ? 0 : 1, 0}};
    if (number.starts_with('^')) {
        auto place = parseNumber<float>(std::string_view(number).substr(1)).value_or(0);
        if (place >= 1 && place < float(scriptValues.size() + 1)) {
            params.ScriptIndex = int(place) - 1;
            params.Value.Value = scriptValues[std::size_t(params.ScriptIndex)];
        }
    } else {
        params.Value.Value = parseNumber<float>(number).value_or(0);
    }
    return params;
}

void TypedValueList::BindParameters(std::span<const float> scriptValues) {
    for (auto& [index, value] : *this)
        if (index >= 0) value.Value = std::size_t(index) < scriptValues.size() ? scriptValues[std::size_t(index)] : 0;
}

void TypedValueTable::Add(int code, TypedValue value) {
    Sum& sum = sums_[code];
    (value.TypeCode == 0 ? sum.percentage : sum.amount) += value.Value;
}

float TypedValueTable::ValueOf(int code, float base) const {
    auto sum = sums_.find(code);
    if (sum == sums_.end()) return 0;
    return sum->second.amount + TypedValue{0, sum->second.percentage}.Resolve(base);
}

}  // namespace pelagor
