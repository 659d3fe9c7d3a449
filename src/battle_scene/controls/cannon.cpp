/*
 * Keeps the cannon's button, its shade and the tower's own cannon in step with the battle. SetData
 * connects the events and picks the icon. After that, update works out in every frame whether a
 * shot is possible, and setReady passes the answer to the button and the tower. Whether a monster
 * is near comes by event; the rest is read from the tower and the battle.
 */
#include "battle_scene/controls/cannon.h"

#include "battle/skill/skill_set.h"
#include "battle_scene/tower_view.h"
#include "config/all_tables.h"
#include "config/heroes/models.h"
#include "data/data_center.h"

namespace pelagor {

void UI_BattletowerSkill::SetData(BattleGameInfo& info) {
    info_ = &info;
    on(btn_Main->OnClick, [this] { info_->Battle->LaunchBattletowerCannon(0); });
    on(info.Battle->OnBattletowerCannonStatusChanged, [this](bool isReady) { isMonsterInArea_ = isReady; });
    on(info.Battle->OnEnded, [this](bool) { setReady(false); });

    auto* tower = info.Battle->Camp(PlayerCamp).Roster.Battletower();
    auto cannon = tower ? tower->GetFirstTowerCannonDataSkill() : nullptr;
    auto model = cannon ? Data().Tables.BasicModels.GetModel(cannon->ModelCode()) : nullptr;
    if (model) img_Icon->sprite = model->GetIconName();
}

void UI_BattletowerSkill::update() {
    auto* tower = info_ ? info_->Battle->Camp(PlayerCamp).Roster.Battletower() : nullptr;
    if (!tower || !tower->SkillSet) return;

    float rest = tower->SkillSet->NextCoolDownInterval();
    double seconds = tower->SkillSet->NextCoolDownTime() - info_->Context->Clock.Now;
    // Whole seconds count: with a rest of 10 and 3.6 seconds to go, left is 3 and the fill 0.7. A
    // rest of 0 fills the image without dividing.
    float left = std::max(0.0f, std::trunc(float(seconds)));
    img_CD->fill = rest > 0 ? 1 - left / rest : 1;

    bool isLoaded = left == 0 && !tower->IsForceSkillNoReaction;
    setReady(isLoaded && isMonsterInArea_ && info_->Battle->IsFighting());
}

void UI_BattletowerSkill::setReady(bool canFire) {
    btn_Main->interactable = canFire;
    auto* tower = info_->Battle->Camp(PlayerCamp).Roster.Battletower();
    if (tower && tower->BodyProxy) TowerView::Of(*tower).ShowCannon(canFire);
}

}  // namespace pelagor
