#include "engine/sound/audio_source.h"

#include "engine/objects/stage.h"
#include "engine/sound/sound_reader.h"
#include "engine/sound/speakers.h"

#include <AL/al.h>
#include <AL/alext.h>

#include <cmath>

namespace pelagor {

// ---- what the speakers play ----

static int askSpeaker(unsigned speaker, int what) {
    int answer = 0;
    alGetSourcei(speaker, what, &answer);
    return answer;
}

AudioSource::Voice::Voice(std::shared_ptr<Sound> played, float from) : sound(std::move(played)), time(from) {
    if (!speakersOpen() || sound->isSilent()) return;

    alGetError();  // forgets an earlier one
    alGenSources(1, &speaker_);
    if (alGetError() != AL_NO_ERROR) return;  // too many at once: this one is not heard

    alSourcei(speaker_, AL_SOURCE_RELATIVE, AL_TRUE);
    reader_ = std::make_unique<SoundReader>(sound->recording);
    reader_->seek(from);
}

AudioSource::Voice::~Voice() {
    if (!reader_ || !speakersOpen()) return;
    alSourceStop(speaker_);
    forgetHeard();
    alDeleteSources(1, &speaker_);
}

void AudioSource::Voice::forgetHeard() {
    for (int heard = askSpeaker(speaker_, AL_BUFFERS_PROCESSED); heard > 0; --heard) {
        unsigned part = 0;
        alSourceUnqueueBuffers(speaker_, 1, &part);
        alDeleteBuffers(1, &part);
    }
}

void AudioSource::Voice::readAhead(bool loops) {
    constexpr int ahead = 8;  // two seconds: music doesn't stop while a scene is made
    for (int parts = askSpeaker(speaker_, AL_BUFFERS_QUEUED); parts < ahead; ++parts) {
        auto samples = reader_->next(loops);
        if (samples.empty()) return;

        unsigned part = 0;
        auto format = reader_->channels() == 2 ? AL_FORMAT_STEREO_FLOAT32 : AL_FORMAT_MONO_FLOAT32;
        alGenBuffers(1, &part);
        alBufferData(part, format, samples.data(), int(samples.size_bytes()), reader_->rate());
        alSourceQueueBuffers(speaker_, 1, &part);
    }
}

void AudioSource::Voice::tune(const AudioSource& source, bool silent) {
    if (!reader_) return;

    // Asked before forgetHeard(), or else a sound that ends in that moment would repeat its last part.
    bool plays = askSpeaker(speaker_, AL_SOURCE_STATE) == AL_PLAYING;
    forgetHeard();
    readAhead(source.loop);

    float gain = source.mute ? 0 : std::clamp(source.volume, 0.0f, 1.0f);
    float pitch = std::clamp(std::abs(source.pitch), 0.01f, 3.0f);
    alSourcef(speaker_, AL_GAIN, gain);
    alSourcef(speaker_, AL_PITCH, pitch);

    if (paused || silent) alSourcePause(speaker_);
    else if (!plays) alSourcePlay(speaker_);  // it may have run dry in a long picture
}

// Speakers begin a little late, so they are asked whether all is played. A sound that isn't heard ends by its length.
bool AudioSource::Voice::isOver(bool loops) const {
    if (reader_) return askSpeaker(speaker_, AL_BUFFERS_QUEUED) == 0;
    return !loops && (time >= sound->length || time < 0);
}

// ---- what plays ----

void AudioSource::play() {
    if (!clip || !running()) return;
    if (time_ >= clip->length) time_ = 0;
    voice_ = std::make_unique<Voice>(clip, time_);
    voice_->tune(*this, false);
}

void AudioSource::stop() {
    voice_ = nullptr;
    time_ = 0;
}

void AudioSource::setTime(float seconds) {
    time_ = std::max(seconds, 0.0f);
    if (!voice_) return;

    bool paused = voice_->paused;
    voice_ = std::make_unique<Voice>(voice_->sound, time_);
    voice_->paused = paused;
}

void AudioSource::animate() {
    if (!voice_) return;

    float& time = voice_->time;
    float length = voice_->sound->length;
    if (!voice_->paused) time += stage().unscaledFrameTime() * std::clamp(pitch, -3.0f, 3.0f);
    if (loop && length > 0) time -= std::floor(time / length) * length;
    voice_->tune(*this, false);

    if (voice_->isOver(loop)) stop();
    else time_ = time;
}

void AudioSource::paused(bool paused) {
    if (voice_) voice_->tune(*this, paused);
}

}  // namespace pelagor
