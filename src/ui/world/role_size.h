// How large role models stand in screens, and how far they are moved there. Those without an entry stand as they are.
#pragma once
#include "engine/objects/geometry.h"

#include <map>
#include <string>
#include <vector>

namespace pelagor {

struct SizeRole {
    std::string RoleCodeID;  // "12-01-0003"
    float UISize = 1;
    Vec3 Offset;
    static const Fields fields;
};
struct Scriptable_SizeRole {
    std::vector<SizeRole> SizeRoleTable;
    static const Fields fields;
};

class SizeRoleHandler_ForUI {
public:
    static const SizeRoleHandler_ForUI& Instance();
    float GetUISize(int roleModelCode) const { return find(roleModelCode).UISize; }
    Vec3 GetUIOffset(int roleModelCode) const { return find(roleModelCode).Offset; }

private:
    SizeRoleHandler_ForUI();
    const SizeRole& find(int roleModelCode) const;
    std::map<int, SizeRole> sizeDictionary_;
};

}  // namespace pelagor
