// What can happen to a role that its skills may wait for. Conditions in the tables name them by number: "@5 < 50%".
#pragma once

namespace pelagor::SkillEvent {

enum : int {
    BeforeAttack, AttackHits, Damaged, Spawned, Dying, HPChanged, AttackEnds, Burst, NoDamage, Shock, Attacked,
    Attack1, Attack2, Attack3, Killed, AttackDone, AfterDamage, TowerHPChanged, NewSkillGroup, HasKilled, TargetNear,
    Button = 100  // the player's: the tower's cannon, a soul stone
};

}  // namespace pelagor::SkillEvent
