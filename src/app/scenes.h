// The scenes of the game: their screens, and what stands behind them.
#pragma once
#include "ui/scene/navigation.h"
#include "ui/scene/scene_state.h"

namespace pelagor {

// None when there is nothing to load: the player is told that the scene is closed, or its open screen turns the page.
// `otherDatas` say what the screen opens with.
std::shared_ptr<ISceneState> MakeScene(ENUM_UIScene scene, const std::vector<int>& otherDatas = {});

void RegisterScenes();  // the screens, by the names that files use
void FillSceneSlots();  // what lower layers ask for, as they don't know the scenes

inline constexpr auto OpeningSeenKey = "OpeningPlayEnd";  // of the player's settings

}  // namespace pelagor
