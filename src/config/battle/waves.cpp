/*
 * Turns rows of the wave files into records and decides whether a wave's conditions allow it. A
 * group hands the condition table down to its waves, which keep pointers to what they find there,
 * so that table must be filled first. Where SetupData fills a list it appends, and so expects a
 * fresh record.
 */
#include "config/battle/waves.h"

#include "config/reading/code_table_load.h"
#include "core/code_text.h"

#include <algorithm>

namespace pelagor {

template class CodeTable<WaveCondition_XML, WaveConditionExpr>;
template class CodeTable<WaveMonsterGroup_XML, WaveMonsterList>;
template class CodeTable<WaveGroup_XML, WaveGroupRecord>;

void WaveMonsterRecord::SetupData(const WaveMonster_XML& row) {
    RoleCode = CodeDataToInt(row.RoleCode);
    Phase = row.Phase;
    Level = row.Level;
    SkillList.SetupData(row.SkillCollection);
    BeginningDelay = row.BeginningDelay;
    DispatchInterval = row.DispatchInterval;
    Quantity = row.Quantity;
}

void WaveMonsterList::SetupData(const WaveMonsterGroup_XML& row) {
    Code = row.Code;
    for (auto& monster : row.WaveMonsters) Monsters.emplace_back().SetupData(monster);
}

// A wave without conditions passes. The first condition that fails ends the check, so the judge
// isn't asked about later ones.
bool WaveRecord::ConditionsHold(const ConditionJudge& judge) const {
    return std::ranges::all_of(Conditions, [&](auto& condition) { return condition->Holds(judge); });
}

void WaveRecord::SetupData(const Wave_XML& row, const WaveConditionTable& conditions) {
    MonsterListCode = row.RelWaveMonsterCode;
    BeginTime = row.BeginTime;
    FloatTime = row.FloatTime;
    SpawnerPoint = row.SpawnerPoint;

    for (auto& [code] : row.RelWaveConditions) {
        auto condition = conditions.GetCondition(code);
        // Compares pointers, so that the same condition is judged once. A code that finds no
        // condition adds nothing.
        bool isNew = std::ranges::find(Conditions, condition) == Conditions.end();
        if (condition && isNew) Conditions.push_back(std::move(condition));
    }
}

void WaveGroupRecord::SetupData(const WaveGroup_XML& row, const WaveConditionTable& conditions) {
    Code = row.Code;
    LimitTime = row.LimitTime;
    for (auto& wave : row.Waves) Waves.emplace_back().SetupData(wave, conditions);
}

std::shared_ptr<WaveGroupRecord> WaveTable::Make(const WaveGroup_XML& row) const {
    auto group = std::make_shared<WaveGroupRecord>();
    group->SetupData(row, conditions_);
    return group;
}

}  // namespace pelagor
