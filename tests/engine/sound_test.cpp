/*
 * Checks sounds from three sides. Without speakers the source itself must keep count of the time,
 * with the recorder the sound that would be played is measured, and the notation of the scores is
 * turned into notes and compared as text. Two more tests go through the content and make sure that
 * the sounds it names can be loaded.
 */
#include "engine/sound/audio_source.h"

#include "base/files.h"
#include "base/numbers.h"
#include "tests/engine/recorder.h"
#include "tests/engine/stage_fixture.h"
#include "tools/sounds/voices.h"

#include <regex>

using namespace pelagor;

struct Sounds : Engine {
    Ref<AudioSource> source = stage().create("music")->add<AudioSource>();
    Sounds() { stage().assets.add(std::make_shared<Container>(PACKS)); }
};

TEST_F(Sounds, EndInTheirTimeWithoutSpeakers) {
    source->clip = std::make_shared<Sound>("silence", 2);
    source->play();
    stage().timeScale = 0;
    auto passes = [&](float seconds) {
        stage().step(seconds);
        return source->isPlaying();
    };
    EXPECT_TRUE(passes(1.5f)) << "in real time";
    source->pause();
    // The pause keeps these 9 seconds out of the count, so after the next step the source stands
    // at 1.5 + 0.4.
    EXPECT_FALSE(passes(9));
    source->resume();
    EXPECT_TRUE(passes(0.4f));
    EXPECT_FLOAT_EQ(source->time(), 1.9f);
    EXPECT_FALSE(passes(0.2f));
    source->pitch = 2;
    source->play();
    EXPECT_FALSE(passes(1.1f)) << "twice as fast";
    source->loop = true;
    source->play();
    // The pitch is still 2, so 3.25 seconds play 6.5 of the sound: three rounds of 2 and then 0.5.
    EXPECT_TRUE(passes(3.25f));
    EXPECT_FLOAT_EQ(source->time(), 0.5f);
    source->object()->setOn(false);
    EXPECT_FALSE(source->isPlaying());
}

TEST_F(Sounds, AreHeardAsTheirSourceSays) {
    Recorder recorder;
    source->clip = stage().assets.load<Sound>("music_home");
    source->loop = true;
    source->play();
    ASSERT_TRUE(recorder.hears());
    float loud = recorder.loudness(1);
    source->volume = 0.25f;
    // Loudness is a root of mean squares, so it falls in proportion to the volume. The wide limit
    // allows for the music itself being different in the second that is measured.
    EXPECT_NEAR(recorder.loudness(1) / loud, 0.25f, 0.15f);
    source->mute = true;
    // This tenth of a second may still hold some sound. Only the one after it has to be wholly
    // silent.
    recorder.loudness(0.1f);
    EXPECT_EQ(recorder.loudness(0.1f), 0);
}

TEST_F(Sounds, OfAnyLengthGoOnBeyondTheirEnd) {
    Recorder recorder;
    for (auto name : {"music_home", "click"}) {
        SCOPED_TRACE(name);
        source->clip = stage().assets.load<Sound>(name);
        source->loop = true;
        source->play();
        // Starting just before the end makes the next second cross the seam where the loop begins
        // again.
        source->setTime(source->clip->length - 0.1f);
        EXPECT_GT(recorder.loudness(1), 0.001f);
        // Four seconds are played without a step of the stage, so the source gets no turn in that
        // time and has to recover afterwards.
        recorder.hearWithoutGame(4);
        EXPECT_GT(recorder.loudness(0.5f), 0.001f) << "after a picture that took too long";
    }
}

TEST_F(Sounds, OfTheGameAllHaveTheirRecording) {
    std::vector<std::string> files;
    for (auto name : {"instruments", "music", "effects"})
        files.push_back(CONTENT "/music/" + std::string(name) + ".json");
    for (auto& score : readBooks(files).scores) {
        auto sound = stage().assets.load<Sound>(score.name);
        ASSERT_TRUE(sound) << score.name;
        EXPECT_GT(sound->length, score.isMusic() ? 7 : 0.1f) << score.name;
    }
}

TEST_F(Sounds, ThatContentNamesExist) {
    std::regex names(R"#("(?:file_name|9909\d+)": "(\w+)")#");
    for (auto file : {CONTENT "/tables/SceneMusic.json", CONTENT "/messages.json"}) {
        auto text = readFile(file).value();
        // The matches point into the text, so it must be kept in a variable for as long as they
        // are used.
        std::vector found(std::sregex_iterator(text.begin(), text.end(), names), {});
        // Without this a pattern that fits nothing would let the test pass without a single sound
        // being tried.
        EXPECT_GT(found.size(), 15u) << file;
        for (auto& name : found) EXPECT_TRUE(stage().assets.load<Sound>(name.str(1))) << name.str();
    }
}

// ---- notes ----

static std::string played(const std::string& chords, const std::string& voice) {
    Book book;
    book.instruments["flute"].range = "C4 C6";
    Score score;
    score.chords = chords;
    score.voices = {voice};
    std::string all;
    // Each note is written as start:length=pitch, with middle C as 60.
    auto voices = voicesOf(book, score);
    for (auto& note : voices[0].notes)
        all += numberText(note.from) + ":" + numberText(note.length) + "=" + numberText(note.pitch) + " ";
    return all;
}

TEST(Notation, SaysWhatIsPlayed) {
    // A length holds until another is given: in the first case D4 takes over the 2 of C4, and the
    // rest sets 1 for the chord after it. A closing x repeats until the chords end, here at 8 or
    // 4.
    struct { std::string chords, voice, notes; } cases[] = {
        {"", "flute 0.5 C4:2 D4 .:1 C5+E5", "0:2=60 2:2=62 5:1=72 5:1=76 "},
        {"", "flute 0.5 C4:1 D4 x2 | E4:0.5 x2", "0:1=60 1:1=62 2:1=60 3:1=62 4:0.5=64 4.5:0.5=64 "},
        {"C:4 F", "flute 0.5 ^12 C4:2 x", "0:2=72 2:2=72 4:2=72 6:2=72 "},
        {"C:4 F/A", "flute 0.5 @C5 i+iii:* x", "0:4=72 0:4=79 4:4=72 4:4=81 "},
        {"C:2 G7", "flute 0.5 @C5 b:1 f x", "0:1=72 1:1=67 2:1=67 3:1=62 "}};
    for (auto& c : cases) EXPECT_EQ(played(c.chords, c.voice), c.notes) << c.voice;
}

TEST(Notation, MistakesNameTheirPlace) {
    // Bars are counted from 1 and by the time used up: a first note of 8 fills two bars of 4, so
    // the mistake after it is in bar 3.
    struct { std::string chords, voice, problem; } cases[] = {
        {"", "flute 0.5 C4:4 D4:3 | E4", "flute: bar 2 is too short by 1"},
        {"", "flute 0.5 C4:4 | D4:5 |", "flute: bar 2 is too long by 1"},
        {"", "flute 0.5 C4:4 | H4", "flute: bar 2: no note is called H4"},
        {"", "flute 0.5 C4:8 C7", "flute: bar 3: no flute plays C7"},
        {"C:4 Fx", "flute 0.5 C4:8", "chords: bar 2: no chord is called Fx"},
        {"C:8", "flute 0.5 C4:4", "flute: ends in bar 2, the chords in bar 3"},
        {"C:8", "flute 0.5 0.4 x", "flute: bar 1: nothing here takes time, so it can't be repeated until the end"},
        {"", "lute 0.5 C4", "lute: no instrument is called lute"}};
    for (auto& c : cases) {
        // It starts empty for each case, so a mistake that goes unnoticed fails the comparison
        // too.
        std::string problem;
        try { played(c.chords, c.voice); } catch (const DataError& error) { problem = error.what(); }
        EXPECT_EQ(problem, c.problem) << c.voice;
    }
}
