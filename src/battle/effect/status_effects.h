// How a role looks while skills hold it: signs above its head, images on its body, a tint.
// Several skills can share one of these. The role's view keeps the table, and draws what it is asked for:
//
//     void ShowSkillStatusEffects(const ISkill& skill) override { looks_.Add(skill, *role_.BodyProxy); }
#pragma once
#include "battle/body.h"
#include "config/heroes/skill_actions.h"

namespace pelagor {

class ISkill;

// One sign or image. It disappears with this object.
class IUI_SkillStatusEffectImage {
public:
    virtual ~IUI_SkillStatusEffectImage() = default;
    virtual void UpdatePosition(Vec3 position, int order) = 0;  // signs in a row count from 0, others are always 0
};

class IStatusEffectView {
public:
    virtual ~IStatusEffectView() = default;
    // Images of a type named …EffectObject go with the body by themselves. None when the image is missing.
    virtual std::unique_ptr<IUI_SkillStatusEffectImage> ShowStatusEffect(const SkillStatusEffect& effect,
                                                                         Vec3 position) = 0;
    virtual void TintBody(Color color) = 0;
};

class SkillStatusEffectTable {
public:
    explicit SkillStatusEffectTable(IStatusEffectView& view) : view_(view) {}

    void Add(const ISkill& skill, const BattleTransformProxy& body);
    void Remove(const ISkill& skill);
    void UpdatePositions(const BattleTransformProxy& body);     // once a frame
    void Clear();

private:
    struct Look {
        SkillStatusEffect effect;
        std::unique_ptr<IUI_SkillStatusEffectImage> image;
        std::vector<int> holders;                               // skills, by instance
    };

    Look& lookOf(const SkillStatusEffect& effect, const BattleTransformProxy& body);
    void tint();

    IStatusEffectView& view_;
    std::vector<Look> looks_;
};

}  // namespace pelagor
