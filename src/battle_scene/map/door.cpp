/*
 * Hands a change of state to the animator below the door's object and plays the door's sound when
 * it opens. A state it already has is ignored, so the map can call this in each of its updates
 * without starting the sound again.
 */
#include "battle_scene/map/door.h"

#include "battle_scene/fight_sound.h"
#include "engine/motion/state_animator.h"

namespace pelagor {

const Fields BattleDoor::fields{FIELDS(BattleDoor, Sound)};

void BattleDoor::SetOpened(bool isOpen) {
    if (isOpen_ == isOpen) return;

    isOpen_ = isOpen;
    getBelow<StateAnimator>(object().get())->set("Open", isOpen);
    if (isOpen && !Sound.empty()) PlayFightSound(Sound);
}

}  // namespace pelagor
