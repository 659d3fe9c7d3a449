/*
 * Gives each effect its deadline and its view, and moves the view along with the role's body.
 * Finishing drops the view at once, while the effect itself stays readable until the frame ends.
 */
#include "battle/effect/effects.h"

#include "battle/role.h"
#include "config/heroes/action_nodes.h"

namespace pelagor {

bool IEffect::EndsWithAction() const { return Node.Flag(NodeParam::EndsWithAction); }

void IEffect::Update() {
    if (View && Target.BodyProxy) View->Update(*Target.BodyProxy);
}

void IEffect::Finish() {
    RoleActionNodeLink::Finish();
    View.reset();
}

RoleActionNodeLink& BattleEffectSystem::begin(const SkillActionNode& node, IRole& role, std::optional<Vec3> at,
                                              bool isHead) {
    // Stays empty unless the duration is above 0, and then IsOver never becomes true. With 2
    // seconds at clock 10, the effect is over after 12.
    std::optional<double> endsAt;
    float duration = node.Param(NodeParam::Duration);
    if (duration > 0) endsAt = context_.Clock.After(duration);

    auto* effect = context_.Make<IEffect>(role, node, isHead, endsAt);
    effect->View = context_.Views.CreateEffectView(*effect, at);
    return *effect;
}

}  // namespace pelagor
