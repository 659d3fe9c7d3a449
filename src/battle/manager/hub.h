// All that roles send into the world: effects, sounds, shots and skills.
// A battle has one hub, and so has a screen that shows a skill.
#pragma once
#include "battle/effect/effects.h"
#include "battle/effect/shots.h"
#include "battle/effect/sounds.h"
#include "battle/skill/skill.h"

namespace pelagor {

class RoleActionTable;
class SkillTargetSelector;

class BattleFactoryHub {
public:
    explicit BattleFactoryHub(BattleContext& context)
        : Skills(context), Effects(context), Sounds(context), Shots(context, Effects, Sounds) {}

    BattleSkillSystem Skills;
    BattleEffectSystem Effects;
    ThrottledBattleSoundQueue Sounds;
    BattleProjectileSystem Shots;

    // Begins the effects and sounds of the role's action, or those of its hit.
    void PlayAction(const RoleActionTable& table, int code, IRole& role);
    void PlayHit(const RoleActionTable& table, int code, IRole& role);
    // Fires the shots of that action, unless caster or target is dead.
    void ApplyActionRow(const RoleActionTable& table, int code, IRole& caster, IRole& target);
    void LaunchSkill(SkillTargetSelector& selector, IRole& target);  // with all its shots

    void Update();
    void Release();
};

}  // namespace pelagor
