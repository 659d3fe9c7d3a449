/*
 * Parses the short texts that describe what skills do. One form is a list of effect specs, each
 * with an action code, an optional stack mode and values; the other is a single status effect,
 * whose type decides how the items behind it are read. Misfits don't throw: a list of specs
 * remembers that it is broken, and a status effect takes over its items only if all that were
 * asked for fit.
 */
#include "config/heroes/skill_actions.h"

#include "base/numbers.h"
#include "base/text.h"

#include <algorithm>
#include <functional>

namespace pelagor {

// "@12:1=5,10" gives code 12, NoStack and two values. The sections must come in this order, but
// the mode and the values may be missing, as in "@12=5".
std::optional<SkillEffectSpec> SkillEffectSpec::Parse(std::string_view text, std::span<const float> scriptValues) {
    auto section = [&](char mark) -> std::optional<std::string_view> {
        if (!text.starts_with(mark)) return {};
        // The search starts behind the opening mark, which would otherwise be found at once.
        // Without another mark, the section runs to the end.
        auto end = std::min(text.find_first_of("@:=", 1), text.size());
        auto content = text.substr(1, end - 1);
        text.remove_prefix(end);
        return content;
    };

    auto code = section('@');
    if (!code) return {};
    // An unreadable code becomes 0, which SkillEffectSpecs counts as broken.
    SkillEffectSpec spec{parseNumber<int>(trim(*code)).value_or(0)};

    auto mode = section(':');
    if (mode && parseNumber<int>(trim(*mode)) == 1) spec.StackMode = SkillEffectStackMode::NoStack;

    if (auto values = section('='))
        for (auto& value : split(*values, ",")) spec.Values.push_back(TypedValueParams::Parse(value, scriptValues));
    return spec;
}

SkillEffectSpecs::SkillEffectSpecs(std::string_view text, std::span<const float> scriptValues) {
    for (auto& item : split(text, ";")) {
        auto spec = SkillEffectSpec::Parse(item, scriptValues);
        bool hasCode = spec && spec->ActionCode != 0;
        // Empty items, as after a final ";", are no error. A spec with code 0 marks the list as
        // broken but is still kept.
        if (!item.empty() && !hasCode) isBroken_ = true;
        if (!spec) continue;

        auto before = std::ranges::find(*this, spec->ActionCode, &SkillEffectSpec::ActionCode);
        // The later spec wins but takes the earlier one's place: "@1=5;@2=3;@1=7" gives code 1
        // with 7, then code 2 with 3.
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

using enum ENUM_SkillStatusEffectType;

namespace {

bool isStatusEffect(int type) {
    bool isPlain = type >= int(EffectOrderedImage) && type <= int(DynamicImage);
    bool isObject = type >= int(BodyCenterEffectObject) && type <= int(BodyFootCenterEffectObject);
    return isPlain || isObject;
}

// What stands behind the type of a status effect: "image,0,1,0,2".
class Items {
public:
    explicit Items(std::string_view text) : items_(split(text, ",")) {}

    std::string name() {
        // A number in first place means that the name was left out.
        bool isNumber = parseNumber<float>(trim(items_[0])).has_value();
        if (isNumber) allFit_ = false;
        return items_[0];
    }

    float number(std::size_t place) {
        auto value = place < items_.size() ? parseNumber<float>(trim(items_[place])) : std::nullopt;
        if (!value) allFit_ = false;
        return value.value_or(0);
    }

    // The default is only for an item that is missing at the end. One that is there but unreadable
    // still counts as a misfit.
    float number(std::size_t place, float unlessGiven) { return place < items_.size() ? number(place) : unlessGiven; }

    bool allFit() const { return allFit_; }  // those that have been asked for

private:
    std::vector<std::string> items_;
    bool allFit_ = true;
};

// Equal looks get equal ids within one run of the program. std::hash promises no more than that,
// so don't store these ids or send them elsewhere.
int idOf(std::string_view look) { return int(std::hash<std::string_view>()(look)); }

SkillStatusEffect readTint(Items& items) {
    SkillStatusEffect effect{BodyColor};
    effect.Color = {items.number(0), items.number(1), items.number(2), items.number(3)};
    effect.ID = idOf({reinterpret_cast<const char*>(effect.Color.data()), sizeof effect.Color});
    return effect;
}

SkillStatusEffect readImage(ENUM_SkillStatusEffectType type, Items& items) {
    SkillStatusEffect effect{type};
    effect.ImageName = items.name();
    // Only the name counts, so effects with the same image share an id even if scale or shift
    // differ.
    effect.ID = idOf(effect.ImageName);

    if (type == EffectOrderedImage) {
        effect.Scale = items.number(1, 1);
    } else if (type == DynamicImage) {
        effect.Code = saturate<int>(items.number(1, 0));
        effect.Scale = items.number(2, 1);
    } else {
        // "image,0,1,0,2" is a shift of 0, 1, 0 and a scale of 2. Here all four numbers are
        // required.
        effect.Shift = {items.number(1), items.number(2), items.number(3)};
        effect.Scale = items.number(4);
    }
    return effect;
}

}  // namespace

void SkillStatusEffect::SetupData(std::string_view text) {
    auto parts = split(text, ":");
    auto type = parts.size() < 2 ? std::nullopt : parseNumber<int>(trim(parts[0]));
    if (!type) return;
    if (isStatusEffect(*type)) StatusEffectType = ENUM_SkillStatusEffectType(*type);
    if (StatusEffectType == None_) return;

    Items items(parts[1]);
    auto read = StatusEffectType == BodyColor ? readTint(items) : readImage(StatusEffectType, items);
    // allFit() means something only after reading, since items are checked as they are asked for.
    // If one doesn't fit, the values read are dropped and just the type set above remains.
    if (items.allFit()) *this = read;
}

}  // namespace pelagor
