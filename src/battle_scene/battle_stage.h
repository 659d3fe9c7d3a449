// Where a battle is seen: all of it belongs to the scene.
#pragma once
#include "battle_scene/pools.h"

namespace pelagor {

struct BattleStage {
    Ref<Object> Map;            // models stand on it, in the battle's own units
    Ref<Object> Overhead;       // in the world: holds what floats above the models
    Ref<BattlePoolManager> Pools;
    float ModelScale = 1.7f;
    float FigureSpread = 1.2f;  // units that figures stand beside their line, at most
    float TowardsPlayer = 28;   // degrees by which figures turn to the player, so that he sees their faces

    static BattleStage Open(std::string_view map);  // in the scene "Battle"; Map is none when that map is missing
    static BattleStage Of(Object& place, float towardsPlayer = 0);  // on a screen; models keep their own size
};

}  // namespace pelagor
