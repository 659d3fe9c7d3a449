// The scenes of the game: their screens, and what stands behind them.
#pragma once
#include "ui/scene/navigation.h"
#include "ui/scene/scene_state.h"

namespace pelagor {

// None, and the player is told, for a scene that can't be entered yet. `otherDatas` are what the screen opens with.
std::shared_ptr<ISceneState> makeScene(ENUM_UIScene scene, const std::vector<int>& otherDatas = {});

void registerScenes();  // the screens, by the names that files use
void fillSceneSlots();  // navigation and loader ask here

inline constexpr auto OpeningSeenKey = "OpeningPlayEnd";  // of the player's settings

}  // namespace pelagor
