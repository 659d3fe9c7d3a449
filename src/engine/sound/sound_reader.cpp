/*
 * Decodes a recording held in memory, a quarter of a second at a time. libsndfile reads the bytes
 * through the callbacks of access(), which move at_ in moveTo() and copy(); seek() and next() then
 * work in decoded frames.
 */
#include "engine/sound/sound_reader.h"

#include "base/json.h"

#include <algorithm>
#include <cstring>

namespace pelagor {

// ---- a file in memory, as the library for recordings wants to read it ----

SF_VIRTUAL_IO SoundReader::access() {
    using Self = SoundReader*;
    return {.get_filelen = [](void* self) { return sf_count_t(Self(self)->bytes_.size()); },
            .seek = [](sf_count_t to, int from, void* self) { return Self(self)->moveTo(to, from); },
            .read = [](void* to, sf_count_t count, void* self) { return Self(self)->copy(to, count); },
            .write = [](const void*, sf_count_t, void*) { return sf_count_t(0); },
            .tell = [](void* self) { return Self(self)->at_; }};
}

// Clamping keeps at_ between 0 and the size, so the count in copy() never becomes negative and its
// memcpy() stays within the bytes.
sf_count_t SoundReader::moveTo(sf_count_t to, int from) {
    auto size = sf_count_t(bytes_.size());
    if (from == SEEK_CUR) to += at_;
    if (from == SEEK_END) to += size;
    at_ = std::clamp<sf_count_t>(to, 0, size);
    return at_;
}

sf_count_t SoundReader::copy(void* to, sf_count_t count) {
    count = std::min(count, sf_count_t(bytes_.size()) - at_);
    std::memcpy(to, bytes_.data() + at_, size_t(count));
    at_ += count;
    return count;
}

// ---- its sound ----

SoundReader::SoundReader(const std::string& recording) : bytes_(recording) {
    auto io = access();
    file_ = sf_open_virtual(&io, SFM_READ, &info_, this);
    // Without a file to ask, sf_strerror() tells why the last opening failed.
    if (!file_) throw DataError(sf_strerror(nullptr));
}

void SoundReader::seek(float seconds) { sf_seek(file_, sf_count_t(seconds * float(rate())), SEEK_SET); }

// Wraps round only when nothing is left, so the last part before the end may be shorter. A
// recording without frames gives an empty part even in a loop.
std::span<const float> SoundReader::next(bool loops) {
    int frames = rate() / 4;  // a quarter of a second
    part_.resize(size_t(frames * channels()));

    auto read = sf_readf_float(file_, part_.data(), frames);
    if (read == 0 && loops) {
        seek(0);
        read = sf_readf_float(file_, part_.data(), frames);
    }
    return std::span(part_).first(size_t(read * channels()));
}

}  // namespace pelagor
