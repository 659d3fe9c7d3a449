// The least that a battle needs: the game's own tables, views that only know how long motions last, and a straight map.
// The towers stand at -25 and 25; three paths lead from one to the other, at z -3, 0 and 3.
//
//     TEST_F(BattleTest, …) {
//         auto* role = context.Make<IRole>(context, tables().BasicSoldiers.GetRole(CodeDataToInt("03-01-0001")));
//         frames(2);                                          // seconds
#pragma once
#include "base/json.h"
#include "battle/paths.h"
#include "config/heroes/action_nodes.h"
#include "config/heroes/roles.h"
#include "tests/config/game_tables.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace pelagor {

// Loaded once for all tests.
inline const ConfigTables& tables() {
    static const auto all = loadGameTables();
    return *all;
}
inline const BattleMapPlans& mapPlans() {
    static const auto plans = fromJson<BattleMapPlans>(readFile(CONTENT "/data/BattleMaps.json").value());
    return plans;
}

// How long motions last, the clips of the game's models say.
inline float motionLength(const std::string& name) {
    static const auto lengths = [] {
        std::map<std::string, float> found;
        for (auto& file : std::filesystem::directory_iterator(CONTENT "/models")) {
            auto model = Json::read(file.path());
            auto* parts = model.items[0].find("with");
            auto* player = parts ? parts->find("ClipPlayer") : nullptr;
            if (!player) continue;

            for (auto& clip : player->find("clips")->items) {
                auto& name = clip.find("name")->text;
                found[name] = float(clip.find("length")->number());
            }
        }
        return found;
    }();

    auto length = lengths.find(name);
    return length == lengths.end() ? 0 : length->second;
}

struct TimedRoleView : RoleViewBase {
    float MotionLength(const SkillActionNode& motion) const override { return motionLength(motion.NodeName); }
};
struct TimedViews : IBattleViews {
    std::unique_ptr<RoleViewBase> CreateRoleView(IRole&) override { return std::make_unique<TimedRoleView>(); }
};

inline const BattleMapPlan straightMap{
    .Name = "Straight", .SoldierTower = {-25, 0, 0}, .MonsterTower = {25, 0, 0}, .Beside = {-3, 0, 3},
    .Lines = {{.Middle = {{-25, 0, 0}, {25, 0, 0}}}}, .MonsterSpawners = {{0, {25, 0, 0}}}};

class BattleTest : public testing::Test {
protected:
    TimedViews views;
    BattleContext context{tables(), views, 1};
    BattleMap map{context, straightMap};

    // Frame by frame; `step` is what happens in each.
    template <class F> void frames(float seconds, F step, float frame = 1 / 60.0f) {
        for (float time = 0; time < seconds - frame / 2; time += frame) {
            context.BeginFrame(frame);
            step();
            context.EndFrame();
        }
    }
};

}  // namespace pelagor
