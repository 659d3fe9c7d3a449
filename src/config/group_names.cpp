/*
 * Fills a group's record from its row and finds the name for an enhancement's target.
 */
#include "config/group_names.h"

#include "config/reading/code_table_load.h"

namespace pelagor {

// Instantiates the table's members here, where code_table_load.h is included.
template class CodeTable<SvrCode_Group_XML, SvrCodeGroupRecord>;

std::string SvrCodeGroupRecord::TargetName(ENUM_EnhanceTargetType type, int code) const {
    switch (type) {
        // The group itself is the target, so the code plays no part; sub-groups and models are
        // looked up by it.
        case ENUM_EnhanceTargetType::Group: return Name();
        case ENUM_EnhanceTargetType::SubGroup: return SubgroupName(code);
        case ENUM_EnhanceTargetType::Model: return ModelName(code);
        default: return "";
    }
}

void SvrCodeGroupRecord::SetupData(const SvrCode_Group_XML& row) {
    auto namesIn = [](const std::vector<SvrCode_Subgroup_XML>& rows) {
        Names names;
        for (auto& [code, name] : rows) names.tryAdd(code, name);
        return names;
    };

    code_ = row.Code;
    name_ = row.Name;
    subgroups_ = namesIn(row.Subgroups);
    models_ = namesIn(row.Models);
}

}  // namespace pelagor
