/*
 * Opens the default OpenAL device once and closes it when the program exits. The current context
 * itself tells whether the speakers are open, so no flag has to be kept in step.
 */
#include "engine/sound/speakers.h"

#include <AL/al.h>
#include <AL/alc.h>

#include <algorithm>
#include <cstdlib>

namespace pelagor {

static float listenerVolume = 1;

bool speakersOpen() { return alcGetCurrentContext(); }

// The device is asked for while the context still exists. A context must not be current when it is
// destroyed, and a device closes only after its contexts are gone.
static void closeSpeakers() {
    auto* context = alcGetCurrentContext();
    auto* device = alcGetContextsDevice(context);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
}

bool openSpeakers() {
    if (speakersOpen()) return true;
    auto* device = alcOpenDevice(nullptr);
    if (!device) return false;

    auto* context = alcCreateContext(device, nullptr);
    if (!context || !alcMakeContextCurrent(context)) {  // it accepts a missing context, too
        alcCloseDevice(device);
        return false;
    }

    std::atexit(closeSpeakers);  // sounds outlive the stage
    setListenerVolume(listenerVolume);
    return true;
}

void setListenerVolume(float volume) {
    listenerVolume = std::clamp(volume, 0.0f, 1.0f);
    if (speakersOpen()) alListenerf(AL_GAIN, listenerVolume);
}

}  // namespace pelagor
