/*
 * Drives the audio manager through simulated time and checks what its sources play and how loud.
 * The fixture holds the manager and the music source on its object, and play() steps frames so
 * that fades and ends can progress. Effects are counted in the manager's pool, apart from the
 * music. Two tests record the sound that comes out instead, and the last one checks the listener's
 * stored settings.
 */
#include "core/audio_listener.h"
#include "core/audio_manager.h"
#include "core/settings.h"
#include "engine/sound/audio_source.h"
#include "tests/engine/recorder.h"
#include "tests/engine/stage_fixture.h"

using namespace pelagor;

namespace {

std::shared_ptr<Sound> clip(std::string name, float length = 10) {
    return std::make_shared<Sound>(std::move(name), length);
}

struct Audio : Engine {
    std::shared_ptr<Sound> calm = clip("calm"), wild = clip("wild"), last = clip("last");
    Ref<AudioManager> audio;
    Ref<AudioSource> music;

    Audio() {
        audio = AudioManager::Instance();
        music = audio->object()->get<AudioSource>();
    }
    void play(float seconds, float frame = 0.1f) {
        // Rounds to the nearest whole frame, so that a division coming out slightly low doesn't
        // lose one.
        for (int i = int(seconds / frame + 0.5f); i > 0; --i) stage().step(frame);
    }
    std::string playing() const { return music->isPlaying() ? music->clip->name : "nothing"; }
    size_t effects() const { return audio->SoundFxPool().size(); }
};

}  // namespace

TEST_F(Audio, MusicFadesOutAndThenIn) {
    audio->PlayBGM(calm, MusicTransition::LinearFade, 0.6f);
    EXPECT_EQ(playing(), "calm") << "at once, since nothing played before";
    audio->SetBGMVolume(0.8f);
    // The 0.6 asked for by the caller times the 0.8 set by the player.
    EXPECT_NEAR(music->volume, 0.48f, 1e-4f);

    audio->PlayBGM(wild, MusicTransition::LinearFade, 1);
    play(0.5f);
    EXPECT_EQ(playing(), "calm");
    // Half of the player's 0.8 is left; the 0.6 of the old piece no longer counts.
    EXPECT_NEAR(music->volume, 0.4f, 0.01f);
    play(0.6f);
    EXPECT_EQ(playing(), "wild");
    EXPECT_LT(music->volume, 0.2f);
    audio->SetBGMVolume(0.5f);  // in the middle of the fade: what the player sets, stays
    play(1.2f);
    EXPECT_FLOAT_EQ(music->volume, 0.5f);
    EXPECT_EQ(audio->CurrentMusicClip(), wild);

    music->setTime(3);
    audio->PlayBGM(wild, MusicTransition::LinearFade);
    play(0.5f);
    EXPECT_FLOAT_EQ(music->time(), 3.5f) << "goes on";
}

TEST_F(Audio, MusicThatIsWantedBackReturns) {
    for (auto transition : {MusicTransition::LinearFade, MusicTransition::CrossFade}) {
        audio->PlayBGM(calm);
        audio->PlayBGM(wild, transition);
        play(0.5f);
        audio->PlayBGM(calm, transition);
        play(3);
        EXPECT_EQ(playing(), "calm");
        EXPECT_FLOAT_EQ(music->volume, 1);
        // The second source of a cross-fade must be gone, even where the fade was turned back on
        // its way.
        EXPECT_EQ(allBelow<AudioSource>(audio->object()).size(), 1u);
    }
}

TEST_F(Audio, TheLastWishCountsWhateverFadesMeanwhile) {
    audio->PlayBGM(calm);
    audio->PlayBGM(wild, MusicTransition::LinearFade);
    play(1.5f);  // `wild` comes in already
    audio->PlayBGM(last, MusicTransition::CrossFade);
    play(0.2f);
    audio->PlayBGM(calm, MusicTransition::LinearFade);
    play(3);
    EXPECT_EQ(playing(), "calm");
    EXPECT_EQ(audio->CurrentMusicClip(), calm);
}

TEST_F(Audio, MusicCrosses) {
    audio->PlayBGM(calm);
    audio->PlayBGM(wild, MusicTransition::CrossFade, 1, {.Duration = 2});
    play(1);
    auto sources = allBelow<AudioSource>(audio->object());
    ASSERT_EQ(sources.size(), 2u);
    // Halfway through the 2 seconds both pieces play, and their levels add up to the full volume.
    EXPECT_NEAR(sources[0]->volume + sources[1]->volume, 1, 1e-4f);
    LogCapture log;
    audio->PlayBGM(last, MusicTransition::CrossFade);
    EXPECT_TRUE(log.has("while one is still active"));
    play(2);
    EXPECT_EQ(playing(), "last");
    EXPECT_GT(music->time(), 1) << "from where the other one was";
}

TEST_F(Audio, MusicCanGiveWayAtItsEnd) {
    int ends = 0;
    auto another = [&] {
        ++ends;
        audio->PlayBGM(wild, MusicTransition::LinearFade, 1, {.Duration = MusicEndSeconds});
    };
    // `calm` lasts 10 seconds. The callback may not come before 8.4, yet must come early enough
    // for the change to be complete at 11.9.
    audio->PlayBGM(calm, MusicTransition::Swift, 1, {.AtEnd = always(another)});
    play(8.4f);
    EXPECT_EQ(ends, 0);
    play(1.5f);
    EXPECT_EQ(playing(), "calm") << "nearly to its end";
    play(2);
    EXPECT_EQ(playing(), "wild");
    EXPECT_FLOAT_EQ(music->volume, 1);
    // Twice the length of `wild`: it loops, and as it was started without AtEnd, the callback
    // given with `calm` isn't called again.
    play(20);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(playing(), "wild") << "begins anew where nobody wants another one";
}

TEST_F(Audio, MusicGoesToTheSecondThatIsAskedFor) {
    audio->PlayBGM(calm);
    for (auto& piece : {calm, wild}) {
        audio->PlayBGM(piece, MusicTransition::LinearFade, 1, {.Duration = 0.1f, .Position = 5});
        play(1);
        EXPECT_EQ(playing(), piece->name);
        // The margin covers both cases: `calm` already plays and jumps at once, reaching 6, while
        // `wild` waits for 0.1 seconds of fading out and reaches 5.9.
        EXPECT_NEAR(music->time(), 5.9f, 0.11f);
        EXPECT_FLOAT_EQ(music->volume, 1);
    }
}

TEST_F(Audio, StoppedMusicStaysStopped) {
    audio->PlayBGM(calm);
    audio->PlayBGM(wild, MusicTransition::LinearFade);
    play(0.3f);
    audio->StopBGM();
    // Long enough for the interrupted fade to bring in `wild`, had it lived on.
    play(3);
    EXPECT_EQ(playing(), "nothing");
    audio->PlayBGM(wild, MusicTransition::LinearFade);
    EXPECT_EQ(playing(), "wild");
}

TEST_F(Audio, EffectsEndOneAFrame) {
    int ended = 0;
    SoundOptions tells{.Callback = always([&] {
        ++ended;
        // Adds to the pool while ends are being handled. As the two ends fall in different frames,
        // both starts of `last` are accepted; at one moment the second would be refused as a
        // repeat.
        audio->PlayOneShot(last);
    })};
    audio->PlayOneShot(clip("a", 0.5f), tells);
    audio->PlayOneShot(clip("b", 0.5f), tells);
    play(0.4f);
    EXPECT_EQ(effects(), 2u);
    play(0.2f);
    EXPECT_EQ(ended, 2);
    EXPECT_EQ(effects(), 2u) << "and what they have begun";
    // Walks a copy, because stopping an effect removes it from the pool.
    for (auto& effect : std::vector(audio->SoundFxPool())) audio->StopOneShot(effect->Source);
    EXPECT_EQ(effects(), 0u);
    audio->StopOneShot(music);
    EXPECT_EQ(allBelow<SoundEffect>(audio->object()).size(), 0u);
}

TEST_F(Audio, AShortEffectIsHeardAtOnce) {
    stage().assets.add(std::make_shared<Container>(PACKS));
    Recorder recorder;
    // No play() follows: the click has to be audible without waiting for a later frame.
    audio->PlayOneShot("click");
    EXPECT_GT(recorder.loudness(0.1f), 0.001f);
}

TEST_F(Audio, AShortEffectIsHeardToItsEnd) {
    stage().assets.add(std::make_shared<Container>(PACKS));
    Recorder recorder;
    for (float pitch : {1.0f, 0.5f}) {
        // Half the pitch takes twice as long. `heard` grows in slices of 0.02 seconds, hence the
        // margin of 0.03.
        float length = audio->PlayOneShot("tab", {.Pitch = pitch})->clip->length / pitch, heard = 0;
        play(0.1f);  // the speakers begin late
        while (recorder.loudness(0.02f) > 0) heard += 0.02f;
        EXPECT_NEAR(heard, length, 0.03f);
        EXPECT_EQ(effects(), 0u);
    }
}

TEST_F(Audio, EffectsLastAsLongAsTheyAreAskedTo) {
    auto bell = clip("bell", 1);
    EXPECT_FALSE(audio->PlaySFX(bell, 0));
    EXPECT_FALSE(audio->PlayOneShot(nullptr));
    LogCapture log;
    EXPECT_FALSE(audio->PlayOneShot("no such sound"));
    EXPECT_TRUE(log.has("no such sound does not exist in the playlist."));
    auto source = audio->PlaySFX(bell, 2.5f, {.Singleton = true});
    EXPECT_TRUE(source->loop);
    play(2);
    EXPECT_EQ(audio->RepeatSFX(bell, 2), source) << "prolongs the one that is there";
    // Now at 3.5 seconds, past the first end at 2.5; one second later the prolonged time is over
    // too.
    play(1.5f);
    EXPECT_EQ(effects(), 1u);
    play(1);
    EXPECT_EQ(effects(), 0u);
    audio->RepeatSFX(bell, -1);
    // Asking for 0 seconds must not cut short the endless run that -1 began.
    audio->RepeatSFX(bell, 0);
    play(60, 0.5f);
    EXPECT_EQ(effects(), 1u) << "for ever";
}

TEST_F(Audio, LevelsReachWhatPlays) {
    audio->SetSFXVolume(0.5f);
    auto own = audio->PlayOneShot(calm), other = audio->PlayOneShot_Other(wild, 0.4f, {.Volume = 0.5f});
    // The effects level of 0.5 times the 0.5 this effect starts with. PlayOneShot_Other gives 0.4
    // × 0.5 = 0.2 and doesn't follow the effects level.
    EXPECT_FLOAT_EQ(own->volume, 0.25f);
    EXPECT_FLOAT_EQ(other->volume, 0.2f);
    audio->SetSFXVolume(1);
    EXPECT_FLOAT_EQ(own->volume, 0.5f);
    EXPECT_FLOAT_EQ(other->volume, 0.2f);
    // The argument tells whether sound is on, so false mutes. Effects started afterwards are muted
    // as well.
    audio->ToggleMute(false);
    EXPECT_TRUE(audio->IsMasterMute() && own->mute && music->mute && !other->mute);
    EXPECT_TRUE(audio->PlayOneShot(last)->mute);
    EXPECT_FALSE(audio->PlayOneShot_Other(last, 1)->mute) << "it has a switch of its own";
}

TEST_F(Audio, BusyMomentsStayClear) {
    EXPECT_TRUE(audio->PlayOneShot(clip("click", 0.3f)));
    // This is a second Sound object with the same name, so a repeat is recognised by name, not by
    // object.
    EXPECT_FALSE(audio->PlayOneShot(clip("click", 0.3f))) << "the same one at once";
    play(0.1f);
    EXPECT_TRUE(audio->PlayOneShot(clip("click", 0.3f)));
    // 20 rounds of 0.05 seconds fill just the 1 second that each blow lasts, so without limits up
    // to 40 would overlap. The clicks are over by the end.
    for (int i = 0; i < 20; ++i) {
        audio->PlayOneShot(clip("hit_light", 1));
        audio->PlayOneShot(clip("tower_hit", 1));
        play(0.05f, 0.05f);
    }
    EXPECT_EQ(effects(), 6u + 3u) << "blows at a tower drive no others out";
    audio->PlayBGM(calm);
    audio->PlayOneShot(clip("victory", 2));
    play(0.5f);
    EXPECT_NEAR(music->volume, 0.3f, 1e-4f);
    play(3);
    EXPECT_FLOAT_EQ(music->volume, 1);
}

TEST_F(Audio, SettingsAreKept) {
    audio->ToggleBGMMute(false);
    audio->SetSFXVolume(0.25f);
    stage().quit();
    stage().step(0.1f);
    EXPECT_EQ(StoredSettings::Instance().GetInt("BGMMute", 7), 0) << "1 is on";
    LogCapture log;
    AudioManager::Instance()->SetBGMVolume(0.1f);
    AudioManager::Instance()->SaveAllPreferences();
    EXPECT_TRUE(log.has("already destroyed"));
    // A call after the manager's end must not reach the settings: 1 stays, not 0.1.
    EXPECT_EQ(StoredSettings::Instance().GetFloat("BGMVol", 7), 1);
    EXPECT_EQ(StoredSettings::Instance().GetFloat("SFXVol", 7), 0.25f);
}

TEST(AudioListener, OnlyOneIsOn) {
    auto& settings = StoredSettings::Instance();
    for (auto [stored, isOn] : {std::pair{0, false}, {1, true}, {2, false}}) {
        settings.SetInt("AudioListener_IsOn", stored);
        settings.SetFloat("AudioListener_Volume", 0.3f);
        AudioListener_Controller::Initial();
        EXPECT_EQ(AudioListener_Controller::IsOn(), isOn) << stored;
        EXPECT_FLOAT_EQ(AudioListener_Controller::Volume(), 0.3f) << "is kept while it is off";
    }
    // The listener's state is shared by the whole program and outlives this test, so it is left on
    // at full volume.
    AudioListener_Controller::SetListener(true, 1);
}
