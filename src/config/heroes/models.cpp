#include "config/heroes/models.h"

#include "base/text.h"
#include "config/reading/code_table_load.h"
#include "core/code_text.h"
#include "core/codes.h"

namespace pelagor {

template class CodeTable<Family_XML, Data_Model>;

using enum AttrKind;

static const AttrSchema ModelAttrs{
    .thing = "model",
    .attrs = {{ModelAttr::Code, Code},
              {ModelAttr::RunThreshold, ModelAttr::Size, Float},
              {ModelAttr::AttackWeights, Text},
              {10030, 10031, Float}}};

Data_Model::Data_Model() : attrs_(ModelAttrs) {}

std::string Data_Model::GetIconName() const { return ModelCodeStr().append(IconSuffix); }
std::string Data_Model::GetBustName() const { return ModelCodeStr().append(BustSuffix); }
std::string Data_Model::GetSkinName() const { return ModelCodeStr().append(SkinSuffix); }

float Data_Model::GetAttr(int attr) const {
    if (attrs_.has(attr)) return attrs_.real(attr);
    switch (attr) {
        case ModelAttr::Radius:
        case ModelAttr::Height: return 2;
        case ModelAttr::CenterHeight: return GetAttr(ModelAttr::Height) / 2;
        default: return 0;
    }
}

std::array<int, 3> Data_Model::AttackWeights() const {
    auto parts = split(attrs_.text(ModelAttr::AttackWeights), ",");
    if (parts.size() < 3) return {};
    return {ValueDataToInt(parts[0]), ValueDataToInt(parts[1]), ValueDataToInt(parts[2])};
}

const SkillActionNodeTables* Data_Model::GetAction(int action) const {
    auto at = actions_.find(action);
    return at == actions_.end() ? nullptr : &at->second;
}

std::string Data_Model::GetActionName(int action) const {
    auto tables = GetAction(action);
    return tables ? describe(*tables) : "";
}

void Data_Model::SetupData(const Family_XML& row) {
    for (auto& attr : row.Attrs) {
        int number = ParseAttrCode(attr.Code);
        if (!IsAttrType(number)) attrs_.set(number, attr.Value);
        else if (attr.Value.empty()) actions_.erase(number);
        else actions_.insert_or_assign(number, readActionNodes(number, attr.Value));
    }
}

static std::string nameOf(const std::shared_ptr<const Data_Model>& model, std::string (Data_Model::*name)() const) {
    return model ? ((*model).*name)() : "";
}
std::string ModelTable::GetIconName(int code) const { return nameOf(get(code), &Data_Model::GetIconName); }
std::string ModelTable::GetBustName(int code) const { return nameOf(get(code), &Data_Model::GetBustName); }

}  // namespace pelagor
