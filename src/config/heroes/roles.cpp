/*
 * Builds roles from two kinds of data: table rows say what a role is, and the server's entities
 * add the player's state. The schema covers attributes with a single value, while lists, switches
 * and strengths are parsed here into members of their own. Both ways of loading end in finish(),
 * which needs the attributes in place. Enhancements are worked out separately, from the role's
 * current level of enhancement.
 */
#include "config/heroes/roles.h"

#include "base/json.h"
#include "base/numbers.h"
#include "base/text.h"
#include "config/reading/code_table_load.h"
#include "core/code_text.h"
#include "core/codes.h"

#include <limits>

namespace pelagor {

template class CodeTable<Family_XML, Data_Role>;

using enum AttrKind;

// The gaps are meant: BindSkillCodes, SkillCodes and AttackSkillCodes hold lists, which SetupData
// reads into vectors.
const AttrSchema RoleAttrs{
    .Thing = "role",
    .Attrs = {{RoleAttr::RoleClass, RoleAttr::PhysicalProp, Int},
              {RoleAttr::BehaviorMode, RoleAttr::Phase, Int},
              {RoleAttr::Switches, Text},
              {RoleAttr::LiveLimit, Int},
              {RoleAttr::TargetMask, RoleAttr::UIOrder, Int},
              {RoleAttr::Name, RoleAttr::Info, Message},
              {RoleAttr::UIDesc, Description},
              {RoleAttr::Power, RoleAttr::Precision, Float},
              {RoleAttr::CounterPower, RoleAttr::CounterPrecision, Float},
              {RoleAttr::AttackInterval, RoleAttr::SightRange, Float},
              {RoleAttr::HitCharge, RoleAttr::KillCharge, Float},
              {RoleAttr::Dispatch_FullPoint, RoleAttr::Dispatch_FirstPoint, Float},
              {RoleAttr::CurrentLevel, RoleAttr::Strengths, Float}}};

// "05-01-0001|05-01-0002,3": codes that share a value.
static std::vector<CodeValuePair> readCodeLists(const std::vector<AttrValue_XML>& values) {
    // The example above gives two pairs, both with the value 3. An entry without a number after
    // the comma is reported and left out, and the rest still count.
    std::vector<CodeValuePair> list;
    for (auto& value : values) {
        auto parts = split(value.Value, ",");
        auto shared = parts.size() > 1 ? parseNumber<int>(trim(parts[1])) : std::nullopt;
        if (!shared) {
            tellMisfit(value.Value);
            continue;
        }

        for (auto& text : split(parts[0], "|")) {
            int code = CodeDataToInt(text);
            // A code that comes again keeps its first value.
            bool isNew = std::ranges::find(list, code, &CodeValuePair::Code) == list.end();
            if (code > 0 && isNew) list.push_back({code, *shared});
        }
    }
    return list;
}

// Unlike readCodeLists, this keeps repeated codes.
static std::vector<int> readCodes(const std::vector<AttrValue_XML>& values) {
    std::vector<int> codes;
    for (auto& value : values) {
        int code = CodeDataToInt(value.Value);
        if (code > 0) codes.push_back(code);
    }
    return codes;
}

Data_Role::Data_Role() {
    // 1 is the lowest level that setStrength accepts, so a role without strengths in its data
    // still has valid ones.
    strengths_.fill(1);
    Attrs.Set(RoleAttr::BehaviorMode, 1);
}

int Data_Role::CodeRangeFlag() const { return IsSpecialRangeCode(Code()); }

// "1,1,0": switches that the text doesn't reach are on.
void Data_Role::setSwitches(std::string marks) {
    std::erase(marks, ListSeparator);
    if (marks.empty()) return;

    // Without separators, the place of a mark is the number of its switch. "1,1,0" becomes "110":
    // switch 2 goes off, and 3 to 10 stay on. Marks after the eleventh are ignored.
    switches_.set();
    auto count = std::min(marks.size(), switches_.size());
    for (std::size_t i = 0; i < count; ++i) switches_[i] = marks[i] == SwitchOn;
}

// Takes levels 1 to 3 and otherwise reports the text and keeps the old level. A negative type
// turns into a huge std::size_t in the callers' conversion and so fails the range check too.
void Data_Role::setStrength(std::size_t type, std::string_view level) {
    int value = parseNumber<int>(level).value_or(0);
    bool isLevel = value >= 1 && value <= 3;
    if (type < strengths_.size() && isLevel) strengths_[type] = value;
    else tellMisfit(level);
}

void Data_Role::finish() {
    constexpr int limit = RoleAttr::MaxAttackers;  // 0 is no limit
    // Running this again changes nothing, as the largest float is above 0. A role without the
    // attribute doesn't get one.
    if (Attrs.Has(limit) && Attrs.Real(limit) <= 0) Attrs.Set(limit, std::numeric_limits<float>::max());
}

void Data_Role::SetupData(const Family_XML& row) {
    Item::SetupData(row);
    for (auto& attr : row.Attrs) {
        switch (ParseAttrCode(attr.Code)) {
            case RoleAttr::BindSkillCodes: AvailableBindSkillCodeList = readCodeLists(attr.Vals); break;
            case RoleAttr::SkillCodes: CodeList = readCodes(attr.Vals); break;
            case RoleAttr::Switches: setSwitches(attr.Value); break;
            case RoleAttr::AttackSkillCodes: AttackMotionBindSkillCodeList = readCodeLists(attr.Vals); break;
            case RoleAttr::Strengths:
                // In table rows the place in the list is the type: the third value is for Shock.
                // Entities name the type in a key instead.
                for (std::size_t i = 0; i < attr.Vals.size(); ++i) setStrength(i, attr.Vals[i].Value);
                break;
        }
    }

    finish();
    Upgrades = ReadUpgradeItems(row.Attrs);
}

void Data_Role::SetupData(const EntityVo& entity) {
    ID = entity.ID;
    for (auto& [code, text, values] : entity.Attrs) {
        int attr = ParseAttrCode(code);
        if (attr == RoleAttr::BindedSkillIDs) {
            BindedSkillIDList.clear();
            for (auto& [key, id] : values) BindedSkillIDList.push_back(ValueDataToInt(id));
        } else if (attr == RoleAttr::Strengths) {
            for (auto& [key, level] : values) {
                int type = SplitCodeDataToInt(key, CodeSeparator, 2);
                setStrength(std::size_t(type), level);
            }
        }

        // Lower numbers belong to the tables, so an entity can't overwrite them.
        if (attr >= FirstStateAttr) Attrs.Set(attr, text);
    }
    finish();
}

// Copies what describes the role and leaves this role's bound skill ids, Additions and
// enhancements alone. A new member that is read from the tables has to be added here.
void Data_Role::AssignAttr(const Data_Role& other) {
    Item::AssignAttr(other);
    Upgrades = other.Upgrades;
    AvailableBindSkillCodeList = other.AvailableBindSkillCodeList;
    AttackMotionBindSkillCodeList = other.AttackMotionBindSkillCodeList;
    CodeList = other.CodeList;
    switches_ = other.switches_;
    strengths_ = other.strengths_;
}

void Data_Role::ApplySoldierEnhance(const SoldierEnhanceGroup* group) {
    enhancements_.Clear();
    if (!group) return;

    for (auto& [level, record] : group->Levels()) {
        // With EnhanceLevel 2, the values of levels 1 and 2 add up and level 3 is skipped. The
        // sums are fixed here, so call this again when the level changes.
        if (level > EnhanceLevel()) continue;
        for (auto& attr : record.CalcAttrs) enhancements_.Add(attr.Code, attr.Value);
    }
}

}  // namespace pelagor
