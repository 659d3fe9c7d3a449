// A tower also shows how much of its life is left, and its cannon.
#pragma once
#include "battle_scene/role_view.h"

namespace pelagor {

class TowerView : public RoleView {
public:
    TowerView(const BattleStage& ground, IRole& tower);
    static TowerView& Of(const IRole& tower) { return static_cast<TowerView&>(RoleView::Of(tower)); }
    void ShowCannon(bool isReady);
    void ShowShot() { clips_->playOnTop("fires"); }

private:
    void Show() override;
    void ShowBlow(const char* glow, const char* sound) override;

    Ref<ClipState> worn_;  // its pieces fall in the clip's first two seconds, one for each third of its life
};

}  // namespace pelagor
