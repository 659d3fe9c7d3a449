/*
 * Turns sounds written as text into samples. SoundBook::play() looks up a score, has voiceOf()
 * parse its voices into notes timed in beats, and makes a Sound around a function that computes
 * the samples. In that function a Player adds the voices into one shared buffer, then the echo,
 * which needs the voices to be there already, and finish() turns the sum into 16 bit numbers.
 */
#include "engine/sound/score.h"

#include "base/json.h"
#include "base/log.h"
#include "base/numbers.h"
#include "base/text.h"
#include "engine/pictures/landscape.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace pelagor {

const Fields Instrument::fields{FIELDS(Instrument, partials, attack, fall, hold, release, wobble, noise)};
const Fields Score::fields{FIELDS(Score, beat, echo, loops, voices)};

constexpr float turn = 6.2831853f;

namespace {

struct Note {
    float from, length;      // in beats
    float pitch, to;         // in half tones from A4
};
struct Voice {
    Instrument instrument;
    float volume = 0, length = 0;
    std::vector<Note> notes;
};

// The place in names is the number of half tones above C; the blanks are the black keys. A stands
// at 9, so taking off 9 makes A4 zero: "C4" gives 0 - 9 = -9, and "F#5" gives 5 + 1 - 9 + 12 = 9.
// An unknown letter or an unreadable octave gives none.
std::optional<float> pitchOf(std::string_view note) {  // "C4", "F#5", "Bb3"
    constexpr std::string_view names = "C D EF G A B";
    auto tone = note.empty() ? names.npos : names.find(note[0]);
    if (tone == names.npos || note[0] == ' ') return {};
    note.remove_prefix(1);
    float pitch = float(tone);
    if (note.starts_with('#')) ++pitch, note.remove_prefix(1);
    else if (note.starts_with('b')) --pitch, note.remove_prefix(1);
    auto octave = parseNumber<int>(note);
    return octave ? std::optional(pitch - 9 + 12 * float(*octave - 4)) : std::nullopt;
}

Voice voiceOf(const SoundBook& book, const std::string& text) {
    Voice voice;
    std::vector<std::string> words;
    for (auto& word : split(text, " ")) if (!word.empty()) words.push_back(word);
    auto fail = [&](const std::string& what) { throw DataError("\"" + text + "\": " + what); };
    if (words.size() < 3) fail("no notes");
    auto instrument = book.instruments.find(words[0]);
    if (instrument == book.instruments.end()) fail("no instrument is called " + words[0]);
    voice.instrument = instrument->second;
    voice.volume = parseNumber<float>(words[1]).value_or(0);
    float length = 1;
    for (size_t i = 2; i < words.size(); ++i) {
        std::string_view word = words[i];
        if (word[0] == 'x') {
            // The notes are copied first, because the loop appends to the list it repeats. "x4"
            // after two beats puts copies at beats 2, 4 and 6, and the voice is then 8 beats long.
            auto once = voice.notes;
            float part = voice.length;
            for (int n = parseNumber<int>(word.substr(1)).value_or(1); n > 1; --n, voice.length += part)
                for (auto note : once) note.from += voice.length, voice.notes.push_back(note);
            continue;
        }
        if (auto colon = word.find(':'); colon != word.npos) {
            length = parseNumber<float>(word.substr(colon + 1)).value_or(length);
            word = word.substr(0, colon);
        }
        if (word != ".")
            for (auto& tone : split(word, "+")) {
                // Without a ">" front and back are the same tone, so the pitch stays level.
                // "C4>C5" goes from -9 to 3.
                auto ends = split(tone, ">");
                auto from = pitchOf(ends.front()), to = pitchOf(ends.back());
                if (!from || !to) fail("no note is called " + tone);
                voice.notes.push_back({voice.length, length, *from, *to});
            }
        voice.length += length;
    }
    return voice;
}

// ---- from notes to samples ----

class Player {
public:
    // The extra sample keeps the buffer from being empty, so that the remainder taken in play()
    // never divides by zero.
    Player(float seconds, bool loops) : loops_(loops), sum_(size_t(seconds * Sound::rate) + 1) {}

    // Draws one period into a table, with partial k at k + 1 times the base frequency. Dividing by
    // the sum of the partials keeps overtones from adding loudness: for 1, 0.5, 0 and 0.25 a
    // volume of 0.5 becomes 0.5 / 1.75 = 0.286.
    void play(const Voice& voice, float beat) {
        auto& tone = voice.instrument;
        std::vector<float> wave(1024);
        float whole = 0;
        for (size_t k = 0; k < tone.partials.size(); whole += tone.partials[k++])
            for (size_t i = 0; i < wave.size(); ++i) wave[i] += tone.partials[k] * std::sin(turn * float((k + 1) * i) / float(wave.size()));
        for (auto& note : voice.notes) play(tone, wave, voice.volume / std::max(whole, 1e-3f), note, beat);
    }

    void echo(float share) {
        for (auto [seconds, part] : {std::pair(0.083f, 0.5f), {0.137f, 0.4f}, {0.211f, 0.32f}, {0.347f, 0.25f}}) {
            size_t late = size_t(seconds * Sound::rate);
            float soft = 0;  // walls swallow what is high
            // Works in place from front to back, so sum_[i - late] may already hold an echo, which
            // is then repeated in turn.
            for (size_t i = late; i < sum_.size(); ++i) soft += (sum_[i - late] - soft) * 0.35f, sum_[i] += soft * share * part;
        }
    }

    Sound::Samples finish() const {
        Sound::Samples samples(sum_.size());
        // tanh() bends loud sums to stay between -1 and 1, so they fit into 16 bits instead of
        // wrapping round.
        for (size_t i = 0; i < sum_.size(); ++i) samples[i] = std::int16_t(std::tanh(sum_[i]) * 32000);
        return samples;
    }

private:
    void play(const Instrument& tone, const std::vector<float>& wave, float volume, const Note& note, float beat) {
        size_t start = size_t(note.from * beat * Sound::rate);
        // Without hold a tone rings for at least twice its fall, however short the note: 0.06
        // seconds held, fall 0.6 and release 0.1 end after 1.3 seconds.
        float held = note.length * beat, ends = tone.hold > 0 ? held + tone.release : std::max(held, tone.fall * 2) + tone.release;
        // step is how far A4 moves through the table per sample. fading lets cover drop to
        // exp(-3), about a twentieth, in fall seconds.
        float phase = 0, step = 440.0f / Sound::rate * float(wave.size()), cover = 1, fading = std::exp(-3 / (tone.fall * Sound::rate));
        float pitch = 0;
        for (size_t i = 0, n = size_t(ends * Sound::rate); i < n; ++i) {
            float t = float(i) / Sound::rate;
            if (i % 64 == 0) pitch = std::exp2((blend(note.pitch, note.to, t / held) + tone.wobble * std::sin(turn * 5.2f * t)) / 12);
            cover *= fading;
            float loud = std::min(1.0f, t / tone.attack) * (tone.hold + (1 - tone.hold) * cover) * std::clamp((ends - t) / tone.release, 0.0f, 1.0f);
            phase += step * pitch;
            if (phase >= float(wave.size())) phase -= float(wave.size());
            float sound = wave[size_t(phase) % wave.size()];
            if (tone.noise > 0) sound = blend(sound, noiseAt(int(i), int(note.pitch)) * 2 - 1, tone.noise);
            size_t at = start + i;
            // In a loop the tail wraps round to the beginning; otherwise what lies past the end is
            // dropped.
            if (at >= sum_.size()) { if (!loops_) return; at %= sum_.size(); }
            sum_[at] += sound * loud * volume;
        }
    }
    bool loops_;
    std::vector<float> sum_;
};

}  // namespace

std::shared_ptr<Sound> SoundBook::play(std::string_view name) const {
    auto found = sounds.find(name);
    if (found == sounds.end()) return nullptr;
    auto& score = found->second;
    std::vector<Voice> voices;
    std::shared_ptr<Sound> sound;
    guarded(("sound " + std::string(name)).c_str(), [&] {
        float length = 0, rings = 0;
        for (auto& text : score.voices) {
            auto voice = voices.emplace_back(voiceOf(*this, text));
            length = std::max(length, voice.length * score.beat);
            rings = std::max(rings, voice.instrument.fall + voice.instrument.release);
        }
        // A loop keeps its exact length in beats. Otherwise two beats of 0.06 with fall 0.6,
        // release 0.1 and no echo make 0.82 seconds.
        if (!score.loops) length += rings + score.echo * 0.7f;
        // The function holds copies, since the local voices end with this call. sound is assigned
        // last, so a voice that throws before leaves it null.
        sound = std::make_shared<Sound>(std::string(name), length, [length, voices, beat = score.beat, echo = score.echo, loops = score.loops] {
            Player player(length, loops);
            for (auto& voice : voices) player.play(voice, beat);
            if (echo > 0) player.echo(echo);
            return player.finish();
        });
    });
    return sound;
}

std::shared_ptr<void> AssetKind<SoundBook>::read(const std::string& bytes, const std::string&) {
    auto book = std::make_shared<SoundBook>();
    auto json = Json::parse(bytes);
    auto each = [&](const char* list, auto& all) {
        if (auto* items = json.find(list)) for (auto& item : items->items) readJson(item, typeOf<std::decay_t<decltype(all[""])>>, &all[item.name]);
    };
    each("instruments", book->instruments);
    each("sounds", book->sounds);
    return book;
}

}  // namespace pelagor
