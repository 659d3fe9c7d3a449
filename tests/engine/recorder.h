// Hears what the speakers would play, without a sound card. It passes as much time as it is asked to.
#pragma once
#include "engine/objects/stage.h"
#include "engine/sound/speakers.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/alc.h>
#include <AL/alext.h>

#include <gtest/gtest.h>

#include <cmath>
#include <vector>

namespace pelagor {

class Recorder {
public:
    Recorder() {
        constexpr int form[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT,
                                ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT,
                                ALC_FREQUENCY, rate,
                                0};
        context_ = alcCreateContext(device_, form);
        EXPECT_TRUE(alcMakeContextCurrent(context_));
    }
    ~Recorder() {
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(context_);
        alcCloseDevice(device_);
    }

    // How loud so many seconds of the game are, from 0 to 1.
    float loudness(float seconds) {
        constexpr float frame = 0.02f;
        std::vector<float> heard(size_t(frame * rate) * 2);
        double sum = 0;
        int frames = int(seconds / frame);
        for (int i = 0; i < frames; ++i) {
            stage().step(frame);
            alcRenderSamplesSOFT(device_, heard.data(), int(heard.size() / 2));
            for (float sample : heard) sum += sample * sample;
        }
        return float(std::sqrt(sum / double(heard.size()) / std::max(frames, 1)));
    }

    bool hears(float atLeast = 0.001f) {  // within a second
        for (int i = 0; i < 50; ++i)
            if (loudness(0.02f) >= atLeast) return true;
        return false;
    }
    void hearWithoutGame(float seconds) {  // which is busy
        std::vector<float> heard(size_t(seconds * rate) * 2);
        alcRenderSamplesSOFT(device_, heard.data(), int(heard.size() / 2));
    }

private:
    static constexpr int rate = 44100;
    ALCdevice* device_ = alcLoopbackOpenDeviceSOFT(nullptr);
    ALCcontext* context_;
};

}  // namespace pelagor
