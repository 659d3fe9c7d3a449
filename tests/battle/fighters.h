// How people fight with the team that they have: by letting it run, by pressing whatever shines, or by thinking.
//
//     bool isWon = fight(*stage, thinks, seed, true, false).isWon;
#pragma once
#include <functional>
#include <vector>

namespace pelagor {

class BattleMap;
class Data_WorldMap_Stage;
class IPelagorBattleSystemManager;

struct Fighter {
    float pause;  // between two presses
    // What could be pressed now. None: the game plays by itself.
    std::vector<std::function<void()>> (*sees)(IPelagorBattleSystemManager&, const BattleMap&);
};
extern const Fighter letsItRun, pressesWhatShines, thinks;

struct Outcome {
    bool isWon = false;
    int stars = 0;
    float seconds = 0;
};
Outcome fight(const Data_WorldMap_Stage& stage, const Fighter& fighter, int seed, bool usesStones, bool hasLearnt);

}  // namespace pelagor
