#include "app/scene_states.h"

#include "ui/scene/navigation.h"
#include "ui/scene/scene_loader.h"
#include "ui/scene/scene_state_controller.h"

namespace pelagor {

void SceneState_Startup::StateBegin() {
    Mono_EmptyScene_SceneLoader::IsSigninBackground = true;
}

void fillSceneSlots() {}

}  // namespace pelagor
