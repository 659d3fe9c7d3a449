/*
 * Holds the master switch and level for the whole program, on and full until Initial() reads the
 * stored ones; every change goes to the engine and the settings alike.
 */
#include "core/audio_listener.h"

#include "core/settings.h"
#include "engine/sound/speakers.h"

namespace pelagor {

constexpr auto switchKey = "AudioListener_IsOn", levelKey = "AudioListener_Volume";
static bool on = true;
static float level = 1;

bool AudioListener_Controller::IsOn() { return on; }
float AudioListener_Controller::Volume() { return level; }

void AudioListener_Controller::Initial() {
    auto& settings = StoredSettings::Instance();
    SetListener(settings.GetInt(switchKey, 1) == 1, settings.GetFloat(levelKey, 1));
}

void AudioListener_Controller::SetListener(bool isOn, float volume) {
    on = isOn;
    level = volume;
    // Off is sent as level 0, while the chosen level is kept for switching on again.
    setListenerVolume(isOn ? volume : 0);

    auto& settings = StoredSettings::Instance();
    settings.SetInt(switchKey, isOn);
    settings.SetFloat(levelKey, volume);
}

}  // namespace pelagor
