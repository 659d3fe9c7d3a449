/*
 * Turns the status effects of skills into looks on a role and keeps track of who needs them. Add()
 * finds or creates one look per effect ID and enters the skill among its holders; Remove() takes
 * the skill out and drops a look with its last holder. An image lives in its look, while the tint
 * is worked out anew from the whole table.
 */
#include "battle/effect/status_effects.h"

#include "battle/skill/skill.h"

#include <algorithm>

namespace pelagor {

using enum ENUM_SkillStatusEffectType;

static Vec3 placeOf(ENUM_SkillStatusEffectType type, const BattleTransformProxy& body) {
    switch (type) {
        case EffectOrderedImage:
        case DynamicImage: return body.Top() + Vec3(0, 1, 0);
        case BodyGroundCenterEffectObject: return {body.Center().x, 0, body.Center().z};
        case BodyFootCenterEffectObject: return body.Position;
        default: return body.Center();
    }
}

SkillStatusEffectTable::Look& SkillStatusEffectTable::lookOf(const SkillStatusEffect& effect,
                                                             const BattleTransformProxy& body) {
    auto look = std::ranges::find(looks_, effect.ID, [](auto& look) { return look.effect.ID; });
    if (look != looks_.end()) return *look;

    looks_.push_back({effect, nullptr, {}});
    auto& added = looks_.back();
    // The look has to be in the table by now, because tint() reads the colours from there.
    if (effect.StatusEffectType == BodyColor) tint();
    else added.image = view_.ShowStatusEffect(effect, placeOf(effect.StatusEffectType, body));
    return added;
}

void SkillStatusEffectTable::Add(const ISkill& skill, const BattleTransformProxy& body) {
    constexpr int none = -1;
    for (auto& effect : skill.DataSkill().StatusEffects) {
        if (effect.ID == none) continue;
        auto& holders = lookOf(effect, body).holders;
        bool isHolder = std::ranges::find(holders, skill.InstanceID) != holders.end();
        if (!isHolder) holders.push_back(skill.InstanceID);
    }
}

void SkillStatusEffectTable::Remove(const ISkill& skill) {
    bool hadTint = false;
    std::erase_if(looks_, [&](Look& look) {
        // If skills 7 and 9 share a look, removing 7 leaves it to 9, and removing 9 then ends it.
        // A skill that isn't a holder erases nothing, so the look stays.
        bool isLast = std::erase(look.holders, skill.InstanceID) && look.holders.empty();
        hadTint = hadTint || (isLast && look.effect.StatusEffectType == BodyColor);
        return isLast;
    });
    // This has to follow the erasing, or the colour that just left would still count.
    if (hadTint) tint();
}

// Of several tints the last one counts.
void SkillStatusEffectTable::tint() {
    // With no tint left in the table, the view gets this default colour.
    Color color;
    for (auto& look : looks_) {
        if (look.effect.StatusEffectType != BodyColor) continue;
        auto& [r, g, b, a] = look.effect.Color;
        color = {r, g, b, a};
    }
    view_.TintBody(color);
}

void SkillStatusEffectTable::UpdatePositions(const BattleTransformProxy& body) {
    int order = 0;
    for (auto& [effect, image, holders] : looks_) {
        auto type = effect.StatusEffectType;
        // Only signs in the row use up a place: with a sign, a dynamic image and another sign, the
        // signs get 0 and 1. A sign whose image is missing still takes its place.
        int place = type == EffectOrderedImage ? order++ : 0;
        if (image && type <= DynamicImage) image->UpdatePosition(placeOf(type, body), place);
    }
}

void SkillStatusEffectTable::Clear() {
    looks_.clear();
    tint();
}

}  // namespace pelagor
