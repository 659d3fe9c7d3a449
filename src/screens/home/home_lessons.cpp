/*
 * Turns the colliders of buildings and film stations on or off for a lesson and switches their
 * signs along with them, at once instead of by a fade.
 */
#include "screens/home/home_lessons.h"

#include "engine/objects/collider.h"

#include <algorithm>

namespace pelagor {

static void lead(const MonoUI_FloatingIsland_BuildingOperation& building, bool reacts, bool hasSign) {
    building.object()->get<Collider>()->setOn(reacts);
    if (hasSign) building.Signage->Show(false);
    else building.Signage->Hide(false);
}

void IUI_TeachingHandler_Home::SetAdsCollider(bool reacts) {
    for (auto& station : islandCtrl_->Stations()) lead(*station, reacts, reacts);
}

void IUI_TeachingHandler_Home::SetBuildingCollider(bool reacts, const std::vector<ENUM_UIScene>& except) {
    for (auto& [scene, building] : islandCtrl_->Buildings()) {
        // With `reacts` false, an excepted building gets its collider on, while its sign is hidden
        // like the others.
        bool isExcepted = std::ranges::count(except, scene) > 0;
        lead(*building, isExcepted ? !reacts : reacts, reacts);
    }
}

}  // namespace pelagor
