// What is heard of a battle's end. Messages name the recordings.
#pragma once
#include "core/audio_manager.h"
#include "core/game_message.h"

namespace pelagor {

enum class ResultSound { Lost = 9000003, Won, Unpacked, PlayerGains, TeamShown, SoldierGains, RewardShown };

inline void play(ResultSound sound) { AudioManager::Instance()->PlayOneShot(PGGameMessage::GetMessage(int(sound))); }
inline void playEnd(ResultSound sound) {  // in place of the fight's music
    AudioManager::Instance()->StopBGM();
    play(sound);
}

}  // namespace pelagor
