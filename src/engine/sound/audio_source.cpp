#include "engine/sound/audio_source.h"

#include "engine/objects/stage.h"
#include "engine/sound/speakers.h"

#include <AL/al.h>

#include <cmath>

namespace pelagor {

AudioSource::Voice::Voice(std::shared_ptr<Sound> played, float volume, float from) : sound(std::move(played)), volume(volume), time(from) {
    if (!speakersOpen() || sound->isSilent()) return;
    alGenSources(1, &speaker);
    alSourcei(speaker, AL_SOURCE_RELATIVE, AL_TRUE);
    alGetError();  // too many at once: this one is not heard
}

AudioSource::Voice::~Voice() { if (speaker && speakersOpen()) alDeleteSources(1, &speaker); }

void AudioSource::Voice::tune(const AudioSource& source, bool loops, bool silent) {
    if (waits()) {
        unpacked = sound->unpacked();
        if (!unpacked) return;
        alSourcei(speaker, AL_BUFFER, int(unpacked->buffer));
        alSourcef(speaker, AL_SEC_OFFSET, time);
    }
    if (!speaker) return;
    alSourcef(speaker, AL_GAIN, source.mute ? 0 : std::clamp(source.volume * volume, 0.0f, 1.0f));
    alSourcef(speaker, AL_PITCH, std::clamp(std::abs(source.pitch), 0.01f, 3.0f));
    alSourcei(speaker, AL_LOOPING, loops);
    int state = 0;
    alGetSourcei(speaker, AL_SOURCE_STATE, &state);
    if (paused || silent) alSourcePause(speaker);
    else if (state == AL_INITIAL || state == AL_PAUSED) alSourcePlay(speaker);
}

void AudioSource::play() {
    if (!clip || !running()) return;
    if (time_ >= clip->length) time_ = 0;
    own_ = std::make_unique<Voice>(clip, 1, time_);
    own_->tune(*this, loop, false);
}

void AudioSource::stop() {
    own_ = nullptr;
    time_ = 0;
}

void AudioSource::setTime(float seconds) {
    time_ = std::max(seconds, 0.0f);
    if (!own_) return;
    own_->time = time_;
    if (own_->unpacked) alSourcef(own_->speaker, AL_SEC_OFFSET, time_);
}

void AudioSource::playOnce(std::shared_ptr<Sound> sound, float volume) {
    if (sound && running()) others_.emplace_back(std::move(sound), volume, 0).tune(*this, false, false);
}

bool AudioSource::isOver(Voice& voice, bool loops) {
    if (!voice.paused && !voice.waits()) voice.time += stage().unscaledFrameTime() * std::clamp(pitch, -3.0f, 3.0f);
    float length = voice.sound->length;
    if (loops && length > 0) voice.time -= std::floor(voice.time / length) * length;
    else if (voice.time >= length || voice.time < 0) return true;
    voice.tune(*this, loops, false);
    return false;
}

void AudioSource::animate() {
    others_.remove_if([this](Voice& voice) { return isOver(voice, false); });
    if (!own_) return;
    if (isOver(*own_, loop)) stop();
    else time_ = own_->time;
}

void AudioSource::paused(bool paused) {
    for (auto& voice : others_) voice.tune(*this, false, paused);
    if (own_) own_->tune(*this, loop, paused);
}

void AudioSource::disabled() {
    stop();
    others_.clear();
}

}  // namespace pelagor
