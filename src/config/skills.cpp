/*
 * Builds skills from table rows or server entities and works out their values at a level. Both
 * setups and AssignAttr end in finish, which corrects attributes and parses action lists and
 * conditions from their texts. A SkillLevelRecord shares the skill but has its own copies of the
 * lists, so ApplyLevel can bind new script values without changing the skill for others.
 */
#include "config/skills.h"

#include "base/numbers.h"
#include "base/text.h"
#include "config/marked_text.h"
#include "core/code_text.h"

namespace pelagor {

using enum AttrKind;

// Each entry is one attribute or a range from first to last, with its kind. 20015 and 20050 are
// not among them: the setup from a row reads those into members.
const AttrSchema SkillAttrs{
    .thing = "skill",
    .attrs = {{20000, 20014, Int}, {20016, 20017, Int}, {20030, 20031, Message}, {20032, Description}, {20100, 20104, Text},
              {30000, 30008, Float}, {30050, 30054, Float}, {40000, Float}},
    .reports = AttrReports::BadCodes,
    .namesTexts = true};

// Those that the battle chooses its ways by, each with its last value.
static constexpr std::pair<int, int> choices[] = {{20002, 6}, {20005, 3}, {20006, 3}, {20007, 5}, {20008, 1}, {20009, 1}};

// Classes 0 to 6 take bits 0 to 6, and 99 to 101 take bits 7 to 9: class 100 gives 100 - 92 = 8.
// Any other class has no bit, so no skill applies to it.
static unsigned bitOf(int roleClass) {
    if (roleClass >= 0 && roleClass <= 6) return 1u << roleClass;
    return roleClass >= 99 && roleClass <= 101 ? 1u << (roleClass - 92) : 0;
}

bool Data_Skill::AppliesToClass(int roleClass) const { return roleClasses_ & bitOf(roleClass); }

int Data_Skill::TriggerKey() const {
    auto literal = TriggerCondition.RootConditionLiteral();
    return literal ? literal->Command : -1;
}

std::array<float, 4> Data_Skill::ScriptValueList() const { return {attrs.real(30050), attrs.real(30051), attrs.real(30052), attrs.real(30053)}; }

void Data_Skill::SetupData(const Family_XML& row) {
    Item::SetupData(row);
    Upgrades = readUpgradeItems(row.Attrs);
    for (auto& attr : row.Attrs) {
        int number = ParseAttrCode(attr.Code);
        if (number == 20015 && !attr.Vals.empty()) {
            // Clears the default mask first, or the listed classes would only add to it. A row
            // without values leaves the mask alone.
            roleClasses_ = 0;
            for (auto& value : attr.Vals) roleClasses_ |= bitOf(ValueDataToInt(value.Value));
        } else if (number == 20050 && !attr.Value.empty()) {
            for (auto& part : split(attr.Value, "|")) StatusEffects.emplace_back().SetupData(part);
        }
    }
    finish();
}

void Data_Skill::SetupData(const EntityVo& entity) {
    Item::SetupData(entity);
    finish();
}

void Data_Skill::AssignAttr(const Data_Skill& other) {
    Item::AssignAttr(other);
    // These two are not in attrs, so they are copied by hand, while finish rebuilds the lists and
    // conditions.
    roleClasses_ = other.roleClasses_, StatusEffects = other.StatusEffects;
    finish();
}

// Must run after every change of attrs, since the lists and conditions hold values parsed from it.
void Data_Skill::finish() {
    for (auto [attr, last] : choices)
        if (int value = attrs.whole(attr); value < 0 || value > last) attrs.set(attr, 0);

    auto scripts = ScriptValueList();
    ApplyList = {attrs.text(20102), scripts};
    AcceptList = {attrs.text(20103), scripts};
    ReleaseList = {attrs.text(20104), scripts};
    auto condition = [&](int attr) {
        auto text = attrs.text(attr);
        return text.starts_with(ConditionMark) ? BooleanExpressionParser(std::move(text), scripts) : BooleanExpressionParser();
    };
    TriggerCondition = condition(20100);
    CastCondition = condition(20101);
}

// The lists are declared before skill_ and so are copied before the pointer is moved. Declaring
// skill_ first would make them read through an empty pointer.
SkillLevelRecord::SkillLevelRecord(std::shared_ptr<const Data_Skill> skill)
    : ApplyList(skill->ApplyList), AcceptList(skill->AcceptList), ReleaseList(skill->ReleaseList), skill_(std::move(skill)) {}

void SkillLevelRecord::ApplyLevel(int level) {
    if (!skill_->Upgrades) return;
    // Grows from the skill's own value, not from values_, so repeated calls don't pile up.
    for (auto& [attr, growth] : *skill_->Upgrades)
        values_[attr] = skill_->attrs.real(attr) + growth.SumLevelValues(skill_->Record_CurrentLevel(), level);
    // Read after the loop, so that script values that grow are already those of the new level.
    std::array scripts{Value(30050), Value(30051), Value(30052), Value(30053)};
    for (auto list : {&ApplyList, &AcceptList, &ReleaseList}) list->ResolveScriptValues(scripts);
}

float SkillLevelRecord::Value(int attr) const {
    auto value = values_.find(attr);
    return value == values_.end() ? skill_->attrs.real(attr) : value->second;
}

std::string SkillLevelRecord::UIDesc() const {
    // Starts from the unresolved text, where the references can still be filled with this level's
    // numbers.
    return resolveAttributes(skill_->attrs.unresolved(20032), [&](int attr) {
        return values_.contains(attr) ? digitsText(Value(attr), 7) : skill_->attrs.attrText(attr);
    });
}

}  // namespace pelagor
