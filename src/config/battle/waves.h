// The enemy's waves: groups of waves run side by side, each wave releases a list of monsters. Times are milliseconds.
#pragma once
#include "config/battle/conditions.h"
#include "config/reading/code_levels.h"
#include "config/reading/code_table.h"
#include "config/reading/rows.h"

namespace pelagor {

struct WaveMonsterRecord {
    int RoleCode = 0, Phase = 1, Level = 1;
    Data_CodeLevelList SkillList;
    int BeginningDelay = 0, DispatchInterval = 0, Quantity = 1;

    void SetupData(const WaveMonster_XML& row);
};

struct WaveMonsterList {
    std::string Code;
    std::vector<WaveMonsterRecord> Monsters;

    void SetupData(const WaveMonsterGroup_XML& row);
};

struct WaveConditionExpr {
    int Code = 0;
    BooleanExpressionParser Condition;

    bool IsBroken() const { return Condition.IsBroken(); }
    // An empty condition holds, while one that can't be read doesn't. Evaluate is false for both,
    // so the empty one is caught first.
    bool Holds(const ConditionJudge& judge) const { return !Condition || Condition.Evaluate(judge); }
    void SetupData(const WaveCondition_XML& row) {
        Code = row.Code;
        Condition = BooleanExpressionParser(row.Value);
    }
};

class WaveConditionTable : public CodeTable<WaveCondition_XML, WaveConditionExpr> {
public:
    WaveConditionTable() : CodeTable("conditions", {.NeedsList = true}) {}
    auto GetCondition(int code) const { return Get(code); }
};

// Names its monsters by code only; StageWaves looks the list up when it reads a stage. The
// conditions are shared, so they stay alive as long as a wave keeps them.
struct WaveRecord {
    std::string MonsterListCode;
    int BeginTime = 0, FloatTime = 0;  // until its portal opens, and the most that chance delays its monsters
    // StageWaves::MonsterInfos finds a wave that is left at -1 only when it is asked for all
    // points.
    int SpawnerPoint = -1;
    std::vector<std::shared_ptr<const WaveConditionExpr>> Conditions;

    bool ConditionsHold(const ConditionJudge& judge) const;
    void SetupData(const Wave_XML& row, const WaveConditionTable& conditions);
};

struct WaveGroupRecord {
    std::string Code;
    int LimitTime = 0;
    std::vector<WaveRecord> Waves;

    void SetupData(const WaveGroup_XML& row, const WaveConditionTable& conditions);
};

class WaveMonsterTable : public CodeTable<WaveMonsterGroup_XML, WaveMonsterList> {
public:
    WaveMonsterTable() : CodeTable("assemblys") {}
    auto GetWaveMonsters(const std::string& code) const { return Get(code); }
};

// Its groups point to records of the condition table, which therefore has to be filled before this
// one.
class WaveTable : public CodeTable<WaveGroup_XML, WaveGroupRecord> {
public:
    explicit WaveTable(const WaveConditionTable& conditions) : CodeTable("constitutes"), conditions_(conditions) {
        // Makes a load in the background wait for the conditions before it reads the groups.
        AddDependency(conditions);
    }
    auto GetWaveGroup(const std::string& code) const { return Get(code); }

private:
    std::shared_ptr<WaveGroupRecord> Make(const WaveGroup_XML& row) const override;

    // Only a reference, so the condition table must outlive this one.
    const WaveConditionTable& conditions_;
};

}  // namespace pelagor
