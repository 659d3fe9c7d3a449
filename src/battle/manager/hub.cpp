/*
 * Turns the rows of a role's action table into effects, sounds and shots. Each call walks the rows
 * of one action code and hands their chains to the systems that the hub owns. Launching a skill
 * also makes the skill object, sends it along with the shots, registers it and marks the selector
 * as used.
 */
#include "battle/manager/hub.h"

#include "battle/role.h"
#include "battle/skill/skill_set.h"

namespace pelagor {

namespace {

// A code without entries does nothing, so the callers below don't check for it.
template <class F> void eachEntry(const RoleActionTable& table, int code, F use) {
    if (auto* entries = table.Entries(code))
        for (auto& entry : *entries) use(entry);
}

ShotNodes shotOf(const SkillActionNodeTable& entry) {
    return {.Flight = entry.GetChain(ActionSection::Motion),
            .HitEffect = entry.GetChain(ActionSection::HitEffect),
            .HitSound = entry.GetChain(ActionSection::HitSound)};
}

}  // namespace

void BattleFactoryHub::PlayAction(const RoleActionTable& table, int code, IRole& role) {
    eachEntry(table, code, [&](auto& entry) {
        Effects.ApplyEffect(entry.GetChain(ActionSection::Effect), role);
        Sounds.Play(entry.GetChain(ActionSection::Sound), role);
    });
}

void BattleFactoryHub::PlayHit(const RoleActionTable& table, int code, IRole& role) {
    eachEntry(table, code, [&](auto& entry) {
        Effects.ApplyEffect(entry.GetChain(ActionSection::HitEffect), role);
        Sounds.Play(entry.GetChain(ActionSection::HitSound), role);
    });
}

void BattleFactoryHub::ApplyActionRow(const RoleActionTable& table, int code, IRole& caster, IRole& target) {
    if (caster.Life.IsDead || target.Life.IsDead) return;
    // These shots carry no skill, hence the nullptr.
    eachEntry(table, code, [&](auto& entry) { Shots.Launch(shotOf(entry), nullptr, caster, target); });
}

void BattleFactoryHub::LaunchSkill(SkillTargetSelector& selector, IRole& target) {
    auto& table = selector.Model.ActionTable;
    // Leaving here makes no skill and doesn't mark the selector.
    if (!table.Has(Action::LaunchSkill)) return;

    auto& caster = selector.Owner;
    auto* skill = caster.Context.Make<ISkill>(caster.Context, selector.SkillData, &caster, selector.Level);
    // The shots of one launch share this skill object.
    eachEntry(table, Action::LaunchSkill, [&](auto& entry) { Shots.Launch(shotOf(entry), skill, caster, target); });
    Skills.AddSkill(*skill);
    selector.MarkUsed();
}

void BattleFactoryHub::Update() {
    Skills.Update();
    // Shots was built with Effects and Sounds, so what it starts there is updated in the same
    // frame.
    Shots.Update();
    Effects.Update();
    Sounds.Update();
}

void BattleFactoryHub::Release() {
    Skills.Release();
    Shots.Release();
    Effects.Release();
    Sounds.Release();
}

}  // namespace pelagor
