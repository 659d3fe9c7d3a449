// A fight is as loud as its own row in the settings says.
#include "account/settings/audio_volume.h"
#include "core/audio_manager.h"
#include "engine/sound/audio_source.h"
#include "tests/app/shown_battle.h"

#include <gmock/gmock.h>

#include <set>

namespace pelagor {

struct FightSound : ShownBattle {
    std::set<std::string> loud, silent;

    // The pool is sampled ten times a second, so short effects are caught too. A name lands in
    // both sets if it is heard once loud and once muted, which is why the second check wants
    // `loud` empty.
    void hear(int seconds) {
        loud.clear();
        silent.clear();
        for (int i = 0; i < seconds * 10; ++i) {
            play(0.1f);
            for (auto& effect : AudioManager::Instance()->SoundFxPool())
                (effect->Source->mute || effect->Source->volume == 0 ? silent : loud).insert(effect->Name());
        }
    }
};

TEST_F(FightSound, FollowsItsOwnVolume) {
    enter();
    info().Battle->SetBattleAutomatically(true);
    play(20);
    // Only the Effect row is turned down here; the Battle row is untouched, so hits and shots must
    // still be heard.
    AudioVolumeControll::SetAudio(ENUM_AudioType::Effect, false, 0);
    hear(25);
    EXPECT_THAT(loud, testing::IsSupersetOf({"hit_light", "shot", "portal"}));

    AudioVolumeControll::SetAudio(ENUM_AudioType::Effect, true, 1);
    AudioVolumeControll::SetAudio(ENUM_AudioType::Battle, false, 1);
    play(2);
    hear(10);
    EXPECT_TRUE(silent.contains("hit_light"));
    EXPECT_THAT(loud, testing::IsEmpty());
    // The settings are static and would otherwise carry over into the next test.
    AudioVolumeControll::Reset();
}

}  // namespace pelagor
