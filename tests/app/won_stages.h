// Stages that were won before a test begins.
#pragma once
#include "data/data_center.h"
#include "engine/objects/stage.h"
#include "requests/battle.h"

namespace pelagor {

// One after another, by the stars that the player wins there: a list for each line.
inline void win(int area, const std::vector<std::vector<int>>& lines) {
    constexpr int seconds[] = {0, 220, 160, 60};
    for (int line = 1; auto& stages : lines) {
        for (int number = 1; int stars : stages) {
            auto fought = std::make_shared<DMServerHandler::StageEntry>(Data().GetWorldMapStage(area, line, number++));
            DMServerHandler::ValidateStageEntryFight(*fought, {});
            DMServerHandler::StartFight(fought, 100, {});
            stage().step(0.02f);
            DMServerHandler::EndFight(fought, {true, seconds[stars]}, {});
            stage().step(0.02f);
        }
        ++line;
    }
}

}  // namespace pelagor
