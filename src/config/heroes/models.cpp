/*
 * Reads what a model looks like and answers questions about it. Each attribute of a row goes one
 * of two ways by its number: plain values into the attribute store, actions into a map of parsed
 * nodes. AttrTypeName gives names for the log and also decides which numbers count as actions.
 * ModelTable passes questions for a code on to the model, if there is one.
 */
#include "config/heroes/models.h"

#include "base/log.h"
#include "base/text.h"
#include "config/reading/code_table_load.h"
#include "core/code_text.h"
#include "core/codes.h"

namespace pelagor {

template class CodeTable<Family_XML, Data_Model>;

using enum AttrKind;

static const AttrSchema modelAttrs{
    .Thing = "model",
    .Attrs = {{ModelAttr::Code, Code},
              {ModelAttr::RunThreshold, ModelAttr::Size, Float},
              {ModelAttr::AttackWeights, Text},
              {10030, 10031, Float}}};

// SetupData refuses an action for which this returns nothing, so a new action needs a name here as
// well as a number in the enum.
std::string_view AttrTypeName(int action) {
    using Names = std::array<std::string_view, 15>;
    constexpr std::pair<int, Names> rows[] = {
        {Action::Spawn, {"spawn", "walk", "run", "idle", "death", "spare", "held back", "dizzy", "thrown back", "hurt",
                         "cooldown", "controlled", "revive", "victory", "defeat"}},
        {Action::Attack1, {"attack 1", "attack 2", "attack 3"}},
        {Action::Cast1, {"cast 1", "cast 2", "cast 3"}},
        {Action::RepeatedHit, {"repeated hit 1", "repeated hit 2", "repeated hit 3"}},
        {Action::SpecialAttack1, {"special attack 1", "special attack 2", "special attack 3"}},
        {Action::LaunchSkill, {"launch"}}};

    // Each row spans 15 numbers, so rows overlap. For 20026, the row of Attack1 has an empty name
    // at place 6, and the search goes on to the row of Cast1, where place 1 holds "cast 2".
    for (auto& [first, names] : rows) {
        if (action < first || action >= first + int(names.size())) continue;
        auto name = names[std::size_t(action - first)];
        if (!name.empty()) return name;  // most rows are shorter, and another one may begin there
    }
    return "";
}

Data_Model::Data_Model() : attrs_(modelAttrs) {}

std::string Data_Model::GetIconName() const { return ModelCodeStr().append(IconSuffix); }
std::string Data_Model::GetBustName() const { return ModelCodeStr().append(BustSuffix); }
std::string Data_Model::GetSkinName() const { return ModelCodeStr().append(SkinSuffix); }

float Data_Model::GetAttr(int attr) const {
    if (attrs_.Has(attr)) return attrs_.Real(attr);
    switch (attr) {
        case ModelAttr::Radius:
        case ModelAttr::Height: return 2;
        // Follows the height in use: a stored height of 3 gives 1.5, and none gives 1.
        case ModelAttr::CenterHeight: return GetAttr(ModelAttr::Height) / 2;
        default: return 0;
    }
}

std::array<int, 3> Data_Model::AttackWeights() const {
    auto parts = split(attrs_.Text(ModelAttr::AttackWeights), ",");
    // Fewer than three parts make all weights 0, so "2,1" doesn't count as 2, 1, 0. Parts after
    // the third are ignored.
    if (parts.size() < 3) return {};
    return {ValueDataToInt(parts[0]), ValueDataToInt(parts[1]), ValueDataToInt(parts[2])};
}

// The pointer leads into the map. It stays good while other actions are added, but not once
// SetupData erases this one.
const SkillActionNodeTables* Data_Model::GetAction(int action) const {
    auto at = actions_.find(action);
    return at == actions_.end() ? nullptr : &at->second;
}

std::string Data_Model::GetActionName(int action) const {
    auto tables = GetAction(action);
    return tables ? NamesOfActions(*tables) : "";
}

// Adds to what the model already has instead of starting anew. A later value for an action
// replaces the earlier one, and an empty value removes the action.
void Data_Model::SetupData(const Family_XML& row) {
    for (auto& attr : row.Attrs) {
        int number = ParseAttrCode(attr.Code);
        bool isAction = !AttrTypeName(number).empty();

        if (!IsAttrType(number)) attrs_.Set(number, attr.Value);
        else if (!isAction) logWarning("model " + ModelCodeStr() + ": " + attr.Code + " is no action");
        else if (attr.Value.empty()) actions_.erase(number);
        else actions_.insert_or_assign(number, ReadActionNodes(number, attr.Value));
    }
}

std::string ModelTable::GetIconName(int code) const {
    auto model = Get(code);
    return model ? model->GetIconName() : "";
}

std::string ModelTable::GetBustName(int code) const {
    auto model = Get(code);
    return model ? model->GetBustName() : "";
}

}  // namespace pelagor
