/*
 * Mixes filtered noise into samples that already hold what the synthesizer played. Each note sends
 * seeded noise through two filters in a row, shapes its loudness and adds the result to both
 * channels, stopping where the samples end.
 */
#include "tools/sounds/noise.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace pelagor {

namespace {

// Lets through what lies around a pitch.
struct Filter {
    // Both carry over from one sample to the next, so every note needs filters of its own.
    float low = 0, band = 0;
    float pass(float sound, float step, float width) {
        low += step * band;
        band += step * (sound - low - width * band);
        return band * width;
    }
};

}  // namespace

// Noise through a filter that glides with the note. It swells over the first "attack" tenths of its length, then fades.
static void add(Samples& heard, const Score& score, const Instrument& tone, const Note& note) {
    auto start = framesIn(score.secondsAt(note.from));
    auto length = std::min(framesIn(score.secondsAt(note.from + note.length)) - start, heard.size() / 2 - start);
    float width = std::clamp(tone.noise / 2, 0.05f, 1.4f), swell = std::clamp(tone.attack * 0.1f, 0.002f, 0.9f);
    // Start and pitch give the seed, so a score sounds the same each time it is recorded.
    auto seed = std::uint32_t(1 + start + size_t(note.pitch) * 7919);
    Filter first, second;

    for (size_t i = 0; i < length; ++i) {
        float part = float(i) / float(length), pitch = note.pitch + (note.to - note.pitch) * part;
        // The limit keeps step below 1: at 7000 hertz it is about 0.96.
        float hertz = std::min(440 * std::exp2((pitch - 69) / 12), 7000.0f);
        float step = 2 * std::sin(3.14159f * hertz / rate);
        seed = seed * 1664525 + 1013904223;
        float raw = float(std::int32_t(seed)) / 2147483648.0f;
        float sound = second.pass(first.pass(raw, step, width), step, width);
        // Halfway through the fade, a quarter of the loudness is left.
        float loud = part < swell ? part / swell : std::pow(1 - (part - swell) / (1 - swell), 2.0f);
        sound *= loud * note.strength * tone.volume * 0.8f;

        heard[(start + i) * 2] += sound * (1 - tone.pan);
        heard[(start + i) * 2 + 1] += sound * (1 + tone.pan);
    }
}

void addNoise(Samples& heard, const Score& score, const Voice& voice) {
    for (auto& note : voice.notes) add(heard, score, voice.instrument, note);
}

}  // namespace pelagor
