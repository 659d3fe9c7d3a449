#include "app/game_loop.h"

#include "core/global_state.h"
#include "requests/sign_in.h"
#include "ui/dialogs/server_bridge.h"

namespace pelagor {

GameLoop::GameLoop(Ref<Mono_SceneStateController> scenes, int platform, std::string appVer, std::string server,
                   const std::string& rsaPrivateKey)
    : scenes_(scenes), server_(std::move(server)), connection_(rsaPrivateKey) {
    PGGlobal.PlatformCode = platform;
    PGGlobal.ClientVer = std::move(appVer);
}

GameLoop::~GameLoop() { scenes_->StateRelease(); }

void GameLoop::Initial() { DMServerHandler::ConnectFrontServer(0, server_, bind(this, &GameLoop::initChecked)); }

// The game starts without a list of game servers, too: the sign-in asks for it again.
void GameLoop::initChecked(DMServerResultStatus status) {
    if (!status.Success) return OnCompleteValidation(status);

    // From here on, dialogs tell of a broken line. Until then, GameMain says why the game can't start.
    UI_DMServerHandler_Peer::RegisteSvrStatus();

    auto listed = [this](DMServerResultStatus list, const std::vector<GameServerVo>&) {
        OnCompleteValidation({true, list.ResultCode});
    };
    DMServerHandler::GetGameServerList(bind(this, listed));
}

void GameLoop::Update() {
    connection_.Process_Peer_Service();
    if (PGGlobal.IsValidated) scenes_->StateUpdate();
}

}  // namespace pelagor
