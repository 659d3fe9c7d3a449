// The five volumes of the settings. Music, sounds and the master volume are kept by those who play them.
#pragma once

namespace pelagor {

enum class ENUM_AudioType { Main, BGM, Effect, Surrounding, Battle };
inline constexpr ENUM_AudioType AllAudioTypes[] = {
    ENUM_AudioType::Main, ENUM_AudioType::BGM, ENUM_AudioType::Effect, ENUM_AudioType::Surrounding,
    ENUM_AudioType::Battle};

struct AudioSetting {
    bool On = false;
    float Volume = 0;  // from 0 to 1, also while it is off
};

struct AudioVolumeControll {
    static void Initial();  // sounds of scenes and battles follow the settings from now on
    static AudioSetting GetAudio(ENUM_AudioType type);
    static float GetVolume(ENUM_AudioType type);                       // as it is heard
    static void SetAudio(ENUM_AudioType type, bool on, float volume);  // is heard at once
    static void Save();                                                // once the player lets go of the slider
    static void Reset();
};

}  // namespace pelagor
