// What conditions in the tables can ask while a battle runs. conditions.cpp has the commands of each family.
#pragma once
#include "config/battle/conditions.h"

#include <optional>

namespace pelagor {

class IFightCard;
class IPelagorBattleSystemManager;
class IRole;

// Judges the conditions of waves. Commands that it doesn't know hold.
ConditionJudge BattleJudge(const IPelagorBattleSystemManager& battle);
// Judges the conditions by which the battle AI of `camp` acts: those of `card`, or without one, all others.
ConditionJudge AiJudge(const IPelagorBattleSystemManager& battle, int camp, const IFightCard* card);
// Judges the conditions of skills that wait for `event`.
ConditionJudge SkillJudge(int event, const IRole* about, std::optional<int> number);

}  // namespace pelagor
