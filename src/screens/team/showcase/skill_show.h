// The chosen trick is played on a small stage, with somebody to play it on.
#pragma once
#include "battle_scene/ui_role_spawners.h"
#include "ui/user_interface.h"

namespace pelagor {

// How long a trick is watched before it can be seen again.
struct DataUI_Troop_SkillTime {
    std::string SkillCode;  // "05-01-0002"
    float WaitTime = 0;     // in seconds
    static const Fields fields;
};
struct ScriptTable_SkillTime {
    float DefaultWaitTime = 3;
    std::vector<DataUI_Troop_SkillTime> Table;
    static const Fields fields;
    float Of(int skillCode) const;
};

class UIObj_Troop_SkillShow : public IUserInterface {
public:
    static constexpr int SoliderCode = 3010004, MonsterCode = 4010001;  // the cook shows each trick on a kettle

    void Show() override;   // both stand ready
    void Hide() override { player_->ReleaseRole(); }
    float PlaySkill(int skillCode);  // says for how long

private:
    Vec3 soliderPos_ = child("obj_Solider").object->position;
    Vec3 monsterPos_ = child("obj_Monster").object->position;
    Ref<GenerateSystemHandler_UI_PlaySkill> player_ = object()->add<GenerateSystemHandler_UI_PlaySkill>();
};

}  // namespace pelagor
