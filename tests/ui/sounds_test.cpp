/*
 * Checks which sounds the interface makes and when: for presses, scenes, birds and timed
 * schedules. Objects are built from JSON, and play() moves time on so that sounds start and end.
 * All share one AudioManager, whose pool holds the effects while its own source plays the music.
 * heard() stops what it reports, so a check hears just what came since the last one.
 */
#include "config/scene_music.h"
#include "core/audio_manager.h"
#include "engine/objects/object_files.h"
#include "engine/sound/audio_source.h"
#include "tests/ui/screens.h"
#include "ui/sounds/scene_sounds.h"
#include "ui/sounds/ui_sounds.h"

using namespace pelagor;

namespace {

struct UiSounds : Screens {
    // Takes the first entry of the JSON alone, so a tree needs a single root.
    Ref<Object> make(const char* json) { return stage().enter(makeTree(Json::parse(json).items.front(), "test")); }
    std::string heard() {  // since the last time
        std::string names;
        // Goes over a copy, since stopping an effect takes it out of the pool.
        for (auto& effect : std::vector(AudioManager::Instance()->SoundFxPool())) {
            names += (names.empty() ? "" : " ") + effect->Name();
            AudioManager::Instance()->StopOneShot(effect->Source);
        }
        return names;
    }
};

}  // namespace

TEST_F(UiSounds, EachKindOfPressHasItsOwn) {
    make(R"({ "uiMenu_Test": {
        "btn_Buy": {}, "btn_Close": {}, "btn_Locked": { "with": { "Button": { "interactable": false } } },
        "btn_Own": { "with": { "Button_Audio": { "UIAudioEffect": 5, "AudioCode": 9909000132 } } },
        "btn_Silent": { "with": { "Button_Audio": { "UIAudioEffect": 1 } } },
        "toggle_Fast": {}, "toggle_Own": { "with": { "Toggle_Audio": { "UIAudioEffect": 4 } } },
        "obj_Pages": { "with": { "ToggleGroup": {} },
            "toggle_First": { "with": { "Toggle": { "group": "obj_Pages", "set": true } } },
            "toggle_Second": { "with": { "Toggle": { "group": "obj_Pages" } } } } } })");

    // The order matters, as toggles keep their state from row to row. toggle_Fast goes on, then
    // off; toggle_Own sounds when it goes on but not when it goes off; toggle_First is already
    // chosen in its group, so a press changes nothing.
    struct { const char *pressed, *sound; } cases[] = {
        {"btn_Buy", "click"}, {"btn_Close", "back"}, {"btn_Locked", "error"},
        {"btn_Own", "creature"}, {"btn_Silent", ""},
        {"toggle_Fast", "toggle_on"}, {"toggle_Fast", "toggle_off"},
        {"toggle_Own", "home_tap"}, {"toggle_Own", ""},
        {"toggle_First", ""}, {"toggle_Second", "tab"}};
    for (auto& c : cases) {
        press(c.pressed);
        EXPECT_EQ(heard(), c.sound) << c.pressed;
    }

    {
        // Keeps presses silent until the end of this block.
        SilentControls silent;
        for (auto& c : cases) press(c.pressed);
    }
    // The loop has left toggle_Second chosen, so this is a real change, yet no press made it.
    stage().findAnywhere("toggle_First")->get<Toggle>()->set(true);
    EXPECT_EQ(heard(), "") << "of what code does";
}

TEST_F(UiSounds, ScenesHaveTheirMusic) {
    load(Data().Tables.BasicSceneMusic, R"({"scenes":[
        {"code":"2","files":[{"file_name":"music_map","max_volume":60}]}]})");
    auto music = [] {
        auto clip = AudioManager::Instance()->CurrentMusicClip();
        return clip ? clip->name : "";
    };

    // The table has no scene 7, so no music starts.
    make(R"({ "Music": { "with": { "BGM_Audio": { "Scene": 7 } } } })");
    EXPECT_EQ(music(), "");
    auto map = make(R"({ "Music": { "with": { "BGM_Audio": { "Scene": 2 } } } })");
    EXPECT_EQ(music(), "music_map");
    // max_volume is in percent: 60 gives 0.6.
    EXPECT_FLOAT_EQ(AudioManager::Instance()->object()->get<AudioSource>()->volume, 0.6f);
    make(R"({ "Music": { "with": { "BGM_Audio": { "ClipName": "music_title" } } } })");
    play(2.5f);
    EXPECT_EQ(music(), "music_title");

    map->setOn(false);
    map->setOn(true);
    play(2.5f);
    EXPECT_EQ(music(), "music_map") << "each time it is enabled";
}

TEST_F(UiSounds, PiecesOfASceneTakeTurns) {
    load(Data().Tables.BasicSceneMusic, R"({"scenes":[
        {"code":"0","files":[{"file_name":"music_home"},{"file_name":"music_map"}]}]})");
    auto home = make(R"({ "Music": { "with": { "BGM_Audio": { "Scene": 0 } } } })");
    auto source = AudioManager::Instance()->object()->get<AudioSource>();
    // Four turns over two pieces, so each is left for the other twice.
    for (int turn = 0; turn < 4; ++turn) {
        auto before = source->clip;
        play(5);
        home->setOn(false);
        home->setOn(true);
        play(5);
        EXPECT_EQ(source->clip, before) << "whoever comes back hears it go on";
        // Two seconds before the end, so that the next five seconds pass it.
        source->setTime(before->length - 2);
        play(5);
        EXPECT_NE(source->clip, before);
    }
}

TEST_F(UiSounds, InAFightAPieceGoesRound) {
    load(Data().Tables.BasicSceneMusic, R"({"scenes":[
        {"code":"99","sub_group":"1","files":[{"file_name":"music_home"},{"file_name":"music_map"}]}]})");
    ASSERT_TRUE(PlaySceneMusic(99, 1));
    play(3);
    auto source = AudioManager::Instance()->object()->get<AudioSource>();
    auto piece = source->clip;
    source->setTime(piece->length - 2);
    play(5);
    // The group has a second piece, but unlike at home the same one starts over.
    EXPECT_EQ(source->clip, piece);
}

TEST_F(UiSounds, BirdsSingNowAndThen) {
    // After 3 to 9 seconds, then every 8 to 25.
    auto birds = make(R"({ "Birds": { "with": { "Surrounding_Audio": { "TableCode": 1 } } } })");
    // Still short of the earliest song at 3 seconds.
    play(2.5f);
    EXPECT_EQ(AudioManager::Instance()->SoundFxPool().size(), 0u);

    int sang = 0;
    bool sings = false;
    // 1200 steps of 0.1 s make two minutes.
    for (int i = 0; i < 1200; ++i) {
        play(0.1f);
        bool now = !AudioManager::Instance()->SoundFxPool().empty();
        // Counts the starts, not the steps during which a song can be heard.
        sang += now && !sings;
        sings = now;
    }
    // Even with the longest gaps, songs starting at 9, 34, 59, 84 and 109 s would make five.
    EXPECT_GE(sang, 4);
    EXPECT_LE(sang, 12);

    while (heard().empty()) play(0.1f);
    birds->setOn(false);
    // More than twice the longest gap, so a timer still running would be heard.
    play(60);
    EXPECT_EQ(heard(), "");
}

TEST_F(UiSounds, SchedulesRunSideBySide) {
    auto schedule = stage().create("Lightning")->add<AudioSchedule>();
    // Times count from Play, not from the entry before. At 0.7 s just the splash has begun, at 1.2
    // s the cannon too, though it is listed first. The missing sound at 3 s passes without a name
    // in the pool.
    schedule->Play({{1, "cannon"}, {0.5f, "splash", 9}, {3, "bell that is missing"}});
    play(0.7f);
    EXPECT_EQ(AudioManager::Instance()->SoundFxPool().size(), 1u);
    play(0.5f);
    EXPECT_EQ(heard(), "splash cannon");
    play(3);
    EXPECT_EQ(heard(), "");
}
