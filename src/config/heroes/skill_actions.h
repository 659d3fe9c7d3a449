// The small language of skills: what a skill does to those it reaches, and how they look under it.
#pragma once
#include "config/reading/typed_value.h"

#include <array>

namespace pelagor {

enum class SkillEffectStackMode { Stack, NoStack };

// One action: "@14=-120,0.3,3000" or, without stacking and with the skill's second script value, "@6:1=^2".
struct SkillEffectSpec {
    int ActionCode = 0;
    SkillEffectStackMode StackMode = SkillEffectStackMode::Stack;
    TypedValueList Values;

    static std::optional<SkillEffectSpec> Parse(std::string_view text, std::span<const float> scriptValues);
};

// Several actions, with ';' between them. Of two with the same code, the later one counts.
class SkillEffectSpecs : public std::vector<SkillEffectSpec> {
public:
    SkillEffectSpecs() = default;
    SkillEffectSpecs(std::string_view text, std::span<const float> scriptValues);
    const SkillEffectSpec* Find(int actionCode) const;
    void ResolveScriptValues(std::span<const float> scriptValues);
    bool IsBroken() const { return isBroken_; }  // some of them can't be read

private:
    bool isBroken_ = false;
};

enum class ENUM_SkillStatusEffectType {
    None_ = -1,
    EffectOrderedImage,  // above the head, beside others of its kind
    EffectImage,         // on the body
    BodyColor,
    DynamicImage,        // above the head
    BodyCenterEffectObject = 20,
    BodyGroundCenterEffectObject,
    BodyFootCenterEffectObject
};

// How a role looks while a skill holds it: "0:icon_a,1.5", "1:image,0,1,0,2" with shift and scale,
// "2:1,0,0,1" a red tint.
struct SkillStatusEffect {
    ENUM_SkillStatusEffectType StatusEffectType = ENUM_SkillStatusEffectType::None_;
    int ID = -1;  // the same for all that show the same image or colour; -1 shows nothing
    std::string ImageName;
    float Scale = 1;
    std::array<float, 3> Shift{};
    int Code = 0;  // of a dynamic image
    std::array<float, 4> Color{1, 1, 1, 1};

    void SetupData(std::string_view text);
};

}  // namespace pelagor
