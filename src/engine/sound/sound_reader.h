// Unpacks a recording while it plays, a part at a time: a long piece begins at once and takes little room.
#pragma once
#include <sndfile.h>

#include <span>
#include <string>
#include <vector>

namespace pelagor {

class SoundReader {
public:
    explicit SoundReader(const std::string& recording);  // it stays with the caller. Throws a DataError when it is none
    ~SoundReader() { sf_close(file_); }
    SoundReader(const SoundReader&) = delete;

    int rate() const { return info_.samplerate; }
    int channels() const { return info_.channels; }  // 1 or 2
    float length() const { return float(info_.frames) / float(info_.samplerate); }

    void seek(float seconds);
    std::span<const float> next(bool loops);  // good until the next one is read. None when it is over

private:
    static SF_VIRTUAL_IO access();
    sf_count_t moveTo(sf_count_t to, int from);
    sf_count_t copy(void* to, sf_count_t count);

    const std::string& bytes_;
    sf_count_t at_ = 0;
    SF_INFO info_{};
    SNDFILE* file_ = nullptr;
    std::vector<float> part_;
};

}  // namespace pelagor
