/*
 * Plays the whole sign-in against two test servers. The entry server checks the version, lists the
 * game servers and grants a login; the client then takes the bytes it got there to the game
 * server, which returns the player. Questions are answered by hand with answerNext, and frames
 * runs in between so that questions and answers can travel. What the callbacks hear is collected
 * in told, while PGGlobal and GameServers hold the outcome.
 */
#include "core/game_message.h"
#include "core/global_state.h"
#include "net/game_servers.h"
#include "net/protocol_texts.h"
#include "requests/sign_in.h"
#include "tests/net/test_server.h"

namespace pelagor {
namespace {

using Op = OperationCode;
using namespace DMServerHandler;

class SignInTest : public TwoServersTest {
protected:
    SignInTest() {
        PGGlobal.ClientVer = "1.0.6";
        PGGlobal.PlatformCode = 8;
        PGGameMessage::Add({{9900000020, "config"}, {9900000021, "check"}});
    }
    ~SignInTest() override { GameServers = {}; }

    // Makes a callback for any result type that notes only the status, as in "check ok -1;", where
    // -1 means no error code.
    template <class... T> Callback<T...> tells(const std::string& who) {
        return always([this, who](DMServerResultStatus status, const T&...) {
            told += who + (status.Success ? " ok " : " failed ") + std::to_string(status.ResultCode) + ";";
        });
    }
    std::string heard() { return std::exchange(told, ""); }

    void enter() {
        ConnectFrontServer(0, "entry:5057", tells<>("check"));
        frames();
        entry.answerNext(Op::Init_Check, initCheckAnswer());
        frames();
        GetGameServerList(tells<std::vector<GameServerVo>>("list"));
        frames();
        GameServerVo first{.ID = 3, .IP = "game", .Port = 5055, .Server_name = "First", .App_name = "Game"};
        entry.answerNext(Op::Get_game_server_list, {nullptr, std::vector{first}});
        frames();
        EXPECT_EQ(heard(), "check ok -1;list ok -1;");
    }

    std::string told;
};

TEST_F(SignInTest, LeadsFromAnAddressToThePlayer) {
    enter();
    EXPECT_TRUE(PGGlobal.IsValidated);
    EXPECT_EQ(PGGlobal.AssetsBundleRootURL, "http://bundles");
    EXPECT_EQ(GameServers.GetServer(3)->Server_name, "First");

    SignedIn signedIn;
    auto keep = [&](DMServerResultStatus status, const SignedIn& result) {
        told += status.Success ? "in" : "out";
        signedIn = result;
    };
    DirectLogin_WithSocial(3, GameAccountType::google, "g1", always(keep));
    frames();
    auto login = entry.answerNext(Op::login_social_account, {nullptr, "cid", Bytes{1, 2}});
    EXPECT_EQ(login.args->Get<GameAccountType>(0), GameAccountType::google);
    // More frames than elsewhere, as the client now has to connect to the game server before it
    // can ask there.
    frames(6);

    PlayerInfo player;
    player.ID = 12;
    player.playerName = "b64:TQA=";
    player.lv = 4;
    player.Member_ID = 5;
    player.GameAccountType = int(GameAccountType::google);
    player.GameAccountType2 = {GameAccountType::fb, GameAccountType::google};
    player.NameUpdated = SetMark;
    auto entering = game.answerNext(Op::Retrieve_Login_Succ_PlayerInfo, {nullptr, player});
    EXPECT_EQ(entering.args->Get<Bytes>(0), (Bytes{1, 2}));

    frames();
    EXPECT_EQ(heard(), "in");
    EXPECT_TRUE(signedIn.ClientID == "cid" && signedIn.GameServerID == 3);
    EXPECT_TRUE(PGGlobal.IsLogin && PGGlobal.PlayerNicknameModified);
    EXPECT_TRUE(PGGlobal.PlayerID == 12 && PGGlobal.PlayerLevel == 4 && PGGlobal.GameServerID == 3);
    EXPECT_EQ(PGGlobal.PlayerNickname, "M");
    EXPECT_EQ(PGGlobal.PlayerAccountType, 157);
    EXPECT_EQ(PGGlobal.PlayerAccountBindList, (std::vector{156, 157}));

    DirectLogout("cid", tells<>("logout"));
    frames();
    // Logging out takes both servers too: the entry server's answer carries bytes that the game
    // server is then given, and the callback waits for the second answer.
    entry.answerNext(Op::logout, {nullptr, Bytes{3}});
    frames();
    EXPECT_EQ(game.answerNext(Op::game_server_logout, {nullptr}).args->Get<Bytes>(0), Bytes{3});
    frames();
    EXPECT_EQ(heard(), "logout ok -1;");
}

TEST_F(SignInTest, ARefusedVersionLearnsWhereTheNewOneIs) {
    const ErrMsgVo tooOld{ErrorMsgCode::INI_CHECK_INVALID_CLIENT_VERSION, "old"};
    // An answer with false or without its items fails with -1. A refused version fails with 2001
    // and names the new address in the eighth item; with seven items ClientAppURL stays empty,
    // which the next round checks.
    const std::pair<Values, const char*> answers[] = {
        {{nullptr, false}, "check failed -1;"},
        {{nullptr}, "check failed -1;"},
        {{tooOld, 1, 2, 3, 4, 5, 6}, "check failed 2001;"},
        {{tooOld, 1, 2, 3, 4, 5, 6, "https://new"}, "check failed 2001;"}};
    for (auto& [items, expected] : answers) {
        EXPECT_EQ(PGGlobal.ClientAppURL, "");
        ConnectFrontServer(0, "entry", tells<>("check"));  // 5057 where no port is given
        frames();
        auto check = entry.answerNext(Op::Init_Check, items);
        EXPECT_EQ(check.args->Get<std::string>(0), "check");
        EXPECT_EQ(check.args->Get<std::string>(2), "1.0.6");
        EXPECT_EQ(check.args->Get<int>(3), 8);
        frames();
        EXPECT_EQ(heard(), expected);
    }
    EXPECT_EQ(PGGlobal.ClientAppURL, "https://new");
    EXPECT_FALSE(PGGlobal.IsValidated);
}

TEST_F(SignInTest, EachStepMayFail) {
    ConnectFrontServer(0, "nowhere:x", tells<>("check"));
    frames();
    EXPECT_EQ(heard(), "check failed 10;");

    enter();
    auto login = [&](int server, const Values& answer) {
        DirectLogin_WithClientID(server, "cid", tells<SignedIn>("login"));
        frames();
        entry.answerNext(Op::login_with_client_id, answer);
        frames(6);
    };
    // In turn: refused by the entry server, an answer without the bytes, and a game server number
    // that is not in the list.
    login(3, {ErrMsgVo{ErrorMsgCode::LOGIN_FAIL, "no"}});
    login(3, {nullptr, "cid"});
    login(4, {nullptr, "cid", Bytes{1}});
    EXPECT_EQ(heard(), "login failed 3015;login failed -1;login failed 11;");

    login(3, {nullptr, "cid", Bytes{1}});
    game.answerNext(Op::Retrieve_Login_Succ_PlayerInfo, {nullptr, nullptr});
    frames();
    EXPECT_EQ(heard(), "login failed -1;");
    // The client gets one round to notice that the game server is gone; from here on only it and
    // the entry server are serviced.
    game.host = nullptr;
    runPosted(0);
    client->Process_Peer_Service();
    DirectLogin_WithClientID(3, "cid", tells<SignedIn>("login"));
    for (int i = 0; i < 6; ++i) {
        runPosted(0.1);
        client->Process_Peer_Service();
        entry.service();
        // By the third round the question has reached the entry server, which still grants the
        // login; the game server then cannot be reached, so 11 is told.
        if (i == 2) entry.answerNext(Op::login_with_client_id, {nullptr, "cid", Bytes{1}});
    }
    EXPECT_EQ(heard(), "login failed 11;");
    EXPECT_FALSE(PGGlobal.IsLogin);
}

TEST(GameServerTable, NumbersTheServersOfAllEntryServers) {
    GameServerTable table;
    GameServerVo server{.ID = 3, .Server_name = "old", .IsNew = 2};
    table.AddServers(0, {server});
    // The same ID from entry server 2 is kept apart under 20003, while entry server 0 leaves it at
    // 3.
    table.AddServers(2, {server});
    server.Server_name = "new";
    server.IsNew = 1;
    // Adding ID 3 of entry server 0 again replaces it, so the count stays 2. IsNew is true for 1
    // and false for 2.
    table.AddServers(0, {server});
    EXPECT_EQ(table.GetAllServers().size(), 2u);
    EXPECT_TRUE(table.GetServer(3)->Server_name == "new" && table.GetServer(3)->IsNew);
    EXPECT_TRUE(table.GetServer(20003)->Server_name == "old" && !table.GetServer(20003)->IsNew);
}

}  // namespace
}  // namespace pelagor
