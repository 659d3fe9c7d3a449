/*
 * Puts a fighter and a target on the stage and plays a trick between them, then looks up in a
 * table how long the caller should let it be watched.
 */
#include "screens/team/showcase/skill_show.h"

#include "core/code_text.h"
#include "engine/objects/stage.h"

namespace pelagor {

const Fields DataUI_Troop_SkillTime::fields{FIELDS(DataUI_Troop_SkillTime, SkillCode, WaitTime)};
const Fields ScriptTable_SkillTime::fields{FIELDS(ScriptTable_SkillTime, DefaultWaitTime, Table)};

float ScriptTable_SkillTime::Of(int skillCode) const {
    auto isOfSkill = [skillCode](auto& row) { return CodeDataToInt(row.SkillCode) == skillCode; };
    auto found = std::ranges::find_if(Table, isOfSkill);
    return found == Table.end() ? DefaultWaitTime : found->WaitTime;
}

void UIObj_Troop_SkillShow::Show() { player_->InitialRole(SoliderCode, soliderPos_, MonsterCode, monsterPos_); }

float UIObj_Troop_SkillShow::PlaySkill(int skillCode) {
    player_->PlaySkill(skillCode, SoliderCode, soliderPos_, MonsterCode, monsterPos_);
    auto times = stage().assets.load<ScriptTable_SkillTime>("ScriptTable_SkillTime");
    // Without the table an empty one answers, so the trick gets its default of 3 seconds.
    return (times ? *times : ScriptTable_SkillTime()).Of(skillCode);
}

}  // namespace pelagor
