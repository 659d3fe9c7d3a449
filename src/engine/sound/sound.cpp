#include "engine/sound/sound.h"

#include "engine/sound/speakers.h"

#include <AL/al.h>
#include <sndfile.h>

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <filesystem>

namespace pelagor {

namespace {

// A file in memory, as the library for recordings wants to read it.
class Reader {
public:
    explicit Reader(const std::string& bytes) : bytes_(bytes) {
        SF_VIRTUAL_IO io{.get_filelen = [](void* self) { return static_cast<Reader*>(self)->size(); },
                         .seek = [](sf_count_t to, int from, void* self) { return static_cast<Reader*>(self)->seek(to, from); },
                         .read = [](void* to, sf_count_t count, void* self) { return static_cast<Reader*>(self)->read(to, count); },
                         .write = [](const void*, sf_count_t, void*) { return sf_count_t(0); },
                         .tell = [](void* self) { return static_cast<Reader*>(self)->at_; }};
        file = sf_open_virtual(&io, SFM_READ, &info, this);
        if (!file) throw DataError(sf_strerror(nullptr));
    }
    ~Reader() { sf_close(file); }
    Reader(const Reader&) = delete;

    SF_INFO info{};
    SNDFILE* file = nullptr;

private:
    sf_count_t size() const { return sf_count_t(bytes_.size()); }
    sf_count_t seek(sf_count_t to, int from) {
        if (from == SEEK_CUR) to += at_;
        if (from == SEEK_END) to += size();
        return at_ = std::clamp<sf_count_t>(to, 0, size());
    }
    sf_count_t read(void* to, sf_count_t count) {
        count = std::min(count, size() - at_);
        std::memcpy(to, bytes_.data() + at_, size_t(count));
        at_ += count;
        return count;
    }

    const std::string& bytes_;
    sf_count_t at_ = 0;
};

float lengthOf(const std::string& recording) {
    auto info = Reader(recording).info;
    constexpr int hour = 3600;
    if (info.samplerate <= 0 || info.channels < 1 || info.channels > 2) throw DataError("neither mono nor stereo");
    if (info.frames > sf_count_t(hour) * info.samplerate) throw DataError("longer than an hour");
    return float(info.frames) / float(info.samplerate);
}

}  // namespace

Sound::Sound(std::string name, std::string recording) : name(std::move(name)), length(lengthOf(recording)), recording_(std::move(recording)) {}

Sound::Unpacked::Unpacked(const std::string& recording) {
    Reader reader(recording);
    auto& info = reader.info;
    std::vector<float> part(size_t(info.samplerate * info.channels));
    std::vector<std::int16_t> all;
    while (auto frames = sf_readf_float(reader.file, part.data(), info.samplerate))
        for (size_t i = 0; i < size_t(frames * info.channels); ++i) all.push_back(std::int16_t(std::clamp(part[i], -1.0f, 1.0f) * 32767));
    alGenBuffers(1, &buffer);
    alBufferData(buffer, info.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, all.data(), int(all.size() * sizeof all[0]), info.samplerate);
}

Sound::Unpacked::~Unpacked() { if (speakersOpen()) alDeleteBuffers(1, &buffer); }

std::shared_ptr<const Sound::Unpacked> Sound::unpacked() const {
    constexpr float shortOne = 4;
    auto ready = unpacked_.lock();
    if (ready || isSilent() || !speakersOpen()) return ready;
    if (!unpacking_.valid()) unpacking_ = std::async(std::launch::async, [this] { return std::make_shared<const Unpacked>(recording_); });
    if (unpacking_.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return nullptr;
    ready = unpacking_.get();
    unpacked_ = ready;
    if (length < shortOne) kept_ = ready;
    return ready;
}

std::shared_ptr<void> AssetKind<Sound>::read(const std::string& bytes, const std::string& file) {
    return std::make_shared<Sound>(std::filesystem::path(file).stem(), bytes);
}

}  // namespace pelagor
