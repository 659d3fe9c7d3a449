/*
 * Turns the chord line of a score into chords placed in beats, and arranges their tones for
 * accompaniment. What chordsOf returns serves both chordAt, which looks up the chord at a beat,
 * and voicingsOf, which goes from chord to chord and takes the cheapest inversion each time
 * without revising earlier choices.
 */
#include "tools/sounds/chords.h"

#include "tools/sounds/book.h"
#include "tools/sounds/notation.h"

#include <algorithm>
#include <cmath>

namespace pelagor {

static const std::map<std::string, std::vector<int>, std::less<>> kinds{
    {"", {0, 4, 7}},     {"m", {0, 3, 7}},     {"7", {0, 4, 7, 10}},    {"m7", {0, 3, 7, 10}}, {"M7", {0, 4, 7, 11}},
    {"6", {0, 4, 7, 9}}, {"m6", {0, 3, 7, 9}}, {"o", {0, 3, 6}},        {"o7", {0, 3, 6, 9}},  {"m7b5", {0, 3, 6, 10}},
    {"+", {0, 4, 8}},    {"sus", {0, 5, 7}},   {"7sus", {0, 5, 7, 10}}, {"9", {0, 4, 10, 14}}, {"5", {0, 7, 12}}};

static Chord chordOf(const Word& word) {
    std::string_view kind = word.text;
    int root = pitchClassOf(kind), bass = root;
    if (auto slash = kind.find('/'); slash != kind.npos) {
        auto low = kind.substr(slash + 1);
        bass = pitchClassOf(low);
        // Of "C/E" nothing is left here, which is the kind "", while the bass is 4.
        kind = kind.substr(0, slash);
    }
    auto found = kinds.find(kind);
    if (found == kinds.end()) throw DataError("no chord is called " + word.text);
    // Adding 12 first turns -1 into 11, and 12 into 0.
    return {word.text, word.at, word.length, (root + 12) % 12, (bass + 12) % 12, found->second};
}

std::vector<Chord> chordsOf(const Score& score) {
    std::vector<Chord> chords;
    for (auto& word : wordsOf(score.chords, score.bar, {}))
        chords.push_back(within(barAt(word.at, score.bar), [&] { return chordOf(word); }));
    return chords;
}

const Chord* chordAt(const std::vector<Chord>& chords, float beat) {
    // A beat that rounding puts just short of a chord's end belongs to the next one. A beat before
    // the first chord gets the first.
    auto found = std::ranges::find_if(chords, [beat](auto& chord) { return beat < chord.until() - 1e-3f; });
    return found == chords.end() ? nullptr : &*found;
}

// The remainder lies between -6 and 6: for class 0 near 67 it is 5, which gives 72.
float nearest(int pitchClass, float pitch) { return pitch + std::remainder(float(pitchClass) - pitch, 12.0f); }

// With the n-th tone at the bottom, and each further one right above the last.
static Voicing stack(const Chord& chord, size_t lowest, float around) {
    Voicing voicing{nearest(chord.root + chord.tones[lowest], around)};
    for (size_t i = 1; i < chord.tones.size(); ++i) {
        int next = chord.root + chord.tones[(lowest + i) % chord.tones.size()];
        // Starting above the last tone keeps the stack rising. G7 with its second tone lowest,
        // around 60, becomes 59 62 65 67.
        float tone = voicing.back() + 1;
        while ((int(tone) - next) % 12) ++tone;
        voicing.push_back(tone);
    }
    return voicing;
}

static float wayTo(const Voicing& voicing, const Voicing& before, float around) {
    // This pull keeps a long row of chords from drifting away, and alone decides the first one.
    float way = 0.6f * std::abs(voicing[0] - around);
    for (size_t i = 0; i < std::min(before.size(), voicing.size()); ++i) way += std::abs(voicing[i] - before[i]);
    return way;
}

std::vector<Voicing> voicingsOf(const std::vector<Chord>& chords, float around) {
    std::vector<Voicing> all;
    for (auto& chord : chords) {
        auto before = all.empty() ? Voicing() : all.back();
        std::vector<Voicing> possible;
        for (size_t lowest = 0; lowest < chord.tones.size(); ++lowest) possible.push_back(stack(chord, lowest, around));

        auto way = [&](auto& voicing) { return wayTo(voicing, before, around); };
        // After C as 60 64 67, around 60, F costs 18 as 65 69 72, 10.8 as 57 60 65 and 3 as 60 65
        // 69, so the last is taken.
        all.push_back(*std::ranges::min_element(possible, {}, way));
    }
    return all;
}

}  // namespace pelagor
