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

constexpr DMServerResultStatus NoEntryServer{false, int(ErrorMsgCode::Front_Svr_Validation)};
constexpr DMServerResultStatus NoGameServer{false, int(ErrorMsgCode::Game_Svr_Validation)};
constexpr int EntryPort = 5057;

int entryServer = -1;

struct Login {
    std::string clientId;
    Bytes data;  // the entry server's word for the player, shown to the game server
};

AppConfigVo lineTo(const std::string& host, int port, std::string_view application) {
    return {host, port, std::string(application), PGGameMessage::GetMessage(PGGlobalParams::PublicKey),
            PGGameMessage::GetMessage(PGGlobalParams::InitCheckKey)};
}

void initCheck(Callback<> done) {
    Values args{PGGameMessage::GetMessage(PGGlobalParams::InitCheckKey), false, PGGlobal.ClientVer, PGGlobal.PlatformCode};
    SendRequest(OperationCode::Init_Check, args, always([done](const Reply& reply) {
        bool valid = reply.has(2) && reply.get<bool>(1);
        if (valid) {
            PGGlobal.IsValidated = true;
            if (auto address = reply.find<std::string>(2)) PGGlobal.AssetsBundleRootURL = *address;
            if (auto ticks = reply.find<std::int64_t>(3)) PGGlobal.SetServerTime(*ticks);
        } else if (auto address = reply.get<std::string>(7); !reply.status().Success && !address.empty()) {
            PGGlobal.ClientAppURL = address;  // of a version that may play
        }
        done({valid, reply.status().ResultCode});
    }));
}

void ApplyLoginPlayerInfo(const PlayerInfo& info) {
    PGGlobal.PlayerID = info.ID;
    PGGlobal.IsLogin = true;
    PGGlobal.SetMemberID(info.Member_ID);
    PGGlobal.PlayerNickname = CvrtBase64ToString(info.playerName);
    PGGlobal.PlayerLevel = info.lv;
    PGGlobal.PlayerNicknameModified = info.NameUpdated == SetMark;
    PGGlobal.PlayerAccountType = info.GameAccountType;
    setBoundAccounts(info.GameAccountType2);
}

void RetrieveLoginPlayerInfo(int gameServerID, const Login& login, Callback<SignedIn> done) {
    request(OperationCode::Retrieve_Login_Succ_PlayerInfo, {login.data, PGGlobal.ClientVer}, Needs(2), done,
            [signedIn = SignedIn{login.clientId, gameServerID}](const Reply& reply) -> std::optional<SignedIn> {
                auto player = reply.find<PlayerInfo>(1);
                if (!player) return {};
                ApplyLoginPlayerInfo(*player);
                return signedIn;
            });
}

void ConnectGameServer(int gameServerID, const Login& login, Callback<SignedIn> done) {
    auto server = GameServers.GetServer(gameServerID);
    if (!server) return done(NoGameServer, {});
    ConnSvr::Instance->Initinalize_GameSvr(lineTo(server->IP, server->Port, server->App_name), always([=](const std::string& error) {
        PGGlobal.GameServerID = gameServerID;
        if (error.empty()) return RetrieveLoginPlayerInfo(gameServerID, login, done);
        logError(error);
        done(NoGameServer, {});
    }));
}

int login(OperationCode operation, const Values& args, int gameServerID, Callback<SignedIn> done) {
    Callback<Login> next = always([=](DMServerResultStatus status, const Login& login) {
        if (status.Success) ConnectGameServer(gameServerID, login, done);
        else done(status, {});
    });
    return request(operation, args, Needs(3), next, [](const Reply& reply) {
        return Login{reply.get<std::string>(1), reply.get<Bytes>(2)};
    });
}

}  // namespace

void ConnectFrontServer(int index, const std::string& address, Callback<> done) {
    entryServer = index;
    auto parts = split(address, ":");
    int port = parts.size() > 1 ? parseNumber<std::uint16_t>(parts[1]).value_or(EntryPort) : EntryPort;
    ConnSvr::Instance->Initinalize_FrontSvr(lineTo(parts[0], port, EntryApplication), always([done](const std::string& error) {
        if (error.empty()) return initCheck(done);
        logError(error);
        done(NoEntryServer);
    }));
}

int GetGameServerList(Callback<std::vector<GameServerVo>> done) {
    return request(OperationCode::Get_game_server_list, {PGGlobal.ClientVer}, Needs(2), done, [](const Reply& reply) {
        auto servers = reply.get<std::vector<GameServerVo>>(1);
        GameServers.AddServers(entryServer, servers);
        return servers;
    });
}

int DirectLogin_WithClientID(int gameServerID, const std::string& client_id, Callback<SignedIn> done) {
    return login(OperationCode::login_with_client_id, {client_id}, gameServerID, done);
}

int DirectLogin_WithSocial(int gameServerID, GameAccountType social_type, const std::string& social_id, Callback<SignedIn> done) {
    return login(OperationCode::login_social_account, {social_type, social_id}, gameServerID, done);
}

int DirectLogout(const std::string& client_id, Callback<> done) {
    Callback<Bytes> next = always([done](DMServerResultStatus status, const Bytes& data) {
        if (status.Success) request(OperationCode::game_server_logout, {data}, Needs(1), done, [](const Reply&) {});
        else done(status);
    });
    return request(OperationCode::logout, {client_id}, Needs(2), next, [](const Reply& reply) { return reply.get<Bytes>(1); });
}

}  // namespace pelagor::DMServerHandler
