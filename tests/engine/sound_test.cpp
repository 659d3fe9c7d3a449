#include "engine/sound/audio_source.h"
#include "engine/sound/score.h"
#include "tests/engine/stage_fixture.h"

#include <cmath>

using namespace pelagor;

static std::shared_ptr<Sound> silence(float length) { return std::make_shared<Sound>("silence", length, [] { return Sound::Samples(); }); }

TEST_F(Engine, SoundsEndInTheirTimeWithoutSpeakers) {
    auto source = stage().create("music")->add<AudioSource>();
    source->clip = silence(2);
    source->play();
    stage().timeScale = 0;
    auto passes = [&](float seconds) { stage().step(seconds); return source->isPlaying(); };
    EXPECT_TRUE(passes(1.5f)) << "in real time";
    source->pause();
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
    EXPECT_TRUE(passes(3.25f));
    EXPECT_FLOAT_EQ(source->time(), 0.5f);
    source->object()->setOn(false);
    EXPECT_FALSE(source->isPlaying());
}

TEST_F(Engine, ScoresBecomeSounds) {
    auto book = std::static_pointer_cast<SoundBook>(AssetKind<SoundBook>::read(R"({
        "instruments": { "sine": { "attack": 0.001, "fall": 9, "hold": 1, "release": 0.001 } },
        "sounds": { "tune": { "beat": 0.5, "loops": true, "voices": ["sine 0.5 A4:2 .", "sine 0.2 A3+A5:1 x4"] }, "wrong": { "voices": ["sine 1 H4"] } } })", ""));
    auto tune = book->play("tune");
    EXPECT_FLOAT_EQ(tune->length, 2);
    auto samples = tune->samples();
    ASSERT_NEAR(samples.size(), 2 * Sound::rate, 2);
    LogCapture log;
    EXPECT_FALSE(book->play("wrong"));
    EXPECT_TRUE(log.has("no note is called H4"));
    EXPECT_FALSE(book->play("missing"));
}

// Neither too loud nor too soft, and without a crack at the seams.
TEST_F(Engine, AllSoundsOfTheGameCanBeHeard) {
    auto book = stage().assets.load<SoundBook>("Sounds");
    for (auto& [name, score] : book->sounds) {
        auto sound = stage().assets.load<Sound>(name);
        ASSERT_TRUE(sound) << name;
        if (score.loops) continue;
        auto samples = sound->samples();
        int loudest = 0;
        for (int sample : samples) loudest = std::max(loudest, std::abs(sample));
        EXPECT_GT(loudest, 1000) << name;
        EXPECT_LT(loudest, 31000) << name;
        EXPECT_LT(std::abs(samples.back()), 300) << name;
    }
}

// Last, since speakers stay open. These make no sound, but run as others do.
TEST_F(Engine, SpeakersPlayWhatSourcesSay) {
    setenv("ALSOFT_DRIVERS", "null", 1);
    ASSERT_TRUE(openSpeakers());
    auto source = stage().create("music")->add<AudioSource>();
    source->clip = stage().assets.load<Sound>("click");
    source->loop = true;
    source->play();
    source->playOnce(stage().assets.load<Sound>("click"), 0.5f);
    for (int i = 0; i < 3; ++i) stage().step(0.5f);
    EXPECT_TRUE(source->isPlaying());
    EXPECT_NE(source->clip->buffer(), 0u);
    stage().setPaused(true);
    stage().setPaused(false);
}
