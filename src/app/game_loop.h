// From an entry server's address to a version that may play; then the beat of the game: servers first, scene second.
#pragma once
#include "net/conn_svr.h"
#include "ui/scene/scene_state_controller.h"

#include <string>
#include <vector>

namespace pelagor {

class GameLoop : public Living {
public:
    // Of the addresses only the first counts: the entrance has already drawn it by lot.
    GameLoop(Ref<Mono_SceneStateController> scenes, int platform, std::string appVer, const std::vector<std::string>& servers,
             const std::string& rsaPrivateKey);
    ~GameLoop() override;  // ends all scene states, then all talk

    Event<DMServerResultStatus> OnCompleteValidation;  // once, when every server has been tried
    void Initial() { ConnectNext(); }
    void Update();

private:
    void ConnectNext();
    void InitChecked(DMServerResultStatus status);
    void ListArrived(DMServerResultStatus status);

    Ref<Mono_SceneStateController> scenes_;
    std::vector<std::string> servers_;
    std::size_t index_ = 0, failures_ = 0;
    ConnSvr connection_;
};

}  // namespace pelagor
