// Asks an entry server whether this version may play. From then on, each frame serves the connection first, and then
// the scene.
#pragma once
#include "net/conn_svr.h"
#include "ui/scene/scene_state_controller.h"

#include <string>

namespace pelagor {

class GameLoop : public Living {
public:
    GameLoop(Ref<Mono_SceneStateController> scenes, int platform, std::string appVer, std::string server,
             const std::string& rsaPrivateKey);
    ~GameLoop() override;  // ends all scene states, then the connection

    Event<DMServerResultStatus> OnCompleteValidation;  // once
    void Initial();
    void Update();

private:
    void initChecked(DMServerResultStatus status);

    Ref<Mono_SceneStateController> scenes_;
    std::string server_;
    ConnSvr connection_;
};

}  // namespace pelagor
