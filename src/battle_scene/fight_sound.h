// What is heard of the fight itself follows its own volume in the settings, and no other.
#pragma once
#include "account/settings/audio_volume.h"
#include "core/audio_manager.h"

namespace pelagor {

inline void PlayFightSound(const std::string& name) {
    AudioManager::Instance()->PlayOneShot_Other(name, AudioVolumeControll::GetVolume(ENUM_AudioType::Battle), {.Volume = 1});
}

}  // namespace pelagor
