// Makes what a battle will show before it begins: no picture of a fight waits for the disk, for a shape or for a sound.
#pragma once

namespace pelagor {

class BattleGameInfo;

void InitialActiveStageMonsterObjects(const BattleGameInfo& info);  // and the player's own heroes

}  // namespace pelagor
