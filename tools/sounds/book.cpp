/*
 * Reads all files into one Book. Each adds its instruments by name and its sounds in the order
 * they are written, and voices leave here whole, with phrases put in and continued lines joined.
 * Nested calls of within put the place before an error on its way out: first the sound, then the
 * file.
 */
#include "tools/sounds/book.h"

#include "base/files.h"
#include "base/text.h"

#include <cmath>

namespace pelagor {

const Fields Instrument::fields{
    FIELDS(Instrument, program, bank, key, volume, pan, room, length, breath, early, dull, attack, release, noise,
           range)};
// The score's name and file are not among these; readBook sets them after reading.
const Fields Score::fields{FIELDS(Score, tempo, bar, swing, room, longest, loudness, peak, loops, chords, voices)};

float Score::secondsAt(float beat) const {
    float within = beat - std::floor(beat + 1e-3f), fromHalf = std::abs(within - 0.5f);
    // With tempo 100 and swing 0.1, beat 2.5 is played as 2.6, at 1.56 seconds. A quarter before
    // or after the half the delay is half as large, and on the beat it is 0.
    float late = fromHalf < 0.26f ? swing * (1 - fromHalf * 2) : 0;
    return (beat + late) * 60 / tempo;
}

static std::string withPhrases(const std::string& voice, const Json* phrases) {
    std::string whole;
    for (auto& word : split(voice, " ")) {
        bool isPhrase = word.starts_with('$');
        auto phrase = isPhrase && phrases ? phrases->find(word.substr(1)) : nullptr;
        if (isPhrase && !phrase) throw DataError("no phrase is called " + word);
        // The space after each word keeps joined lines apart, and makes a lone "+" begin with "+ "
        // too.
        whole += (phrase ? phrase->text : word) + ' ';
    }
    return whole;
}

static Score readScore(const Json& json) {
    Score score;
    readJson(json, typeOf<Score>, &score);
    std::vector<std::string> voices;
    for (auto& line : score.voices) {
        auto voice = withPhrases(line, json.find("phrases"));
        if (voice.starts_with("+ ") && !voices.empty()) voices.back() += voice.substr(2);
        else voices.push_back(voice);
    }
    score.voices = voices;
    return score;
}

static void readBook(const std::string& file, Book& book) {
    auto text = readFile(file);
    if (!text) throw DataError("can't be read");
    auto json = Json::parse(*text);
    if (auto* instruments = json.find("instruments"))
        for (auto& item : instruments->items) readJson(item, typeOf<Instrument>, &book.instruments[item.name]);
    if (auto* sounds = json.find("sounds"))
        for (auto& item : sounds->items) {
            auto& score = book.scores.emplace_back(within(item.name, [&] { return readScore(item); }));
            score.name = item.name;
            score.file = file;
        }
}

Book readBooks(const std::vector<std::string>& files) {
    Book book;
    for (auto& file : files) within(file, [&] { readBook(file, book); });
    return book;
}

}  // namespace pelagor
