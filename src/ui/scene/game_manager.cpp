#include "ui/scene/game_manager.h"

namespace pelagor {

IUISceneState::IUISceneState(std::string scene, Make make) : make_(std::move(make)) { SceneName = std::move(scene); }

void IUISceneState::StateBegin() {
    manager_ = make_();
    stage().activeScene()->behind = manager_;
    manager_->Initial();
}

void IUISceneState::StateEnd() {
    auto ended = std::exchange(manager_, nullptr);
    if (!ended) return;
    ended->Release();
    ended->endLife();  // callbacks don't reach it any more, though its scene still reads it
}

}  // namespace pelagor
