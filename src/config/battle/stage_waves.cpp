#include "config/battle/stage_waves.h"

#include "base/json.h"
#include "core/code_text.h"

#include <algorithm>
#include <numeric>

namespace pelagor {

namespace {

WarShipSpec towerOf(const WarShip_XML& row) {
    WarShipSpec tower{CodeDataToInt(row.BattletowerCode), row.Phase, row.Level, {}};
    tower.SkillList.SetupData(row.SkillCollection);
    return tower;
}

template <class Row> void requireDistinct(const std::vector<Row>& rows, int Row::*number, const char* what) {
    for (std::size_t i = 1; i < rows.size(); ++i)
        if (rows[i].*number == rows[i - 1].*number)
            throw DataError(std::string(what) + " " + std::to_string(rows[i].*number) + " stands twice");
}

}  // namespace

bool StageWaves::Load(const TableSource& source, const std::string& fileName) {
    auto text = source.Read(fileName);
    if (!text) return false;
    auto stage = fromJson<StageWaveAssemblyContainer_XML>(*text);

    std::vector<StageWaveAssemblyRecord> ordered, background;
    for (auto& row : stage.StageWaveAssemblys) {
        StageWaveAssemblyRecord record{groups_.GetWaveGroup(row.RelWaveGroupCode), {}, row.Cycle, row.NextInterval, row.Order};
        if (!record.Group) throw DataError("there are no waves called " + row.RelWaveGroupCode);
        for (auto& wave : record.Group->Waves) {
            record.Monsters.push_back(monsters_.GetWaveMonsters(wave.MonsterListCode));
            if (!record.Monsters.back()) throw DataError(row.RelWaveGroupCode + ": there are no monsters called " + wave.MonsterListCode);
        }
        (row.Order < 0 ? background : ordered).push_back(std::move(record));
    }
    std::ranges::stable_sort(ordered, {}, &StageWaveAssemblyRecord::Order);
    requireDistinct(ordered, &StageWaveAssemblyRecord::Order, "order");

    std::vector<StageStarRule> rules;
    for (auto& row : stage.StageCaculateStars) rules.push_back({row.SpendTime, row.DeductStar});
    std::ranges::stable_sort(rules, {}, &StageStarRule::SpendTime);
    requireDistinct(rules, &StageStarRule::SpendTime, "spend_time");

    Warship = stage.Warship ? towerOf(*stage.Warship) : WarShipSpec();
    Ordered = std::move(ordered);
    Background = std::move(background);
    StarRules = std::move(rules);
    return true;
}

int StageWaves::AllStars() const {
    return std::accumulate(StarRules.begin(), StarRules.end(), 0, [](int stars, auto& rule) { return stars + rule.DeductStar; });
}

int StageWaves::Stars(int seconds) const {
    int stars = AllStars();
    for (auto& rule : StarRules)
        if (seconds >= rule.SpendTime) stars -= rule.DeductStar;
    return stars;
}

std::vector<WaveMonsterRecord> StageWaves::MonsterInfos(int spawnerPoint) const {
    std::vector<WaveMonsterRecord> found;
    for (auto* records : {&Ordered, &Background})
        for (auto& record : *records)
            for (std::size_t wave = 0; wave < record.Monsters.size(); ++wave) {
                if (spawnerPoint != -1 && record.Group->Waves[wave].SpawnerPoint != spawnerPoint) continue;
                for (auto& monster : record.Monsters[wave]->Monsters)
                    if (std::ranges::find(found, monster.RoleCode, &WaveMonsterRecord::RoleCode) == found.end()) found.push_back(monster);
            }
    return found;
}

}  // namespace pelagor
