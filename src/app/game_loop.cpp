#include "app/game_loop.h"

#include "core/global_state.h"
#include "requests/sign_in.h"
#include "ui/dialogs/server_bridge.h"

namespace pelagor {

GameLoop::GameLoop(Ref<Mono_SceneStateController> scenes, int platform, std::string appVer, const std::vector<std::string>& servers,
                   const std::string& rsaPrivateKey)
    : scenes_(scenes), servers_(servers.begin(), servers.begin() + !servers.empty()), connection_(rsaPrivateKey) {
    PGGlobal.PlatformCode = platform;
    PGGlobal.ClientVer = std::move(appVer);
}

GameLoop::~GameLoop() { scenes_->StateRelease(); }

void GameLoop::ConnectNext() {
    if (index_ < servers_.size()) DMServerHandler::ConnectFrontServer(int(index_), servers_[index_], bind(this, &GameLoop::InitChecked));
}

void GameLoop::InitChecked(DMServerResultStatus status) {
    if (status.Success) {
        UI_DMServerHandler_Peer::RegisteSvrStatus();  // not before: what keeps the game from starting is told once, with a way on
        DMServerHandler::GetGameServerList(
            bind(this, [this](DMServerResultStatus list, const std::vector<GameServerVo>&) { ListArrived(list); }));
        return;
    }
    ++failures_;
    ListArrived(status);
}

void GameLoop::ListArrived(DMServerResultStatus status) {
    if (++index_ < servers_.size()) return ConnectNext();
    OnCompleteValidation({failures_ < servers_.size() || status.Success, status.ResultCode});
}

void GameLoop::Update() {
    connection_.Process_Peer_Service();
    if (PGGlobal.IsValidated) scenes_->StateUpdate();
}

}  // namespace pelagor
