/*
 * Takes over the player's new level and experience, and ignores gains that belong to other
 * players.
 */
#include "data/player_stuff.h"

#include "core/global_state.h"

namespace pelagor {

void PlayerStuffCollection::ApplyPlayerPoint(const GainPlayerPointVo& gain) {
    if (gain.player_id != PGGlobal.PlayerID) return;
    PGGlobal.PlayerLevel = gain.curr_lv;
    SetAmount(int(ENUM_UIResourcesType::Experience), gain.curr_point);
}

}  // namespace pelagor
