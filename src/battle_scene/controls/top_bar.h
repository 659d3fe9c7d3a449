// The strip above a battle: both towers, the clock with the stars that can still be won,
// how far the soldiers have come, and the buttons that change the battle's pace.
#pragma once
#include "battle_scene/battle_info.h"
#include "battle_scene/controls/speed.h"
#include "core/game_message.h"
#include "core/messages.h"
#include "ui/user_interface.h"

namespace pelagor {

// Follows its value in a moment, so that a hit is seen. Without anything to show it is hidden.
class TowerBar {
public:
    explicit TowerBar(Ref<Slider> slider) : slider_(slider) {}
    void Show(float value, float most);

private:
    Ref<Slider> slider_;
    float target_ = 0, shown_ = 0;
    float since_ = 0;  // so many seconds ago the target changed
};

class UI_BattleInfo_Top : public IUserInterface {
public:
    void SetData(const BattleGameInfo& info, int camp);

private:
    void update() override;

    const BattleGameInfo* info_ = nullptr;
    int camp_ = 0;
    TowerBar life_{child("slid_HP")}, shield_{child("slid_ExpHP")};
    Ref<Text> txt_Level = child("txt_Level"), txt_Score = child("txt_Score");
};

class UIToolbar_Battle_Top : public IUserInterface {
public:
    static constexpr auto Asset = "uiToolbar_Battle_Top";

    Event<> OnPause, OnStageDetailInfo;
    void Initial() override;
    void SetData(const BattleGameInfo& info, UISystem_Battle_Speed& speed);

private:
    void update() override;
    void updateStar(int star);
    void loseStar(int star);
    void shrinkStar(int star);
    void returnStar(int star);
    void onSpeedingClickEvent();
    void showSpeeding();

    const BattleGameInfo* info_ = nullptr;
    Ref<UISystem_Battle_Speed> speed_;
    int nowStar_ = 3;
    const std::string stringTitle_Dispatch = PGGameMessage::GetMessage(Message::HeroesSent);
    const std::string stringTitle_Death = PGGameMessage::GetMessage(Message::HeroesLost);
    Ref<Object> obj_BrightCover = child("obj_BrightCover");
    Ref<Image> img_Star[3] = {child("img_Star_1"), child("img_Star_2"), child("img_Star_3")};
    Ref<Image> img_SpeedIcon = child("img_SpeedIcon");
    Ref<Button> btn_Speed = child("btn_Speed");
    Ref<Button> btn_StageDetailInfo = child("btn_StageDetailInfo");
    Ref<Text> txt_Time = child("txt_Time");
    Ref<Text> txt_DispatchNumber = child("txt_DispatchNumber"), txt_DeathNumber = child("txt_DeathNumber");
    Ref<Text> txt_EnemyDispatchNumber = child("txt_EnemyDispatchNumber");
    Ref<Text> txt_EnemyDeathNumber = child("txt_EnemyDeathNumber");
};

}  // namespace pelagor
