/*
 * Turns a skill's attributes, from a table row or from the server, into what a battle uses: a mask
 * of role kinds, looks, action lists and conditions. Both SetupData and AssignAttr end in
 * finish(), which derives lists and conditions from the attributes. A SkillLevelRecord copies the
 * lists from a shared skill, and ApplyLevel resolves its copies for a level.
 */
#include "config/heroes/skills.h"

#include "base/json.h"
#include "base/numbers.h"
#include "base/text.h"
#include "config/reading/code_table_load.h"
#include "config/reading/marked_text.h"
#include "core/code_text.h"

namespace pelagor {

template class CodeTable<Family_XML, Data_Skill>;

using enum AttrKind;

const AttrSchema SkillAttrs{
    .Thing = "skill",
    .Attrs = {{SkillAttr::Code, SkillAttr::ChecksBarrier, Int},
              {SkillAttr::ShotScale, SkillAttr::DeathAvailable, Int},
              {SkillAttr::Name, SkillAttr::Info, Message},
              {SkillAttr::UIDesc, Description},
              {SkillAttr::StatusEffects, Text},
              {SkillAttr::TriggerCondition, SkillAttr::ReleaseList, Text},
              {SkillAttr::SuccessRate, SkillAttr::PublicCoolDownTime, Float},
              {SkillAttr::ScriptValue1, SkillAttr::PowerCoefficient, Float},
              {SkillAttr::CurrentLevel, Float}},
    .Reports = AttrReports::BadCodes,
    .NamesTexts = true};

// Attributes by which the battle chooses what to do, each with its greatest value. Any other value counts as 0.
static constexpr std::pair<int, int> choices[] = {
    {SkillAttr::Kind, 6}, {SkillAttr::Group, 3}, {SkillAttr::CastKind, 3},
    {SkillAttr::TargetKind, 5}, {SkillAttr::ShotOrigin, 1}, {SkillAttr::Spare, 1}};

// Units are counted from 0 to 6, towers and soul stones from 99 to 101.
static unsigned bitOf(int roleKind) {
    // Units take bits 0 to 6 and towers go on from bit 7, so kind 100 gives bit 7 + 100 - 99 = 8.
    // Any other kind gives 0, which matches no mask.
    constexpr int units = 7, firstTower = 99, towers = 3;
    if (roleKind >= 0 && roleKind < units) return 1u << roleKind;

    bool isTower = roleKind >= firstTower && roleKind < firstTower + towers;
    return isTower ? 1u << (units + roleKind - firstTower) : 0;
}

bool Data_Skill::AppliesToClass(int roleKind) const { return roleKinds_ & bitOf(roleKind); }

int Data_Skill::TriggerKey() const {
    auto literal = TriggerCondition.RootConditionLiteral();
    return literal ? literal->Command : -1;
}

std::array<float, 4> Data_Skill::ScriptValueList() const {
    return {Attrs.Real(SkillAttr::ScriptValue1), Attrs.Real(SkillAttr::ScriptValue2),
            Attrs.Real(SkillAttr::ScriptValue3), Attrs.Real(SkillAttr::ScriptValue4)};
}

void Data_Skill::SetupData(const Family_XML& row) {
    Item::SetupData(row);
    Upgrades = ReadUpgradeItems(row.Attrs);

    for (auto& attr : row.Attrs) {
        int number = ParseAttrCode(attr.Code);
        if (number == SkillAttr::RoleClasses && !attr.Vals.empty()) {
            // A list in the row replaces the default mask; without values the default stays.
            roleKinds_ = 0;
            for (auto& value : attr.Vals) roleKinds_ |= bitOf(ValueDataToInt(value.Value));
        } else if (number == SkillAttr::StatusEffects && !attr.Value.empty()) {
            for (auto& part : split(attr.Value, "|")) {
                auto& effect = StatusEffects.emplace_back();
                effect.SetupData(part);
                if (effect.ID == -1) tellMisfit(part);
            }
        }
    }
    finish();
}

// The entity fills attributes only: role kinds and looks stay as they were until AssignAttr copies
// them from another skill.
void Data_Skill::SetupData(const EntityVo& entity) {
    Item::SetupData(entity);
    finish();
}

void Data_Skill::AssignAttr(const Data_Skill& other) {
    Item::AssignAttr(other);
    roleKinds_ = other.roleKinds_;
    StatusEffects = other.StatusEffects;
    finish();
}

void Data_Skill::finish() {
    // The corrected value is stored back, so that later readers such as Kind() see it: a Kind of 7
    // or -1 becomes 0.
    for (auto [attr, last] : choices) {
        int choice = Attrs.Whole(attr);
        if (choice < 0 || choice > last) Attrs.Set(attr, 0);
    }

    auto scripts = ScriptValueList();
    ApplyList = {Attrs.Text(SkillAttr::ApplyList), scripts};
    AcceptList = {Attrs.Text(SkillAttr::AcceptList), scripts};
    ReleaseList = {Attrs.Text(SkillAttr::ReleaseList), scripts};

    auto condition = [&](int attr) {
        auto text = Attrs.Text(attr);
        // Only text that begins with ConditionMark is parsed. Other text is reported and, like an
        // empty one, gives a default condition.
        if (text.starts_with(ConditionMark)) return BooleanExpressionParser(std::move(text), scripts);
        if (!text.empty()) tellMisfit(text);
        return BooleanExpressionParser();
    };
    TriggerCondition = condition(SkillAttr::TriggerCondition);
    CastCondition = condition(SkillAttr::CastCondition);
}

// The skill must not be null. Members are set in the order of their declaration, so the lists are
// copied before skill_ takes the pointer; declaring skill_ first would leave them a null one.
SkillLevelRecord::SkillLevelRecord(std::shared_ptr<const Data_Skill> skill)
    : ApplyList(skill->ApplyList),
      AcceptList(skill->AcceptList),
      ReleaseList(skill->ReleaseList),
      skill_(std::move(skill)) {}

void SkillLevelRecord::ApplyLevel(int level) {
    if (!skill_->Upgrades) return;

    int ownLevel = skill_->Record_CurrentLevel();
    // Each value starts from the skill's own, not from an earlier result, so calling again with
    // another level doesn't add up.
    for (auto& [attr, growth] : *skill_->Upgrades)
        values_[attr] = skill_->Attrs.Real(attr) + growth.SumLevelValues(ownLevel, level);

    // This must follow the loop above: Value() prefers what it has just stored in values_.
    std::array<float, 4> scripts;
    for (int i = 0; i < 4; ++i) scripts[std::size_t(i)] = Value(SkillAttr::ScriptValue1 + i);
    for (auto list : {&ApplyList, &AcceptList, &ReleaseList}) list->ResolveScriptValues(scripts);
}

float SkillLevelRecord::Value(int attr) const {
    auto value = values_.find(attr);
    return value == values_.end() ? skill_->Attrs.Real(attr) : value->second;
}

std::string SkillLevelRecord::UIDesc() const {
    auto textOf = [&](int attr) {
        // Numbers that the level has set are written from values_, the rest as the skill has them.
        return values_.contains(attr) ? digitsText(Value(attr), 7) : skill_->Attrs.AttrText(attr);
    };
    return ResolveAttributes(skill_->Attrs.Unresolved(SkillAttr::UIDesc), textOf);
}

}  // namespace pelagor
