// How players are found again in their folder, and what they may be called.
#include "base/files.h"
#include "base/json.h"
#include "tests/servers/asking.h"

#include <filesystem>
#include <set>

namespace pelagor {
namespace {

using enum OperationCode;
using enum ErrorMsgCode;

// The fixture knows the file in which its own player is kept, and can let the servers read their
// folder again as if they had just been started.
struct PlayersTest : ServersTest {
    std::string file = line.folder + "/" + std::to_string(own().Info.ID) + ".json";

    // Only what has been written to the folder survives this, so a test must save its changes to
    // the player first.
    void startAnew() { line.world.players = {line.folder, CONTENT "/player.json"}; }
    ErrMsgVo comeWith(const std::string& clientId) {
        return *line.ask(login_with_client_id, {clientId})->Get<ErrMsgVo>(0);
    }
};

TEST(PlayerFile, HoldsNothingThatIsPassedOver) {
    // Whatever reading reports to tellAuthor becomes a failure of this test. The hook is global
    // and is emptied again at the end, so that it doesn't speak up in other tests.
    tellAuthor = [](const std::string& what) { ADD_FAILURE() << "player.json: " << what; };
    fromJson<Player>(*readFile(CONTENT "/player.json"));
    tellAuthor = {};
}

TEST(PlayerFile, GivesNoNumberTwice) {
    for (auto& list : Json::read(CONTENT "/player.json").items) {
        std::set<std::string> given;
        for (auto& thing : list.items) {
            auto id = thing.find("ID");
            // Things without an ID are left out; insert tells whether the number is new within
            // this list. Two different lists may use the same number.
            bool isNew = !id || given.insert(id->text).second;
            EXPECT_TRUE(isNew) << "player.json: two of " << list.name << " have the ID " << id->text;
        }
    }
}

TEST_F(PlayersTest, NobodyPlaysACopyThatLiesBesideAnIsland) {
    auto number = std::to_string(own().Info.ID);
    // Some of these names aren't a plain number with .json, others are a number that isn't the
    // player's own. None of them may be taken for the player's file.
    const std::vector<std::string> copies{number, number + ".bak", number + ".json~",
                                          "0" + number + ".json", "1.json", "2000000.json"};
    for (auto& copy : copies) std::filesystem::copy(file, line.folder + "/" + copy);

    // Only the true file gets level 7, so the level shows which one was read.
    own().Info.lv = 7;
    ASSERT_TRUE(line.world.players.save(own()));
    startAnew();
    EXPECT_EQ(own().Info.lv, 7);
    EXPECT_EQ(line.world.players.damaged(), "");
    // New numbers go on after the highest one among the file names, and here that is 2000000.json.
    EXPECT_EQ(line.world.players.add({})->Info.ID, 2'000'001) << "no new island is saved over a copy";
}

TEST_F(PlayersTest, AnIslandWhoseFileWasRenamedIsStillThere) {
    std::filesystem::rename(file, line.folder + "/1.json");
    startAnew();
    // Who a file belongs to is told by the client ID in it, not by its name. Saving then writes it
    // under the player's own number again.
    EXPECT_EQ(comeWith(line.clientId).Code, Fine);
    EXPECT_TRUE(line.world.players.save(own()) && std::filesystem::exists(file));
}

TEST_F(PlayersTest, AnIslandFromOtherServersMayHaveANumberThatIsTaken) {
    // The guest has the same number inside but another client ID. He is given the number of his
    // file name, 1, and both can sign in.
    Player guest = own();
    guest.ClientID = "of other servers";
    writeFile(line.folder + "/1.json", toJson(guest, true));
    startAnew();
    EXPECT_EQ(comeWith(line.clientId).Code, Fine);
    EXPECT_EQ(comeWith(guest.ClientID).Code, Fine);
    EXPECT_EQ(line.world.players.withClientId(guest.ClientID)->Info.ID, 1) << "so neither is saved over the other";
}

TEST_F(PlayersTest, OfSeveralCopiesWithoutTheirOriginalTheLatestIsPlayed) {
    Player old = own();
    // An empty Renewed makes this copy the older one, and level 3 marks it.
    old.Renewed = {};
    old.Info.lv = 3;
    writeFile(line.folder + "/1.json", toJson(old, true));
    std::filesystem::rename(file, line.folder + "/2.json");
    writeFile(line.folder + "/3.json", toJson(old, true));  // on both sides of the latest: a folder has no order
    startAnew();
    // The original now lies in 2.json between two old copies, so neither taking the first file nor
    // taking the last would do.
    EXPECT_NE(own().Info.lv, 3);
}

TEST_F(PlayersTest, NobodyBeginsWithoutWhatNewPlayersHave) {
    // There is no player.json in this folder, and without it a new player can't be made.
    EXPECT_THROW(Players(line.folder, line.folder + "/player.json").add({}), Refusal);
}

TEST_F(PlayersTest, AfterTheLastNumberNobodyNewTakesAnIsland) {
    // 2147483647 is the greatest int, so no number comes after it. Newcomers get nullptr, while
    // those who have an island can still sign in.
    std::filesystem::copy(file, line.folder + "/2147483647.json");
    startAnew();
    EXPECT_EQ(line.world.players.add({}), nullptr);
    EXPECT_EQ(comeWith(line.clientId).Code, Fine);
}

TEST_F(PlayersTest, WhoComesBackToADamagedIslandHearsOfItsFile) {
    // A client ID that no file knows gets another answer than one whose file can't be read.
    EXPECT_EQ(comeWith("of other servers").Code, CLIENT_ID_LOGIN_INVALID_CLIENT_ID);
    std::filesystem::copy(file, line.folder + "/1.json");  // an old copy doesn't take its place
    // The first text isn't complete JSON, the second is but holds no player. In both cases the
    // message names the file, and the file stays as it was, so that it can still be mended.
    for (auto damaged : {"{", "{}"}) {
        writeFile(file, damaged);
        startAnew();
        auto told = comeWith(line.clientId);
        EXPECT_EQ(told.Code, Server_Response_Error);
        EXPECT_NE(told.Msg.find(std::filesystem::path(file).filename()), told.Msg.npos) << told.Msg;
        EXPECT_EQ(readFile(file), damaged);
    }
    // The number of the damaged file counts as taken, or a newcomer would be saved over it.
    EXPECT_NE(line.world.players.add({})->Info.ID, std::stoi(std::filesystem::path(file).stem()));
}

TEST_F(PlayersTest, CaptainsOfOtherServersHaveOtherNumbers) {
    std::set<int> numbers;
    // Each folder makes its first player on its own. Two of the five numbers may agree by chance;
    // the test fails only if all do.
    for (auto folder : {"/a", "/b", "/c", "/d", "/e"})
        numbers.insert(Players(line.folder + folder, CONTENT "/player.json").add({})->Info.ID);
    EXPECT_GT(numbers.size(), 1u);
}

TEST_F(PlayersTest, NobodySendsTextsThatFillTheDisk) {
    std::string longText(100'000, '1');
    EXPECT_EQ(ask(binding_social_to_change, {int(GameAccountType::fb), longText}), SYSTEM_ERROR);
    // The receipt begins like a good one, so it is its length that has it refused.
    EXPECT_EQ(ask(Validate_iap_receipt, {285, "gl09_05_0031 " + longText}), SYSTEM_ERROR);
}

TEST_F(PlayersTest, NamesAreSoundAndShort) {
    const std::pair<std::string, ErrorMsgCode> cases[] = {
        {"Nemo", Fine}, {"天空之島", Fine}, {"", SYSTEM_ERROR}, {"  ", SYSTEM_ERROR}, {"12345678", SYSTEM_ERROR}};
    for (auto& [name, expected] : cases) {
        // NameUpdated is emptied before each name, so that an accepted change doesn't stand in the
        // way of the next.
        own().Info.NameUpdated.clear();
        EXPECT_EQ(ask(update_player_name, {name}), expected) << name.substr(0, 9);
        // The name must have changed exactly when the answer is Fine; a refused one leaves the old
        // name in place.
        EXPECT_EQ(own().Info.playerName == name, expected == Fine) << name.substr(0, 9);
    }
    own().Info.NameUpdated.clear();
    // C0 AF isn't valid UTF-8. The name is accepted, but when it is read from its file again, each
    // of the two bytes has become U+FFFD.
    EXPECT_EQ(ask(update_player_name, {"a\xC0\xAF"}), Fine);
    startAnew();
    EXPECT_EQ(own().Info.playerName, "a\uFFFD\uFFFD");
}

}  // namespace
}  // namespace pelagor
