// What lessons may do to the island: let the player press only what the lesson shows.
#pragma once
#include "screens/home/floating_island.h"

namespace pelagor {

class IUI_TeachingHandler_Home {
public:
    void SetCameraMove(bool moves) { islandCtrl_->SetCameraMoveEnable(moves); }
    void SetAdsCollider(bool reacts);  // the film stations, and their signs
    // Buildings in `except` do the opposite of the others. Signs make no exception: all show, or none.
    void SetBuildingCollider(bool reacts, const std::vector<ENUM_UIScene>& except = {});

protected:
    Ref<UI3D_FloatingIsland> islandCtrl_;
};

}  // namespace pelagor
