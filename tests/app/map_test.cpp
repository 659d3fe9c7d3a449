// The world map as a player has it.
#include "base/files.h"
#include "core/global_state.h"
#include "core/settings.h"
#include "data/common_goods.h"
#include "data/player_teams.h"
#include "data/player_world_map.h"
#include "engine/objects/space.h"
#include "engine/pictures/camera.h"
#include "engine/screens/canvases.h"
#include "screens/world_map/stage_detail.h"
#include "screens/world_map/unlock_effect.h"
#include "tests/app/shown_scene.h"
#include "tests/app/won_stages.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/scene/navigation.h"

#include <filesystem>

namespace pelagor {

namespace {

// Works the world map with touches and checks what the player then sees, owns and finds again on
// coming back. A test usually sets the player's progress first, enters the map, presses or drags,
// and reads names, windows and the camera. Game time is moved on by hand, so the seconds given to
// play and press decide which moment of a show is looked at. To enter a second time, a test ends
// the state first; the player's data and saved choices outlive it, and that is how remembering is
// tested.
struct ShownMap : ShownScene {
    ShownMap() { FillSceneSlots(); }

    // Builds one list for each line of the area with a 3 for each of its stages: lines of four and
    // two stages become {3, 3, 3, 3} and {3, 3}. The line numbers aren't used, so the lists follow
    // the order of LineList.
    void winAll(int area) {
        std::vector<std::vector<int>> lines;
        for (auto& [number, line] : Data().PlayerWorldMap.GetArea(area)->LineList)
            lines.emplace_back(line->StageList.size(), 3);
        win(area, lines);
    }
    void enterMap() {
        enter(UISystem_Scene::MakeState(ENUM_UIScene::WorldMap, {}));
        play(0.5f);
    }

    // Fails if no story is waiting, and again if eight presses haven't brought it to its end.
    void hearStory() {  // about the island that has just come into sight, to its end
        ASSERT_TRUE(find("obj_Press"));
        for (int presses = 0; presses < 8 && find("obj_Press"); ++presses) touch("obj_Press");
        EXPECT_FALSE(find("obj_Press"));
    }

    static Ref<Object> find(std::string_view name) { return stage().findAnywhere(name); }
    static std::string text(std::string_view name) { return *getBelow<Text>(find(name))->text; }
    static bool isHeld() { return shows("uiWin_HoldScreen(copy)"); }
    // A control's bounds are used as they are, while anything else goes through the main camera,
    // so that answer holds only as long as the camera stands still.
    static Vec2 pixelOf(Object& target) {  // of a control, or of a thing where the camera shows it
        if (target.get<Control>()) return elementOf(target)->bounds().center();
        return mainCamera()->toScreen(worldPosition(target)).xy();
    }
    void press(std::string_view name, float seconds = 0.7f) {
        ASSERT_TRUE(shows(name)) << name;
        press(*find(name), seconds);
    }
    // The pixel is worked out once, so the finger lifts where it came down even if the target has
    // moved in between. The seconds afterwards are for the answer to the press; a short time
    // catches a show while it still runs.
    void press(Object& target, float seconds = 0.7f) {
        Vec2 pixel = pixelOf(target);
        for (auto phase : {Touch::Began, Touch::Ended}) {
            stage().input.touch(1, phase, pixel);
            play(0.01f);
        }
        play(seconds);
    }
    // Four even moves, 0.01 seconds apart: from {700, 360} by {-200, 0} the finger passes 650, 600
    // and 550 and lifts at 500.
    void drag(Vec2 from, Vec2 way) {
        stage().input.touch(1, Touch::Began, from);
        for (float part : {0.25f, 0.5f, 0.75f, 1.0f}) {
            play(0.01f);
            stage().input.touch(1, Touch::Moved, from + way * part);
        }
        play(0.01f);
        stage().input.touch(1, Touch::Ended, from + way);
        play(0.7f);
    }
    void look(const char* name) { lookAt(name, "img_MenuBg"); }
};

}  // namespace

TEST_F(ShownMap, ShowsHowFarThePlayerHasComeAndWhoIsThere) {
    // The second line is won up to its second stage, so Stage_2_3 is next and can be opened, while
    // nothing in the third line has been reached.
    win(1, {{3, 3, 2, 3}, {3, 1}});
    // The saved difficulty must not decide alone: this player has to land on the ordinary island
    // all the same.
    PGPlayerPrefs_WithPlayer::Instance().SetInt("LastDifficulty", 1);
    enterMap();
    EXPECT_EQ(text("txt_AreaName"), "Drizzle Banks") << "nobody is kept behind a lock";
    look("map_near");

    press("Stage_3_1");
    EXPECT_FALSE(find("uiMenu_WorldMap_StageInfo(copy)")) << "it is locked";
    press("Stage_2_3");
    look("map_stage");
    press("btn_Monster");
    EXPECT_TRUE(shows("txtTitle_NoSkill")) << "a sock can do nothing special";
    press(*allBelow<MonoUI_Stage_Monster>(find("uiMenu_Stage_DetailInfo(copy)"))[1]->object());
    EXPECT_FALSE(shows("txtTitle_NoSkill"));
    look("monsters");

    press("toggle_Property");
    look("monsters_elements");
    press("toggle_MoveType");
    look("monsters_moves");
    press("btn_Close");
    press("btn_FrameClose");
    press("btn_Return_Far");
    look("map_far");
}

TEST_F(ShownMap, NobodySailsAlone) {
    // Only Id and Order are given, so the rest of the team keeps its default values and the fight
    // is refused.
    Data().PlayerTeams.UpdateAssembly(0, {.Id = 1, .Order = 1});
    enterMap();
    press("Stage_1_1");
    press("btn_Confirm");
    look("map_nobody");
    EXPECT_TRUE(sees("Nobody is on board"));
}

TEST_F(ShownMap, PluckThatCameBackOvernightWaitsAtTheSignIn) {
    Data().UpdatePropertyQuantities({{1, "14-01-0001", 1}});
    UI_DMServerHandler::SetupSignIn(PGGlobal.CurrentServerTime());
    enterMap();
    press("Stage_1_1");
    press("btn_Confirm");
    EXPECT_TRUE(sees("It comes back every morning"));

    // 86400 seconds make one day. The window stays open over the change of date, so the same
    // button that was refused before now has to notice the new morning.
    PGGlobal.SetServerTime((PGGlobal.CurrentServerTime() + 86400).ticks());
    press("btn_Confirm");
    EXPECT_TRUE(sees("A new day has dawned"));
    UI_DMServerHandler::ReleaseSignIn();
}

TEST_F(ShownMap, AChestAndTheStarsOfAnIslandGiveWhatTheyHold) {
    win(1, {{3, 3, 3, 3}, {1}});
    enterMap();
    int gems = Data().PlayerGem();
    press("Reward_1");
    look("map_chest");
    // The default 0.7 seconds is cut to 0.2 to catch the screen while it is still held; the three
    // seconds further down let the chest finish.
    press("btn_Receive", 0.2f);
    EXPECT_TRUE(isHeld());
    look("map_chest_opens");
    play(3);
    EXPECT_FALSE(isHeld());
    EXPECT_GT(Data().PlayerGem(), gems);
    press("Reward_1");
    EXPECT_EQ(text("txt_Receive"), "Taken");
    press("btn_Close");

    EXPECT_TRUE(findChild(find("btn_Star"), "img_New"));
    press("btn_Star");
    look("map_stars");
    press("btn_Receive");
    // An exact count, so it also shows that the gift was given just once.
    EXPECT_EQ(Data_CommonGoods::GetPlayerCount(15050041), 10);  // a star for Pip
    EXPECT_EQ(text("txt_Receive"), "Taken");
    play(3);
    press("btn_Close");
}

// The window for stars has three places, and closes by itself when tables say otherwise.
TEST_F(ShownMap, TheStarButtonCallsOnlyToGiftsThatCanBeSeen) {
    win(1, {{3, 3, 3, 3}, {1}});
    auto& gifts = Data().PlayerWorldMap.GetArea(1)->StarRewards;
    // The wins are the same as in the test before, where the button did call, so the missing last
    // gift is all that makes the difference here.
    gifts.erase(std::prev(gifts.end()));
    enterMap();
    EXPECT_FALSE(findChild(find("btn_Star"), "img_New"));
    press("btn_Star");
    EXPECT_FALSE(find("uiMenu_WorldMap_StarView(copy)"));
}

TEST_F(ShownMap, LeadsFromIslandToIsland) {
    winAll(1);
    enterMap();
    play(20);  // it has been cleaned, and the next one opens
    hearStory();
    EXPECT_EQ(text("txt_AreaName"), "Button Reef");
    drag({700, 360}, {-200, 0});
    EXPECT_EQ(text("txt_AreaName"), "Drizzle Banks") << "the last one is followed by the first";
    // Ten times as far along y as across, so it must not count as a turn to another island.
    drag({700, 360}, {20, 200});
    EXPECT_EQ(text("txt_AreaName"), "Drizzle Banks");
    // The second finger comes down before the chest opens and moves 300 pixels afterwards, more
    // than the 200 that turned the island above. A drag already begun must not reach through the
    // window.
    touch(Touch::Began, {700, 360}, 2);
    press("Reward_1");
    touch(Touch::Moved, {400, 360}, 2);
    EXPECT_EQ(text("txt_AreaName"), "Drizzle Banks") << "the open chest stands there";
    touch(Touch::Ended, {400, 360}, 2);
    press("btn_Close");
    press("btn_Last");
    EXPECT_EQ(text("txt_AreaName"), "Button Reef");

    // The short 0.1 seconds keeps the two presses close enough to count as a pair; the time to
    // move away is played after both.
    for (int i = 0; i < 2; ++i) press("Puddle_0", 0.1f);  // nothing stands there: twice leads back to the whole map
    play(0.7f);
    EXPECT_FALSE(shows("obj_Near"));
    Vec3 rests = worldPosition(*mainCamera()->object());
    drag({700, 360}, {300, 0});
    EXPECT_NE(worldPosition(*mainCamera()->object()), rests);
    play(3);
    EXPECT_LT(length(worldPosition(*mainCamera()->object()) - rests), 1);
    // Taken anew, since the camera may have come to rest up to one unit from where it stood
    // before.
    rests = worldPosition(*mainCamera()->object());
    touch(Touch::Began, {700, 300});
    // Fourteen moves of 4 pixels, from 4 to 56, so the finger ends at y 356, where it is lifted
    // below. Each move is small, and the camera must still add them up.
    for (float way = 4; way < 60; way += 4) touch(Touch::Moved, {700, 300 + way});
    EXPECT_GT(length(worldPosition(*mainCamera()->object()) - rests), 0.1f) << "it follows a slow finger, too";
    touch(Touch::Ended, {700, 356});
    press("Area_5");
    EXPECT_FALSE(shows("obj_Near")) << "still to come";
    press("Area_1");
    EXPECT_EQ(text("txt_AreaName"), "Drizzle Banks");

    state->StateEnd();
    enterMap();
    EXPECT_EQ(text("txt_AreaName"), "Drizzle Banks") << "the player was there last";
}

TEST_F(ShownMap, ACleanIslandOpensTheNextOne) {
    enterMap();
    // The island is won while the map is already up, so the cleaning is left for the next time it
    // is entered.
    winAll(1);
    state->StateEnd();
    enterMap();
    EXPECT_TRUE(isHeld());

    play(2);
    look("map_cleaning");
    // This picture is 5.8 seconds into the show, and after 12 more, at 17.8, the screen must be
    // free again.
    play(3.8f);
    look("map_opening");
    play(12);
    EXPECT_FALSE(isHeld());
    look("map_story");

    // Going back in the middle of the story brings up a question; cancelling it must leave the
    // story there to be heard.
    theStage.input.back();
    play(0.5f);
    look("map_story_skip");
    press("ui_DialogWindow_Button_Cancel");
    hearStory();
    look("map_opened");

    state->StateEnd();
    enterMap();
    EXPECT_FALSE(isHeld()) << "once is enough";
}

TEST_F(ShownMap, TheLatestLookOfAnIslandHolds) {
    enterMap();
    auto island = stage().allOfKind<SpriteMaskAction>().front();
    island->start(island->Play_PollutionToPurification());
    play(0.2f);
    // Cuts the cleaning off after 0.2 seconds. The long wait that follows gives any leftover of it
    // time to spoil the dark look, which would show in the lock or in the size of the puddles.
    island->Initial_Dark();
    play(20);
    EXPECT_TRUE(findChild(island->object(), "obj_Lock", Among::All)->isOn());
    for (auto& puddle : findChild(island->object(), "Pollution", Among::All)->children())
        EXPECT_EQ(puddle->scale, Vec3(1));
}

TEST_F(ShownMap, HasANight) {
    enterMap();
    press("btn_Lock");
    EXPECT_FALSE(isHeld());

    winAll(1);
    state->StateEnd();
    enterMap();
    play(20);
    hearStory();

    press("btn_Difficulty", 0.5f);
    look("map_clouds");
    play(1.5f);
    EXPECT_FALSE(isHeld());
    look("map_story_hard");
    hearStory();
    EXPECT_EQ(text("txt_AreaName"), "Drizzle Banks by night");
    look("map_hard");
    press("btn_Return_Far");
    look("map_hard_far");

    state->StateEnd();
    enterMap();
    EXPECT_EQ(text("txt_Difficulty"), "Normal") << "still there";
    for (int i = 0; i < 2; ++i) press("btn_Difficulty", 2);
    EXPECT_FALSE(find("obj_Press")) << "heard once";
}

// Whenever the player leaves, nothing stays covered, and the map comes back as it should be.
TEST_F(ShownMap, CanBeLeftInTheMiddleOfEverything) {
    win(1, {{3, 3, 3, 3}, {3, 3, 3, 3}});
    auto clean = Data().PlayerWorldMap.GetArea(1), opened = Data().PlayerWorldMap.GetArea(2);
    Data().PlayerWorldMap.GetArea(101)->SetRecordStatus(ENUM_WorldMap_AreaStatus::Processing, true);
    // One way to be interrupted: the presses that lead to it, and the moments at which the player
    // leaves. Each moment is a round of its own, ten in all.
    struct Change {
        const char* name;
        std::vector<const char*> presses;  // none: an island has just been cleaned
        std::vector<float> times;
    };

    const Change changes[] = {
        {"cleaning", {}, {0, 1.5f, 3.5f, 4.2f, 5.5f, 7}},
        {"a chest", {"Reward_1", "btn_Receive"}, {0.1f}},
        {"another one", {"Reward_2", "btn_Receive"}, {0.8f}},
        {"night", {"btn_Difficulty"}, {0.3f, 0.9f}}};

    for (auto& [name, presses, times] : changes)
        for (float time : times) {
            // Puts every round back to the same start, with area 1 in progress and area 2 locked.
            // Rounds without presses then move both on, so that the cleaning is due again although
            // an earlier round has shown part of it.
            PGPlayerPrefs_WithPlayer::Instance().SetInt("LastAreaID_Normal", 1);
            clean->SetRecordStatus(ENUM_WorldMap_AreaStatus::Processing, true);
            opened->SetRecordStatus(ENUM_WorldMap_AreaStatus::Locked, true);
            if (presses.empty()) clean->SetRecordStatus(ENUM_WorldMap_AreaStatus::Clearance, false);
            if (presses.empty()) opened->SetRecordStatus(ENUM_WorldMap_AreaStatus::Processing, false);
            enterMap();
            // Compares pointers, not text, which works because both come from the same list. Only
            // the last press gets the moment under test: for the first chest, Reward_1 has 0.5
            // seconds and btn_Receive 0.1.
            for (auto* button : presses) press(button, button == presses.back() ? time : 0.5f);
            if (presses.empty()) play(time);
            // Makes sure that the moment falls inside the show; otherwise the check after leaving
            // would pass without having tested anything.
            EXPECT_TRUE(isHeld()) << name << " is over after " << time;
            state->StateEnd();
            open("Rebattle");
            EXPECT_FALSE(isHeld()) << name << " left after " << time;
        }

    enterMap();
    hearStory();  // it was missed by night
    press("btn_Star");
    EXPECT_TRUE(shows("txt_TotalProgress"));
}

// A download may have gone wrong.
TEST_F(ShownMap, OpensWithoutWhatIsMissing) {
    auto whole = readFile(CONTENT "/scenes/WorldMapUI.json").value();
    // The process number keeps test runs at the same time out of each other's folder.
    auto folder = testing::TempDir() + "pelagor_half_a_map_" + std::to_string(getpid());
    for (std::string missing : {"UI3D_WorldMap_Hard", "obj_AreaNodeList"}) {
        auto half = whole;
        // Searches from the start after each replacement and still comes to an end, as "obj_Gone"
        // contains neither of the missing names.
        for (size_t at; (at = half.find(missing)) != std::string::npos;) half.replace(at, missing.size(), "obj_Gone");
        ASSERT_TRUE(writeFile(folder + "/scenes/WorldMapUI.json", half));
        auto damaged = std::make_shared<Container>(folder);
        theStage.assets.add(damaged);
        enterMap();
        EXPECT_FALSE(find(missing) || isHeld()) << missing;
        press("btn_Lock");
        state->StateEnd();
        // Must go before the next round, which starts again from the whole text, so that just one
        // name is missing at a time.
        theStage.assets.remove(*damaged, true);
    }
    std::filesystem::remove_all(folder);
}

}  // namespace pelagor
