/*
 * Turns the written voices of a score into notes with beats, pitches and strengths. The chords are
 * worked out once and shared by all voices. For each voice a Reader takes the words from wordsOf
 * in their order, because strength, shift and the place of the chords hold for whatever follows
 * them. A voice that doesn't end with the chords is refused.
 */
#include "tools/sounds/voices.h"

#include "base/numbers.h"
#include "base/text.h"
#include "tools/sounds/notation.h"

#include <algorithm>
#include <cctype>
#include <cmath>

namespace pelagor {

namespace {

class Reader {
public:
    Reader(const Score& score, const std::vector<Chord>& chords, float strength, Voice& voice)
        : score_(score), chords_(chords), voice_(voice), strength_(strength) {
        // Without exactly two ends, such as "C2 C5", the range stays at 0 to 127.
        auto ends = split(voice.instrument.range, " ");
        if (ends.size() != 2) return;
        lowest_ = pitchOf(ends[0]);
        highest_ = pitchOf(ends[1]);
    }

    void read(const std::string& line) {
        for (auto& word : wordsOf(line, score_.bar, chords_)) {
            within(barAt(word.at, score_.bar), [&] { take(word); });
            // Words come in the order of time, so the last one leaves the length of the whole
            // voice, rests included.
            voice_.length = word.at + word.length;
        }
    }

private:
    void take(const Word& word) {
        // Skips the sign of "^12" by using the comparison as 0 or 1.
        auto value = parseNumber<float>(std::string_view(word.text).substr(word.text[0] == '^'));
        if (word.text[0] == '@') return placeChords(pitchOf(word.text.substr(1)));
        if (word.text[0] == '^') higher_ = value.value_or(0);
        else if (value) strength_ = *value;
        else if (word.text != ".") play(word);
    }

    void placeChords(float around) {
        around_ = around;
        // One voicing for each chord, in the same order; chordTone relies on that.
        voicings_ = voicingsOf(chords_, around);
    }

    void play(const Word& word) {
        std::string text = word.text;
        Note note{word.at, word.length, 0, 0, strength_};
        // "C5'" sounds for 0.4 of its length, but the next word begins no earlier, as the time
        // comes from the word and not from the note.
        for (; text.ends_with('!') || text.ends_with('\''); text.pop_back()) {
            if (text.back() == '!') note.stressed = true;
            else note.length *= 0.4f;
        }

        for (auto& tone : split(text, "+")) {
            // Small letters are tones of the chord, capitals are notes. Only written notes are
            // shifted by "^" and can glide; without a ">" both ends are the same.
            bool ofChord = !tone.empty() && std::islower(static_cast<unsigned char>(tone[0]));
            auto ends = split(tone, ">");
            note.pitch = ofChord ? chordTone(tone, word.at) : pitchOf(ends.front()) + higher_;
            note.to = ofChord ? note.pitch : pitchOf(ends.back()) + higher_;
            if (note.pitch < lowest_ || note.pitch > highest_) throw DataError("no " + voice_.name + " plays " + tone);
            voice_.notes.push_back(note);
        }
    }

    float chordTone(const std::string& name, float beat) const {
        auto* chord = chordAt(chords_, beat);
        if (!chord || voicings_.empty()) throw DataError(name + " needs a chord and, before it, a place such as @A3");
        if (name == "b") return nearest(chord->bass, around_);
        if (name == "f") return otherBass(*chord);
        constexpr std::string_view steps[] = {"i", "ii", "iii", "iv", "v", "vi", "vii"};
        auto step = size_t(std::ranges::find(steps, name) - steps);
        if (step == std::size(steps)) throw DataError("no note is called " + name);
        // The place of the chord among the chords is the place of its voicing.
        auto& tones = voicings_[size_t(chord - chords_.data())];
        // Steps beyond the last tone go on an octave higher: with three tones, "iv" is step 3, the
        // lowest tone plus 12.
        return tones[step % tones.size()] + 12 * float(step / tones.size());
    }

    // The fifth below the bass, or the root where the fifth is the bass already.
    float otherBass(const Chord& chord) const {
        int fifth = (chord.root + chord.tones[chord.tones.size() > 2 ? 2 : 1]) % 12;
        int other = chord.bass == fifth ? chord.root : fifth;
        // Looking from four half tones under the bass finds the note below it: with a bass C at
        // 48, the place is 44, and G at 43 is nearer than G at 55.
        float pitch = nearest(other, nearest(chord.bass, around_) - 4);
        return pitch < lowest_ ? pitch + 12 : pitch;
    }

    const Score& score_;
    const std::vector<Chord>& chords_;
    Voice& voice_;
    std::vector<Voicing> voicings_;
    float strength_, lowest_ = 0, highest_ = 127, around_ = 60, higher_ = 0;
};

}  // namespace

static Voice readVoice(const Book& book, const Score& score, const std::vector<Chord>& chords,
                       const std::string& text) {
    auto words = split(text, " ");
    auto instrument = book.instruments.find(words[0]);
    if (instrument == book.instruments.end()) throw DataError("no instrument is called " + words[0]);
    auto strength = words.size() > 1 ? parseNumber<float>(words[1]) : std::nullopt;
    if (!strength) throw DataError("needs to know how strongly it is played");

    Voice voice{words[0], instrument->second, {}};
    // Cuts off name and strength, which must have a single blank between them: "flute 0.6 C5:2"
    // loses 5 + 1 + 3 letters. The blank left in front does no harm, as empty words are skipped.
    Reader(score, chords, *strength, voice).read(text.substr(words[0].size() + 1 + words[1].size()));

    // Without chords there is nothing to compare with, and 0 also keeps the lines below from
    // asking for a last chord. Too long and too short are both errors.
    float missing = chords.empty() ? 0 : chords.back().until() - voice.length;
    if (std::abs(missing) < 0.01f) return voice;
    auto itsEnd = barAt(voice.length, score.bar), theirEnd = barAt(chords.back().until(), score.bar);
    throw DataError("ends in " + itsEnd + ", the chords in " + theirEnd);
}

std::vector<Voice> voicesOf(const Book& book, const Score& score) {
    auto chords = within("chords", [&] { return chordsOf(score); });
    std::vector<Voice> voices;
    for (auto& text : score.voices) {
        // Taken from the text before it is read, so that an error can name the voice even if its
        // instrument is unknown.
        auto name = text.substr(0, text.find(' '));
        voices.push_back(within(name, [&] { return readVoice(book, score, chords, text); }));
    }
    return voices;
}

}  // namespace pelagor
