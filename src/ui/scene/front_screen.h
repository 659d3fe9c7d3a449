// Spare: a screen that knows the manager of its scene.
#pragma once
#include "ui/scene/game_manager.h"
#include "ui/user_interface.h"

namespace pelagor {

class IFrontUserInterface : public IUserInterface {
public:
    explicit IFrontUserInterface(Ref<IGameManager> manager) : GameManager(manager) {}
    const Ref<IGameManager> GameManager;
};

}  // namespace pelagor
