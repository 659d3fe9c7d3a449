/*
 * Loads the table of sizes once, at the first call of Instance, into a map by numeric model code,
 * and answers lookups from there. Without the table the map stays empty, and each model gets the
 * defaults.
 */
#include "ui/world/role_size.h"

#include "core/code_text.h"
#include "engine/objects/stage.h"

namespace pelagor {

const Fields SizeRole::fields{FIELDS(SizeRole, RoleCodeID, UISize, Offset)};
const Fields Scriptable_SizeRole::fields{FIELDS(Scriptable_SizeRole, SizeRoleTable)};

SizeRoleHandler_ForUI::SizeRoleHandler_ForUI() {
    auto table = stage().assets.load<Scriptable_SizeRole>("Scriptable_SizeRole");
    // emplace keeps the first row of a code; later rows with the same code are ignored.
    if (table)
        for (auto& row : table->SizeRoleTable) sizeDictionary_.emplace(CodeDataToInt(row.RoleCodeID), row);
}

const SizeRoleHandler_ForUI& SizeRoleHandler_ForUI::Instance() {
    static SizeRoleHandler_ForUI instance;
    return instance;
}

const SizeRole& SizeRoleHandler_ForUI::find(int roleModelCode) const {
    static const SizeRole asItIs;
    auto found = sizeDictionary_.find(roleModelCode);
    return found == sizeDictionary_.end() ? asItIs : found->second;
}

}  // namespace pelagor
