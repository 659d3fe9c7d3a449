/*
 * Leads from an entry server's address to a player on a game server, and out again, as a chain of
 * callbacks in which a failed step ends the chain and tells `done`. ConnectFrontServer() comes
 * first and checks the version, and GetGameServerList() then files the servers under the entry
 * server noted there. A login fetches a ticket, connects to the chosen game server and enters with
 * that ticket. What is learned about the player on the way goes into PGGlobal.
 */
#include "requests/sign_in.h"

#include "base/log.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/code_text.h"
#include "core/game_message.h"
#include "core/global_state.h"
#include "net/conn_svr.h"
#include "net/game_servers.h"
#include "net/protocol_texts.h"
#include "requests/account.h"

namespace pelagor::DMServerHandler {

namespace {

// These stand in where no reply exists to take a status from, so that `done` still gets a code.
constexpr DMServerResultStatus noEntryServer{false, int(ErrorMsgCode::Front_Svr_Validation)};
constexpr DMServerResultStatus noGameServer{false, int(ErrorMsgCode::Game_Svr_Validation)};
constexpr int entryPort = 5057;

// Set by ConnectFrontServer() and needed when a list of game servers comes in; -1 before the first
// connection.
int entryServer = -1;

AppConfigVo lineTo(const std::string& host, int port, std::string_view application) {
    auto publicKey = PGGameMessage::GetMessage(PGGlobalParams::PublicKey);
    auto checkKey = PGGameMessage::GetMessage(PGGlobalParams::InitCheckKey);
    return {host, port, std::string(application), publicKey, checkKey};
}

void applyCheckedVersion(const CheckedVersion& checked) {
    PGGlobal.IsValidated = true;
    // What the answer leaves out keeps its present value.
    if (checked.BundleAddress) PGGlobal.AssetsBundleRootURL = *checked.BundleAddress;
    if (checked.Time) PGGlobal.SetServerTime(*checked.Time);
}

void initCheck(Callback<> done) {
    // Reads the reply itself instead of leaving that to RequestForLatest(), because a refused one
    // matters, too: it may say where the new version is found.
    auto answered = [done](const Reply& reply) {
        auto [isAccepted, code] = reply.Status();
        auto checked = ReadAnswer<CheckedVersion>(reply);
        // A missing MayPlay counts as no. So an accepted reply can still end as a failure, with
        // the code of that reply.
        bool mayPlay = isAccepted && checked.MayPlay == true;
        if (mayPlay) applyCheckedVersion(checked);

        auto newVersion = checked.NewVersion.value_or("");
        if (!isAccepted && !newVersion.empty()) PGGlobal.ClientAppURL = newVersion;
        done({mayPlay, code});
    };

    auto key = PGGameMessage::GetMessage(PGGlobalParams::InitCheckKey);
    SendRequest(ask::CheckVersion(key, false, PGGlobal.ClientVer, PGGlobal.PlatformCode), always(answered));
}

void applyLoginPlayerInfo(const PlayerInfo& info) {
    PGGlobal.PlayerID = info.ID;
    PGGlobal.IsLogin = true;
    PGGlobal.SetMemberID(info.Member_ID);

    // The name travels as Base64 and is kept decoded.
    PGGlobal.PlayerNickname = CvrtBase64ToString(info.playerName);
    PGGlobal.PlayerLevel = info.lv;
    PGGlobal.PlayerNicknameModified = info.NameUpdated == SetMark;

    PGGlobal.PlayerAccountType = info.GameAccountType;
    SetBoundAccounts(info.GameAccountType2);
}

void retrieveLoginPlayerInfo(int gameServerID, const LetIn& login, Callback<SignedIn> done) {
    // Put together beforehand, since the answer to Enter holds only the player, not the client's
    // ID or the server's number.
    SignedIn signedIn{login.ClientID, gameServerID};
    auto apply = [signedIn](const std::optional<PlayerInfo>& player) -> std::optional<SignedIn> {
        // An answer without a player is turned down: PGGlobal isn't touched here, and `done` hears
        // a failure.
        if (!player) return {};
        applyLoginPlayerInfo(*player);
        return signedIn;
    };

    RequestForLatest(ask::Enter(login.Ticket, PGGlobal.ClientVer), done, apply);
}

void connectGameServer(int gameServerID, const LetIn& login, Callback<SignedIn> done) {
    auto server = GameServers.GetServer(gameServerID);
    // For a number that isn't in the list, `done` is called before this returns, without any
    // connection.
    if (!server) return done(noGameServer, {});

    // Holds copies of all it needs, as it runs when the connection stands or has failed, long
    // after the references have ended.
    auto connected = [=](const std::string& error) {
        PGGlobal.GameServerID = gameServerID;
        if (error.empty()) return retrieveLoginPlayerInfo(gameServerID, login, done);

        logError(error);
        done(noGameServer, {});
    };
    auto line = lineTo(server->IP, server->Port, server->App_name);
    ConnSvr::Instance->Initinalize_GameSvr(line, always(connected));
}

int login(const ReadyQuestion<LetIn>& question, int gameServerID, Callback<SignedIn> done) {
    // The ticket is only half of the way. `done` waits for the player's data, or hears at once
    // that the sign-in was refused.
    Callback<LetIn> next = always([=](DMServerResultStatus status, const LetIn& login) {
        if (status.Success) connectGameServer(gameServerID, login, done);
        else done(status, {});
    });

    // Both ways to sign in share this lambda, so a second attempt by either takes over the answer
    // to the first.
    return RequestForLatest(question, next, [](const LetIn& login) { return login; });
}

}  // namespace

void ConnectFrontServer(int index, const std::string& address, Callback<> done) {
    entryServer = index;
    auto connected = [done](const std::string& error) {
        if (error.empty()) return initCheck(done);

        logError(error);
        done(noEntryServer);
    };

    auto parts = split(address, ":");
    // "host:7000" gives 7000, while "host" and "host:x" both give entryPort.
    int port = parts.size() > 1 ? parseNumber<std::uint16_t>(parts[1]).value_or(entryPort) : entryPort;
    ConnSvr::Instance->Initinalize_FrontSvr(lineTo(parts[0], port, EntryApplication), always(connected));
}

int GetGameServerList(Callback<std::vector<GameServerVo>> done) {
    auto question = ask::GetGameServers(PGGlobal.ClientVer);
    return RequestForLatest(question, done, [](const std::vector<GameServerVo>& servers) {
        GameServers.AddServers(entryServer, servers);
        return servers;
    });
}

int DirectLogin_WithClientID(int gameServerID, const std::string& clientId, Callback<SignedIn> done) {
    return login(ask::SignIn(clientId), gameServerID, done);
}

int DirectLogin_WithSocial(int gameServerID, GameAccountType socialType, const std::string& socialId,
                           Callback<SignedIn> done) {
    return login(ask::SignInWithAccount(socialType, socialId), gameServerID, done);
}

int DirectLogout(const std::string& clientId, Callback<> done) {
    // Leaving takes two requests, as the second needs the ticket from the first. If that is
    // refused, Leave isn't sent, and `done` hears why.
    Callback<Bytes> next = always([done](DMServerResultStatus status, const Bytes& ticket) {
        if (status.Success) RequestForLatest(ask::Leave(ticket), done, [](Done) {});
        else done(status);
    });

    return RequestForLatest(ask::SignOut(clientId), next, [](const Bytes& ticket) { return ticket; });
}

}  // namespace pelagor::DMServerHandler
