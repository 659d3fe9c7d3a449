// Fires the cannon of the player's tower, once it has rested and somebody is near enough.
#pragma once
#include "battle_scene/battle_info.h"
#include "ui/user_interface.h"

namespace pelagor {

class UI_BattletowerSkill : public IUserInterface {
public:
    static constexpr auto Asset = "ui_BattletowerSkill";
    void SetData(BattleGameInfo& info);

private:
    void update() override;
    void setReady(bool canFire);

    BattleGameInfo* info_ = nullptr;
    Ref<Button> btn_Main = object()->get<Button>();
    Ref<Image> img_CD = child("img_CD"), img_Icon = child("img_Icon");
    bool isMonsterInArea_ = false;
};

}  // namespace pelagor
