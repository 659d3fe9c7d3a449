// What is heard of a battle's end. Messages name the recordings.
#pragma once
#include "core/audio_manager.h"
#include "ui/ui_sounds.h"

namespace pelagor {

enum class ResultSound : std::int64_t { Lost = 9909000003, Won, Unpacked, PlayerGains, TeamShown, SoldierGains, RewardShown };

inline void play(ResultSound sound) { playNamedBy(std::int64_t(sound)); }
inline void playEnd(ResultSound sound) {  // in place of the fight's music
    AudioManager::Instance()->StopBGM();
    play(sound);
}

}  // namespace pelagor
