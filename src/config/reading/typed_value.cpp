/*
 * Parses numbers with units and calculates with them. Parse yields a value and, for a script
 * reference, its place, which BindParameters later uses to refresh the value. TypedValueTable sums
 * amounts and percentages apart for each code and applies the percentage when it is asked with a
 * base.
 */
#include "config/reading/typed_value.h"

#include "base/json.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/fixed_texts.h"

namespace pelagor {

float TypedValue::ResolveClamped(float addend, float base, float min, float max) const {
    float value = Resolve(base) + addend;
    // A comparison with NaN is false, so a NaN limit leaves its side open. If min exceeds max, max
    // wins.
    if (value < min) value = min;
    return value > max ? max : value;
}

std::string TypedValue::Text() const { return numberText(Value) + (TypeCode == Percentage ? "%" : ""); }

// With script values 10 and 30, "^2" gives ScriptIndex 1 and Value 30. The percentage mark is
// erased first, wherever it stands, so it can go with a reference too.
TypedValueParams TypedValueParams::Parse(std::string_view text, std::span<const float> scriptValues) {
    std::string number(trim(text));
    bool isPercentage = std::erase(number, PercentageMark) > 0;
    TypedValueParams params{-1, {isPercentage ? TypedValue::Percentage : TypedValue::Amount, 0}};
    if (!number.starts_with('^')) {
        auto value = parseNumber<float>(number);
        // Empty text counts as 0 without a report; other text that is no number is reported and
        // also gives 0.
        if (!value && !number.empty()) tellMisfit(text);
        params.Value.Value = value.value_or(0);
        return params;
    }

    auto place = parseNumber<float>(std::string_view(number).substr(1)).value_or(0);  // from 1
    // The range is checked as a float, before the cast to int. With two script values, "^0" and
    // "^3" are misfits and keep index -1 and value 0.
    if (place >= 1 && place < float(scriptValues.size() + 1)) {
        params.ScriptIndex = int(place) - 1;
        params.Value.Value = scriptValues[std::size_t(params.ScriptIndex)];
    } else {
        tellMisfit(text);
    }
    return params;
}

void TypedValueList::BindParameters(std::span<const float> scriptValues) {
    for (auto& [index, value] : *this) {
        if (index < 0) continue;
        auto place = std::size_t(index);
        // A place beyond a shorter list falls to 0 instead of keeping its old value.
        value.Value = place < scriptValues.size() ? scriptValues[place] : 0;
    }
}

void TypedValueTable::Add(int code, TypedValue value) {
    Sum& sum = sums_[code];
    float& part = value.TypeCode == TypedValue::Percentage ? sum.percentage : sum.amount;
    part += value.Value;
}

float TypedValueTable::ValueOf(int code, float base) const {
    auto found = sums_.find(code);
    if (found == sums_.end()) return 0;

    auto& [amount, percentage] = found->second;
    // Percentages add up and don't compound: an amount of 5 with 10 and 20 percent on a base of
    // 200 gives 5 + 60 = 65.
    return amount + TypedValue{TypedValue::Percentage, percentage}.Resolve(base);
}

}  // namespace pelagor
