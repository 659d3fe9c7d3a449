/*
 * Gives one pair of functions for reading and changing a switch and a volume, and sends each type
 * to its keeper: Main to the listener, BGM and Effect to the audio manager, Surrounding and Battle
 * to the player preferences. SetAudio does not call Save, so a caller can change a value many
 * times and save once. GetVolume builds on GetAudio and folds the switch into the number.
 */
#include "account/settings/audio_volume.h"

#include "core/audio_listener.h"
#include "core/audio_manager.h"
#include "core/settings.h"
#include "ui/sounds/scene_sounds.h"

namespace pelagor {

using enum ENUM_AudioType;

// Every type but Battle gets the Surrounding prefix, so only these two may come here. Battle with
// "Volume" gives "AudioBattle_Volume".
static std::string keyOf(ENUM_AudioType type, std::string_view what) {
    return std::string(type == Battle ? "AudioBattle_" : "AudioSurrounding_").append(what);
}

void AudioVolumeControll::Initial() {
    // A function is handed over, not a number, so each call reads the setting of that moment.
    AudioSchedule::FunMainVolume = [] { return GetVolume(Battle); };
    Surrounding_Audio::FunMainVolume = [] { return GetVolume(Surrounding); };
}

AudioSetting AudioVolumeControll::GetAudio(ENUM_AudioType type) {
    auto manager = AudioManager::Instance();
    auto& settings = PGPlayerPrefs::Instance();
    switch (type) {
        case Main: return {AudioListener_Controller::IsOn(), AudioListener_Controller::Volume()};
        case BGM: return {manager->IsMusicOn(), manager->MusicVolume()};
        case Effect: return {manager->IsSoundOn(), manager->SoundVolume()};
        case Surrounding:
        // With nothing stored yet, both types are on at full volume.
        case Battle: return {settings.GetInt(keyOf(type, "IsOn"), 1) == 1, settings.GetFloat(keyOf(type, "Volume"), 1)};
    }
    return {};
}

void AudioVolumeControll::SetAudio(ENUM_AudioType type, bool on, float volume) {
    auto manager = AudioManager::Instance();
    auto& settings = PGPlayerPrefs::Instance();
    switch (type) {
        case Main:
            AudioListener_Controller::SetListener(on, volume);
            break;
        case BGM:
            manager->ToggleBGMMute(on);
            manager->SetBGMVolume(volume);
            break;
        case Effect:
            manager->ToggleSFXMute(on);
            manager->SetSFXVolume(volume);
            break;
        case Surrounding:
        case Battle:
            settings.SetInt(keyOf(type, "IsOn"), on);
            settings.SetFloat(keyOf(type, "Volume"), volume);
            break;
    }
}

void AudioVolumeControll::Save() {
    AudioManager::Instance()->SaveAllPreferences();  // the master volume stands in the same file
    PGPlayerPrefs::Instance().Save();
}

float AudioVolumeControll::GetVolume(ENUM_AudioType type) {
    auto setting = GetAudio(type);
    // Switched off at 0.8 this gives 0, while GetAudio still reports 0.8 for the slider.
    return setting.On ? setting.Volume : 0;
}

void AudioVolumeControll::Reset() {
    for (auto type : AllAudioTypes) SetAudio(type, true, 1);
    // One save after the loop covers all the types.
    Save();
}

}  // namespace pelagor
