#include "battle/effect/effects.h"

#include "battle/role.h"
#include "config/heroes/action_nodes.h"

namespace pelagor {

IEffect::IEffect(IRole& target, const SkillActionNode& node, bool isHead) : Target(target), Node(node), IsHead(isHead) {
    if (float time = node.Param(NodeParam::Duration); time > 0) endsAt_ = target.Context.Clock.After(time);
}

bool IEffect::EndsWithAction() const { return Node.Flag(NodeParam::EndsWithAction); }
bool IEffect::IsOver() const { return endsAt_ && Target.Context.Clock.Passed(*endsAt_); }

void IEffect::Finish() {
    isFinished_ = true;
    View.reset();
}

void BattleEffectSystem::ApplyEffect(const SkillActionNode* node, IRole& role, std::optional<Vec3> at) {
    if (!node) return;
    begin(*node, role, at, true);
    for (auto& child : node->Children) begin(child, role, {}, false);
}

void BattleEffectSystem::begin(const SkillActionNode& node, IRole& role, std::optional<Vec3> at, bool isHead) {
    auto* effect = context_.Make<IEffect>(role, node, isHead);
    effect->View = context_.Views.CreateEffectView(*effect, at);
    role.AddEffect(*effect);
    live_.add(*effect);
}

void BattleEffectSystem::Update() {
    live_.each([&](IEffect& effect) {
        if (!effect.IsFinished() && effect.IsOver()) {
            if (effect.IsHead) ApplyEffect(effect.Node.Next, effect.Target);
            effect.Finish();
        }
        if (effect.IsFinished()) {
            effect.Target.RemoveEffect(effect);
            live_.remove(effect);
            context_.Retire(&effect);
        } else if (effect.View && effect.Target.BodyProxy) {
            effect.View->Update(*effect.Target.BodyProxy);
        }
    });
}

void BattleEffectSystem::Release() {
    live_.each([&](IEffect& effect) {
        effect.Finish();
        effect.Target.RemoveEffect(effect);
        context_.Retire(&effect);
    });
    live_.clear();
}

}  // namespace pelagor
