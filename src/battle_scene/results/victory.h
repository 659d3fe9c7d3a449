// The player has won. He sees his stars, then his gains, one after the other, and the ways on.
//
//     auto victory = CreateScreen<MonoUIForm_Battle_Victory>(canvas);
//     victory->SetData(info);
//     victory->PlayAnimation();
#pragma once
#include "battle_scene/results/experience.h"
#include "engine/objects/pointer.h"

namespace pelagor {

class UI_Cell_Home_AdsItem;
class UIWin_ReceiveReward;

class MonoUIForm_Battle_Victory : public IUserInterface, public IPointerClick {
public:
    static constexpr auto Asset = "monoUIForm_Battle_Victory";

    Event<> OnReturn, OnRestart, OnNextStage;
    Delegate<bool()> OnGetTeaching;  // whether a lesson follows, which leads on by itself
    bool CanSkip = true;

    void Initial() override;
    void SetData(const BattleGameInfo& info);
    void PlayAnimation();
    void SkipEnd() { pace_.Skip(); }                               // to what stands in the end
    void OnPointerClick(PointerData&) override { pace_.Hurry(); }  // anywhere but on a button

private:
    void Release() override;
    void dimPlayer();  // who has gained nothing
    void fillSoldiers(const BattleGameInfo& info);
    void fillRewards(const BattleGameInfo& info);

    Routine opening();
    Routine starLands(int star);
    Routine pulse();
    Routine unpack();
    Routine playerGrows();
    Routine soldiersGrow();
    Routine rewardsCome();
    Routine rewardComes(Ref<UI_Cell_Home_AdsItem> cell, int code);
    Routine unlock(Ref<UI_Cell_Home_AdsItem> cell, int code);
    Routine keepWobbling(Ref<Object> thing);
    Routine moneyComes();
    void showWaysOn();

    Pace pace_;
    int stars_ = 0, money_ = 0;
    BattleGameInfo::Growth player_;
    std::vector<Ref<UI_Battle_Victory_Chacter>> soldiers_;
    std::vector<std::pair<Ref<UI_Cell_Home_AdsItem>, int>> rewards_;  // with their codes
    Ref<UIWin_ReceiveReward> rewardWindow_;

    Ref<Image> background_ = object()->get<Image>();
    Ref<Object> obj_Victory = child("obj_Victory");
    Ref<Object> img_Start_[3] = {child("img_Start_1"), child("img_Start_2"), child("img_Start_3")};
    Ref<Object> btn_ConfirmationReward = child("btn_ConfirmationReward");
    Ref<Object> img_ConfirmationReward = child("img_ConfirmationReward");

    Ref<Object> obj_PlayerLevelExp = child("obj_PlayerLevelExp");
    ShownLevel playerLevel_{child("txt_PlayerLevel"), child("txt_PlayerExpPercent"), child("img_PlayerExpBar")};
    Ref<Object> obj_SoliderLevelExp = child("obj_SoliderLevelExp");
    Ref<Object> obj_ItemBox = child("obj_ItemBox");
    Ref<Object> obj_Money = child("obj_Money");
    Ref<Text> txt_Money = child("txt_Money");

    Ref<Object> obj_EndButton = child("obj_EndButton");
    Ref<Object> btn_Skip = child("btn_Skip"), btn_ReStart = child("btn_ReStart"), btn_Next = child("btn_Next");
};

}  // namespace pelagor
