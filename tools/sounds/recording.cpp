/*
 * Writes samples to a file through libsndfile, as Vorbis or as 16-bit PCM, whichever the ending of
 * the path asks for.
 */
#include "tools/sounds/recording.h"

#include "base/json.h"

#include <sndfile.h>

#include <algorithm>

namespace pelagor {

void writeRecording(const std::string& path, const Samples& heard) {
    constexpr int small = SF_FORMAT_OGG | SF_FORMAT_VORBIS, plain = SF_FORMAT_WAV | SF_FORMAT_PCM_16;
    bool packs = path.ends_with(".ogg");
    SF_INFO info{.samplerate = rate, .channels = 2, .format = packs ? small : plain};
    auto* file = sf_open(path.c_str(), SFM_WRITE, &info);
    if (!file) throw DataError(path + ": " + sf_strerror(nullptr));
    double quality = 0.4;
    if (packs) sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);

    // 10000 frames go out as 4096, 4096 and 1808.
    constexpr size_t atOnce = 4096;  // frames; the encoder keeps all that it gets at once on the stack
    size_t frames = heard.size() / 2, written = 0;
    while (written < frames) {
        auto part = sf_count_t(std::min(atOnce, frames - written));
        // A short write only ends the loop, so that the file is closed before the error is thrown.
        if (sf_writef_float(file, heard.data() + written * 2, part) != part) break;
        written += size_t(part);
    }

    // Closing can fail as well, when the last data is written out.
    if (sf_close(file) || written < frames) throw DataError(path + ": can't be written");
}

}  // namespace pelagor
