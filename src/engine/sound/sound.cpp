#include "engine/sound/sound.h"

#include "base/json.h"
#include "engine/sound/score.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <sndfile.h>

#include <cstring>

namespace pelagor {

// ---- the speakers ----

static ALCdevice* device = nullptr;

static void closeSpeakers() {
    auto context = alcGetCurrentContext();
    alcMakeContextCurrent(nullptr);
    if (context) alcDestroyContext(context);
    alcCloseDevice(std::exchange(device, nullptr));
}

bool speakersOpen() { return device; }

bool openSpeakers() {
    if (device || !(device = alcOpenDevice(nullptr))) return device;
    auto context = alcCreateContext(device, nullptr);
    if (context && alcMakeContextCurrent(context)) std::atexit(closeSpeakers);  // sounds outlive the stage
    else closeSpeakers();
    return device;
}

void setListenerVolume(float volume) { if (device) alListenerf(AL_GAIN, std::clamp(volume, 0.0f, 1.0f)); }

unsigned Sound::buffer() const {
    if (buffer_ || !device) return buffer_;
    if (!making_.valid()) making_ = std::async(std::launch::async, make_);
    if (length > 4 && making_.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return 0;
    auto heard = making_.get();
    alGenBuffers(1, &buffer_);
    alBufferData(buffer_, AL_FORMAT_MONO16, heard.data(), int(heard.size() * sizeof heard[0]), rate);
    return buffer_;
}

Sound::~Sound() { if (buffer_ && device) alDeleteBuffers(1, &buffer_); }

// ---- recorded sounds ----

namespace {

struct Recording {
    explicit Recording(const std::string& bytes) : bytes(bytes) {
        SF_VIRTUAL_IO io{.get_filelen = [](void* self) { return sf_count_t(static_cast<Recording*>(self)->bytes.size()); },
                         .seek = [](sf_count_t to, int from, void* self) { return static_cast<Recording*>(self)->seek(to, from); },
                         .read = [](void* to, sf_count_t count, void* self) { return static_cast<Recording*>(self)->read(to, count); },
                         .write = [](const void*, sf_count_t, void*) { return sf_count_t(0); },
                         .tell = [](void* self) { return static_cast<Recording*>(self)->at; }};
        file = sf_open_virtual(&io, SFM_READ, &info, this);
        if (!file) throw DataError(sf_strerror(nullptr));
    }
    ~Recording() { sf_close(file); }

    sf_count_t seek(sf_count_t to, int from) {
        auto size = sf_count_t(bytes.size());
        return at = std::clamp<sf_count_t>(to + (from == SEEK_CUR ? at : from == SEEK_END ? size : 0), 0, size);
    }
    sf_count_t read(void* to, sf_count_t count) {
        count = std::min(count, sf_count_t(bytes.size()) - at);
        std::memcpy(to, bytes.data() + at, size_t(count));
        at += count;
        return count;
    }

    const std::string& bytes;
    sf_count_t at = 0;
    SF_INFO info{};
    SNDFILE* file = nullptr;
};

}  // namespace

std::shared_ptr<void> AssetKind<Sound>::read(const std::string& bytes, const std::string& file) {
    Recording recording(bytes);
    auto& info = recording.info;
    if (info.samplerate <= 0 || info.channels <= 0 || info.frames > 3600ll * info.samplerate) throw DataError("no sound of up to an hour");
    std::vector<float> all(size_t(info.frames * info.channels));
    auto frames = size_t(sf_readf_float(recording.file, all.data(), info.frames));
    Sound::Samples samples(size_t(double(frames) * Sound::rate / info.samplerate));
    for (size_t i = 0; i < samples.size(); ++i) {  // all channels as one, at our own rate
        auto from = std::min(frames - 1, size_t(double(i) * info.samplerate / Sound::rate)) * size_t(info.channels);
        float sum = 0;
        for (int c = 0; c < info.channels; ++c) sum += all[from + size_t(c)];
        samples[i] = std::int16_t(std::clamp(sum / float(info.channels), -1.0f, 1.0f) * 32767);
    }
    auto start = file.rfind('/') + 1;
    float length = float(samples.size()) / Sound::rate;
    return std::make_shared<Sound>(file.substr(start, file.rfind('.') - start), length, [samples] { return samples; });
}

template <> std::shared_ptr<Sound> Assets::load<Sound>(std::string_view name) {
    for (auto& container : added_) if (auto sound = container->load<Sound>(name)) return sound;
    if (auto sound = builtIn.load<Sound>(name)) return sound;
    auto book = load<SoundBook>("Sounds");
    return book ? book->play(name) : nullptr;
}

}  // namespace pelagor
