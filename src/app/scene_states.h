// The states of the game: which scene each has, and which manager stands behind its screen.
#pragma once
#include "ui/scene/scene_state.h"

namespace pelagor {

// The first one, once the servers have let this version in.
class SceneState_Startup : public ISceneState {
public:
    void StateBegin() override;
};

std::shared_ptr<ISceneState> SceneState_BundleDownload(), SceneState_SignIn(), SceneState_Opening(), SceneState_Home(),
                             SceneState_TroopConfigUI();

inline constexpr auto OpeningSeenKey = "OpeningPlayEnd";  // of the player's settings

void fillSceneSlots();  // navigation and loader ask here

}  // namespace pelagor
