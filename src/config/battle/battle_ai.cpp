/*
 * Builds a troop's dispatch conditions from its table row, parsing each expression once at setup.
 */
#include "config/battle/battle_ai.h"

#include "config/reading/code_table_load.h"

#include <algorithm>

namespace pelagor {

template class CodeTable<AITroop_XML, AITroop>;

void AITroop::SetupData(const AITroop_XML& row) {
    using Condition = BooleanExpressionParser;
    *this = {};
    // The troop has been reset by now, so a row without cards leaves it empty, even without its
    // code.
    if (!row.AICards) return;

    Code = row.Index;
    TowerCannonCondition = Condition(row.TowerCannonCondition);
    SupplyShipCondition = Condition(row.SupplyShipCondition);
    CommonDispatchCondition = Condition(row.CommonDispatchCondition);

    for (auto& card : *row.AICards) {
        // If a card is listed twice, its first conditions count.
        bool isKnown = std::ranges::find(CardConditions, card.Index, &AICardCondition::Code) != CardConditions.end();
        if (isKnown) continue;
        CardConditions.push_back(
            {card.Index, Condition(card.DispatchCondition), Condition(card.AbortDispatchCondition)});
    }
}

}  // namespace pelagor
