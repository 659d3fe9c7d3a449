/*
 * Makes a Sound from the bytes of a recording, and refuses one whose channels or length don't fit.
 */
#include "engine/sound/sound.h"

#include "engine/sound/sound_reader.h"

#include <filesystem>

namespace pelagor {

static float lengthOf(const std::string& recording) {
    constexpr float hour = 3600;
    SoundReader reader(recording);
    if (reader.channels() < 1 || reader.channels() > 2) throw DataError("neither mono nor stereo");
    // Written as a negation so that a length that is not a number is refused, too.
    if (!(reader.length() <= hour)) throw DataError("longer than an hour");
    return reader.length();
}

// length is declared before recording, so the bytes are measured before they are moved away.
Sound::Sound(std::string name, std::string recorded)
    : name(std::move(name)), length(lengthOf(recorded)), recording(std::move(recorded)) {}

std::shared_ptr<void> AssetKind<Sound>::read(const std::string& bytes, const std::string& file) {
    return std::make_shared<Sound>(std::filesystem::path(file).stem(), bytes);
}

}  // namespace pelagor
