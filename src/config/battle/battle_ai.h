// The rules by which the battle AI plays its side. They never change, so all battles share them.
#pragma once
#include "config/battle/conditions.h"
#include "config/reading/code_table.h"
#include "config/reading/rows.h"

namespace pelagor {

// When to dispatch a fight card, and when to pass it over.
struct AICardCondition {
    enum Verdict { Undecided = -1, Dispatch, Abort };

    int Code = -1;
    BooleanExpressionParser DispatchCondition, AbortDispatchCondition;

    Verdict Status(const ConditionJudge& judge) const {
        if (DispatchCondition.Evaluate(judge)) return Dispatch;
        return AbortDispatchCondition.Evaluate(judge) ? Abort : Undecided;
    }
};

struct AITroop {
    int Code = -1;  // stays so in a troop without a list of cards
    BooleanExpressionParser TowerCannonCondition, SupplyShipCondition, CommonDispatchCondition;
    std::vector<AICardCondition> CardConditions;  // one a card

    void SetupData(const AITroop_XML& row);
};

class BattleAITroopTable : public CodeTable<AITroop_XML, AITroop> {
public:
    BattleAITroopTable() : CodeTable("ai_troops", {.NeedsList = true}) {}
    auto GetTroop(int code) const { return Get(code); }
};

}  // namespace pelagor
