#include "battle_scene/tower_view.h"

#include "base/random.h"
#include "battle/role.h"

namespace pelagor {

static BattleStage forTowers(BattleStage ground) {
    ground.ModelScale = 1;      // only figures are seen larger than they fight
    ground.TowardsPlayer *= 2;  // their faces are in front
    return ground;
}

TowerView::TowerView(const BattleStage& ground, IRole& tower)
    : RoleView(forTowers(ground), tower), worn_(clips_->state("worn")) {
    flash_ = 0.12f;  // weaker than on other roles, because a tower fills a tenth of the picture
    if (!worn_) return;

    worn_->speed = 0;
    clips_->playOnTop("worn");
}

void TowerView::Show() {
    RoleView::Show();
    if (!worn_ || role_.Life.IsDead) return;  // a falling tower wears no further

    float wanted = std::min(3 * (1 - role_.Life.HPRatio()), 2.0f);
    float most = stage().frameTime();
    worn_->time += std::clamp(wanted - worn_->time, -most, most);
}

void TowerView::ShowCannon(bool isReady) {
    auto state = clips_->state("ready");
    state->wrap = isReady ? Wrap::Loop : Wrap::Once;  // its last moment puts the light out
    if (isReady && !state->playing()) clips_->playOnTop("ready");
}

void TowerView::ShowBlow(const char* glow, const char*) {
    constexpr auto motion = "tower_shakes";
    auto& body = *role_.BodyProxy;
    float height = body.Height * chance().between(0.15f, 0.55f);
    ShowGlow(glow, body.Forward * body.Radius + Vec3(0, height, 0));  // where they stand who strike it

    PlaySound("tower_hit");
    if (!clips_->isPlaying(motion) && Clip(motion)) clips_->playOnTop(motion);
}

}  // namespace pelagor
