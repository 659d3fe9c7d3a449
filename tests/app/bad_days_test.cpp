// Whatever goes wrong on the way in, the player hears of it in plain words, finds a way on and loses nothing.
#include "base/json.h"
#include "base/log.h"
#include "base/text.h"
#include "engine/screens/controls.h"
#include "servers/local_servers.h"
#include "tests/app/played_game.h"
#include "tests/app/shown_scene.h"

#include <filesystem>

using namespace pelagor;

namespace {

// A game whose servers can be taken away and brought back while it runs. Tests call serve() to
// start or restart them and play() to start or restart the game.
struct BadDay : PlayedGame {
    std::optional<LogCapture> log;
    std::optional<LocalServers> servers;  // apart from the game; those that come again are found at the same place
    // Zero until servers have started once. From then on serve() insists on this port, since the
    // keys that a running game holds lead there.
    int port = 0;

    // May be called again within a test: the old game has ended before the next one reads the same
    // folder. A DataError from the beginning passes through to the caller.
    void play(const std::string& keys = "") {
        log.reset();
        game.reset();
        log.emplace();
        PlayedGame::play(keys);
        log.emplace();  // the game has taken the log for itself
    }
    std::string farAway() const { return folder + "/far"; }
    static ServerSettings settingsFor(const std::string& folder) {
        return {.folder = folder, .beginning = CONTENT "/player.json", .tables = PACKS, .bundles = BUNDLES "/remote"};
    }
    // The old servers go first, so their ports and their folder are free for the new ones. The
    // folder stays the same, and with it the keys and the players.
    void serve(const std::string& newVersion = "") {
        servers.reset();
        auto settings = settingsFor(farAway());
        settings.newVersion = newVersion;
        // Three ports that neither tests beside this one nor clients take while its servers are away.
        for (int first = port ? port : 20000 + ::getpid() % 4000 * 3; !servers; first += 3) try {
            // The process number spreads the tests: 4321 gives 20000 + 321 * 3 = 20963, and the
            // servers take 20963 to 20965. If one of these is taken, the next try begins at 20966.
            settings.entrancePort = first;
            settings.entryPort = first + 1;
            settings.gamePort = first + 2;
            servers.emplace(settings);
            port = first;
        } catch (const DataError&) {
            // Servers that come back must not move elsewhere, so a taken port is an error then and
            // no reason to look further.
            if (port) throw;
        }
    }
    bool hears(std::string_view title) {
        return until([=] {
            auto window = stage().findAnywhere("uiMenu_DialogWindow(copy)");
            return window && *getBelow<Text>(window.get())->text == title;
        });
    }
    // Takes whatever way on the game offers.
    bool getsTo(std::string_view place) {
        // A press ends the round with "not yet", so the place counts as reached only when none of
        // these buttons is left to press.
        return until([=] {
            for (auto button : {"ui_DialogWindow_Button_Confirm", "ui_DialogWindow_Button_1",
                                "ui_DialogWindow_Button_0", "btn_Guest"})
                if (auto found = stage().findAnywhere(button)) {
                    press(found);
                    return false;
                }
            return bool(stage().findAnywhere(place));
        });
    }
};

}  // namespace

TEST_F(BadDay, ServersComeLateAndStartAnew) {
    serve();
    // The first servers only leave their keys and settle the port. The game then begins with good
    // keys and nobody behind them.
    servers.reset();
    play(farAway() + "/keys.json");
    ASSERT_TRUE(hears("No connection"));
    serve();
    pressOnce("ui_DialogWindow_Button_1");  // try again
    signInAsGuest();
    pressOnce("ui_DialogWindow_Button_Confirm");
    serve();
    pressOnce("btn_Start");
    EXPECT_TRUE(getsTo("Home"));
}

TEST_F(BadDay, WhoeverHasOldKeysHearsOfNewOnes) {
    serve();
    auto keys = farAway() + "/keys.json", copy = folder + "/copy.json";
    // With the old keys out of the folder the next servers have to make others, while the game is
    // given the copy.
    std::filesystem::rename(keys, copy);
    serve();  // makes new ones
    play(copy);
    EXPECT_TRUE(hears("Other keys"));
}

TEST_F(BadDay, WhereOneServerIsSilentAnotherOneAnswers) {
    auto settings = settingsFor(farAway());
    settings.bundles = farAway() + "/documents";
    servers.emplace(settings);

    auto keys = servers->forClients();
    // At this rate the silent one is always drawn first.
    auto list = "127.0.0.1:9?99;127.0.0.1:" + std::to_string(keys.ports[1]) + "?1";
    writeFile(settings.bundles + "/list.json", R"({"Datas": [{"ID": 6, "IP": ")" + list + R"("}]})");
    // The entrance now leads to the list written above, which the same servers hand out as one of
    // their bundles.
    keys.entrance = replaceAll(keys.entrance, "/entrance.json", "/bundles/list.json");
    writeFile(farAway() + "/both.json", toJson(keys));

    play(farAway() + "/both.json");
    // Cleared before the next try, so that only an answer to that try can end the wait.
    PGGlobal.IsValidated = false;
    pressOnce("ui_DialogWindow_Button_1");  // try again
    EXPECT_TRUE(until([] { return PGGlobal.IsValidated; }));
}

TEST_F(BadDay, AnOldVersionHearsOfTheNewOne) {
    constexpr auto address = "ftp://example.org/pelagor";  // where no browser goes
    serve(address);
    play(farAway() + "/keys.json");
    ASSERT_TRUE(hears("A new version"));
    pressOnce("ui_DialogWindow_Button_Confirm");
    EXPECT_TRUE(until([=] { return ShownScene::sees(address); }));
}

TEST_F(BadDay, DamagedFilesCostNoIsland) {
    play();
    signInAsGuest();
    // The number is wiped from memory, so finding it again below proves that it was read back from
    // what is left on the disk.
    int player = std::exchange(PGGlobal.PlayerID, 0);
    game.reset();
    for (auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        auto path = file.path().string();
        // Only the players' islands and the copies stay whole. Every other file is cut off in the
        // middle of a list, as if writing it had been interrupted.
        bool isKept = path.starts_with(folder + "/servers/players") || path.ends_with(".copy");
        if (file.is_regular_file() && !isKept) writeFile(path, "{\"keys\": [1, ");
    }
    play();
    ASSERT_TRUE(getsTo("btn_Start"));
    EXPECT_EQ(PGGlobal.PlayerID, player);
}

TEST_F(BadDay, ADamagedIslandIsNamedAndFoundAgainOnceItIsMended) {
    play();
    signInAsGuest();
    int player = std::exchange(PGGlobal.PlayerID, 0);
    game.reset();

    auto name = std::to_string(player) + ".json", file = folder + "/servers/players/" + name;
    // Kept to the letter, so that the island can be mended later by writing the same text back.
    auto island = *readFile(file);
    writeFile(file, "{");
    play();
    auto tellsIt = [&](auto& shown) { return shown->text->find(name) != name.npos; };
    EXPECT_TRUE(until([&] { return std::ranges::any_of(stage().allOfKind<Text>(), tellsIt); }));
    EXPECT_TRUE(until("btn_Guest"));
    EXPECT_FALSE(stage().findAnywhere("uiMenu_DialogWindow(copy)")) << "one reason is enough";

    game.reset();
    writeFile(file, island);
    play();
    EXPECT_TRUE(until("btn_Start"));
    EXPECT_EQ(PGGlobal.PlayerID, player);
}

TEST_F(BadDay, ASecondGamePlaysOnTheServersOfTheFirstAndTakesTheirPlace) {
    // This is the folder that a game without keys uses for servers of its own, so the two meet
    // there.
    servers.emplace(settingsFor(folder + "/servers"));
    auto entrance = servers->forClients().entrance;
    play();
    EXPECT_EQ(GlobalState::EntranceServer1_URL(), entrance);
    signInAsGuest();
    servers.reset();
    pressOnce("ui_DialogWindow_Button_Confirm");
    pressOnce("btn_Start");
    EXPECT_TRUE(getsTo("Home"));
    // The address hasn't changed although the first servers are gone: the game's own now answer in
    // the same place.
    EXPECT_EQ(GlobalState::EntranceServer1_URL(), entrance);
}

TEST_F(BadDay, AMissingFileOfKeysIsNamed) {
    try {
        play("missing.json");
        FAIL();
    } catch (const DataError& problem) {
        EXPECT_STREQ(problem.what(), "missing.json can't be read");
    }
    // The file can be read this time, but what it holds has to be refused too.
    EXPECT_THROW(play(CONTENT "/player.json"), DataError) << "those aren't keys";
}

TEST_F(BadDay, HalfAGameDoesNotBegin) {
    // Making the game must still succeed. Only its beginning finds out that the content is
    // missing.
    Game half({.Content = "nowhere", .Packs = PACKS, .Bundles = BUNDLES, .Saves = folder});
    EXPECT_THROW(half.Begin(), DataError);
}
