// The first minute of a new player: the opening, left alone.
#include "core/audio_manager.h"
#include "core/settings.h"
#include "engine/sound/audio_source.h"
#include "tests/app/shown_scene.h"

namespace pelagor {

TEST_F(ShownScene, TheOpeningRunsFiftySecondsWithItsMusic) {
    auto isSeen = [] { return PGPlayerPrefs_WithPlayer::Instance().GetBool(OpeningSeenKey, false); };
    FillSceneSlots();
    enter(MakeScene(ENUM_UIScene::OpeningAnimation));
    // The seconds in the table count from here, not from the start of the stage.
    double begun = theStage.gameTime();
    auto music = AudioManager::Instance()->object()->get<AudioSource>();
    EXPECT_EQ(music->clip->name, "music_story");

    constexpr std::pair<float, const char*> sentences[] = {
        {4.5f, "Some islands lie"},        {12, "It has a lighthouse"}, {17, "The last captain"},
        {19.5f, "And left the kettle on"}, {22, "Nine years"},          {29, "It has told the umbrellas"},
        {37, "A letter for"},              {39, "Mrow"},                {44, "sign here"},
        {49, "Welcome home"}};
    for (auto [second, words] : sentences) {
        // Plays only what is missing up to the next sentence, measured from `begun`, so that small
        // overshoots don't add up: after the sentence at 12 about 5 seconds follow, up to 17.
        play(second - float(theStage.gameTime() - begun));
        EXPECT_TRUE(sees(words)) << second;
        EXPECT_NEAR(music->time(), second, 0.3f);
        lookAt("opening_" + std::to_string(int(second)), "img_Down");
    }

    // The last sentence comes at 49, and the opening doesn't count as seen yet. It must by 50.5.
    EXPECT_FALSE(isSeen());
    play(1.5f);
    EXPECT_TRUE(isSeen());
}

}  // namespace pelagor
