// Something that a skill goes on doing to a role, in the role's own turn:
//
//     role.PushTimedEffect(*context.Make<TimedEffectBase>(skill, [](IRole& role) { … return goesOn; }));
#pragma once
#include "battle/skill/skill.h"

#include <functional>

namespace pelagor {

class TimedEffectBase : public BattleObject {
public:
    using Step = std::function<bool(IRole& owner)>;  // false: that was all
    TimedEffectBase(const ISkill& skill, Step step) : SkillInstance(skill.InstanceID), Update(std::move(step)) {}

    const int SkillInstance;                         // when that skill leaves the role, this ends, too
    const Step Update;
};

}  // namespace pelagor
