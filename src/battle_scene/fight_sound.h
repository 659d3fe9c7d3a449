// What is heard of the fight itself follows its own volume in the settings, and no other.
#pragma once
#include "account/settings/audio_volume.h"
#include "core/audio_manager.h"

namespace pelagor {

inline void PlayFightSound(const std::string& name) {
    float volume = AudioVolumeControll::GetVolume(ENUM_AudioType::Battle);
    AudioManager::Instance()->PlayOneShot_Other(name, volume, {.Volume = 1});
}

}  // namespace pelagor
