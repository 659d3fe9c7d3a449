// The chords of a piece: "F:4 C/E Gm7:2 C7". Accompaniments are patterns over them.
#pragma once
#include <string>
#include <vector>

namespace pelagor {

struct Score;

struct Chord {
    std::string name;
    float from, length;      // in beats
    int root, bass;          // 0 for C to 11 for B
    std::vector<int> tones;  // in half tones above the root
    float until() const { return from + length; }
};
std::vector<Chord> chordsOf(const Score& score);
const Chord* chordAt(const std::vector<Chord>& chords, float beat);  // none behind the last one

float nearest(int pitchClass, float pitch);

// The tones of each chord from below, close together around a pitch, so that they move least from one to the next.
using Voicing = std::vector<float>;
std::vector<Voicing> voicingsOf(const std::vector<Chord>& chords, float around);

}  // namespace pelagor
