/*
 * Plays a client against an entry server and a game server in the same process and checks what its
 * callers and listeners hear. A test sends a request, runs frames() so that messages and time move
 * on, lets a server answer or stay silent, and compares heard() with the expected text. There a
 * name is followed by a result code, such as -1 for a good answer, 1 for a request that never went
 * out and 2 for one left without an answer. Tests that need both lines start with connectBoth().
 */
#include "net/protocol_texts.h"
#include "tests/net/test_server.h"

namespace pelagor {
namespace {

using Op = OperationCode;
constexpr auto Asked = Op::Get_Player_All_Team;

class ConnectionTest : public TwoServersTest {
protected:
    std::string told;  // what callers hear, in order

    ReplyHandler hears(const std::string& who) {
        return always([this, who](const Reply& reply) {
            told += who + std::to_string(reply.Status().ResultCode) + " ";
        });
    }
    ConnSvrBase::Initialized connected(const std::string& who) {
        return always([this, who](const std::string& error) { told += who + (error.empty() ? " up " : " failed "); });
    }
    // Empties the text as it returns it, so a check covers only what came since the one before.
    std::string heard() { return std::exchange(told, ""); }

    // The order matters: the session key comes with the entry server's answer to Init_Check, and
    // the game server can't open requests that are sealed without it.
    void connectBoth() {
        client->Initinalize_FrontSvr({"entry", 5057, "Entry", "config", "check"}, connected("entry"));
        frames();
        client->Send(Op::Init_Check, {}, hears("check"));
        frames();
        EXPECT_EQ(*entry.answerNext(Op::Init_Check, initCheckAnswer()).message.get<std::string>(3), "check");
        frames();
        client->Initinalize_GameSvr({"game", 5055, "Game", "config", ""}, connected("game"));
        frames();
        EXPECT_EQ(heard(), "entry up check-1 game up ");
    }
};

TEST_F(ConnectionTest, AnswersEachRequestOnce) {
    connectBoth();
    for (std::string who : {"doubled", "late", "lost", "refused", "garbled"}) client->Send(Asked, {who}, hears(who));
    frames();
    ASSERT_EQ(game.asked.size(), 5u);
    EXPECT_EQ(game.asked[1].args->Get<std::string>(0), "late");
    auto doubled = game.take(Asked), late = game.take(Asked), lost = game.take(Asked);
    auto refused = game.take(Asked), garbled = game.take(Asked);

    game.answer(refused, {ErrMsgVo{ErrorMsgCode(5), "no"}});
    game.answer(doubled, {nullptr, 1});
    game.answer(doubled, {nullptr, 2});
    // Three bytes that can't be opened as a reply end the request with code 0, without a wait.
    game.host->reply(garbled.client, {std::uint8_t(Asked), {{1, Bytes{1, 2, 3}}, {2, garbled.code}}, 0, ""});
    frames();
    EXPECT_EQ(heard(), "refused5 doubled-1 garbled0 ");

    // A request without a limit of its own waits about 15 seconds: nothing is heard after 14, and
    // by 16 the two open ones end with 2. The answer to late then finds nobody waiting.
    frames(14, 1);
    EXPECT_EQ(heard(), "");
    frames(2, 1);
    EXPECT_EQ(heard(), "late2 lost2 ");
    game.answer(late, {nullptr});
    frames();
    EXPECT_EQ(heard(), "");
}

TEST_F(ConnectionTest, PatienceIsUpToTheCaller) {
    connectBoth();
    std::string log;
    client->OnEv.OnLog += always([&](const std::string& line) { log += line; });
    client->Send(Asked, {}, hears("quick"), 2000);
    client->Send(Asked, {}, hears("usual"));
    frames(3, 1);
    EXPECT_EQ(heard(), "quick2 ");
    client->Enable_Timeout_Timer(false);
    frames(30, 1);
    EXPECT_EQ(heard(), "");
    // Removes the request of quick, which the server still holds, so that the next answer goes to
    // usual.
    game.take(Asked);
    game.answerNext(Asked, {nullptr, "the key"});
    frames();
    EXPECT_EQ(heard(), "usual-1 ");
    EXPECT_NE(log.find("Get_Player_All_Team: 2 items"), log.npos) << log;
    EXPECT_EQ(log.find("the key"), log.npos);
}

TEST_F(ConnectionTest, AnAnswerThatCameWhileTheGameStoodStillIsHeard) {
    connectBoth();
    client->Send(Asked, {}, hears("put away"));
    frames();
    game.answerNext(Asked, {nullptr});
    // One frame of 60 seconds, with the answer already waiting in the line. Answers have to be
    // read before limits are checked, or this would end with 2.
    frames(1, 60);
    EXPECT_EQ(heard(), "put away-1 ");
}

TEST_F(ConnectionTest, ComesBackAndGoesOn) {
    connectBoth();
    client->Send(Asked, {}, {});
    frames();
    game.answerNext(Asked, {nullptr});
    frames(4, 1);
    EXPECT_EQ(game.left, 0);
    frames(4, 1);  // nothing to do: the line is given up
    EXPECT_EQ(game.left, 1);
    client->Send(Asked, {1}, hears("a"));
    client->Send(Op::Get_Player_World_Map, {}, hears("b"));
    frames();
    EXPECT_EQ(game.clients.size(), 2u);
    EXPECT_EQ(game.asked.size(), 2u);
    game.answerNext(Asked, {nullptr});
    frames();

    game.host->drop(game.clients.back());  // with one answer still to come
    frames();
    client->Send(Asked, {2}, hears("c"));
    frames();
    game.answerNext(Asked, {nullptr});
    // This request was read from the dropped line, but answer() writes to the newest client. The
    // caller is found by the request code, whichever line brings the answer.
    game.answerNext(Op::Get_Player_World_Map, {nullptr});  // over the new line
    frames();
    EXPECT_EQ(heard(), "a-1 c-1 b-1 ");
}

TEST_F(ConnectionTest, TriesAgainWhileRequestsWait) {
    connectBoth();
    game.host = nullptr;
    std::vector<ClientStatusCode> statuses;
    auto note = [&](const ConnSvrBase&, ClientStatusCode status) { statuses.push_back(status); };
    client->OnEv.OnConnSvrStatusChangeEvent += always(note);

    // frames() would serve the game server, whose host is gone, so time and client are moved by
    // hand.
    runPosted(0.016);
    client->Process_Peer_Service();
    client->Send(Asked, {}, hears("waiting"));
    // 160 steps of 0.1 are 16 seconds, enough for the request to run out of time; it never left,
    // so it ends with 1.
    for (int i = 0; i < 160; ++i) {
        runPosted(0.1);
        client->Process_Peer_Service();
    }

    EXPECT_EQ(heard(), "waiting1 ");
    EXPECT_EQ(statuses.front(), ClientStatusCode::DisconnectByServer);
    EXPECT_NEAR(double(statuses.size()), 1 + 4 + 7, 1);  // quick at first, then every two seconds
}

TEST_F(ConnectionTest, AnotherServerTakesTheLine) {
    connectBoth();
    TestServer other(network, "other:5055");
    client->Send(Asked, {1}, hears("old"));
    frames();
    // Open requests to the old server end inside this call, before any frame.
    client->Initinalize_GameSvr({"other", 5055, "Game", "config", ""}, connected("other"));
    EXPECT_EQ(heard(), "old2 ");  // the old server's answer can't come any more
    client->Send(Asked, {2}, hears("new"));
    // frames() doesn't serve this third server. The first call lets the client in, the second
    // reads what it sent once it was up.
    other.service();
    frames();
    other.service();
    EXPECT_EQ(heard(), "other up ");  // and the old line's end was no answer to this
    ASSERT_EQ(other.asked.size(), 1u);
    EXPECT_EQ(other.asked[0].args->Get<int>(0), 2);

    client->Initinalize_GameSvr({"other", 5055, "Game", "config", ""}, connected("same"));
    EXPECT_EQ(heard(), "same up ");
}

TEST_F(ConnectionTest, AnAddressThatNeverAnswers) {
    connectBoth();
    auto silent = network.host("silent:5055");
    client->Initinalize_GameSvr({"silent", 5055, "Game", "config", ""}, connected("silent"));
    client->Send(Asked, {}, hears("asked"));
    frames(16, 1);
    EXPECT_EQ(heard(), "asked1 ");
    silent->service();  // it was only asleep
    frames();
    EXPECT_EQ(heard(), "silent up ");
    EXPECT_EQ(silent->service().size(), 0u);  // what was given up is not sent any more
}

TEST_F(ConnectionTest, FailsAloud) {
    client->Initinalize_FrontSvr({"nowhere", 5057, "Entry", "config", ""}, connected("nowhere"));
    EXPECT_TRUE(Awaited::anybody()) << "the game's time doesn't run ahead of the answer";
    frames();
    EXPECT_FALSE(Awaited::anybody());
    client->Initinalize_FrontSvr({"entry", 5057, "Entry", "config", ""}, connected("entry"));
    frames();
    EXPECT_EQ(heard(), "nowhere failed entry up ");
}

TEST_F(ConnectionTest, AServerThatIsHardlyDescribedIsTheUsualOne) {
    auto usual = network.host("127.0.0.1:5055");
    client->Initinalize_FrontSvr({}, connected("usual"));
    auto arrived = usual->service();
    ASSERT_EQ(arrived.size(), 1u);
    EXPECT_EQ(arrived[0].application, EntryApplication);
}

TEST_F(ConnectionTest, RoutesByOperation) {
    connectBoth();
    // connectBoth() leaves the client's own Add_Game_Server_Session here, which would be counted
    // below.
    entry.asked.clear();
    // The first 13 numbers go to the entry server, the other 8 to the game server. They aren't two
    // ranges: 33 and 40 lie among the entry server's numbers.
    for (int op : {1, 13, 31, 32, 34, 35, 36, 37, 38, 39, 41, 91, 96, 0, 9, 14, 33, 40, 42, 93, 99})
        client->Send(Op(op), {}, {});
    frames();
    std::vector<int> toGame;
    for (auto& request : game.asked) toGame.push_back(int(request.operation));
    EXPECT_EQ(toGame, (std::vector{0, 9, 14, 33, 40, 42, 93, 99}));
    EXPECT_EQ(entry.asked.size(), 13u);
}

TEST_F(ConnectionTest, TheEntryServerHearsOfTheGameServerFirst) {
    connectBoth();
    auto place = entry.take(Op::Add_Game_Server_Session);
    EXPECT_EQ(place.args->Get<std::string>(0), "game");
    EXPECT_EQ(place.args->Get<int>(1), 5055);
}

TEST_F(ConnectionTest, OnlyTheEntryServerMakesTheSession) {
    connectBoth();
    auto ask = [&](Op operation, const Values& answer) {
        client->Send(operation, {}, hears(""));
        frames();
        entry.answerNext(operation, answer);
        frames();
    };
    ask(Op::login_with_guid, {nullptr, "first"});
    ask(Op::login_with_guid, {nullptr, ""});
    ask(Op::logout, {nullptr, "other"});
    game.answer({.operation = Op::login_with_guid, .code = 1}, {nullptr, "forged"});
    frames();
    EXPECT_EQ(client->Client_id(), "first");

    ask(Op::Init_Check, {nullptr, true, nullptr, nullptr, nullptr, "not encrypted"});
    EXPECT_TRUE(log.has("session key"));
    heard();
    // The unreadable key was logged and not taken over, so an answer sealed with the old one can
    // still be opened.
    ask(Op::logout, {nullptr});  // still under the old key
    EXPECT_EQ(heard(), "-1 ");
}

TEST_F(ConnectionTest, EventsReachTheirListeners) {
    connectBoth();
    std::string events;
    auto& on = client->OnEv;
    on.OnNewRoomPlayerEntryEvent += always([&](const PlayerInfo& player) { events += player.playerName + " came, "; });
    on.OnRoomPlayerLeaveEvent += always([&](int player) { events += std::to_string(player) + " left, "; });
    auto noteFile = [&](const std::string& name, const Bytes& content, const std::string& error) {
        events += name + std::to_string(content.size()) + error + ", ";
    };
    on.OnRetrieveUpdatedFileEvent += always(noteFile);

    auto single = [](const Value& value) {
        Bytes bytes = Encode(value);
        Scramble(bytes, "config");
        return bytes;
    };

    PlayerInfo player;
    player.playerName = "Mara";
    // Events 1 and 2 carry one sealed list of values, event 3 a scrambled value in each parameter.
    // The message with the single byte 9 can't be opened and is passed over without stopping the
    // next ones.
    for (PeerMessage event : {PeerMessage{1, {{1, SealReply({player}, "config")}}, 0, ""},
                              {77, {}, 0, ""},  // unknown: logged, and the next ones still come
                              {2, {{1, SealReply({5}, "config")}}, 0, ""},
                              {2, {{1, Bytes{9}}}, 0, ""},
                              {3, {{1, single("list")}, {2, single(Bytes{1, 2})}}, 0, ""},
                              {3, {{1, single("list")}, {3, single("gone")}}, 0, ""}})
        game.host->raise(game.clients.back(), event);
    frames();
    // list2 is a name and the size of its content. Nothing stands before 0gone: when parameter 3
    // brings an error, the listener doesn't get the name that was sent along.
    EXPECT_EQ(events, "Mara came, 5 left, list2, 0gone, ");
    EXPECT_TRUE(log.has("event 77"));
}

TEST_F(ConnectionTest, NumbersStartAgainAtOne) {
    struct Aged : ConnSvrBase {
        using ConnSvrBase::ConnSvrBase;
        using ConnSvrBase::requestCounter_;
    };
    ServerSession session("");
    ManagerClientEvent events;
    Aged old(network.peer(), session, events, false);
    old.requestCounter_ = 999'997;
    old.Initinalize({"game", 5055, "Game", "", ""}, {});
    game.sessionKey = "";

    std::vector<int> codes;
    for (int i = 0; i < 4; ++i) codes.push_back(old.ServerRequest(Asked, {i}, hears(std::to_string(i) + ":"), 15'000));
    // The counter is raised before use: 999,997 gives 999,998 and 999,999, then 1, leaving out 0.
    EXPECT_EQ(codes, (std::vector{999'998, 999'999, 1, 2}));

    // frames() moves client and not this connection, so each side gets its turn by hand. Sorting
    // the waiting requests by number would send the last two, numbered 1 and 2, first.
    game.service();
    old.Process_Peer_Service();
    game.service();
    // They are sent in the order in which they were asked.
    for (int i = 0; i < 4; ++i) EXPECT_EQ(game.answerNext(Asked, {nullptr}).args->Get<int>(0), i);
    old.Process_Peer_Service();
    EXPECT_EQ(heard(), "0:-1 1:-1 2:-1 3:-1 ");
}

TEST(ClientId, IsStoredForOneDevice) {
    // Each byte is XORed with the repeating key: 0x61 ^ 0x6b = 0x0a, 0x62 ^ 0x31 = 0x53, 0x63 ^
    // 0x6b = 0x08. A second pass therefore undoes the first.
    EXPECT_EQ(Encrypt_ClientID("abc", "k1"), "\n\x53\b");
    EXPECT_EQ(Encrypt_ClientID("-1", "k1"), std::string("F\0", 2));
    EXPECT_EQ(Encrypt_ClientID(Encrypt_ClientID("鑰匙é", "k1"), "k1"), "鑰匙é");
}

TEST_F(ConnectionTest, NobodyIsCalledAfterItsEnd) {
    connectBoth();
    client->Send(Asked, {}, hears("ended"));
    frames();
    game.answerNext(Asked, {nullptr});
    // The answer is already in the line at this point. frames() needs a client, so only posted
    // work is run afterwards, for 60 seconds.
    client = nullptr;
    EXPECT_FALSE(ConnSvr::Instance);
    runPosted(60);
    EXPECT_EQ(heard(), "");
}

TEST_F(ConnectionTest, WhoeverHearsOfAFailureMayTryAnotherServer) {
    client->OnEv.OnConnSvrStatusChangeEvent += always([this](const ConnSvrBase&, ClientStatusCode status) {
        if (status != ClientStatusCode::ExceptionOnConnect) return;
        client->Initinalize_GameSvr({"game", 5055, "Game", "", ""}, connected("second"));
    });
    client->Initinalize_GameSvr({"nowhere", 5055, "Game", "", ""}, connected("first"));
    frames();
    EXPECT_EQ(heard(), "first failed second up ");
}

TEST_F(ConnectionTest, WhoeverHearsOfTheOldServersEndMayEndAll) {
    connectBoth();
    // This request ends inside Initinalize_GameSvr and destroys the client there. The call has to
    // notice that before it turns to the second request or the new connection, so neither is
    // heard.
    client->Send(Asked, {}, always([this](const Reply&) { client = nullptr; }));
    client->Send(Asked, {}, hears("ended"));
    client->Initinalize_GameSvr({"other", 5055, "Game", "config", ""}, connected("other"));
    EXPECT_EQ(heard(), "");
}

}  // namespace
}  // namespace pelagor
