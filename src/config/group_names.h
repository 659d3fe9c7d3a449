// The display names of what enhancements are aimed at: groups of things, their sub-groups and models.
#pragma once
#include "config/heroes/enhance.h"
#include "config/reading/code_table.h"

namespace pelagor {

class SvrCodeGroupRecord {
public:
    int Code() const { return code_; }
    std::string Name() const { return name_; }
    std::string SubgroupName(int code) const { return subgroups_.get(code); }
    std::string ModelName(int code) const { return models_.get(code); }
    std::string TargetName(ENUM_EnhanceTargetType type, int code) const;
    void SetupData(const SvrCode_Group_XML& row);

private:
    using Names = OrderedMap<int, std::string>;
    int code_ = -1;
    std::string name_;
    Names subgroups_, models_;
};

class SvrCodeGroupTable : public CodeTable<SvrCode_Group_XML, SvrCodeGroupRecord> {
public:
    SvrCodeGroupTable() : CodeTable("Groups") {}
    auto GetGroup(int code) const { return Get(code); }
};

}  // namespace pelagor
