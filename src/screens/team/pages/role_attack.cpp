#include "screens/team/pages/role_attack.h"

#include "base/numbers.h"
#include "base/text.h"
#include "config/all_tables.h"
#include "config/heroes/models.h"
#include "config/heroes/roles.h"
#include "config/trade/upgrade_needs.h"
#include "core/game_message.h"
#include "core/messages.h"
#include "data/data_center.h"
#include "ui/cells.h"

namespace pelagor {

constexpr Color lockedText{130 / 255.f, 130 / 255.f, 130 / 255.f, 1};
constexpr Color pale{1, 1, 1, 60 / 255.f};
constexpr float indent = 25;  // of those that aren't marked

// Texts of skills say when, to whom and what. Of a strike it is clear when, and the others make a sentence.
static std::string sentence(const Data_Skill& skill) {
    auto parts = split(skill.UIDesc(), "||");
    if (parts.size() < 5 || parts[4].empty()) return parts.back();

    auto& toWhom = parts[3];
    auto& what = parts[4];
    return toWhom + ' ' + lowerCase(what.substr(0, 1)) + what.substr(1);
}

void UI_Troop_AttackDesc::SetData(const TroopAttack& attack, int star) {
    SetDesc(sentence(*attack.Skill));
    SetDescColor(attack.IsLocked ? lockedText : Color());
    obj_Lock->setOn(attack.IsLocked);
    txt_LockTitle->text = PGGameMessage::GetMessage(Message::StrikeWithStar, {numberText(attack.Star)});

    bool isMarked = star == attack.Star;
    img_BG->color = isMarked ? Color() : pale;
    obj_Main->rect.position.x = isMarked ? 0 : indent / 2;
    obj_Main->rect.sizeDelta.x = isMarked ? 0 : -indent;
}

// The strike comes with the second star. Until then the page tells how it will be.
static std::shared_ptr<const Data_Model> modelThatStrikes(const Data_Role& role) {
    auto& tables = Data().Tables;
    auto next = tables.BasicRoleVisualUpgradeNeeds.GetNextVisualNeed(role.Code());
    auto risen = role.Phase() < 2 && next ? tables.BasicSoldiers.GetRole(next->Code) : nullptr;
    return tables.BasicModels.GetModel(risen ? risen->ModelCode() : role.ModelCode());
}

// A hero who hasn't got a second attack strikes by the skill's own chance.
static float chance(const Data_Role& role, const TroopAttack& attack) {
    auto model = modelThatStrikes(role);
    int weightOfSecond = model ? model->AttackWeights()[1] : 0;
    return weightOfSecond > 0 ? float(weightOfSecond) : attack.Skill->Attrs.Real(SkillAttr::SuccessRate);
}

void UIMenu_Troop_RoleAttack::SetData(RoleRef role) {
    role_ = std::move(role);
    if (role_) showAttacks();
}

void UIMenu_Troop_RoleAttack::ChangeStar(int star) {
    star_ = star;
    if (role_) showAttacks();
}

void UIMenu_Troop_RoleAttack::showAttacks() {
    auto attacks = AttacksOf(*role_);
    auto* best = attacks.empty() ? nullptr : &attacks.front();
    for (auto& attack : attacks)
        if (!attack.IsLocked) best = &attack;

    txt_Name->text = best ? best->Skill->Name() : "";
    txt_Probability->text = best ? numberText(wholeHalfEven(chance(*role_, *best))) + '%' : "";

    int number = 0;
    auto fill = [&](UI_Troop_AttackDesc& cell, const TroopAttack& attack) {
        ++number;
        cell.SetTitle(PGGameMessage::GetMessage(Message::StrikeNumber, {numberText(number)}));
        cell.SetData(attack, star_);
    };
    FillCells(cells_, scroll_Main->content, attacks, fill);
}

}  // namespace pelagor
