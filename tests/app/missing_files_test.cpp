// A download may have gone wrong: the screens open without some of their parts.
#include "screens/home/film_stations.h"
#include "tests/app/full_book.h"
#include "tests/app/shown_scene.h"

#include <filesystem>

namespace pelagor {

// The tests take files away from a copy of the content, never from CONTENT itself. The process
// number in the folder's name keeps test runs side by side apart. Tests in one process share that
// name, so each has to remove its copy: copying onto files that are still there is an error.
struct HalfADownload : ShownScene {
    std::string folder = testing::TempDir() + "pelagor_half_a_download_" + std::to_string(getpid());

    HalfADownload() {
        std::filesystem::copy(CONTENT, folder, std::filesystem::copy_options::recursive);
        PGGlobal.PlayerLevel = player.judged().Info.lv = 10;
        FillSceneSlots();
    }
    ~HalfADownload() override { std::filesystem::remove_all(folder); }
    void enterWithout(ENUM_UIScene scene, const std::vector<const char*>& missing) {
        // A file that isn't there makes remove() answer false, so a misspelt or renamed page fails
        // here instead of leaving the download whole unnoticed.
        for (auto file : missing) EXPECT_TRUE(std::filesystem::remove(folder + "/" + file + ".json")) << file;
        // Comes after the removing and before MakeScene, so that the scene is built from what is
        // left in the folder.
        theStage.assets.builtIn = Container(folder);
        enter(MakeScene(scene));
        play(1);
    }
};

TEST_F(HalfADownload, ACampOpensWithoutSomeOfItsPages) {
    enterWithout(ENUM_UIScene::TroopConfig, {
        "data/TeamCamera",
        "screens/uiMenu_Troop_RoleInfo", "screens/uiMenu_Troop_SkillInfo",
        "screens/uiTollbar_BattleTowerView", "screens/uiToolbar_BattleTowerInfo",
        "screens/uiToolbar_SoulStoneUpgrade", "screens/ui_BattleTowerCard"});
    for (auto page : {"toggle_Skill", "toggle_Tower", "toggle_Role"}) {
        touch(page);
        play(1);
    }
    EXPECT_TRUE(stage().findAnywhere("drop_Class"));
}

TEST_F(HalfADownload, TheBoardOfIdeasOpensWithoutIdeas) {
    enterWithout(ENUM_UIScene::Building_Research, {"screens/ui_Building_Technology"});
    for (auto tab : {"toggle_Tab_Research", "toogle_Tab_Fighter"}) touch(tab);
    EXPECT_TRUE(shows("toogle_Tab_Fighter"));
}

TEST_F(HalfADownload, TheBookOpensWithoutPictures) {
    fillBook(player);
    player.load();
    enterWithout(ENUM_UIScene::Collections, {"screens/ui_Cell_Picture_Select"});
    EXPECT_TRUE(shows("uiToolbar_Picture_Chapter"));
}

TEST_F(HalfADownload, GainsReachAnIslandWithoutMenu) {
    enterWithout(ENUM_UIScene::Home, {"screens/ui_Home_MenuItem_Right"});
    // Hands the gain straight to the component, with no film before it. front() needs the scene to
    // have brought one, even without its menu.
    stage().allOfKind<FilmStations>().front()->OnGains({{"15-01-0001", 3}}, 3, {Vec3()}, {});
    play(1);
    EXPECT_TRUE(sees("Warm bun"));
}

}  // namespace pelagor
