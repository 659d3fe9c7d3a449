// Through this a role is seen, heard and felt: its effects, its sounds, its shots and its skills. A battle has one; so has a
// screen that shows a skill.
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
    explicit BattleFactoryHub(BattleContext& context) : Skills(context), Shots(context), Effects(context), Sounds(context) {}

    BattleSkillSystem Skills;
    BattleProjectileSystem Shots;
    BattleEffectSystem Effects;
    ThrottledBattleSoundQueue Sounds;

    void PlayActionEffects(const RoleActionTable& table, int code, IRole& role);
    void PlayHitEffects(const RoleActionTable& table, int code, IRole& role);
    void PlayActionSound(const RoleActionTable& table, int code, IRole& role);
    void PlayHitSound(const RoleActionTable& table, int code, IRole& role);
    void ApplyActionRow(const RoleActionTable& table, int code, IRole& caster, IRole& target);  // the shots of an attack; nothing with a dead role
    void LaunchSkill(int code, SkillTargetSelector& selector, IRole& target);                   // with all its shots

    void Update();   // skills, shots, effects, sounds
    void Release();
};

}  // namespace pelagor
