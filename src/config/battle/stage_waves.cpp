/*
 * Builds a stage from its file and answers how many stars are left and which monsters come. Load
 * turns each row into a record through readAssembly, which looks codes up in the wave and monster
 * tables, so both must be filled before. The groups and star rules are sorted and checked in local
 * lists and only then moved into the members that the queries read.
 */
#include "config/battle/stage_waves.h"

#include "base/json.h"
#include "core/code_text.h"

#include <algorithm>

namespace pelagor {

namespace {

WarShipSpec towerOf(const WarShip_XML& row) {
    WarShipSpec tower{CodeDataToInt(row.BattletowerCode), row.Phase, row.Level, {}};
    tower.SkillList.SetupData(row.SkillCollection);
    return tower;
}

// Compares neighbours only, so the rows must already be sorted by this number. An empty list or a
// single row passes.
template <class Row> void requireDistinct(const std::vector<Row>& rows, int Row::*number, const char* what) {
    for (std::size_t i = 1; i < rows.size(); ++i) {
        int value = rows[i].*number;
        bool isRepeated = value == rows[i - 1].*number;
        if (isRepeated) throw DataError(std::string(what) + " " + std::to_string(value) + " stands twice");
    }
}

std::vector<StageStarRule> readStarRules(const std::vector<StageCaculateStars_XML>& rows) {
    std::vector<StageStarRule> rules;
    for (auto& row : rows) rules.push_back({row.SpendTime, row.DeductStar});
    std::ranges::stable_sort(rules, {}, &StageStarRule::SpendTime);
    requireDistinct(rules, &StageStarRule::SpendTime, "spend_time");
    return rules;
}

}  // namespace

// Monsters gets one entry for each wave, in the same order; MonsterInfos uses one index for both.
// A code that isn't found throws, so no entry is null.
StageWaveAssemblyRecord StageWaves::readAssembly(const StageWaveAssembly_XML& row) const {
    auto group = groups_.GetWaveGroup(row.RelWaveGroupCode);
    if (!group) throw DataError("there are no waves called " + row.RelWaveGroupCode);

    StageWaveAssemblyRecord record{group, {}, row.Cycle, row.NextInterval, row.Order};
    for (auto& wave : group->Waves) {
        auto monsters = monsters_.GetWaveMonsters(wave.MonsterListCode);
        if (!monsters) throw DataError(row.RelWaveGroupCode + ": there are no monsters called " + wave.MonsterListCode);
        record.Monsters.push_back(std::move(monsters));
    }
    return record;
}

bool StageWaves::Load(const TableSource& source, const std::string& fileName) {
    auto text = source.Read(fileName);
    if (!text) return false;
    auto stage = fromJson<StageWaveAssemblyContainer_XML>(*text);

    std::vector<StageWaveAssemblyRecord> ordered, background;
    for (auto& row : stage.StageWaveAssemblys) {
        // Order 0 still belongs to the ordered groups, where a repeated number throws. Background
        // groups may share one, such as -1 twice.
        auto& records = row.Order < 0 ? background : ordered;
        records.push_back(readAssembly(row));
    }
    std::ranges::stable_sort(ordered, {}, &StageWaveAssemblyRecord::Order);
    requireDistinct(ordered, &StageWaveAssemblyRecord::Order, "order");
    auto rules = readStarRules(stage.StageCaculateStars);

    // Nothing changes before all has been read.
    Warship = stage.Warship ? towerOf(*stage.Warship) : WarShipSpec();
    Ordered = std::move(ordered);
    Background = std::move(background);
    StarRules = std::move(rules);
    return true;
}

// The full number of stars is the sum of all deductions, so none are left once every rule has
// applied.
int StageWaves::AllStars() const {
    int stars = 0;
    for (auto& rule : StarRules) stars += rule.DeductStar;
    return stars;
}

// With 1 star off at 60 and 2 at 120, second 59 leaves 3, second 60 leaves 2 and second 120 leaves
// 0.
int StageWaves::Stars(int seconds) const {
    int stars = AllStars();
    for (auto& rule : StarRules)
        if (seconds >= rule.SpendTime) stars -= rule.DeductStar;
    return stars;
}

std::vector<WaveMonsterRecord> StageWaves::MonsterInfos(int spawnerPoint) const {
    std::vector<WaveMonsterRecord> found;
    auto addNewKinds = [&](const WaveMonsterList& wave) {
        for (auto& monster : wave.Monsters) {
            // The first record of a role stays: if role 7 has level 2 in an ordered group and
            // level 5 in the background, only level 2 is returned.
            bool isNew = std::ranges::find(found, monster.RoleCode, &WaveMonsterRecord::RoleCode) == found.end();
            if (isNew) found.push_back(monster);
        }
    };

    bool isAnywhere = spawnerPoint == -1;
    for (auto* records : {&Ordered, &Background})
        for (auto& record : *records)
            for (std::size_t wave = 0; wave < record.Monsters.size(); ++wave) {
                bool isThere = isAnywhere || record.Group->Waves[wave].SpawnerPoint == spawnerPoint;
                if (isThere) addNewKinds(*record.Monsters[wave]);
            }
    return found;
}

}  // namespace pelagor
