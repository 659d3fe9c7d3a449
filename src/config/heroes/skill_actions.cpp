#include "config/heroes/skill_actions.h"

#include "base/numbers.h"
#include "base/text.h"

#include <algorithm>
#include <functional>

namespace pelagor {

std::optional<SkillEffectSpec> SkillEffectSpec::Parse(std::string_view text, std::span<const float> scriptValues) {
    auto section = [&](char mark) -> std::optional<std::string_view> {
        if (!text.starts_with(mark)) return {};
        auto end = std::min(text.find_first_of("@:=", 1), text.size());
        auto content = text.substr(1, end - 1);
        text.remove_prefix(end);
        return content;
    };
    auto code = section('@');
    if (!code) return {};
    SkillEffectSpec spec{parseNumber<int>(trim(*code)).value_or(0)};
    if (auto mode = section(':'); mode && parseNumber<int>(trim(*mode)) == 1) spec.StackMode = SkillEffectStackMode::NoStack;
    if (auto values = section('='))
        for (auto& value : split(*values, ",")) spec.Values.push_back(TypedValueParams::Parse(value, scriptValues));
    return spec;
}

SkillEffectSpecs::SkillEffectSpecs(std::string_view text, std::span<const float> scriptValues) {
    for (auto& item : split(text, ";")) {
        auto spec = SkillEffectSpec::Parse(item, scriptValues);
        isBroken_ |= !item.empty() && (!spec || !spec->ActionCode);
        if (!spec) continue;
        auto before = std::ranges::find(*this, spec->ActionCode, &SkillEffectSpec::ActionCode);
        if (before != end()) *before = std::move(*spec);
        else push_back(std::move(*spec));
    }
}

const SkillEffectSpec* SkillEffectSpecs::Find(int actionCode) const {
    auto spec = std::ranges::find(*this, actionCode, &SkillEffectSpec::ActionCode);
    return spec == end() ? nullptr : &*spec;
}

void SkillEffectSpecs::ResolveScriptValues(std::span<const float> scriptValues) {
    for (auto& spec : *this) spec.Values.BindParameters(scriptValues);
}

static int idOf(std::string_view look) { return int(std::hash<std::string_view>()(look)); }

void SkillStatusEffect::SetupData(std::string_view text) {
    using enum ENUM_SkillStatusEffectType;
    auto parts = split(text, ":");
    auto type = parts.size() < 2 ? std::nullopt : parseNumber<int>(trim(parts[0]));
    if (!type) return;
    auto isBetween = [&](auto first, auto last) { return *type >= int(first) && *type <= int(last); };
    if (isBetween(EffectOrderedImage, DynamicImage) || isBetween(BodyCenterEffectObject, BodyFootCenterEffectObject))
        StatusEffectType = ENUM_SkillStatusEffectType(*type);

    auto items = split(parts[1], ",");
    bool fits = true;
    auto number = [&](std::size_t i) {
        auto value = i < items.size() ? parseNumber<float>(trim(items[i])) : std::nullopt;
        fits = fits && value;
        return value.value_or(0);
    };
    auto numberIfGiven = [&](std::size_t i, float otherwise) { return i < items.size() ? number(i) : otherwise; };

    SkillStatusEffect read{StatusEffectType};
    if (StatusEffectType == BodyColor) {
        read.Color = {number(0), number(1), number(2), number(3)};
        read.ID = idOf({reinterpret_cast<const char*>(read.Color.data()), sizeof read.Color});
    } else {
        read.ImageName = items[0];
        fits = !parseNumber<float>(trim(items[0]));  // a name
        if (StatusEffectType == EffectOrderedImage) {
            read.Scale = numberIfGiven(1, 1);
        } else if (StatusEffectType == DynamicImage) {
            read.Code = saturate<int>(numberIfGiven(1, 0));
            read.Scale = numberIfGiven(2, 1);
        } else {
            read.Shift = {number(1), number(2), number(3)};
            read.Scale = number(4);
        }
        read.ID = idOf(read.ImageName);
    }
    if (fits && StatusEffectType != None_) *this = read;
}

}  // namespace pelagor
