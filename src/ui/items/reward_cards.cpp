/*
 * Presents something newly won on a card of its own. DataUI_ReceiveReward::Build looks up a code
 * and gives either a role, to be shown as a model, or a skill with a picture. The derived cards
 * prepare that view first and call the base SetData last, which shows the card, plays the fanfare
 * and starts the motion. The button stays locked until takePresses frees it.
 */
#include "ui/items/reward_cards.h"

#include "config/all_tables.h"
#include "config/heroes/enhance.h"
#include "config/heroes/models.h"
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "core/codes.h"
#include "data/data_center.h"
#include "engine/screens/raw_image.h"
#include "ui/items/skill_description.h"
#include "ui/parts/animation.h"
#include "ui/parts/presses.h"
#include "ui/sounds/ui_sounds.h"
#include "ui/world/role_model_cell.h"

namespace pelagor {

// ---- what is new ----

static std::optional<DataUI_ReceiveReward> rewardOf(const std::shared_ptr<Data_Role>& role) {
    if (!role) return {};
    return DataUI_ReceiveReward{role->Name(), role->UIDesc(), role};
}

static std::optional<DataUI_ReceiveReward> rewardOf(const std::shared_ptr<Data_Skill>& skill) {
    if (!skill) return {};
    auto picture = Data().Tables.BasicModels.GetIconName(skill->ModelCode());
    // A skill has no role, so that stays null and the picture takes its place.
    return DataUI_ReceiveReward{skill->Name(), skill->UIDesc(), nullptr, picture};
}

// Kinds other than towers, soldiers and skills give none, as do unknown codes.
std::optional<DataUI_ReceiveReward> DataUI_ReceiveReward::Build(int code) {
    auto& tables = Data().Tables;
    switch (ENUM_PGGroupType(ToGroupTypeCode(code))) {
        using enum ENUM_PGGroupType;
        case Battletower: return rewardOf(tables.BasicBattletowers.GetRole(code));
        case Soldier: return rewardOf(tables.BasicSoldiers.GetRole(code));
        case Skill: return rewardOf(tables.BasicSkills.GetSkill(code));
        default: return {};
    }
}

// ---- the cards ----

UIMenu_ReceiveReward::UIMenu_ReceiveReward() {
    escapeHide_ = false;
    isSilent_ = true;  // it has its own fanfare
}

void UIMenu_ReceiveReward::SetData(const DataUI_ReceiveReward& reward) {
    txt_Name->text = reward.Name;
    // Locked at each SetData and before Show, so that no early press gets through.
    btn_Main->interactable = false;
    Show();
    PlayInterface("victory");

    auto motion = getBelow<Mono_Animation_Window>(object());
    motion->ShowWindow({}, bind(this, &UIMenu_ReceiveReward::OnShown));
    start(takePresses());
}

// Waits a second: a finger that hammered on what was there before would take the card away unseen.
Routine UIMenu_ReceiveReward::takePresses() {
    co_await WaitWhileSeen(1);
    btn_Main->interactable = true;
}

// ---- a hero or a tower, who stands far above the scene in front of a camera ----

void UIMenu_ReceiveReward_Role::Initial() {
    UIMenu_ReceiveReward::Initial();

    constexpr int side = 1024;
    // Made once for the card; SetData only changes the model in it. The camera draws into a square
    // texture, which the raw image below displays.
    roleSnapshot_ = UIObj_RoleSnapshot::Create(nullptr, side, side);
    roleSnapshot_->StartPosition = {0, 200, 0};
    roleSnapshot_->SetIndexPosition(0);
    roleSnapshot_->SetRoleRotation(30);
    findUi<RawImage>(object(), "rimg_Main")->texture = roleSnapshot_->RenderCamera->texture;
}

void UIMenu_ReceiveReward_Role::SetData(const DataUI_ReceiveReward& reward) {
    // The reward must hold a role here: it is dereferenced unchecked, and rewards for skills have
    // none.
    bool isTower = ToGroupTypeCode(reward.Role->Code()) == int(ENUM_PGGroupType::Battletower);
    float scale = isTower ? 0.8f : 0.92f;  // or else a roof or a tall hat reaches into the title
    roleSnapshot_->RoleModelCell->object()->scale = Vec3(scale);
    roleSnapshot_->RoleModelCell->SetData(reward.Role);
    // Called last because it shows the card, by when scale and model have to be in place.
    UIMenu_ReceiveReward::SetData(reward);
}

// Started from OnShown rather than SetData, so that the attack isn't begun before the window's
// motion calls back.
void UIMenu_ReceiveReward_Role::OnShown() { roleSnapshot_->RoleModelCell->PlayAttack(); }

void UIMenu_ReceiveReward_Role::Release() {
    UIMenu_ReceiveReward::Release();
    // This card created the snapshot in Initial, so it also has to destroy it.
    roleSnapshot_->DestroyMe();
}

// ---- a trick ----

void UIMenu_ReceiveReward_Skill::SetData(const DataUI_ReceiveReward& reward) {
    img_Skill->sprite = reward.Picture;
    // The description is a screen of its own beneath this card's object, filled before the base
    // call shows the card.
    auto description = CreateScreen<UIToolbar_Troop_SkillDesc>(object().get());
    description->SetDescription(reward.Description);
    UIMenu_ReceiveReward::SetData(reward);
}

}  // namespace pelagor
