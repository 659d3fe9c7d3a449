/*
 * Turns the code of something new into a card and shows that card with a fanfare. Build picks the
 * table by the code's group and returns nothing if the code isn't found there or belongs to
 * another group. The cards for roles and skills place their own picture first and then call the
 * shared SetData, which shows the window and starts its animation.
 */
#include "ui/reward_cards.h"

#include "config/config_tables.h"
#include "core/codes.h"
#include "core/fixed_texts.h"
#include "data/data_center.h"
#include "ui/animation.h"
#include "ui/skill_description.h"
#include "ui/ui_sounds.h"

namespace pelagor {

// ---- what is new ----

static std::string picture(int modelCode, std::string_view pose) {
    auto model = data().Tables.BasicModels.GetModel(modelCode);
    // An unknown model gives an empty picture name; the card is still built, with its name and
    // description.
    return model ? model->ModelCodeStr().append(pose) : "";
}

static std::optional<DataUI_ReceiveReward> build(const std::shared_ptr<Data_Role>& role) {
    if (!role) return {};
    return DataUI_ReceiveReward{role->Name(), role->UIDesc(), picture(role->ModelCode(), "@hello")};
}

static std::optional<DataUI_ReceiveReward> build(const std::shared_ptr<Data_Skill>& skill) {
    if (!skill) return {};
    // The picture is the model's icon instead of a pose, and the last value marks the reward as a
    // skill.
    return DataUI_ReceiveReward{skill->Name(), skill->UIDesc(), picture(skill->ModelCode(), IconSuffix), true};
}

std::optional<DataUI_ReceiveReward> DataUI_ReceiveReward::Build(int code) {
    auto& tables = data().Tables;
    // Towers and soldiers both come as roles and share one build; the type of the record found
    // chooses the overload.
    switch (ENUM_PGGroupType(ToGroupTypeCode(code))) {
        using enum ENUM_PGGroupType;
        case Battletower: return build(tables.BasicBattletowers.GetRole(code));
        case Soldier: return build(tables.BasicSoldiers.GetRole(code));
        case Skill: return build(tables.BasicSkills.GetSkill(code));
        default: return {};
    }
}

// ---- its card ----

UIMenu_ReceiveReward::UIMenu_ReceiveReward() {
    EscapeHide_ = false;
    IsSilent_ = true;  // it has its own fanfare
}

void UIMenu_ReceiveReward::SetData(const DataUI_ReceiveReward& reward) {
    txt_Name->text = reward.Name;
    // The tap that closes the card is held back until the animation ends and OnShown allows it, so
    // an early tap can't take the card away before it has been seen.
    btn_Main->interactable = false;
    Show();
    playInterface("victory");
    getBelow<Mono_Animation_Window>(object())->ShowWindow({}, bind(this, &UIMenu_ReceiveReward::OnShown));
}

void UIMenu_ReceiveReward_Role::SetData(const DataUI_ReceiveReward& reward) {
    // The picture has to be in place before the shared part, which already shows the card.
    rimg_Main->sprite = reward.Picture;
    UIMenu_ReceiveReward::SetData(reward);
}

void UIMenu_ReceiveReward_Skill::SetData(const DataUI_ReceiveReward& reward) {
    img_Skill->sprite = reward.Picture;
    // A new description is created with each call, so a card is meant to get its data once.
    createScreen<UIToolbar_Troop_SkillDesc>(object().get())->SetDescription(reward.Description);
    UIMenu_ReceiveReward::SetData(reward);
}

}  // namespace pelagor
