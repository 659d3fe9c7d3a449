// What conditions in the tables can ask of a battle. Each family has its table of commands in conditions.cpp.
#pragma once
#include "config/conditions.h"

namespace pelagor {

class IFightCard;
class IPelagorBattleSystemManager;
class IRole;

ConditionJudge battleJudge(const IPelagorBattleSystemManager& battle);                             // for waves
ConditionJudge aiJudge(const IPelagorBattleSystemManager& battle, int camp, const IFightCard* card);  // for the enemy's mind; the card that it thinks of
ConditionJudge skillJudge(int event, const IRole* about, std::optional<int> number);               // for skills that wait for something

}  // namespace pelagor
