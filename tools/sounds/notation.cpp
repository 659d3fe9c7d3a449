/*
 * Turns a written line into words with a beat and a length each, and note names into numbers. A
 * Line walks through the text once and collects words until a bar line or a repeat, then plays
 * them, which moves its clock on. The clock and the last length given carry over from word to
 * word, also into repeats. What the words mean is left to the caller.
 */
#include "tools/sounds/notation.h"

#include "base/numbers.h"
#include "base/text.h"
#include "tools/sounds/book.h"

#include <algorithm>
#include <cmath>

namespace pelagor {

int pitchClassOf(std::string_view& text) {
    // The place of a letter is its number of half tones above C: E is 4, F is 5. The blanks stand
    // for the black keys, so a blank must be refused before the search would find one.
    constexpr std::string_view names = "C D EF G A B";
    auto tone = text.empty() || text[0] == ' ' ? names.npos : names.find(text[0]);
    if (tone == names.npos) throw DataError("no note is called " + std::string(text));
    int pitch = int(tone);
    text.remove_prefix(1);
    while (text.starts_with('#') || text.starts_with('b')) {
        pitch += text[0] == '#' ? 1 : -1;
        text.remove_prefix(1);
    }
    return pitch;
}

float pitchOf(std::string_view note) {
    auto rest = note;
    int pitch = pitchClassOf(rest);
    auto octave = parseNumber<int>(rest);
    if (!octave) throw DataError("no note is called " + std::string(note));
    // C4 is 0 + 12 * 5 = 60. Cb4 is -1 + 60 = 59, the same as B3, since signs may leave the
    // octave.
    return float(pitch + 12 * (*octave + 1));
}

std::string barAt(float beat, float bar) { return "bar " + std::to_string(int((beat + 1e-3f) / bar) + 1); }

namespace {

constexpr float moment = 1e-3f;  // less than any note, more than what sums of lengths are off

class Line {
public:
    Line(float bar, const std::vector<Chord>& chords) : bar_(bar), chords_(chords) {}

    std::vector<Word> read(const std::string& line) {
        std::vector<std::string> part;  // since the last bar line or repeat
        for (auto& word : split(line, " ")) {
            if (word.empty()) continue;
            bool repeats = word[0] == 'x';
            if (!repeats && word != "|") {
                part.push_back(word);
                continue;
            }
            // With "x4" the words are played here once and three more times by repeat. A lone "x"
            // plays nothing here, as the time may be up already.
            if (word != "x") play(part);
            if (repeats) repeat(part, word);
            else checkBar();
            part.clear();
        }
        play(part);
        return std::move(words_);
    }

private:
    void play(const std::vector<std::string>& part) {
        for (std::string word : part) {
            takeLength(word);
            // Worked out anew for each word, as the time left in a chord depends on where the word
            // begins.
            if (untilNextChord_)
                if (auto* chord = chordAt(chords_, at_)) length_ = chord->until() - at_;
            bool onlyTells = word[0] == '@' || word[0] == '^' || parseNumber<float>(word);
            words_.push_back({word, at_, onlyTells ? 0 : length_});
            at_ += words_.back().length;
        }
    }

    void takeLength(std::string& word) {
        auto colon = word.find(':');
        if (colon == word.npos) return;
        // Marks behind the length stay with the note: "C5:2'" becomes "C5'" and lasts 2.
        auto marks = std::min(word.find_first_of("'!", colon), word.size());
        auto length = word.substr(colon + 1, marks - colon - 1);
        auto beats = parseNumber<float>(length);
        untilNextChord_ = length == "*";
        bool isNone = !beats || *beats <= 0;
        if (!untilNextChord_ && isNone) throw DataError(barAt(at_, bar_) + ": " + word + " has no length");

        length_ = beats.value_or(length_);
        word.erase(colon, marks - colon);
    }

    void repeat(const std::vector<std::string>& part, const std::string& word) {
        if (word == "x") return fillWith(part);
        auto times = parseNumber<int>(word.substr(1));
        if (!times) throw DataError(barAt(at_, bar_) + ": " + word + " is no number of times");
        for (int n = 1; n < *times; ++n) play(part);
    }

    void fillWith(const std::vector<std::string>& part) {
        float end = chords_.empty() ? 0 : chords_.back().until();
        // Without the tolerance, a sum of lengths slightly below the end would bring one round too
        // many. The last round is not cut, so it can run past the end.
        while (at_ < end - moment) {
            float before = at_;
            play(part);
            if (at_ <= before)
                throw DataError(barAt(at_, bar_) + ": nothing here takes time, so it can't be repeated until the end");
        }
    }

    void checkBar() const {
        // In bars of 4, beat 9 leaves 1, too long, and beat 7 leaves -1, too short. Half a bar
        // back from either lies in bar 2, the one to blame.
        float over = std::remainder(at_, bar_);
        if (std::abs(over) < moment) return;
        auto beats = numberText(std::round(std::abs(over) * 100) / 100);
        throw DataError(barAt(at_ - bar_ / 2, bar_) + (over > 0 ? " is too long by " : " is too short by ") + beats);
    }

    float bar_;
    const std::vector<Chord>& chords_;
    float at_ = 0, length_ = 1;
    bool untilNextChord_ = false;
    std::vector<Word> words_;
};

}  // namespace

std::vector<Word> wordsOf(const std::string& line, float bar, const std::vector<Chord>& chords) {
    return Line(bar, chords).read(line);
}

}  // namespace pelagor
