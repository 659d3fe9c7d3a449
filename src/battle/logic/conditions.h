// What conditions in the tables can ask while a battle runs. conditions.cpp has the commands of each family.
#pragma once
#include "config/battle/conditions.h"

#include <optional>

namespace pelagor {

class IFightCard;
class IPelagorBattleSystemManager;
class IRole;

ConditionJudge battleJudge(const IPelagorBattleSystemManager& battle);                                // for waves; unknown commands hold
ConditionJudge aiJudge(const IPelagorBattleSystemManager& battle, int camp, const IFightCard* card);  // for the battle AI: its camp, and the card that it thinks of
ConditionJudge skillJudge(int event, const IRole* about, std::optional<int> number);                  // for skills that wait for an event

}  // namespace pelagor
