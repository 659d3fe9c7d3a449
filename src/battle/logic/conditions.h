// What conditions in the tables can ask while a battle runs. conditions.cpp has the commands of each family.
#pragma once
#include "config/battle/conditions.h"

#include <optional>

namespace pelagor {

class IFightCard;
class IPelagorBattleSystemManager;
class IRole;

// For waves; unknown commands hold.
ConditionJudge BattleJudge(const IPelagorBattleSystemManager& battle);
// For the battle AI: its camp, and the card that it thinks of.
ConditionJudge AiJudge(const IPelagorBattleSystemManager& battle, int camp, const IFightCard* card);
// For skills that wait for an event.
ConditionJudge SkillJudge(int event, const IRole* about, std::optional<int> number);

}  // namespace pelagor
