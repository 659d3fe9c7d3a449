// What is heard of a battle's end. Messages name the recordings.
#pragma once
#include "core/audio_manager.h"
#include "core/messages.h"
#include "engine/objects/routine.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

enum class ResultSound {
    Lost = int(Message::DefeatSound), Won, Unpacked, PlayerGains, TeamShown, SoldierGains, RewardShown
};

inline void PlayResultSound(ResultSound sound) { PlayRecordingNamed(Message(sound)); }

// In place of the fight's music: a fanfare, and out of it comes the music of the result,
// in the key in which the fanfare ends.
struct ResultMusic {
    ResultSound Fanfare;
    float After;  // so many seconds
    const char* Name;
};
constexpr ResultMusic VictoryMusic{ResultSound::Won, 6, "music_won"};
constexpr ResultMusic DefeatMusic{ResultSound::Lost, 7, "music_lost"};

inline Routine PlayResultMusic(ResultMusic music) {
    AudioManager::Instance()->StopBGM();
    PlayResultSound(music.Fanfare);
    co_await seconds(music.After);
    AudioManager::Instance()->PlayBGM(music.Name, MusicTransition::Swift, 0.6f);
}

}  // namespace pelagor
