// Sounds that are written as notes, in content/data/Sounds.json.
//
//   "instruments": { "bell": { "partials": [1, 0.5, 0, 0.25], "attack": 0.003, "fall": 0.6 } },
//   "sounds": { "click": { "beat": 0.06, "voices": ["bell 0.5 E5 B5"] } }
//
// A voice is an instrument, its loudness, and its notes. "C5:2" lasts two beats, and so do the notes behind it until
// one says otherwise; "C4+E4+G4" is a chord, "." a rest, and "C4>C5" glides. "x4" repeats what the voice has played so
// far until it was played four times.
#pragma once
#include "engine/sound/sound.h"

#include <map>
#include <string_view>

namespace pelagor {

struct Instrument {
    std::vector<float> partials{1};  // how loud its tone and each overtone is
    float attack = 0.005f;           // seconds until it is loud
    float fall = 0.3f;               // seconds in which a tone loses most of its strength
    float hold = 0;                  // how much of it stays as long as the note lasts
    float release = 0.1f;            // seconds that it needs to end
    float wobble = 0;                // how much the pitch trembles, in half tones
    float noise = 0;                 // how much of it is noise
    static const Fields fields;
};

struct Score {
    float beat = 0.25f;              // seconds
    float echo = 0;                  // how much comes back from afar
    bool loops = false;              // what rings on at its end sounds into its beginning
    std::vector<std::string> voices;
    static const Fields fields;
};

struct SoundBook {
    std::map<std::string, Instrument, std::less<>> instruments;
    std::map<std::string, Score, std::less<>> sounds;

    std::shared_ptr<Sound> play(std::string_view name) const;  // none for one that isn't written here
};
template <> struct AssetKind<SoundBook> {
    static constexpr std::string_view folders[] = {"data"};
    static std::shared_ptr<void> read(const std::string& bytes, const std::string& file);
};

}  // namespace pelagor
